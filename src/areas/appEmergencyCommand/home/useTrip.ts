/*
 * Holds the state of one drive: the route steps the map shows, and a poll that asks the server
 * whether the crew has arrived. start fills both from the handed-over payload, while
 * setNavigationRoute only fetches a new route and leaves the poll alone. On arrival the poll stops
 * itself, clears the route and may ask the crew to report; end does the same stopping and also
 * removes the stored trip.
 */
import dayjs from 'dayjs'
import { onScopeDispose, shallowReactive } from 'vue'
import { accepted, emergencyService, type RouteStep } from '@/net/emergencyService'
import { getToken } from '@/net/requestLayer'
import { createPoll } from '@/net/usePoll'
import { openScreen } from '@/shell/navigation'
import { oneAtATime } from '@/shell/oneAtATime'
import { getDrivingRoute, toGetTurnOutInfo } from '../dutyRequests'
import { $ecDialog } from '../ecDialog'
import { complain } from '../feedback'
import { storedTrip, type StartReportPayload } from '../handedOver'
import { positionText } from '../map/dutyPoints'
import { startPointText } from '../map/position'

/** The drive to the task point: its route on the map, and the check whether the crew has arrived. */
export function useTrip() {
  const route = shallowReactive({ showDutyNavigation: false, dutyNavigationRoutes: [] as RouteStep[] })
  const showRoute = (steps?: RouteStep[]) =>
    Object.assign(route, { showDutyNavigation: Boolean(steps), dutyNavigationRoutes: steps ?? [] })

  let expected = { predictTime: '', carName: '' }

  const arrivalCheck = createPoll(async (isWanted) => {
    if (!getToken()) return
    const hasArrived = await accepted(emergencyService.updateDistanceState(expected))
    // The answer is compared as text, so both true and 'true' count. isWanted is asked after the
    // await, because the drive may have ended while the request was under way.
    if (!isWanted() || String(hasArrived) !== 'true') return
    // Comes before the next request, so the route goes on arrival even when toReportArrival is not
    // 1 and no dialog follows.
    stop()
    const info = await toGetTurnOutInfo()
    if (Number(info?.toReportArrival) !== 1) return
    $ecDialog.toast({
      title: '提示',
      message: '已到达目的地附近，请上报到位情况',
      showCancelBtn: false,
      confirm: () => openScreen('ecDutyReport', { params: { isAutoArrivedSignIn: true } }),
    })
  }, 2000)
  onScopeDispose(arrivalCheck.stop)

  function stop() {
    arrivalCheck.stop()
    showRoute(undefined)
  }

  async function setNavigationRoute() {
    showRoute(undefined)
    const endPoint = positionText((await toGetTurnOutInfo()) ?? {})
    // An empty endPoint ends the expression early, so the start is only looked up when there is
    // somewhere to go.
    const startPoint = endPoint && startPointText()
    if (!endPoint || !startPoint) return
    // At most four attempts, with no pause between them. The first that does not throw ends the
    // loop, even if it brings no steps; the navigation then stays hidden.
    for (let attempt = 0; attempt < 4; attempt++) {
      try {
        return showRoute((await getDrivingRoute(startPoint, endPoint, 0))?.steps)
      } catch (error) {
        console.error('[失败]获取导航方案', error)
      }
    }
    complain('多次获取导航方案失败')
  }

  return {
    route,
    setNavigationRoute: oneAtATime(setNavigationRoute),
    start({ dutyNavigationRoutes, durationSeconds, carName }: StartReportPayload) {
      // The empty array matters: it is truthy, so the navigation shows even without steps, whereas
      // undefined would hide it.
      showRoute(dutyNavigationRoutes ?? [])
      // With 600 seconds at 09:55:00 the predicted time ends in 100500; a missing duration gives
      // the present moment.
      expected = {
        carName,
        predictTime: dayjs(Date.now() + Number(durationSeconds || 0) * 1000).format('YYYYMMDDHHmmss'),
      }
      arrivalCheck.start({ immediate: false })
    },
    end() {
      stop()
      storedTrip.remove()
    },
  }
}
