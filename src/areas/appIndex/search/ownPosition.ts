import { askToCheckGps } from '@/location/tellUnlocated'
import type { Graphic, MapView } from '@/map/contract'
import { Point } from '@/map/geometry'
import { logService } from '@/net/logService'
import { failureText, RequestFailure, showFailure } from '@/net/requestLayer'
import { PluginMissing } from '@/plugins/bridge'
import { getCurrentLocation, inGrid, PositionUnknown } from '@/location/locateHelper'
import { alert, confirm, spin } from '@/shell/dialogs'
import { useLatest } from '@/shell/latest'
import { picture } from '@/shell/pictures'
import type { MapPage } from '../page/mapPage'

export interface OwnPosition {
  /** 0 goes to where the user is; 1, at the start, asks before. */
  locateMap: (auto: 0 | 1) => Promise<void>
  /** Where the user was found last. */
  getCurrentLocation: () => Point | undefined
  /** The user has left: other screens do not wait for the position. */
  stopWaiting: () => void
}

/** Here people look for something else than what lies around them. */
const withoutQuery = ['clearDredge', 'wellLidMaintain', 'problemPointCheck']

const apart = (one: Point, other: Point) => Math.hypot(one.x - other.x, one.y - other.y)
/** Metres by which the middle is shifted to have fresh pictures fetched. */
const nudge = 0.2

/** The middle of the map. A push of the thumb may still be moving it. */
async function placeAtRest(baseView: MapView) {
  let place: Point
  do {
    place = baseView.center
    await new Promise(requestAnimationFrame)
  } while (apart(place, baseView.center))
  return place
}

export function ownPosition(page: MapPage): OwnPosition {
  const begin = useLatest()
  let marker: Graphic | undefined
  let stopSpinning = () => {}

  /** Whatever else is shown on the layer stays. */
  function mark({ x, y }: Point) {
    if (marker) page.positionLayer.remove(marker)
    const symbol = { url: picture('appIndex/loc_person'), width: '48px', height: '48px' }
    marker = page.apiInstance.createPictureMarkSymbol(page.positionLayer, x, y, symbol, { type: 'location' })
  }

  /** Who has left the map meanwhile is busy with something else. */
  const isInSight = () => page.baseView.container.isConnected

  async function offerToGoThere(place: Point, modeAtStart: number) {
    // So is who has come for a record, or has taken up a tool.
    if (page.handedOver || page.mode !== modeAtStart || !isInSight()) return
    if (!(await confirm({ title: '定位成功', message: '是否跳转到当前位置？' }))) return
    page.showPlace(place, 12)
    if (!withoutQuery.includes(page.currentModuleId)) void page.queryByCircle(place, 10)
  }

  function tellWhyNot(error: unknown, auto: 0 | 1) {
    if (error instanceof PositionUnknown) void logService.saveSystemLog({ msg: `[FE]error(appIndex)${error.message}` })
    if (!isInSight()) return
    if (error instanceof PositionUnknown) {
      void askToCheckGps()
    } else if (auto && error instanceof PluginMissing) {
      console.log('run on browser')
    } else if (error instanceof RequestFailure) {
      if (!auto) showFailure(error)
    } else {
      void alert({ message: `err${failureText(error)}` })
    }
  }

  return {
    async locateMap(auto) {
      const isLatest = begin()
      const { mode } = page
      const rest = placeAtRest(page.baseView)
      stopSpinning()
      const stop = (stopSpinning = auto ? () => {} : spin('正在定位'))
      try {
        const place = new Point(await inGrid(await getCurrentLocation()))
        if (!isLatest()) return
        mark(place)
        page.currentLocation = place
        if (auto) void offerToGoThere(place, mode)
        // Who has moved the map meanwhile, maybe to place something, is no longer waiting to be taken there.
        else if (apart(page.baseView.center, await rest) < nudge) page.showPlace(place)
      } catch (error) {
        if (isLatest()) tellWhyNot(error, auto)
      } finally {
        stop()
      }
    },
    getCurrentLocation: () => page.currentLocation,
    stopWaiting: () => stopSpinning(),
  }
}
