/*
 * Checks how the promise of `$QRCode.open()` settles when the root pop-ups are mounted for real
 * and the phone's scanner gives prepared answers. A request travels over the event bus, so the app
 * has to be mounted before anything is opened. The outcome is read from the promise, the toasts
 * and a class on the root element.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, type App } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { setAnswers, type PhoneAnswers } from '@/plugins/browser/answers'
import { shown } from '@/shell/dialogs'
import RootPopUps from '@/app/RootPopUps.vue'
import { $QRCode } from './qrCode'

let app: App
beforeEach(() => {
  localStorage.clear()
  vi.spyOn(console, 'error').mockReturnValue()
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/', component: { render: () => null } }],
  })
  app = createApp(RootPopUps).use(router)
  app.mount(document.createElement('div'))
})
afterEach(() => {
  app.unmount()
  // The list of toasts belongs to a module and outlives the app. Left filled, it would break the
  // exact comparison in the next case.
  shown.toasts.length = 0
})

test.each<[string, Partial<PhoneAnswers['scanner']>, string[]]>([
  ['an old app', { missing: true }, ['您的应用版本过旧，不支持扫码功能，请更新应用至最新版本后重试']],
  ['a camera in use elsewhere', { permission: 'error' }, ['二维码功能开启失败']],
  ['a refusal', { permission: 'refused' }, ['请手动开启扫码权限后重试']],
  ['a refusal for good', { permission: 'refusedForGood' }, []],
])('%s ends the scan', async (_, scanner, told) => {
  setAnswers({ scanner })
  await expect($QRCode.open()).rejects.toBeDefined()
  expect(shown.toasts.map(({ text }) => text)).toEqual(told)
})

test('who asks last gets the code, and who asked before hears that there is none', async () => {
  const first = $QRCode.open()
  const scanning = () => document.documentElement.classList.contains('scanningQRCode')
  await vi.waitUntil(scanning)
  const second = $QRCode.open()
  await expect(first).rejects.toBeUndefined()
  // The code is given only after the first request has been rejected, so it can reach nobody but
  // the second.
  setAnswers({ scanner: { code: 'SN-0042' } })
  expect(await second).toBe('SN-0042')
  await vi.waitUntil(() => !scanning())
})
