/*
 * Checks what happens when a record was changed, removed or could not be read in front of a step.
 * The first two tests go through `useSend`, so the user's messages end up in the shared `shown`,
 * which is emptied after each test. The last one drives `createEdit` by itself.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { shown } from '@/shell/dialogs'
import { asShown, createEdit, readNow } from './presentRecord'
import { RequestFailure } from './requestFailure'
import { useSend } from './useSend'

vi.spyOn(console, 'error').mockImplementation(() => {})
afterEach(() => void Object.assign(shown, { toasts: [], dialogs: [] }))

const order = { id: 1, state: 2, remark: '已修复', distance: 30 }
test.each([
  ['as it was', { ...order, distance: 40 }, ['审核成功']],
  ['in another state', { ...order, state: 3 }, ['工单已更新，请重新确认']],
  ['with another report', { ...order, remark: '未修复' }, ['工单已更新，请重新确认']],
  ['gone', null, ['工单已更新，请重新确认']],
])('a decision about a record that is %s', async (_, now, words) => {
  const step = vi.fn()
  // The distance is not judged: 30 on the screen against 40 now still passes, while state 2
  // against 3 rejects before `step` is reached.
  const judged = ({ state, remark }: typeof order) => [state, remark]
  const work = async () => {
    await asShown(order, () => Promise.resolve(now), judged, '工单')
    step()
  }
  await useSend()(work, { done: '审核成功', failed: () => expect.unreachable() })
  expect(shown.toasts.map(({ text }) => text)).toEqual(words)
  expect(step).toHaveBeenCalledTimes(now && words[0] === '审核成功' ? 1 : 0)
})

test('a question whose answer is lost leaves nothing in doubt', async () => {
  const lost = () => Promise.reject(new RequestFailure('请求超时', { unanswered: true }))
  await useSend()(() => readNow(lost), '保存失败')
  expect([shown.dialogs, shown.toasts.map(({ text }) => text)]).toEqual([[], ['未能读取最新内容，请重试']])
})

test('what was entered at a try of which nobody knows is taken back at the next', async () => {
  const edit = createEdit<{ remark: string; photos: string; length: number }>({ lists: ['photos'] })
  const began = { remark: 'a', photos: '', length: 1 }
  edit.begin(began)
  const read = (now: typeof began) => () => Promise.resolve(now)
  const first = await edit.over({ remark: 'b', photos: 'p', length: 1 }, read({ ...began, length: 2 }))
  expect(first).toEqual({ remark: 'b', photos: 'p', length: 2 })
  // The first try added remark 'b' to `before`, so 'b' from the server counts as the user's own
  // and 'a' may replace it. Length 3 is another's change and stays.
  expect(await edit.over(began, read({ ...first, length: 3 }))).toEqual({ remark: 'a', photos: '', length: 3 })
})
