import { alert, toast } from '@/shell/dialogs'
import { holdMask, undisturbed } from '@/shell/loadingMask'
import { goBack } from '@/shell/navigation'
import { wait } from '@/shell/wait'
import { readAllAnew } from './readAnew'
import { isOutdated, isUnanswered, RequestFailure, showFailure } from './requestFailure'

export interface SendOptions {
  /** Said when all went well. */
  done?: string
  /** Said of a failure that has no words of its own. A function tells the user by itself. */
  failed?: string | ((error: unknown) => void)
  /** Said when the answer was lost. False where sending twice does no harm: then it is a failure like any other. */
  unsure?: string | false
  /** After a lost answer, or when the record had changed: reads what no loader does, so that the user sees the truth. */
  readAnew?: (error: unknown) => unknown
  /** Leaves the screen when all went well, by one step or by so many. */
  back?: boolean | number
  /** Stands on the mask. */
  text?: string
}

/** What `unsure` says of a record that so many photos were to follow. */
export const unsureMessage = (photos = 0) =>
  `没有收到服务器的答复，这次提交可能已经保存${photos ? '，但照片还没有上传' : ''}。请先查看确认，再决定是否重新提交。`

/** Tells the user why something was not sent, or that nobody knows whether it was. */
export function showSendFailure(error: unknown, { failed, unsure = unsureMessage() }: SendOptions = {}) {
  if (error instanceof RequestFailure && (error.expired || error.shown)) return
  if (!(error instanceof RequestFailure)) console.error('[错误]提交', error)
  if (isOutdated(error)) showFailure(error)
  // A toast could be missed, and whoever misses this one stores his record twice.
  else if (unsure && isUnanswered(error)) void alert({ title: '提交结果未知', message: unsure, icon: 'warning' })
  else if (typeof failed === 'function') failed(error)
  else showFailure(error, failed ?? '提交失败，请稍后再试')
}

/** The browser steps back a moment later. Until then the form is still there, and must not be sent again. */
export async function leaveScreen(steps: number) {
  const release = holdMask()
  const stepped = new Promise((done) => addEventListener('popstate', done, { once: true }))
  goBack(steps)
  await Promise.race([stepped, wait(1000)])
  release()
}

/**
 * The one way to change something on a server. `send` runs the work under the mask with the back key held, and
 * tells the user how it ended. It never rejects: it answers `{ result }`, or nothing when the work failed or an
 * earlier call is still under way. It needs no screen, so it serves in panels, dialogs and plain modules too.
 */
export function useSend() {
  let underWay = false

  return async function send<T>(
    work: () => Promise<T>,
    failedOrOptions: string | SendOptions = {},
  ): Promise<{ result: T } | undefined> {
    if (underWay) return undefined
    underWay = true
    const options = typeof failedOrOptions === 'string' ? { failed: failedOrOptions } : failedOrOptions
    const screen = location.hash
    try {
      const result = await undisturbed(work, options.text)
      if (options.done) void toast(options.done, { icon: 'success' })
      // A tapped notice may have led to another screen meanwhile.
      if (options.back && location.hash === screen) await leaveScreen(Number(options.back))
      return { result }
    } catch (error) {
      if (isUnanswered(error) || isOutdated(error)) {
        readAllAnew()
        Promise.resolve(options.readAnew?.(error)).catch((failure) => console.error('[失败]重新读取', failure))
      }
      showSendFailure(error, options)
      return undefined
    } finally {
      underWay = false
    }
  }
}
