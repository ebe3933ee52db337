import { goBack, useScreen } from '@/shell/navigation'

/**
 * Steps back from the component's own screen. Questions of this area lie over any screen, so another one may have been
 * opened before the answer: that one stays.
 */
export function useLeave() {
  let isShown = false
  useScreen({ entered: () => (isShown = true), left: () => (isShown = false) })
  return (way: number | (() => unknown) = 1) => void (isShown && (typeof way === 'number' ? goBack(way) : way()))
}
