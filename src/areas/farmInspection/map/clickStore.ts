import type { TapEvent } from '@/map/contract'

type TapHandler = (tap: TapEvent) => unknown

/** Routes the taps of the farm map to the handlers whose names are in the queue. */
export function createClickStore() {
  const handlers = new Map<string, TapHandler>()
  let queue: string[] = []
  let before: string[] = []

  return {
    register: ({ name, callback }: { name: string; callback: TapHandler }) => void handlers.set(name, callback),
    resetQueue(names: string[]) {
      before = queue
      queue = names
    },
    /** Back to the queue before the last `resetQueue`. */
    recoverQueue: () => void (queue = before),
    /** Answers whether anybody took the tap. */
    dispatch(tap: TapEvent) {
      for (const name of queue) handlers.get(name)?.(tap)
      return queue.length > 0
    },
  }
}
