import type { GridPoint, PipeFeatureGroup } from '@/net/pipeTypes'
import { endQuery } from '../query/endQuery'
import type { MapPage } from '../page/mapPage'
import {
  modeAddPoint,
  modeConnect,
  modeFacilityTools,
  modeReceiveArea,
  modeReceivePoint,
  modeTrash,
} from '../page/modeNumbers'
import { inMode, keepTaps, toIdle, type Declaration } from '../page/panels'
import { searchedPlace } from '../search/searchedPlace'
import type { QueriedPlace } from './detail/panelState'
import type { FacilityEntry } from './entries'

declare module '../page/panels' {
  interface Panels {
    facilityDetail?: {
      isEditMode: boolean
      /** A point is being moved under the crosshair. */
      isRelocatePoint: boolean
      showQueryResult: (groups: PipeFeatureGroup[], about?: QueriedPlace) => void
      /** Only to choose a point from, for a new pipe or a relation. */
      showQueryResultAdd: (groups: PipeFeatureGroup[]) => void
      /** Begins a new line at this point. */
      connectLine: (start: FacilityEntry) => void
      /** Silent, it does not ask the page to go back to the query tool. */
      closeFacilityDetail: (silent?: boolean) => void
      reset: () => void
    }
    facilityAdd?: { open: (options?: { isSewerage?: boolean }) => void }
    facilityReceive?: {
      startReceive: () => void
      /** Back to picking by tap. */
      queryPoint: () => void
      /** `done` is called when an area was drawn. */
      queryArea: (done: () => void) => void
      /** Asks about picks that were not received yet. Fulfilled with false when the user stays with them. */
      close: () => Promise<boolean>
    }
    facilityTrash?: { startReceive: () => void; cancle: () => Promise<void> }
  }
}

const connecting = (page: MapPage, place: GridPoint) => void page.queryByCircle(place, 3)

/** The pipes that were picked and not received yet are at stake. */
async function endReception(page: MapPage) {
  if ((await page.panels.facilityReceive?.close()) === false) return false
  toIdle(page)
  return true
}

export default {
  panels: {
    facilityDetail: { load: () => import('./detail/FacilityDetail.vue'), loadWith: ['problemPointCheck'] },
    facilityAdd: { load: () => import('./add/FacilityAdd.vue'), when: (page) => page.facilityCtrlVisible },
    facilityReceive: { load: () => import('./reception/FacilityReceive.vue'), loadWith: ['gwjs'] },
    facilityTrash: { load: () => import('./trash/FacilityTrash.vue') },
  },
  modes: [
    { mode: modeReceivePoint, tap: keepTaps, end: endReception },
    { mode: modeReceiveArea, tap: keepTaps, end: endReception },
    {
      mode: modeAddPoint,
      tap(page, { mapPoint }) {
        if (page.isConnectLine) return connecting(page, mapPoint)
        page.addMapPoint(mapPoint)
        // Under the crosshair, whose address is kept with the point.
        page.setMapCenter(mapPoint.x, mapPoint.y)
      },
      end(page, keepDetail) {
        endQuery(page, keepDetail)
        toIdle(page)
        page.facilityCtrlVisible = false
      },
    },
    {
      mode: modeTrash,
      tap: keepTaps,
      async end(page) {
        await page.panels.facilityTrash?.cancle()
        page.mode = modeFacilityTools
        return true
      },
    },
    {
      mode: modeConnect,
      takes: (page) => page.isQuery || page.isConnectLine,
      tap(page, { mapPoint }, sign) {
        const place = searchedPlace(sign) ?? mapPoint
        if (page.isQuery) void page.queryFacility(place)
        else connecting(page, place)
      },
    },
  ],
  buttons: [
    {
      column: 'map',
      order: 20,
      label: '新增',
      icon: 'zengjia',
      run: (page) => page.showFacilityAdd(),
      shown: (page) => page.isEditMode,
      modes: [modeAddPoint],
    },
    {
      column: 'map',
      order: 30,
      label: '关联',
      icon: 'wulianwang',
      run: (page) => page.connect(),
      shown: (page) => page.isEditMode,
      modes: [modeConnect],
    },
    {
      column: 'map',
      order: 40,
      label: '删除',
      icon: 'shanchu',
      run: (page) => page.trash(),
      shown: (page) => page.isEditMode,
      modes: [modeTrash],
    },
    {
      column: 'map',
      order: 60,
      label: '接收',
      icon: 'guanwangjieshou',
      run: (page) => page.startReceive(),
      shown: (page) => page.receiveVisible && !page.isEditMode,
      modes: [modeReceivePoint, modeReceiveArea],
    },
    {
      column: 'sub',
      order: 10,
      label: '点选',
      icon: 'dingwei2',
      run: (page) => page.receiveFacilityByPoint(),
      shown: inMode(modeReceivePoint, modeReceiveArea),
      modes: [modeReceivePoint],
    },
    {
      column: 'sub',
      order: 20,
      label: '框选',
      icon: 'quyu',
      run: (page) => page.receiveFacilityByDraw(),
      shown: inMode(modeReceivePoint, modeReceiveArea),
      modes: [modeReceiveArea],
    },
  ],
  beforeModule: (page) => page.panels.facilityDetail?.closeFacilityDetail(true),
  crossHair: (page) => page.facilityCtrlVisible || Boolean(page.panels.facilityDetail?.isRelocatePoint),
} satisfies Declaration
