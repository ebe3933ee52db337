import { computed, reactive, shallowReactive, watch } from 'vue'
import { mapUtils } from '@/map/mapUtils'
import { deviceIotFacade } from '@/net/deviceIotFacade'
import { failureText, isSessionEnd } from '@/net/requestFailure'
import { useRequest } from '@/net/useRequest'
import { toast } from '@/shell/dialogs'
import { whenIdle } from '@/shell/whenIdle'
import { anything, asksForSomething, countKinds, passes, searchText, type Criteria, type Kind } from './criteria'
import { useFavourites } from './favourites'
import { inOrder, stationOf, type Station } from './stations'

/** What the place where the list stands does for it. */
export interface Surroundings {
  /** Where the user is, if anybody knows. */
  position: () => { x: number; y: number } | undefined
  /** The user has narrowed the list, or widened it. */
  filtered: (stations: Station[]) => void
  /** The user's stations have come for the first time, or have not come at all. */
  loaded: () => void
}

const pageSize = 10

/** The user's stations, what is looked for among them, and the favourites. */
export function useStations({ position, filtered, loaded }: Surroundings) {
  const favourites = useFavourites()
  const criteria = reactive<Criteria>({ ...anything })
  const kinds = shallowReactive({ WDVisible: true, RFVisible: true, WDVisible2: true, WGVisible: true })

  const list = shallowReactive({
    /** All, as they came last. */
    deviceList: [] as Station[],
    /** Those that the user looks for. */
    queryList: [] as Station[],
    /** So many of them are drawn. */
    drawn: pageSize,
    counts: countKinds([]),
    /** From the start: whoever sees the list waits for it. */
    get loading(): boolean {
      return request.state === 'idle' || request.state === 'loading'
    },
    get failed(): boolean {
      return request.state === 'failed'
    },
  })

  /** The list shows only what passes. Emptied criteria bring everything back, whatever the badges say. */
  let narrowed = false
  const select = () => {
    list.queryList = narrowed ? list.deviceList.filter((each) => passes(each, criteria, kinds)) : list.deviceList
  }
  const show = () => {
    select()
    list.drawn = pageSize
    filtered(list.queryList)
  }

  /** The badges are counted anew by who begins, not by who only looks again. */
  let counting = false

  const request = useRequest((force: boolean) => deviceIotFacade.getCurrentUserFacilitysMonitorMin(force), {
    when: 'asked',
    background: true,
    loaded(rows) {
      const user = position()
      list.deviceList = inOrder(rows.map((row) => stationOf(row, user)))
      select()
      whenIdle(() => list.deviceList.forEach(searchText))
      if (!counting) return
      list.counts = countKinds(list.deviceList)
      loaded()
      counting = false
    },
    onFailure(error) {
      if (counting) loaded()
      if (!isSessionEnd(error)) void toast(`列表获取失败：${failureText(error)}`, { icon: 'error' })
    },
  })

  async function loadData(count = false, force = false) {
    counting ||= count
    if (await request.load(force)) await favourites.load()
  }

  watch(
    criteria,
    mapUtils.debounce(() => {
      narrowed = asksForSomething(criteria)
      show()
      list.counts = countKinds(list.queryList)
    }, 100),
  )

  return {
    criteria,
    kinds,
    list,
    favourites,
    showList: computed(() => list.queryList.slice(0, list.drawn)),
    collectionsList: computed(() => list.deviceList.filter(favourites.has)),
    loadData,
    /** Leaves out a kind of stations, or takes it in again. */
    filterFacility(kind: Kind) {
      kinds[kind] = !kinds[kind]
      narrowed = true
      show()
    },
    more: () => void (list.drawn += pageSize),
  }
}
export type Stations = ReturnType<typeof useStations>
