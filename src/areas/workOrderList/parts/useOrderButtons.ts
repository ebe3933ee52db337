import { computed } from 'vue'
import { isOutdated } from '@/net/requestFailure'
import type { OrderButton } from './orderButtons'
import type { CurrentOrder } from './useCurrentOrder'
import type { OrderSteps } from './useOrderSteps'

/** What the page of an order keeps of its buttons. */
export interface ButtonsPage<A> {
  /** The last one, as long as not all is done that belongs to it, or nobody knows whether its step is taken. */
  unfinished?: OrderButton<A>
}

/** The buttons below an order, for its `ActionBar`. An unfinished one stays, whatever has become of the order. */
export function useOrderButtons<A>(
  page: ButtonsPage<A>,
  offered: () => OrderButton<A>[][],
  actions: A & Pick<OrderSteps, 'isUnfinished' | 'allow'>,
  { confirm, reload }: CurrentOrder,
) {
  const isOffered = ({ text }: OrderButton<A>) =>
    offered()
      .flat()
      .some((other) => other.text === text)

  /** Whether a button may take its step. An unfinished one may have taken it: then the order is another since. */
  async function mayBegin(button: OrderButton<A>) {
    try {
      await confirm()
      return isOffered(button)
    } catch (error) {
      if (isOutdated(error) && button.text === page.unfinished?.text) return false
      throw error
    }
  }

  async function press(button: OrderButton<A>) {
    actions.allow(() => mayBegin(button))
    await button.press(actions)
    const isUnfinished = actions.isUnfinished()
    if (isUnfinished !== undefined) page.unfinished = isUnfinished ? button : undefined
    if (isUnfinished) await reload()
  }

  return computed(() => {
    const { unfinished } = page
    const groups = unfinished && !isOffered(unfinished) ? [[unfinished], ...offered()] : offered()
    return groups.map((group) =>
      group.map((button) => ({ text: button.text, refusal: button.refusal, run: () => void press(button) })),
    )
  })
}
