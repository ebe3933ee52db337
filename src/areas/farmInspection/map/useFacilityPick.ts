/*
 * Lets the user pick a facility from the map. `queryAt` fetches what lies around a point and fills
 * `facilityList`; `pick` then checks a facility, by hand from the list or at once when it is the
 * only one, and `mark` makes it `chosen` and draws it. Unless the user may pick anywhere, the
 * phone's position is awaited in between, with the facility held in `checking`. As that wait can
 * be overtaken by another pick or by `clear`, each check asks whether it is still the latest
 * before it changes anything.
 */
import { shallowRef } from 'vue'
import { getCurrentLocation, inGrid, PositionUnknown } from '@/location/locateHelper'
import { tellUnlocated } from '@/location/tellUnlocated'
import { createPictureMarkSymbol, wktToPolyline } from '@/map/drawing'
import { useGraphicsLayer } from '@/map/useLayer'
import { useMapHost } from '@/map/useMap'
import { pipeService } from '@/net/pipeService'
import type { GridPoint } from '@/net/pipeTypes'
import { inOwnWords } from '@/net/requestFailure'
import { useRequest } from '@/net/useRequest'
import { moduleRegistry } from '@/session/moduleRegistry'
import { userStore } from '@/session/userStore'
import { toast } from '@/shell/dialogs'
import { useLatest } from '@/shell/latest'
import { picture } from '@/shell/pictures'
import {
  facilityGroups,
  isLine,
  isWithinReach,
  picked,
  type FacilityGroup,
  type PickedFacility,
} from './pickedFacility'

const mayPickAnywhere = () =>
  userStore.getUserInfo()?.superAdmin || moduleRegistry.checkHasPermission('farm-inspection-demonstration')

/** The facilities at a place of the map, and the one that the user picks of them. `listed` hears of each new list. */
export function useFacilityPick(listed: (groups: FacilityGroup[]) => void) {
  const host = useMapHost()
  const layer = useGraphicsLayer('selectFacilityLayer', { index: 997 })
  const beginCheck = useLatest()

  const facilityList = shallowRef<FacilityGroup[]>([])
  const chosen = shallowRef<PickedFacility>()
  /** The facility that waits for the phone's position. */
  const checking = shallowRef<PickedFacility>()

  const query = useRequest(
    ({ x, y }: GridPoint) => {
      // A query needs the map to be there already. The tolerance is a fixed length on the screen,
      // so in map units it shrinks as the user zooms in.
      const { apiInstance, baseView } = host.map!
      const bufferDistance = apiInstance.screenLengthToMapLength(baseView, 10)
      return pipeService.queryPipeByPoint({ x, y, bufferDistance, nature: '农污' })
    },
    {
      when: 'asked',
      mask: true,
      onFailure: inOwnWords('系统错误,请稍后再试'),
      loaded(answer) {
        // An empty answer leaves the earlier list, the choice and the mark as they were.
        if (!answer.length) return
        // A pick that the list no longer shows would be reported on unseen.
        clear()
        const groups = (facilityList.value = facilityGroups(answer))
        listed(groups)
        // The raw answer is counted too: where a second layer was filtered out, the user still
        // picks by hand. `groups[0]` may be undefined, as the filter can drop the only layer.
        if (answer.length === 1 && groups[0]?.data.length === 1) void pick(groups[0].data[0]!)
      },
    },
  )

  async function pick(facility: PickedFacility) {
    if (!facility.cuuid) return void toast('该设施缺少cuuid，请重新选择', { icon: 'warning' })
    if (mayPickAnywhere()) return mark(facility)

    const isLatest = beginCheck()
    checking.value = facility
    const phone = await getCurrentLocation()
      .then(inGrid)
      // Where the plug-in or the conversion is at fault and not the GPS, the work goes on unchecked.
      .catch((error: unknown) => (error instanceof PositionUnknown ? error : undefined))
    // An overtaken check must leave without touching `checking`, which may by now hold the
    // facility of a newer pick.
    if (!isLatest()) return
    checking.value = undefined
    // Only a known position can refuse a pick: `PositionUnknown` is told to the user and marks
    // nothing, while undefined, from any other failure, lets the facility through.
    if (phone instanceof PositionUnknown) tellUnlocated(phone, 'facilityListPanel')
    else if (!phone || isWithinReach(facility, phone)) mark(facility)
    else void toast('设施位置与当前定位距离不能超过0.5km', { icon: 'warning' })
  }

  function mark(listedFacility: PickedFacility) {
    const facility = (chosen.value = picked(listedFacility))
    layer.removeAll()
    // A facility without a geometry is still chosen; it just gets no mark.
    if (!facility.wkt) return
    if (isLine(facility)) {
      const line = wktToPolyline(facility.wkt, layer, { color: [113, 116, 122], width: 6 }, { facility })
      if (line) void host.map?.baseView.goTo(line.geometry.extent.expand(2))
    } else {
      const symbol = { url: picture(`facility/${facility.type}Pipe`), width: 20, height: 20 }
      createPictureMarkSymbol(layer, facility.x, facility.y, symbol, { facility })
      host.map?.mapEntity.setCenter(facility.x, facility.y)
    }
  }

  function clear() {
    // Starting a check that nobody follows makes a pick that still waits for the position
    // outdated, so it cannot mark its facility after the clearing.
    beginCheck()
    chosen.value = checking.value = undefined
    layer.removeAll()
  }

  return { facilityList, chosen, checking, queryAt: query.load, pick, clear }
}
