/*
 * Answers one `$ecDialog` question in three ways and checks that only the matching handler runs.
 */
import { expect, test, vi } from 'vitest'
import { shown } from './dialogs'
import { $ecDialog } from './ecDialog'

test.each([
  ['confirm', () => shown.dialogs[0]!.answer(true)],
  ['cancel', () => shown.dialogs[0]!.answer(false)],
  ['onClose', () => shown.dialogs[0]!.close!()],
] as const)('the dialog closes, then calls %s alone', async (expected, tap) => {
  const called: string[] = []
  // Notes how many dialogs are open at the moment of the call, so "0 open" proves that closing
  // came first.
  const handler = (name: string) => () => called.push(`${name}, ${shown.dialogs.length} open`)
  void $ecDialog.warn({
    message: '是否撤防？',
    showClose: true,
    confirm: handler('confirm'),
    cancel: handler('cancel'),
    onClose: handler('onClose'),
  })
  tap()
  await vi.waitFor(() => expect(called).toEqual([`${expected}, 0 open`]))
})
