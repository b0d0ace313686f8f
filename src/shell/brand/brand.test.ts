/*
 * Checks how the brand in a user's record reaches `root` and the CSS properties of the page. The
 * watcher is started once for all tests, and `arrives` hands it a record that it applies at once.
 * `initStyles` plays the next start of the page, as it reads back the brand left in storage.
 */
import { beforeEach, expect, test } from 'vitest'
import { root } from '@/session/root'
import type { BrandConfig } from '@/session/types/BrandConfig'
import { setSettings } from '@/session/UserData'
import { followBrand, initStyles } from './brand'
import { brandObjJS } from './brands'
import { contrast } from './colours'

followBrand()

const colour = (name: string) => document.documentElement.style.getPropertyValue(name)
/**
 * An `undefined` in `own` replaces the entry's value too, which is how a test takes the chart
 * colours away.
 */
const brand = (own: Partial<BrandConfig> = {}): BrandConfig => ({ ...brandObjJS.Brevano!, appTitle: 'Harbour', ...own })
const arrives = (brandObj: BrandConfig | undefined, valid: boolean) => setSettings({ valid, disObj: { brandObj } })

beforeEach(() => initStyles())

test('the brand of the last user stays for the next visitor', () => {
  arrives(brand(), true)
  expect([colour('--compose'), root.appTitle, root.chartColors.length]).toEqual(['#f1592a', 'Harbour', 64])

  // Without `valid` and `entTools`, the stored brand wins over the one in the record and isn't
  // overwritten.
  arrives(brand({ appTitle: 'Other' }), false)
  initStyles()
  expect(root.appTitle).toBe('Harbour')
})

test('a brand without chart colours brings back the default ones', () => {
  arrives(brand(), true)
  arrives(brand({ chartColors: undefined }), true)
  // The 14 default colours in eight rounds make 112, so entry 14 is the first colour again:
  // 57308A, or 87, 48, 138.
  expect(root.chartColors).toHaveLength(112)
  expect(root.chartColors[14]!.backgroundColor).toBe('rgba(87, 48, 138, 1)')
})

test.each([
  ['one chart colour', { chartColors: 'F1592A' }, 8],
  ['nothing but a title', { chartColors: null, appTitleFormatted: null, btnBgColor: null }, 112],
])('a brand with %s is applied, now and at the next start', (_, own, colours) => {
  arrives(brand(own as Partial<BrandConfig>), true)
  initStyles()
  expect([root.chartColors.length, root.appTitle, typeof root.appTitleFormatted]).toEqual([
    colours,
    'Harbour',
    'string',
  ])
})

test.each([
  ['#0a7', '#00aa77'],
  ['0A7B5C', '#0A7B5C'],
  ['red;} * { display: none', '#57308A'],
  ['#12345', '#57308A'],
])('the colour "%s" is applied as %s', (given, applied) => {
  arrives(brand({ btnBgColor: given }), true)
  expect(colour('--brand')).toBe(applied)
})

test.each(['ffe600', 'f1592a', '9aa0a6', '000000', 'ffffff'])('texts stay readable under the brand colour %s', hex => {
  arrives(
    brand({ btnBgColor: hex, btnTxtColor: hex, txtColor: hex, headerBarColor: hex, topMenuIcon: hex, composeBtn: hex }),
    true,
  )
  // Each text starts in the same colour as its ground or close to it, so `readable` has to move
  // it.
  const pairs = [
    ['--on-brand', '--brand'],
    ['--on-header', '--header'],
    ['--on-compose', '--compose'],
    ['--brand-ink', '--brand-tint'],
    ['--brand-entry', '--brand-tint'],
  ]
  for (const [text, ground] of pairs) {
    const ratio = contrast(colour(text!).slice(1), colour(ground!).slice(1))
    expect(ratio, `${text} on ${ground}`).toBeGreaterThanOrEqual(4.5)
  }
})

test.each([
  ['152733', true],
  ['666666', true],
  ['57308a', false],
])('links in the colour %s are underlined: %s', (txtColor, underlined) => {
  arrives(brand({ txtColor }), true)
  // The channels of 57308a lie up to 90 apart, above the limit of 60; those of 152733 only 30.
  expect(colour('--link-line') === colour('--brand-ink')).toBe(underlined)
})
