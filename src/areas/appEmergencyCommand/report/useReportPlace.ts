import { ref, shallowRef } from 'vue'
import { lngLat } from '@/map/street/places'
import { accepted, emergencyService, acceptedData, type DutyRoleInfo, type TurnOutInfo } from '@/net/emergencyService'
import { createSteps } from '@/net/steps'
import { openScreen } from '@/shell/navigation'
import { getDutyPoints } from '../dutyRequests'
import { $ecDialog } from '../ecDialog'
import { orSay, say } from '../feedback'
import { storedEndPoint, storedNewRoad, storedTaskMove, storedTemporaryPoint, type TemporaryPoint } from '../handedOver'
import { locateDutyPoints, nearbyRoads, pointWkt, positionText, type NearbyRoad } from '../map/dutyPoints'
import { getCurrentPosition, proposeOwnPoint } from '../map/position'
import { noPlace, placeFor } from './siteReport'

/** The task of an extra turn-out that has no point yet. */
export const pointlessTask = '默认点'

/** Where a report is about: the task point, a road that a patrol picks, or the temporary point of an extra turn-out. */
export function useReportPlace() {
  const place = ref(noPlace())
  const roads = shallowRef<NearbyRoad[]>([])
  const steps = createSteps()

  async function findRoads() {
    const here = getCurrentPosition()
    const points = here && (await getDutyPoints())
    if (points?.length) roads.value = nearbyRoads(points, lngLat([here!.x, here!.y]))
  }

  function takeRoad({ name, district = '', unit = '', wkt = '' }: NearbyRoad) {
    place.value = { hasTask: false, taskName: name, district, unit, locationWkt: wkt }
  }

  async function takeTemporaryPoint() {
    // A quick tap comes before the dialog's map has stored one.
    const point = storedTemporaryPoint.get() ?? (await proposeOwnPoint())
    if (!point) return
    const { x, y, name } = point
    const region = await acceptedData(emergencyService.getRegionAndUnitByPoint({ x, y })).catch(
      say('获取行政区以及分公司名称失败', 1000),
    )
    if (region) place.value = { hasTask: true, taskName: name, ...region, locationWkt: pointWkt(point) }
  }

  function confirmTemporaryPoint() {
    const point = storedTemporaryPoint.get()
    if (point && place.value.locationWkt === pointWkt(point)) return
    place.value = noPlace()
    steps.reset()
    if (point?.origin === 'ecHandleMap') return void takeTemporaryPoint()
    $ecDialog.toast({
      title: '提示',
      message: '请确认您的临时布防点',
      confirmText: '确认',
      cancelText: '修改地点',
      mapConfig: { showMap: true, showCurrentPosition: true, mode: 'showCurPosBdPoint' },
      confirm: takeTemporaryPoint,
      cancel: () => openScreen('ecHandleMap', { query: { handleMode: 'chooseNewPoint' } }),
    })
  }

  /** Whenever the task was read. */
  function settle(role: DutyRoleInfo, info: TurnOutInfo) {
    if (info.taskName === pointlessTask) return confirmTemporaryPoint()
    storedTemporaryPoint.remove()
    const found = placeFor(role, info)
    // The road that a patrol has picked outlasts a look at the map.
    if (found.hasTask || place.value.hasTask) place.value = found
    if (!found.hasTask) void findRoads()
    const road = storedNewRoad.get()
    storedNewRoad.remove()
    if (!road) return
    const { street: taskName, district, unit, wkt: locationWkt } = road
    place.value = { hasTask: found.hasTask, taskName, district, unit, locationWkt, isNewRoad: true }
  }

  /** Answers the risk point's id. An earlier try whose answer was lost may have made it already. */
  async function addPoint({ x, y, name }: TemporaryPoint) {
    const points = locateDutyPoints((await accepted(emergencyService.getAllDefenceAndWaterPoint())) ?? [])
    const made = points.find((other) => other.name === name && other.x === x && other.y === y)
    return made?.oid ?? acceptedData(emergencyService.addWaterPoint({ x, y, name, oid: 0, roadId: 0 }))
  }

  /** Makes the temporary point a risk point and the crew's task, once. Answers whether the report may follow. */
  async function storeTemporaryPoint() {
    const point = storedTemporaryPoint.get()
    if (!point) return true
    storedEndPoint.set(`${point.y},${point.x}`)
    storedTaskMove.set({ from: pointlessTask, to: positionText(point) })
    const oid = await steps.take('add', () => addPoint(point)).catch(orSay('新增风险点失败'))
    if (oid === undefined) return false
    const isBound = await accepted(emergencyService.updateExtraTurnOutPoint({ oid })).then(
      () => true,
      orSay('修改当前额外出勤信息布防点和内涝点失败'),
    )
    if (isBound) storedTemporaryPoint.remove()
    return Boolean(isBound)
  }

  return { place, roads, settle, takeRoad, storeTemporaryPoint }
}
