import { ref } from 'vue'
import { getLocateInfo, type LocateInfo } from '@/location/locateHelper'
import { askToCheckGps } from '@/location/tellUnlocated'
import type { Graphic } from '@/map/contract'
import { createPictureMarkSymbol } from '@/map/drawing'
import { useGraphicsLayer } from '@/map/useLayer'
import { useMap, useMapHost } from '@/map/useMap'
import { usePoll } from '@/net/usePoll'
import { picture } from '@/shell/pictures'

const arrowSymbol = (angle: number) =>
  ({ type: 'picture-marker', url: picture('appPipeInspect/heading'), width: 44, height: 44, angle }) as const

/** Degrees clockwise from north; nothing from a phone without a compass. */
function headingOf(event: DeviceOrientationEvent & { webkitCompassHeading?: number }) {
  return event.webkitCompassHeading ?? (event.absolute && event.alpha !== null ? 360 - event.alpha : undefined)
}

/** Shows where the phone is and follows it. Only the page that is shown asks, so there is one timer at most. */
export function useOwnPosition() {
  const host = useMapHost()
  const locateMapVisible = ref(false)
  const locateLoading = ref(false)
  const layer = useGraphicsLayer('locateLayer', { index: 998, when: () => locateMapVisible.value })

  let place: LocateInfo | undefined
  let heading: number | undefined
  let arrow: Graphic | undefined

  function showOrientationArrow() {
    if (!place || heading === undefined) return
    if (arrow) arrow.symbol = arrowSymbol(heading)
    else arrow = createPictureMarkSymbol(layer, place.x, place.y, arrowSymbol(heading))
  }

  function turned(event: Event) {
    const now = headingOf(event as DeviceOrientationEvent)
    // A compass trembles, and each new angle is painted.
    if (now === undefined || (heading !== undefined && Math.abs(now - heading) < 10)) return
    heading = Math.round(now / 10) * 10
    showOrientationArrow()
  }
  useMap(
    () =>
      ['deviceorientationabsolute', 'deviceorientation'].map((type) => {
        addEventListener(type, turned)
        return { remove: () => removeEventListener(type, turned) }
      }),
    () => locateMapVisible.value,
  )

  function show(position: LocateInfo, zoom?: number) {
    if (!position.x || !position.y) return
    place = position
    arrow = undefined
    layer.removeAll()
    const symbol = { url: picture('appPipeInspect/locate'), width: 30, height: 30 }
    createPictureMarkSymbol(layer, place.x, place.y, symbol, { type: 'locateLayer' })
    showOrientationArrow()
    void host.map?.baseView.centerOn(place, zoom)
  }

  usePoll(
    async (isWanted) => {
      const position = await getLocateInfo()
      if (isWanted()) show(position)
    },
    5000,
    { while: () => locateMapVisible.value, immediate: false },
  )

  async function locateBtnCLick() {
    if (locateLoading.value) return
    if (locateMapVisible.value) {
      locateMapVisible.value = false
      return layer.removeAll()
    }
    locateLoading.value = true
    const position = await getLocateInfo()
    locateLoading.value = false
    if (!position.x || !position.y) {
      return void askToCheckGps()
    }
    locateMapVisible.value = true
    show(position, 10)
  }

  return { locateMapVisible, locateLoading, locateBtnCLick }
}
