/*
 * Marks the phone's position on the map and, once the phone reports a compass heading, puts an
 * arrow with it. The button handler makes the first fix, switches `locateMapVisible` on and
 * centres the map; from then on this one flag decides whether the poll and the orientation
 * listeners run. Position and heading arrive independently, so each is remembered, and the arrow
 * is drawn only when both are known.
 */
import { ref } from 'vue'
import { getCurrentLocation, getLocateInfo, inGrid, type LocateInfo } from '@/location/locateHelper'
import { askToCheckGps } from '@/location/tellUnlocated'
import type { Graphic } from '@/map/contract'
import { createPictureMarkSymbol } from '@/map/drawing'
import { useGraphicsLayer } from '@/map/useLayer'
import { useMap, useMapHost } from '@/map/useMap'
import { RequestFailure, showFailure } from '@/net/requestFailure'
import { usePoll } from '@/net/usePoll'
import { picture } from '@/shell/pictures'

const arrowSymbol = (angle: number) =>
  ({ type: 'picture-marker', url: picture('appPipeInspect/heading'), width: 44, height: 44, angle }) as const

/** Degrees clockwise from north; nothing from a phone without a compass. */
function headingOf(event: DeviceOrientationEvent & { webkitCompassHeading?: number }) {
  // `alpha` grows counter-clockwise, hence the subtraction: an alpha of 90 is a heading of 270. A
  // reading that is not absolute has no fixed relation to north and gives nothing.
  return event.webkitCompassHeading ?? (event.absolute && event.alpha !== null ? 360 - event.alpha : undefined)
}

/** Shows where the phone is and follows it. Only the page that is shown asks, so there is one timer at most. */
export function useOwnPosition() {
  const host = useMapHost()
  const locateMapVisible = ref(false)
  const locateLoading = ref(false)
  const layer = useGraphicsLayer('locateLayer', { index: 998, when: () => locateMapVisible.value })

  let place: Pick<LocateInfo, 'x' | 'y'> | undefined
  let heading: number | undefined
  let arrow: Graphic | undefined

  // Called whenever either half changes. An arrow that is already drawn is only turned, by giving
  // it a new symbol.
  function showOrientationArrow() {
    if (!place || heading === undefined) return
    if (arrow) arrow.symbol = arrowSymbol(heading)
    else arrow = createPictureMarkSymbol(layer, place.x, place.y, arrowSymbol(heading))
  }

  function turned(event: Event) {
    const now = headingOf(event as DeviceOrientationEvent)
    // A compass trembles, and each new angle is painted.
    if (now === undefined || (heading !== undefined && Math.abs(now - heading) < 10)) return
    // Kept in steps of ten: 47 is stored as 50, and the next reading to be painted is one up to 40
    // or from 60.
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

  function show(position: Pick<LocateInfo, 'x' | 'y'>, zoom?: number) {
    // A missing or zero coordinate is no position; the last marker then stays.
    if (!position.x || !position.y) return
    place = position
    // `removeAll` takes the old arrow too. With the reference kept, the next call would turn a
    // graphic that is no longer on the layer.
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
    try {
      const position = await inGrid(await getCurrentLocation())
      // Set only after a position was found, so a failure leaves the tool switched off.
      locateMapVisible.value = true
      show(position, 10)
    } catch (error) {
      // The server converts the position. The phone's part was done then.
      if (error instanceof RequestFailure) showFailure(error, '定位失败，请稍后再试')
      else void askToCheckGps()
    } finally {
      locateLoading.value = false
    }
  }

  return { locateMapVisible, locateLoading, locateBtnCLick }
}
