import { asShown } from '@/net/presentRecord'
import { useReadAnew } from '@/net/readAnew'
import { required, useRequest } from '@/net/useRequest'
import { useBus } from '@/shell/eventBus'

interface Staged {
  state?: number
  workFlowState?: string
}

interface Options<R> {
  /** The order on the page. */
  order: () => R | undefined
  ask: (order: R) => Promise<R | undefined>
  /** What somebody who decides about it looks at. */
  judged: (order: R) => unknown
}

/** Orders become late by themselves. Whoever has one open goes on with it as it was: nobody has done anything to it. */
function unlessLate<R extends Staged>(shown: R, now: R): R {
  const isLateNow = now.state === 1 && (shown.state === 0 || shown.state === 2)
  return isLateNow ? { ...now, state: shown.state, workFlowState: shown.workFlowState } : now
}

/**
 * For the page of an order: keeps what it shows true, after a lost answer, too. Colleagues work on the same order, so
 * each step asks once more whether the page still shows it as it is.
 */
export function useCurrentOrder<R extends Staged>({ order, ask, judged }: Options<R>) {
  async function read(shown: R) {
    const found = await ask(shown)
    return found && unlessLate(shown, found)
  }
  function show(found: R) {
    const shown = order()!
    // What the server no longer says of it is gone.
    for (const field of Object.keys(shown)) if (!(field in found)) delete shown[field as keyof R]
    Object.assign(shown, found)
  }
  const now = useRequest(() => required(read({ ...order()! })), { when: 'asked', loaded: show })
  const reload = async () => void (order() && (await now.reload()))
  useReadAnew(reload)
  // Whoever comes back here has been called away while it was stored.
  useBus('order-stored-late', reload)

  return {
    reload,
    /** In front of a step, in its `send`: rejects when the order is another than on the page. */
    async confirm() {
      const shown = { ...order()! }
      await asShown(shown, () => read(shown), judged, '工单')
    },
  }
}
export type CurrentOrder = Pick<ReturnType<typeof useCurrentOrder>, 'reload' | 'confirm'>
