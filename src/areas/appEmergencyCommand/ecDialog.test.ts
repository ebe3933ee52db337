/*
 * Answers the emergency dialogs through the shell's list of shown ones, as a tap would. Both tests
 * share that list and one queue, so each has to answer all it opens.
 */
import { expect, test, vi } from 'vitest'
import { shown } from '@/shell/dialogs'
import { $ecDialog } from './ecDialog'

test.each([
  ['confirm', () => shown.dialogs[0]!.answer(true)],
  ['cancel', () => shown.dialogs[0]!.answer(false)],
  ['onClose', () => shown.dialogs[0]!.close!()],
] as const)('the dialog closes, then calls %s alone', async (expected, tap) => {
  const called: string[] = []
  // Notes how many dialogs are open at the call: 0 proves that closing came first.
  const handler = (name: string) => () => called.push(`${name}, ${shown.dialogs.length} open`)
  $ecDialog.warn({
    message: '是否撤防？',
    showClose: true,
    confirm: handler('confirm'),
    cancel: handler('cancel'),
    onClose: handler('onClose'),
  })
  tap()
  await vi.waitFor(() => expect(called).toEqual([`${expected}, 0 open`]))
})

test('dialogs wait for each other in the order they came', async () => {
  const messages = () => shown.dialogs.map(({ message }) => message)
  // "成功" is queued only by the first dialog's handler, when "调度" is already waiting, and so comes
  // last.
  $ecDialog.toast({ message: '预警', confirm: () => $ecDialog.success({ message: '成功' }) })
  $ecDialog.toast({ message: '调度' })
  for (const message of ['预警', '调度', '成功']) {
    await vi.waitFor(() => expect(messages()).toEqual([message]))
    shown.dialogs[0]!.answer(true)
  }
})
