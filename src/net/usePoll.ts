import { onScopeDispose, ref, toValue, watch, type MaybeRefOrGetter } from 'vue'
import { useScreen } from '@/shell/navigation'
import { onUserChange } from '@/shell/session'

/** One round. After each `await` it asks `isWanted` before it uses the answer. */
type Round = (isWanted: () => boolean) => unknown

/**
 * Repeats a round, with a pause of `every` milliseconds after each, so that a slow line never has two under way.
 * A round that fails is logged and the next one comes. It stops by itself when another account signs in.
 */
export function createPoll(round: Round, every: MaybeRefOrGetter<number>) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let run = 0
  let stopWatchingUser: (() => void) | undefined

  function stop() {
    run++
    clearTimeout(timer)
    stopWatchingUser?.()
  }

  async function next(own: number) {
    try {
      await round(() => own === run)
    } catch (error) {
      console.error('[失败]轮询', error)
    }
    if (own === run) timer = setTimeout(next, toValue(every), own)
  }

  /** Begins anew, with a round at once or after the first pause. A round that is under way is no longer wanted. */
  function start({ immediate = true } = {}) {
    stop()
    stopWatchingUser = onUserChange(stop)
    if (immediate) void next(run)
    else timer = setTimeout(next, toValue(every), run)
  }

  return { start, stop }
}

interface PollOptions {
  /** It polls only while this holds. */
  while?: () => boolean
  /** False waits one pause before the first round. */
  immediate?: boolean
  /** Goes on while another screen is shown, for as long as the component lives. */
  background?: boolean
}

/** A poll that runs while the component's screen is shown. `now` begins a round at once, if it is running. */
export function usePoll(round: Round, every: MaybeRefOrGetter<number>, options: PollOptions = {}) {
  const poll = createPoll(round, every)
  const isShown = ref(false)
  useScreen({ entered: () => (isShown.value = true), left: () => (isShown.value = options.background ?? false) })

  const shouldRun = () => isShown.value && (options.while?.() ?? true)
  watch(shouldRun, (runs) => (runs ? poll.start(options) : poll.stop()), { flush: 'sync' })
  onScopeDispose(poll.stop)

  return {
    now() {
      if (shouldRun()) poll.start()
    },
  }
}
