/*
 * Mounts the switch under a parent that accepts "on" and ignores "off", then checks that the input
 * follows the parent's value, not the click.
 */
import { expect, test } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import Switch from './Switch.vue'

test('a switch shows what holds, also when its change is refused', async () => {
  const on = ref(true)
  const change = (wanted?: boolean) => void (wanted && (on.value = true))
  const app = createApp(() => h(Switch, { modelValue: on.value, 'onUpdate:modelValue': change }))
  const page = document.body.appendChild(document.createElement('main'))
  app.mount(page)
  const input = page.querySelector('input')!

  input.click()
  await nextTick()
  expect([on.value, input.checked]).toEqual([true, true])
  // Switched off from outside, so the next click asks for "on", which `change` accepts.
  on.value = false
  await nextTick()
  input.click()
  await nextTick()
  expect([on.value, input.checked]).toEqual([true, true])
  app.unmount()
})
