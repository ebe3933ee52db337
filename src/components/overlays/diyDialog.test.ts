/*
 * Mounts `DiyDialog` under a tiny parent that holds `visible`, and closes it in each way a user
 * can: by button, icon or back key. With no listener the dialog sets `visible` to false; with one
 * it only emits the event and stays open.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { createApp, h, nextTick, ref, type App } from 'vue'
import { closeCover } from '@/shell/back'
import DiyDialog from './DiyDialog.vue'

let app: App
afterEach(() => app.unmount())

function show(listeners: object = {}) {
  const visible = ref(true)
  const update = (next: boolean) => (visible.value = next)
  document.body.innerHTML = '<div id="app"></div>'
  app = createApp(() => h(DiyDialog, { visible: visible.value, 'onUpdate:visible': update, ...listeners }))
  app.mount('#app')
  return visible
}

const press = {
  确认: () => tap('确认'),
  取消: () => tap('取消'),
  关闭图标: () => document.querySelector<HTMLElement>('[aria-label=关闭]')!.click(),
  返回键: () => void closeCover(),
}
/**
 * `press` may use this before it is defined, because its functions run only inside a test.
 */
const tap = (text: string) => [...document.querySelectorAll('button')].find((one) => one.textContent === text)!.click()

test.each([
  ['确认', 'onSuccess'],
  ['取消', 'onClose'],
  ['关闭图标', 'onClose'],
  ['返回键', 'onClose'],
] as const)('%s closes the dialog, unless the screen listens and decides itself', async (way, event) => {
  const alone = show()
  press[way]()
  await nextTick()
  expect(alone.value).toBe(false)
  expect(document.querySelector('[role=dialog]')).toBeNull()
  expect(closeCover()).toBe(false)
  // `afterEach` unmounts only the latest `app`, and the next `show` overwrites it, so the first
  // one has to go here.
  app.unmount()

  const listener = vi.fn()
  const heard = show({ [event]: listener })
  press[way]()
  expect(listener).toHaveBeenCalledOnce()
  expect(heard.value).toBe(true)
})
