/*
 * Sends made-up clicks to a small page and compares which buttons acted. Two of its controls start
 * something through `vPress`; the other two are plain buttons that only the window's listeners
 * guard. Those listeners remember the last press from test to test, so the tests set presses apart
 * by place or by time.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { createApp, defineComponent, h, withDirectives, type App } from 'vue'
import { vPress } from './press'

let app: App
let done: (() => void)[] = []
let pressed: string[] = []

const Page = defineComponent({
  setup() {
    const start = (name: string) => () => {
      pressed.push(name)
      return new Promise<void>(resolve => done.push(resolve))
    }
    return () => [
      withDirectives(h('button', { id: 'send' }), [[vPress, start('send')]]),
      withDirectives(h('form', { id: 'form' }, h('button', { id: 'save' })), [[vPress, start('save')]]),
      h('button', { id: 'step', onClick: () => pressed.push('step') }),
      h('button', { id: 'below', onClick: () => pressed.push('below') }),
    ]
  },
})

beforeEach(() => {
  pressed = []
  done = []
  app = createApp(Page)
  app.mount(document.body.appendChild(document.createElement('main')))
})
afterEach(() => {
  app.unmount()
  document.body.innerHTML = ''
})

/**
 * Presses 24 pixels or more apart never count as one double click, hence the different `x`.
 */
const press = (id: string, detail = 1, x = 10) =>
  document
    .getElementById(id)!
    .dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, detail, clientX: x }))
const settle = async () => {
  done.forEach(resolve => resolve())
  // The timeout lets `vPress` finish its `finally` first; until then it ignores the next press.
  await new Promise(resolve => setTimeout(resolve))
}

test('what starts something starts once: while it runs, and for both presses of a double click', async () => {
  press('send')
  press('send', 1, 300)
  expect(pressed).toEqual(['send'])
  await settle()
  press('send', 2, 300)
  expect(pressed).toEqual(['send'])
  press('send', 1, 600)
  // Reaches `vPress` as the form's submit event, while the guard finds the form through its
  // button.
  press('save', 1, 900)
  await settle()
  press('save', 2, 900)
  expect(pressed).toEqual(['send', 'send', 'save'])
})

test('a double click goes on where it began, and never hits what has appeared beneath', () => {
  press('step')
  press('step', 2)
  // A third press is judged by time as well: it follows at once and on another control, so it is
  // dropped.
  press('below', 3)
  press('below', 1)
  expect(pressed).toEqual(['step', 'step', 'below'])
})

let now = performance.now()
/**
 * An event's own `timeStamp` is read-only, so a property on the event covers it.
 */
const send = (id: string, event: Event) =>
  document.getElementById(id)!.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: now }))
/** Waits `pause` ms, then holds the button down for 200 ms. */
function hold(id: string, pointerType: string, pause: number, detail = 1) {
  const where = { bubbles: true, cancelable: true, clientX: 50 }
  now += pause
  send(id, new PointerEvent('pointerdown', { ...where, pointerType }))
  now += 200
  send(id, new MouseEvent('click', { ...where, detail }))
}

test.each(['mouse', 'touch'])('a user who goes on pressing isn’t ignored for ever: %s', async pointerType => {
  now += 10_000
  for (let times = 1; times <= 8; times++) {
    hold('send', pointerType, 250, pointerType === 'mouse' ? times : 1)
    await settle()
  }
  // Clicks come every 450 ms. The second is dropped and isn't remembered, so the third begins 700
  // ms after the first click, beyond the limit of 500, and counts: 1, 3, 5 and 7.
  expect(pressed).toHaveLength(4)
})

test('a slow second press is still the second of a double click; a later tap is one of its own', () => {
  now += 10_000
  hold('step', 'mouse', 0)
  hold('below', 'mouse', 400, 2)
  hold('step', 'touch', 1000)
  // The finger comes down 400 ms after the last click, so this is a second press, though its click
  // comes after 600.
  hold('below', 'touch', 400)
  hold('below', 'touch', 600)
  expect(pressed).toEqual(['step', 'step', 'below'])
})
