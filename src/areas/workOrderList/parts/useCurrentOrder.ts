import { useReadAnew } from '@/net/readAnew'
import { required, useRequest } from '@/net/useRequest'
import { useBus } from '@/shell/eventBus'

/**
 * For the page of an order: keeps what it shows true. After a lost answer a step may be taken all the same, now or a
 * little later. So the order is read anew at once, and once more before anything else is done about it.
 */
export function useCurrentOrder<R>(ask: () => Promise<R | undefined>, show: (order: NonNullable<R>) => void) {
  const order = useRequest(() => required(ask()), { when: 'asked', loaded: show })
  let isInDoubt = false
  function doubt() {
    isInDoubt = true
    return order.reload()
  }
  useReadAnew(doubt)
  // Whoever comes back here has been called away while it was stored.
  useBus('order-stored-late', doubt)

  return {
    doubt,
    /** Answers whether the page shows the order as it is. Otherwise the user knows, or has left. */
    async isCurrent() {
      if (!isInDoubt) return true
      order.clear()
      isInDoubt = !(await order.current())
      return !isInDoubt
    },
  }
}
export type CurrentOrder = ReturnType<typeof useCurrentOrder>
