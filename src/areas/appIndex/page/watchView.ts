import { watch } from 'vue'
import { mapUtils } from '@/map/mapUtils'
import { locationService } from '@/location/locationService'
import type { MapPage } from './mapPage'
import { modeAddNote, modeAddPoint, modeProblemReport } from './modeNumbers'

/** The base map's own tiles end here; nearer, the network stands on plain ground. */
const lastBaseMapZoom = 14

/** Follows the movements of the map. */
export function watchView(page: MapPage) {
  const { baseView, mapEntity, initedLayer } = page

  let baseMapId = mapEntity.getSubComponent('zelkMapType')?.mapTypeList[0]?.id
  const dressBaseMap = () => {
    const layer = initedLayer.baseMaps[String(baseMapId)]?.[0]
    if (layer) layer.visible = baseView.zoom <= lastBaseMapZoom
  }
  mapEntity.on('base-map-change', (id) => {
    baseMapId = id
    dressBaseMap()
  })
  baseView.watch('zoom', mapUtils.debounce(dressBaseMap, 200))

  const rest = mapUtils.debounce(() => void follow(page), 100)
  const moving = () => {
    // The address of the place that was left must not be taken for that of the next.
    page.targetAddress = ''
    page.targetAddressVisible = false
    rest()
  }
  baseView.watch('extent.center', moving)
  // The map tells when it has come to rest; under the finger it moves before.
  baseView.container.addEventListener('pointermove', ({ buttons }) => void (buttons && moving()))
  void follow(page)
  // A place is told its address also when the map stays where it is.
  watch(
    () => page.facilityCtrlVisible || page.markCtrlVisible,
    (isPlacing) => {
      // The next crosshair may be another tool's.
      if (isPlacing) void follow(page)
      else page.targetAddressVisible = false
    },
  )

  baseView.watch(
    'extent',
    mapUtils.debounce2(() => {
      if (page.currentModuleId === 'unitJudge') page.handlePshAggregation()
    }),
  )
}

/** Keeps what is being placed under the crosshair. */
async function follow(page: MapPage) {
  const { x, y } = page.baseView.center
  const [centerX, centerY] = [x.toFixed(2), y.toFixed(2)]
  Object.assign(page, { centerX, centerY })
  if (page.mode === modeProblemReport) page.drawQuestionArea()

  const isPlacing = page.facilityCtrlVisible || page.markCtrlVisible
  if (![modeAddPoint, modeAddNote].includes(page.mode) || !isPlacing || !page.currentClickPoint) return
  page.currentClickPoint.geometry = { x, y }
  page.targetAddressVisible = true
  const address = await addressAt(x, y)
  // The map may have moved on meanwhile.
  if (page.centerX === centerX && page.centerY === centerY && page.targetAddressVisible) page.targetAddress = address
}

/** Empty where there is none, and when it cannot be asked for. */
export async function addressAt(x: number, y: number): Promise<string> {
  try {
    const { addressComponent: parts } = await locationService.getLocationAddressByGzPoint({ x, y })
    if (!parts) return ''
    return [parts.city, parts.district, parts.township, parts.street, parts.streetNumber].join('')
  } catch (error) {
    console.error('[失败]查询地址', error)
    return ''
  }
}
