import { computed, ref, watch } from 'vue'
import type { FacilityRow } from '@/net/deviceIotService'
import { useBus } from '@/shell/eventBus'
import { openScreen, useScreen } from '@/shell/navigation'
import { oneAtATime } from '@/shell/oneAtATime'
import { openStation } from './openStation'
import { useStations, type Surroundings } from './useStations'

declare module '@/shell/eventBus' {
  interface BusEvents {
    /** Something about stations was changed elsewhere, such as a name. */
    'refresh-facility': void
    /** Opens the page of a station. */
    'facility-click': FacilityRow
    /** Shows a station among the others. */
    locateFacility: FacilityRow
  }
}

interface Place extends Surroundings {
  /** The list can be seen while its screen shows. */
  isOpen: () => boolean
  locateFacility: (station: FacilityRow) => void
}

/** What the list of stations does wherever it stands. Of several, the one that can be seen answers events. */
export function useMonitor({ isOpen, locateFacility, ...surroundings }: Place) {
  const stations = useStations(surroundings)
  const { list, loadData } = stations

  const onScreen = ref(false)
  useScreen({ entered: () => void (onScreen.value = true), left: () => void (onScreen.value = false) })
  const isShown = computed(() => onScreen.value && isOpen())

  let outdated = false
  watch(isShown, () => {
    if (!isShown.value) return
    // Who comes back an hour later must not take the old states for the present ones.
    void loadData(!list.deviceList.length, outdated)
    outdated = false
  })
  useBus('refresh-facility', () => {
    if (isShown.value) void loadData(false, true)
    else outdated = true
  })

  const openFacilityDetail = oneAtATime((station: FacilityRow) =>
    openStation(station, list.deviceList, () => onScreen.value),
  )
  useBus('facility-click', (station) => void (isShown.value && openFacilityDetail(station)))
  useBus('locateFacility', (station) => void (isShown.value && locateFacility(station)))

  return {
    stations,
    openFacilityDetail,
    /** Lists the stations of one state: "预警", "离线", "报警" or "正常". */
    showFiltedFacility: (type: string) =>
      openScreen('facilityList', { query: { type, facilityStore: list.deviceList } }),
  }
}
