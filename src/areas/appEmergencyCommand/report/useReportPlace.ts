import { ref, shallowRef } from 'vue'
import { lngLat } from '@/map/street/places'
import { accepted, emergencyService, acceptedData, type DutyRoleInfo, type TurnOutInfo } from '@/net/emergencyService'
import { createSteps, takeStep } from '@/net/steps'
import { openScreen } from '@/shell/navigation'
import { findAddedPoint } from '../dutyRequests'
import { $ecDialog } from '../ecDialog'
import { complain, orSay, say } from '../feedback'
import { storedEndPoint, storedNewRoad, storedTaskMove, storedTemporaryPoint } from '../handedOver'
import { pointlessTask } from '../home/dutyState'
import { nearbyRoads, pointWkt, type LocatedPoint, type NearbyRoad } from '../map/dutyPoints'
import { getCurrentPosition, proposeOwnPoint } from '../map/position'
import { noPlace, placeFor } from './siteReport'

/** Where a report is about: the task point, a road that a patrol picks, or the temporary point of an extra turn-out. */
export function useReportPlace() {
  const place = ref(noPlace())
  const roads = shallowRef<NearbyRoad[]>([])
  const steps = createSteps()

  function takeRoad({ name, district = '', unit = '', wkt = '' }: NearbyRoad) {
    place.value = { hasTask: false, taskName: name, district, unit, locationWkt: wkt }
  }

  async function takeTemporaryPoint() {
    // A quick tap comes before the dialog's map has stored one.
    const point = storedTemporaryPoint.get() ?? (await proposeOwnPoint())
    if (!point) return
    const { x, y, name } = point
    const taken = { ...noPlace(), taskName: name, locationWkt: pointWkt(point) }
    place.value = taken
    const region = await acceptedData(emergencyService.getRegionAndUnitByPoint({ x, y })).catch(
      say('获取行政区以及分公司名称失败', 1000),
    )
    if (region && place.value.locationWkt === taken.locationWkt) place.value = { ...taken, ...region }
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

  /** Whenever the task was read. Without `points` the roads stay as they are. */
  function settle(role: DutyRoleInfo, info: TurnOutInfo, points?: LocatedPoint[]) {
    if (info.taskName === pointlessTask) return confirmTemporaryPoint()
    storedTemporaryPoint.remove()
    const found = placeFor(role, info)
    // The road that a patrol has picked outlasts a look at the map.
    if (found.hasTask || place.value.hasTask) place.value = found
    const here = getCurrentPosition()
    if (!found.hasTask && !points) complain('获取所有布防点与历史风险点失败', 1000)
    if (!found.hasTask && points && here) roads.value = nearbyRoads(points, lngLat([here.x, here.y]))
    const road = storedNewRoad.get()
    storedNewRoad.remove()
    if (!road) return
    const { street: taskName, district, unit, wkt: locationWkt } = road
    place.value = { hasTask: found.hasTask, taskName, district, unit, locationWkt, isNewRoad: true }
  }

  /** Makes the temporary point a risk point and the crew's task, once. Answers whether the report may follow. */
  async function storeTemporaryPoint() {
    const point = storedTemporaryPoint.get()
    if (!point) return true
    const { x, y, name } = point
    storedEndPoint.set(`${y},${x}`)
    const find = () => findAddedPoint(point)
    // An earlier visit may have made it already.
    const run = async () =>
      (await find()) ?? acceptedData(emergencyService.addWaterPoint({ x, y, name, oid: 0, roadId: 0 }))
    const oid = await steps.take('add', { run, find }).catch(orSay('新增风险点失败'))
    if (oid === undefined) return false
    storedTaskMove.set({ from: 0, to: oid })
    // Twice does no harm.
    const bind = () => accepted(emergencyService.updateExtraTurnOutPoint({ oid })).then(() => true)
    const isBound = await takeStep({ run: bind, find: bind }).catch(orSay('修改当前额外出勤信息布防点和内涝点失败'))
    if (isBound) storedTemporaryPoint.remove()
    return Boolean(isBound)
  }

  return { place, roads, settle, takeRoad, storeTemporaryPoint }
}
