/*
 * Drives `deleteItem` through the dialogs and toasts collected in `shown`. A test starts it
 * without awaiting, answers the first dialog by hand, and then reads which messages are left. The
 * lists outlive a single test, so they are emptied after each one.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { RequestFailure } from '@/net/requestLayer'
import { shown } from '@/shell/dialogs'
import { deleteConfirm } from './deleteConfirm'

/**
 * A timer fires after the promise callbacks that are queued by then, so what follows an answer has
 * run when this resolves.
 */
const turn = () => new Promise((done) => setTimeout(done))
const messages = () => [...shown.dialogs.map(({ message }) => message), ...shown.toasts.map(({ text }) => text)]

afterEach(() => {
  // Emptied in place: the arrays stay the same objects for whoever holds them.
  for (const list of Object.values(shown)) list.length = 0
})

test('a record goes once, however often the button is tapped, and the screen hears of it', async () => {
  let finish = () => {}
  const apiMethod = vi.fn(() => new Promise<void>((done) => (finish = done)))
  const callback = vi.fn()
  const done = deleteConfirm.deleteItem({ apiMethod, params: { ids: 7 }, callback })
  const [question] = shown.dialogs
  expect(question!.message).toBe('此操作将永久删除该记录, 是否继续?')
  question!.answer(true)
  question!.answer(true)
  question!.answer(false)
  await turn()
  expect(apiMethod).toHaveBeenCalledExactlyOnceWith({ ids: 7 })
  // While the deletion is pending the question stays open and busy, and the two further answers
  // have neither started a second deletion nor cancelled the first.
  expect(shown.dialogs).toMatchObject([{ busy: true }])
  expect(callback).not.toHaveBeenCalled()

  finish()
  await done
  expect(callback).toHaveBeenCalledOnce()
  expect(messages()).toEqual(['删除成功!'])
})

test('who thinks better of it keeps the record', async () => {
  const apiMethod = vi.fn()
  const done = deleteConfirm.deleteItem({ apiMethod })
  shown.dialogs[0]!.answer(false)
  await done
  expect(apiMethod).not.toHaveBeenCalled()
  expect(messages()).toEqual(['已取消删除'])
})

// An expired session expects an empty list: `deleteItem` returns before it words that failure.
test.each([
  ['a reason', new RequestFailure('记录已审核'), ['删除失败，原因：记录已审核']],
  ['no words', new RequestFailure(''), ['删除失败，请稍后再试']],
  ['the end of the session', new RequestFailure('权限验证失败', { expired: true }), []],
])('a deletion that fails with %s', async (_, failure, told) => {
  const callback = vi.fn()
  void deleteConfirm.deleteItem({ apiMethod: () => Promise.reject(failure), callback })
  shown.dialogs[0]!.answer(true)
  await turn()
  expect(messages()).toEqual(told)
  expect(callback).not.toHaveBeenCalled()
})
