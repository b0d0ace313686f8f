/*
 * Runs the controller against the test server and the editor's formatting on its own. Each test
 * starts with a fresh e-mail without own words, from which it makes its controllers. What was
 * saved is checked in the preview page that the server builds for the e-mail's current id.
 */
import { Editor } from '@tiptap/vue-3'
import { beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { allTexts, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { loadSettings } from '@/session/UserData'
import { eCommunication } from '@/texts/en/email'
import { disconnect, reconnect, signInAs } from '@server/testing'
import { getCommunication } from '../ECommunicationData'
import type { CustomEmail } from './CustomEmail'
import { CustomizationCtrl } from './CustomizationCtrl'
import { formatting } from './richText'
import type { Words } from './slots'

let email: CustomEmail

// The texts are loaded before any test makes a controller, which reads them as soon as it is
// called.
beforeEach(async () => {
  await setInitLang()
  await allTexts()
  await signInAs('member')
  await loadSettings()
  const message = (await getCommunication('welcome'))!
  email = reactive({
    ecommid: 'welcome',
    message,
    subject: message.Subject,
    customizationid: '',
    words: {},
  })
})

const page = async () =>
  (await fetch(`/e-communication/preview/welcome?customizationid=${email.customizationid}`)).text()

/** Answers the alert that keeps these words from being saved. */
async function refuse(words: Words) {
  const VM = CustomizationCtrl(email)
  Object.assign(VM.words, words)
  // Not awaited yet: `save` ends only after its alert is closed, so waiting here would block the
  // test.
  const saved = VM.save()
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  const { body } = popups[0]!
  popups[0]!.close()
  expect(await saved).toBe(false)
  // Link and salutation problems come as an HTML list, the length warning as plain text.
  return typeof body === 'object' && 'html' in body ? body.html : body
}

const link = (editHyperLink1Url: string, editHyperLink1Label = '') => ({ editHyperLink1Url, editHyperLink1Label })
const { errorAlert } = eCommunication.message.previewModal

// Each row breaks one rule, except the wrong address "x", which also lacks its label. The long
// address has a label, so only its 518 characters are at fault.
test.each<[string, Words, string[]]>([
  ['two salutations', { editSalutation: 'Hi', editSalutationSelection: 'Dear' }, [errorAlert.bothSalutations]],
  ['a link without words', link('example.com'), [`${errorAlert.incompleteLink} 1.`]],
  ['a wrong one', link('x'), [`${errorAlert.incompleteLink} 1.`, `${errorAlert.invalidLink} 1.`]],
  ['too much text', { editHeadline: `<p>${'a'.repeat(201)}</p>` }, [errorAlert.tooManyCharactersDescription]],
  ['a long address', link(`a.com/${'a'.repeat(512)}`, 'a'), [errorAlert.tooManyCharactersDescription]],
])('words aren’t saved with %s', async (_, words, reasons) => {
  const said = await refuse(words)
  // Leaves the reasons that the alert lacks, so a failure names them.
  expect(reasons.filter(reason => !said.includes(reason))).toEqual([])
  expect(email.customizationid).toBe('')
})

test('a pasted text keeps only the formatting of e-mails, and no pictures from other sites', () => {
  // The heading becomes a paragraph and the table cell keeps its text, but the link loses its
  // address, and the picture and the script disappear with their content.
  const content = `<h1 style="color: red">Hello <b>you</b></h1><ul><li>one</li></ul><table><tr><td>two</td></tr></table>
    <a href="javascript:alert()">three</a><img src="https://elsewhere.example/seen.gif"><script>four</script>`
  const editor = new Editor({ extensions: formatting, content })
  expect(editor.getHTML()).toBe('<p>Hello <strong>you</strong></p><ul><li><p>one</p></li></ul><p>two</p><p>three</p>')
})

test('a pasted table becomes a line for each row, with its cells apart', () => {
  const editor = new Editor({ extensions: formatting })
  const table = `<table><thead><tr><th>Name</th><th>Amount</th></tr></thead><tbody><tr><td style="width: 9em"><b>Ada</b></td>
    <td>100</td></tr><tr><td><p>Tim</p></td><td><p>20</p></td></tr></tbody></table>`
  // Goes through the editor's paste handling, unlike `content` in the test above. The cells hold
  // bare text in one row and paragraphs in the other; both must end up as one line.
  editor.view.pasteHTML(table, new Event('paste') as ClipboardEvent)
  expect(editor.getHTML()).toBe('<p>Name Amount</p><p><strong>Ada</strong> 100</p><p>Tim</p><p>20</p>')
})

test('words stay when the request fails; once they are saved, the preview shows them', async () => {
  const VM = CustomizationCtrl(email)
  // Exactly 200 letters pass although the tags make the text longer, while 201 are refused above.
  VM.words.editHeadline = `<p><strong>${'a'.repeat(200)}</strong></p>`
  disconnect()
  expect(await VM.save()).toBe(false)
  expect(VM.words.editHeadline).toContain('aaa')

  reconnect()
  expect(await VM.save()).toBe(true)
  expect(await page()).toContain(VM.words.editHeadline)
  // Unlike two salutations, a picked and a written introduction may go together. The pattern wants
  // the picked one first, with anything between them, line breaks included.
  Object.assign(VM.words, { editIntroSelection: 'One is picked.', editOpeningIntro: '<p>One is written.</p>' })
  await VM.save()
  expect(await page()).toMatch(/One is picked\.[^]*One is written\./)

  // A new controller starts from the saved words, so `clear` has nothing unsaved to ask about and
  // ends without a dialog. The e-mail is then as in the library, and saving empties its id.
  const later = CustomizationCtrl(email)
  await later.clear()
  expect(await later.save()).toBe(true)
  expect(email.customizationid).toBe('')
})
