import { onMounted, watch } from 'vue'
import { useBlink } from '@/map/useBlink'
import { useGraphicsLayer } from '@/map/useLayer'
import type { GridPoint } from '@/net/pipeTypes'
import { useMapPage } from '../../page/mapPage'
import { drawMark, drawOutline, wellZoom } from './drawing'
import { useShownUnit } from './shownUnit'

/** For the small pages over the map: the unit's outline, and one blinking point that the map follows. */
export function useMarkedPlace(point: () => Partial<GridPoint> | undefined) {
  const page = useMapPage()
  drawOutline(page.apiInstance, useGraphicsLayer('unitOnlyLayer'), useShownUnit().unitRow.wkt)
  const marks = useGraphicsLayer('unitWellLayer')
  useBlink(500).blink(marks)

  function show() {
    const place = point()
    if (drawMark(page.apiInstance, marks, place)) page.showPlace(place!, wellZoom)
  }
  onMounted(show)
  watch(point, show, { flush: 'post' })
}
