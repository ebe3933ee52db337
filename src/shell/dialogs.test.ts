/*
 * Runs the dialog functions against a mounted `DialogHost`, from the call to what the user sees
 * and answers. A call puts an entry into `shown` at once, but the host draws it a tick later,
 * hence `nextTick` before the document is read or a key pressed. The lists in `shown` outlive a
 * test and are emptied after each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, nextTick, type App } from 'vue'
import { closeCover } from './back'
import DialogHost from './DialogHost.vue'
import { alert, ask, confirm, lock, prompt, shown, spin, toast } from './dialogs'

let app: App
beforeEach(() => {
  document.body.innerHTML = '<button id="screen"></button><div id="app"></div>'
  app = createApp(DialogHost)
  app.mount('#app')
})
afterEach(() => {
  app.unmount()
  // Emptied in place, because the remove functions already handed out hold on to these same
  // arrays.
  for (const list of Object.values(shown)) list.length = 0
})

const question = () => document.querySelector('[role=alertdialog]')
/**
 * The key goes to whatever has the focus and bubbles up from there, so a dialog hears it only once
 * the focus is inside.
 */
const press = (key: string) =>
  document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }))

test('two questions at once each get their own answer, once', async () => {
  const first = confirm({ message: '第一问' })
  const second = confirm({ message: '第二问' })
  // Kept aside because the first answer takes the entry out of the list. The second call then
  // finds nothing to remove, and a settled promise ignores it.
  const answer = shown.dialogs[1]!.answer
  answer(false)
  answer(true)
  expect(shown.dialogs).toHaveLength(1)
  shown.dialogs[0]!.answer(true)
  expect(await Promise.all([first, second])).toEqual([true, false])
})

test('an urgent question comes before a later one', async () => {
  void alert({ message: '登录已过期', urgent: true })
  void confirm({ message: '是否退出app?' })
  await nextTick()
  expect(question()?.textContent).toContain('登录已过期')
})

test('Escape declines, but is no way around a question with a single answer', async () => {
  const declined = confirm({ message: '是否退出app?' })
  await nextTick()
  press('Escape')
  expect(await declined).toBe(false)

  void alert({ message: '请退出APP后重新进入' })
  await nextTick()
  press('Escape')
  // Without this tick a dialog that had wrongly closed would still stand in the document, and the
  // check would pass.
  await nextTick()
  expect(question()).not.toBeNull()
})

test('the back key answers 取消 where that is offered, and moves nothing under a question that needs its answer', async () => {
  const declined = confirm({ message: '是否退出app?' })
  await nextTick()
  expect(closeCover()).toBe(true)
  expect(await declined).toBe(false)

  void ask({ message: '出勤成功', confirmText: '开始导航', cancelText: '返回首页', needsTap: true })
  await nextTick()
  // True although nothing closes: the question uses up the back key, so the screen below does not
  // step back.
  expect(closeCover()).toBe(true)
  await nextTick()
  expect(question()).not.toBeNull()
})

test('the focus goes into a question, stays there, and returns', async () => {
  const before = document.querySelector<HTMLElement>('#screen')!
  before.focus()
  const typed = prompt({ message: '原因', value: '漏' })
  await nextTick()
  const field = document.querySelector('input')!
  expect(document.activeElement).toBe(field)
  document.querySelector<HTMLElement>('[type=submit]')!.focus()
  // A dispatched key moves no focus by itself, so coming round to the field is the dialog's own
  // doing.
  press('Tab')
  expect(document.activeElement).toBe(field)

  field.value = '漏水'
  // Setting `value` from code fires no event; without this one the dialog would still hold the old
  // text.
  field.dispatchEvent(new Event('input'))
  field.form!.requestSubmit()
  expect(await typed).toBe('漏水')
  await nextTick()
  expect(document.activeElement).toBe(before)
})

test('the spinner turns until the last of its users is done, however often one of them says so', () => {
  const [one, other] = [spin(), spin()]
  one()
  // Removal goes by id, so the repeated call finds nothing and leaves the other job's entry alone.
  one()
  expect(shown.busy).toHaveLength(1)
  other()
  expect(shown.busy).toHaveLength(0)
})

test('a locked overlay changes its text and shows a failure in place', async () => {
  const overlay = lock('VPN初始化中，请稍候')
  overlay.update('VPN初始化成功，正在建立连接')
  await nextTick()
  expect(document.querySelector('.lock')?.textContent).toContain('正在建立连接')
  overlay.fail('无法连接VPN')
  await nextTick()
  expect(document.querySelector('.lock[role=alert]')?.textContent).toContain('无法连接VPN')
  overlay.close()
  expect(shown.locks).toHaveLength(0)
})

test('a toast tells when it has gone', async () => {
  vi.useFakeTimers()
  const gone = vi.fn()
  void toast('功能暂未开放!', { duration: 1000 }).then(gone)
  await vi.advanceTimersByTimeAsync(999)
  expect(gone).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(gone).toHaveBeenCalledOnce()
  expect(shown.toasts).toHaveLength(0)
  vi.useRealTimers()
})

test('a word said again stands there once, until the last time is over', async () => {
  vi.useFakeTimers()
  void toast('请输入账户')
  void toast('请输入密码')
  await vi.advanceTimersByTimeAsync(1500)
  // Said at 0 and at 1500 ms, for 2000 ms each, this toast counts two times. At 3000 ms one has
  // run out, as has the password toast; at 3500 ms the count reaches 0 and it goes.
  void toast('请输入账户')
  const words = () => shown.toasts.map(({ text }) => text)
  expect(words()).toEqual(['请输入账户', '请输入密码'])
  await vi.advanceTimersByTimeAsync(1500)
  expect(words()).toEqual(['请输入账户'])
  await vi.advanceTimersByTimeAsync(500)
  expect(words()).toEqual([])
  vi.useRealTimers()
})

test('a toast replaces what was said before the last tap, but not what the same tap has caused', () => {
  const said = () => shown.toasts.map(({ text }) => text)
  void toast('请填写地址')
  document.querySelector<HTMLElement>('#screen')!.click()
  // The tap only marks the toast as outdated. The next `toast` call removes it, and the one after
  // that finds nothing marked.
  expect(said()).toEqual(['请填写地址'])
  void toast('1张照片上传失败', { icon: 'error' })
  void toast('提交成功', { icon: 'success' })
  expect(said()).toEqual(['1张照片上传失败', '提交成功'])
})
