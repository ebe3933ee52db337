import { getCurrentInstance, shallowRef, watch } from 'vue'
import { useScreen } from '@/shell/navigation'

/** Grows whenever the server may hold something else than what the app shows. */
const doubts = shallowRef(0)

/** Has everything read anew that shows what the server holds. `useSend` calls it after a lost answer. */
export const readAllAnew = () => void doubts.value++

/**
 * For loaders, and for what shows records without one: `read` runs when the server may hold something else by now.
 * That is at once while the screen is shown, and otherwise when the user comes back to it. Call the returned function
 * with every question of your own: what was asked since then needs no second one.
 */
export function useReadAnew(read: () => unknown, { background = false } = {}): () => void {
  let known = doubts.value
  let isShown = background || !getCurrentInstance()
  const asked = () => void (known = doubts.value)

  function look() {
    if (!isShown || known === doubts.value) return
    asked()
    void read()
  }
  watch(doubts, look, { flush: 'sync' })

  if (!isShown) {
    useScreen({
      entered() {
        isShown = true
        // The screen may be about to ask by itself.
        queueMicrotask(look)
      },
      left: () => void (isShown = false),
    })
  }
  return asked
}
