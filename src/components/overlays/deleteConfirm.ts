/*
 * Puts a deletion between a question and a message about its outcome. The request starts as the
 * `work` of the confirmation, and its promise is then awaited here, so that a refusal ends in an
 * alert and a success in a toast and the callback.
 */
import { failureText, isSessionEnd } from '@/net/requestLayer'
import { alert, confirm, toast } from '@/shell/dialogs'

export interface DeleteItem<P> {
  msg?: string
  /** Deletes the record. */
  apiMethod: (params: P) => Promise<unknown>
  params?: P
  /** Called when the record is gone. */
  callback?: () => void
}

const failed = '删除失败，请稍后再试'

export const deleteConfirm = {
  /** Asks before it deletes, and tells the user how it ended. */
  async deleteItem<P extends object>({
    msg = '此操作将永久删除该记录, 是否继续?',
    apiMethod,
    params = {} as P,
    callback,
  }: DeleteItem<P>): Promise<void> {
    let deletion: Promise<unknown> | undefined
    const confirmed = await confirm({
      title: '提示',
      message: msg,
      icon: 'warning',
      danger: true,
      work: () => (deletion = apiMethod(params)),
    })
    if (!confirmed) return void toast('已取消删除')
    try {
      await deletion
    } catch (error) {
      if (isSessionEnd(error)) return
      const text = failureText(error, failed)
      // The fallback already says that it failed and stands alone; a reason such as 记录已审核 becomes
      // 删除失败，原因：记录已审核.
      const message = text.startsWith(failed) ? text : `删除失败，原因：${text}`
      return alert({ title: '提示', message, icon: 'warning' })
    }
    void toast('删除成功!', { icon: 'success' })
    callback?.()
  },
}
