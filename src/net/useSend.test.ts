/*
 * Runs `useSend` with the mask, the back key and the messages of the shell, giving the mask a bare
 * element to drive. One test keeps a piece of work pending and probes what gets through before and
 * after it ends. The other rejects with one kind of failure at a time and compares the words left
 * in `shown`, which is emptied after each test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { shown } from '@/shell/dialogs'
import { eventBus } from '@/shell/eventBus'
import { driveLoadingMask } from '@/shell/loadingMask'
import { closeCover } from '@/shell/back'
import { RequestFailure } from './requestFailure'
import { useSend } from './useSend'

const mask = document.createElement('div')
mask.innerHTML = '<p class="loadingText"></p>'
mask.hidden = true
driveLoadingMask(mask)
vi.spyOn(console, 'error').mockImplementation(() => {})
afterEach(() => void Object.assign(shown, { toasts: [], dialogs: [] }))

const takesEnter = () =>
  document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }))

test('until the work has ended nothing else gets through: no second call, no key, no step back', async () => {
  const send = useSend()
  let store = (_: number) => {}
  const work = vi.fn(() => new Promise<number>((done) => (store = done)))
  const first = send(work)
  expect(await send(work)).toBeUndefined()
  // A 'loading-end' from elsewhere must not lift the mask while the work is pending.
  eventBus.emit('loading-end')
  // `dispatchEvent` gives false once a listener has cancelled the key, so false here means that
  // Enter was swallowed.
  expect([mask.hidden, takesEnter(), closeCover()]).toEqual([false, false, true])

  store(7)
  expect(await first).toEqual({ result: 7 })
  expect([work.mock.calls.length, mask.hidden, takesEnter(), closeCover()]).toEqual([1, true, true, false])
})

const lost = () => new RequestFailure('请求超时', { unanswered: true })
test.each([
  ['a refusal', new RequestFailure('库存不足'), {}, ['库存不足']],
  ['a programming error', new TypeError('Cannot read properties of null'), {}, ['保存失败']],
  ['the end of the session', new RequestFailure('权限验证失败', { expired: true }), {}, []],
  ['a lost answer', lost(), {}, [expect.stringContaining('可能已经保存')]],
  ['a lost answer where repeating does no harm', lost(), { unsure: false as const }, ['请求超时']],
])('what the user hears of %s', async (_, error, options, words) => {
  const sent = await useSend()(() => Promise.reject(error), { done: '保存成功', failed: '保存失败', ...options })
  expect(sent).toBeUndefined()
  // Toasts and dialogs are joined, so an empty list means that the user hears nothing at all.
  expect([...shown.toasts.map(({ text }) => text), ...shown.dialogs.map(({ message }) => message)]).toEqual(words)
})
