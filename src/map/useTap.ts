import { useMap, useMapHost, type TapTaker } from './useMap'

/**
 * Takes the taps on the map while `when` holds. One tap has one taker: the one that became active last. If it
 * returns false, the tap goes to the one before, and finally to the page.
 */
export function useTap(take: TapTaker, when?: () => unknown) {
  const { takers } = useMapHost()
  useMap(() => {
    takers.unshift(take)
    return { remove: () => void takers.splice(takers.indexOf(take), 1) }
  }, when)
}
