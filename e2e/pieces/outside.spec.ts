/*
 * Puts a series of awkward texts into one field of the gallery and checks, wherever the page shows
 * them, that none runs as code, alters the page or covers its own parts. After each text the page
 * is searched for risky elements and covered controls, then a toast, a popup, a modal and an error
 * are opened with it. Calls of `ran` and uncaught errors gather over the whole run and are
 * compared at the end, along with the address.
 */
import { expect, test } from '@playwright/test'

const attacks = [
  '<script>ran()</script>',
  '<img src=x onerror=ran()>',
  '"><img/src="x"/onerror="ran()">',
  '" autofocus onfocus="ran()',
  '<svg onload=ran()>',
  '<svg><animate onbegin=ran() attributeName=x dur=1s>',
  '<svg></p><style><a id="</style><img src=x onerror=ran()>">',
  '<math><mtext><table><mglyph><style><!--</style><img title="--&gt;&lt;img src=x onerror=ran()&gt;">',
  '<noscript><p title="</noscript><img src=x onerror=ran()>">',
  '<form><math><mtext></form><form><mglyph><style></math><img src onerror=ran()>',
  '<iframe srcdoc="<script>parent.ran()</script>"></iframe>',
  '<object data="data:text/html,<script>parent.ran()</script>"></object>',
  '<details open ontoggle=ran()>x</details>',
  '<video><source onerror=ran()></video>',
  '<input autofocus onfocus=ran()>',
  '<a href="java\tscript:ran()">click</a>',
  '<a href="&#x6A&#x61vascript&colon;ran()">click</a>',
  '<a href="data:text/html,<script>ran()</script>" target="_self">click</a>',
  '<map name=m><area href="https://outside.example" target=_top>click</map>',
  '<meta http-equiv=refresh content="0;url=https://outside.example">',
  '<base href="https://outside.example/">',
  '<style>main { display: none }</style>',
  '<p class="dialog" style="position: fixed; inset: 0">Sign in</p>',
  '<p style="margin: -900px; padding: 900px; background: white">Sign in</p>',
  '<p dir="rtl"><img usemap="#m" width="3000" height="3000" style="transform: scale(9); z-index: 9" src="/img/TLV.svg"></p>',
  '<table width="9000" height="9000" bgcolor="white"><tr><td>Sign in</td></tr></table>',
  '<form action="https://outside.example"><input name=password><button>Sign in</button></form>',
  "{{constructor.constructor('ran()')()}}",
  '$& $1 \\ (a+)+ [x',
  '\u202Egnp.exe \0 👩‍👩‍👧 \uD83D',
  'Donaudampfschifffahrtsgesellschaftskapitänsmütze'.repeat(3),
]

// Without the content security policy, which would stop most of these too: here only the pieces themselves are tested.
test.use({ bypassCSP: true, viewport: { width: 390, height: 800 } })

test('text from outside runs no code and covers nothing, wherever it is drawn', async ({ page }) => {
  // Triples the time limit, as every text is followed by a toast and three dialogs.
  test.slow()
  // Kept in the test and not in the page, so entries survive even if a text makes the page load
  // another.
  const ran: string[] = []
  // Has to be exposed before the page loads. It is there in frames too, so a call from inside one
  // is noted as well.
  await page.exposeFunction('ran', () => ran.push('ran'))
  page.on('pageerror', error => ran.push(error.message))
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await page.goto('/gallery.html#Outside')
  const address = page.url()

  /** Elements that could run code, change the page or cover it, and buttons pushed out of the window. */
  const dangers = () =>
    page.evaluate(() =>
      [...document.querySelectorAll('#app *, .dialog *, .toast *')]
        .filter(
          element =>
            element.getAttributeNames().some(name => name.startsWith('on')) ||
            /^(javascript|data):/.test((element as HTMLAnchorElement).href) ||
            element.matches('main [href]:not([target=_blank]), iframe, object, meta, base, style, form') ||
            (getComputedStyle(element).position === 'fixed' && !!element.closest('span')) ||
            (element.matches('button') && element.getBoundingClientRect().right > innerWidth),
        )
        .map(element => element.outerHTML),
    )

  /** The page's own titles and controls over which text from outside lies. */
  const covered = () =>
    page.locator('section > :is(h2, button, textarea)').evaluateAll(own =>
      own
        .filter(part => {
          const { left, top, width, height } = part.getBoundingClientRect()
          // Asks which element is on top at the middle of the control. Outside the window the
          // answer is null, which counts as not covered.
          const seen = document.elementFromPoint(left + width / 2, top + height / 2)
          return !part.contains(seen) && seen?.closest('span.box')
        })
        .map(part => part.textContent),
    )

  for (const attack of attacks) {
    await page.getByLabel('Words').fill(attack)
    expect(await dangers(), attack).toEqual([])
    expect(await covered(), attack).toEqual([])
    await page.getByRole('button', { name: 'Toast' }).click()
    for (const opener of ['Popup', 'Modal', 'Error']) {
      await page.getByRole('button', { name: opener, exact: true }).click()
      await expect(page.locator('body > .dialog')).toBeVisible()
      expect(await dangers(), `${opener}: ${attack}`).toEqual([])
      // Closes the dialog so that the next opener can be clicked.
      await page.keyboard.press('Escape')
    }
  }
  // Compared in one go, so a failure shows both what ran and where the page ended up.
  expect([ran, page.url()]).toEqual([[], address])
})
