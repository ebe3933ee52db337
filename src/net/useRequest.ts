import { getCurrentInstance, onScopeDispose, shallowReactive, watch, type WatchSource } from 'vue'
import { toast } from '@/shell/dialogs'
import { behindMask, holdMask } from '@/shell/loadingMask'
import { useScreen, type Visit } from '@/shell/navigation'
import type { ScreenName } from '@/shell/screen'
import { unread } from './presentRecord'
import { useReadAnew } from './readAnew'
import { failureText, RequestFailure, showFailure } from './requestFailure'

export type RequestState = 'idle' | 'loading' | 'failed' | 'done'

/** For a question that must have an answer: a success without data is a failure too. */
export async function required<T>(answer: Promise<T>): Promise<NonNullable<T>> {
  const data = await answer
  if (data === undefined || data === null) throw new RequestFailure('')
  return data
}

/** What a view needs to know of a request. */
export interface Loadable<T> {
  /** The last answer. It is not deeply reactive: to change it, assign a new one. */
  data: T | undefined
  state: RequestState
  /** Why it failed, in words for the user. */
  error: string
  /** Asks the last question again. The old answer stays until the new one is there. */
  reload(): Promise<T | undefined>
}

export interface Request<T, A extends unknown[] = []> extends Loadable<T> {
  /** Asks a new question and forgets the old answer. Fulfilled with nothing when it failed or was overtaken. */
  load(...question: A): Promise<T | undefined>
  /**
   * The answer as the server has it now, for a form that begins with it: read anew under the mask, since a colleague may
   * have changed it. Fulfilled with nothing when that failed, which the user hears, or when he has left.
   */
  current(): Promise<T | undefined>
  /** As if nothing had been asked. */
  clear(): void
}

export interface LoadOptions<T> {
  /**
   * When it asks by itself. 'entered' (default): each time the screen is shown. 'opened': the same, but not when
   * the user comes back to it. 'once': until it has an answer. 'asked': only through `load`.
   */
  when?: 'entered' | 'opened' | 'once' | 'asked'
  /** Asks a new question when this changes. */
  watch?: WatchSource | WatchSource[]
  /** For what others need too: it goes on loading when the user leaves the screen. Goes with 'asked'. */
  background?: boolean
  /** The words for a failure that has none of its own. */
  failed?: string
  /** Says a failure in a toast too, for screens that show no `LoadState`. */
  toast?: boolean
  /** Called with each failure that still matters, for screens that tell it in their own way. */
  onFailure?: (error: unknown) => void
  /** Covers the app with the loading mask meanwhile. */
  mask?: boolean
  /** Called with each answer that is still wanted, also when `current` reads it anew: it must not move what is shown. */
  loaded?: (data: T) => void
  /**
   * Asks again when a lost answer leaves open what the server holds. False where the answer begins a form: the input
   * would be overwritten. By default true, but for 'once' and with `loaded`, which may do more than show.
   */
  readsAnew?: boolean
}

/**
 * The one way to load. An answer to an earlier question, or for a visit that has ended, is dropped. Nothing rejects:
 * a failure stands in `state` and `error`, where `LoadState.vue` shows it. With a screen's name the question is
 * given that screen's visit, whose `params` are still there when the user comes back.
 */
export function useRequest<N extends ScreenName, T>(
  screen: N,
  ask: (visit: Visit<N>) => Promise<T>,
  options?: LoadOptions<T>,
): Request<T>
export function useRequest<T>(ask: () => Promise<T>, options?: LoadOptions<T>): Request<T>
export function useRequest<T, A extends unknown[]>(
  ask: (...question: A) => Promise<T>,
  options: LoadOptions<T> & { when: 'asked' },
): Request<T, A>
export function useRequest(...given: unknown[]): Request<unknown, unknown[]> {
  const takesVisit = typeof given[0] === 'string'
  const [ask, options = {}] = given.slice(takesVisit ? 1 : 0) as [
    (...question: unknown[]) => Promise<unknown>,
    LoadOptions<unknown>?,
  ]
  const { when = 'entered', readsAnew = when !== 'once' && !options.loaded } = options

  let visit: Visit | undefined
  let isShown = false
  let question: unknown[] = []
  /** The answer was still to come when the user left, or the question has changed since. */
  let isOwed = false
  let underWay: { releaseMask?: () => void } | undefined

  function drop() {
    underWay?.releaseMask?.()
    underWay = undefined
  }

  const request: Request<unknown, unknown[]> = shallowReactive({
    data: undefined,
    state: when === 'asked' ? 'idle' : 'loading',
    error: '',

    load(...next: unknown[]) {
      question = next
      request.data = undefined
      return request.reload()
    },

    async reload() {
      const own = { releaseMask: options.mask ? holdMask() : undefined }
      drop()
      underWay = own
      isOwed = false
      asked()
      Object.assign(request, { state: 'loading', error: '' })
      try {
        const data = await (takesVisit ? ask(visit) : ask(...question))
        if (underWay !== own) return undefined
        Object.assign(request, { data, state: 'done' })
        options.loaded?.(data)
        return data
      } catch (error) {
        if (underWay !== own) return undefined
        if (!(error instanceof RequestFailure)) console.error('[错误]加载', error)
        const failed = options.failed ?? '没有加载成功，请稍后再试'
        Object.assign(request, { state: 'failed', error: failureText(error, failed) })
        if (options.toast) showFailure(error, failed)
        options.onFailure?.(error)
        return undefined
      } finally {
        if (underWay === own) drop()
      }
    },

    async current() {
      const data = await behindMask(() => request.reload())
      if (request.state === 'failed') void toast(unread, { icon: 'error' })
      return data
    },

    clear() {
      drop()
      isOwed = false
      Object.assign(request, { data: undefined, state: 'idle', error: '' })
    },
  })

  function entered(next: Visit) {
    const isReturn = visit !== undefined && next.opening === visit.opening && !Object.keys(next.params).length
    if (!isReturn) visit = next
    isShown = true
    if (when === 'asked') {
      if (isOwed && isReturn) void request.reload()
      else if (isOwed) request.clear()
    } else if (when !== 'once' && !isReturn) void request.load()
    else if (when === 'entered' || isOwed || request.state !== 'done') void request.reload()
  }

  function left() {
    isShown = false
    isOwed ||= underWay !== undefined
    drop()
  }

  const asked = useReadAnew(() => readsAnew && request.state !== 'idle' && request.reload(), options)
  if (getCurrentInstance() && !options.background) useScreen({ entered, left })
  else entered({ query: {}, params: {} })
  onScopeDispose(drop, true)

  if (options.watch) {
    watch(options.watch, () => {
      if (isShown) return void request.load(...question)
      request.data = undefined
      isOwed = true
    })
  }
  return request
}
