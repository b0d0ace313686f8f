/*
 * Holds the English and the French table to the same rules, and checks how values get into texts.
 * The first table of cases reads one text from both languages at once through `both`. `leaves`
 * flattens a language into paths and texts, so that the token test can pair each English text with
 * the French one at the same path.
 */
import { expect, test } from 'vitest'
import { langLib, type LanguageTable } from '.'
import { fillText } from './fillText'
import { markupText } from './markupText'

const both = (read: (texts: LanguageTable) => unknown) => [read(langLib.EN), read(langLib.FR)]

test.each<[string, (texts: LanguageTable) => unknown, unknown, unknown]>([
  ['a key with full stops', t => typeof t['server.enterprise.login_disabled'], 'string', 'string'],
  ['a key with a blank', t => typeof t.articleServiceMessage['ERROR zarOVavaduZOR'], 'string', 'string'],
  ['a switch’s state', t => t.enabled, 'enabled', 'activée'],
  ['a fragment before a name', t => t.delegationCtrl.removingDelegate.body1.endsWith(' '), true, true],
  ['an empty half of a title', t => t.intro.createMsg2, 'Account', ''],
  ['a list', t => t.eCommunication.activity.history.stats.headers.length, 6, 6],
  ['a text for a compared label', t => t.controller.configureStreams === t.controller.subscribeStream, false, false],
  ['a sample link', t => t.shareTools.commentURLPlaceholder.length, 23, 23],
])('%s', (_, read, en, fr) => {
  expect(both(read)).toEqual([en, fr])
})

/** Texts whose tokens differ between the languages on purpose. */
const uneven = new Set(['sms.optOutConfirmBody', 'controller.incorrectNetwork', 'blocklist.modalDescription__articles'])

/**
 * A path joins the keys with full stops, the form in which `uneven` names its exceptions. A list
 * is one leaf; its items get no paths.
 */
function* leaves(section: object, path = ''): Generator<[string, string | string[]]> {
  for (const [key, value] of Object.entries(section)) {
    if (typeof value === 'string' || Array.isArray(value)) yield [path + key, value]
    else yield* leaves(value, `${path}${key}.`)
  }
}

test('both languages have the same tokens', () => {
  // Sorted, because a translation may order its tokens differently, though not use one more often:
  // "[a] #num#" and "#num# [a]" both give "#num#,[a]".
  const tokens = (text: string | string[]) =>
    String(text)
      .match(/\[[^\]]+\]|#num#|NETWORK/g)
      ?.sort() ?? []
  const french = new Map(leaves(langLib.FR))
  const different = [...leaves(langLib.EN)].filter(
    ([path, text]) => !uneven.has(path) && String(tokens(text)) !== String(tokens(french.get(path)!)),
  )
  expect(different).toEqual([])
})

test('values are inserted as they are', () => {
  // `$&` has a meaning in a replacement string, and the name contains the token itself. Both must
  // come out untouched.
  const name = '$& <b>Ann</b> [Network]'
  expect(fillText('[Network] and [Network]', { '[Network]': name })).toBe(`${name} and ${name}`)
  expect(fillText('[Network] and [Network]', { '[Network]': 'X' }, 'first')).toBe('X and [Network]')
  expect(markupText('<b>[name]</b><br>', { '[name]': '<img src=x onerror=alert(1)>' }).html).toBe(
    '<b>&lt;img src=x onerror=alert(1)&gt;</b><br>',
  )
})
