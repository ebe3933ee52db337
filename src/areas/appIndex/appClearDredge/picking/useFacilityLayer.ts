import { watchEffect } from 'vue'
import type { Graphic, MapSymbol } from '@/map/contract'
import { useGraphicsLayer } from '@/map/useLayer'
import { useMapPage } from '../../page/mapPage'
import { geometryOf, type Shaped } from './shapes'

/**
 * A layer that always shows a list of facilities. Only what has changed is drawn again, so that one more pipe among
 * hundreds shows at once: `symbolOf` has to answer the same object for the same look.
 */
export function useFacilityLayer<F extends Shaped>(
  id: string,
  facilities: () => readonly F[],
  symbolOf: (facility: F) => MapSymbol,
  when?: () => unknown,
) {
  const { apiInstance } = useMapPage()
  const layer = useGraphicsLayer(id, { when })
  let drawn = new Map<F, Graphic>()

  watchEffect(() => {
    const next = new Map<F, Graphic>()
    const added: Graphic[] = []
    for (const facility of facilities()) {
      const symbol = symbolOf(facility)
      const known = drawn.get(facility)
      if (known?.symbol === symbol) {
        next.set(facility, known)
        drawn.delete(facility)
        continue
      }
      const geometry = geometryOf(facility)
      if (!geometry) continue
      const graphic = new apiInstance.Graphic({ geometry, symbol, attributes: { type: 'facility' } })
      next.set(facility, graphic)
      added.push(graphic)
    }
    layer.removeMany([...drawn.values()])
    if (added.length) layer.addMany(added)
    drawn = next
  })
  return layer
}
