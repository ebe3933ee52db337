import { onScopeDispose } from 'vue'

/**
 * Events by name, with what each carries. An area adds its own beside the code that emits them:
 *
 *     declare module '@/shell/eventBus' {
 *       interface BusEvents { showCheckPoint: boolean }
 *     }
 */
export interface BusEvents {
  /** Shows the loading mask, with a text or with the one it has. */
  'loading-start': string | void
  'loading-end': void
  /** Another account may be signed in: what depends on it asks again. */
  login: void
  loginSuccess: { userName: string }
  /** The server no longer knows the session. */
  loginTimeout: void
  relogin: void
  /** The user stepped back out of the app. */
  backEnd: void
}

type Handler = (payload: never) => void
const handlers = new Map<keyof BusEvents, Handler[]>()

/** Calls the handlers of a name in the order they came, before it returns. */
function emit<K extends keyof BusEvents>(name: K, ...payload: BusEvents[K] extends void ? [] : [BusEvents[K]]): void
function emit(name: keyof BusEvents, payload?: unknown) {
  for (const handler of [...(handlers.get(name) ?? [])]) {
    try {
      handler(payload as never)
    } catch (error) {
      // One area's fault must not keep an event from the others.
      console.error(`[错误]${name}`, error)
    }
  }
}

/** Listens until the returned function is called. Components use `useBus`. */
function on<K extends keyof BusEvents>(name: K, handler: (payload: BusEvents[K]) => void): () => void {
  const entry = ((payload: never) => handler(payload)) as Handler
  handlers.set(name, [...(handlers.get(name) ?? []), entry])
  return () =>
    handlers.set(
      name,
      (handlers.get(name) ?? []).filter((other) => other !== entry),
    )
}

export const eventBus = { emit, on }

/** Listens for as long as the component lives, also while it is kept out of sight. */
export function useBus<K extends keyof BusEvents>(name: K, handler: (payload: BusEvents[K]) => void) {
  onScopeDispose(on(name, handler))
}
