/*
 * Holds the pipes and wells picked on the map and keeps three layers in step with them: the
 * selection, the start of a run and the located facility. A tap goes through `tapped` to a query,
 * and its answer is merged into or taken out of the lists, depending on the mode. The lists are
 * replaced and never changed in place, which is what makes the layers redraw. Taps on chips take a
 * path of their own, to locate or remove one facility.
 */
import { computed, onScopeDispose, shallowRef, watch } from 'vue'
import type { MapSymbol, TapEvent } from '@/map/contract'
import { pointToWKT } from '@/map/wkt'
import type { RangeQuery } from '@/net/pipeTypes'
import { useRequest } from '@/net/useRequest'
import { toast } from '@/shell/dialogs'
import { picture } from '@/shell/pictures'
import { useMapPage } from '../../page/mapPage'
import type { ClearDredgeFacility } from '../records'
import { hint } from '../say'
import { chipTaps, withAdded, without } from './selection'
import { asPicked, lineSymbol, pointSymbol, showFacilities, type Shaped } from './shapes'
import { useFacilityLayer } from './useFacilityLayer'

export type PickMode = 'point' | 'line' | 're-line' | 'remove' | 'clean'

interface Found {
  lines?: ClearDredgeFacility[] | null
  points?: ClearDredgeFacility[] | null
}

interface Options<A extends Found> {
  /** Finds the facilities at a point, or along the flow between two. */
  query: (range: RangeQuery) => Promise<A | undefined>
  /** Ids of the layers for the selection, the start of a run, and the located facility. */
  layers: [selection: string, start: string, highlight: string]
  /** Whether the selection is on the map. */
  shown: () => boolean
  symbolOf?: (facility: Shaped) => MapSymbol
  /** Called with each answer that has added something. */
  added?: (answer: A) => void
}

const startSymbol: MapSymbol = {
  type: 'picture-marker',
  url: picture('cleanPipe/startPoint'),
  width: 25,
  height: 30,
  yoffset: 15,
}
const [locatedLine, locatedPoint] = [lineSymbol([255, 0, 0], 6), pointSymbol('select', 14)]

const hints = {
  line: '请按管线流向顺序选择起点和终点',
  point: '请点击地图上的设施',
  remove: '请点击地图上的设施',
  clean: '您的所有管线已被清空',
}

/** Pipes and wells that the user picks on the map. The caller hands the taps to `tapped` and shows `PickingBar.vue`. */
export function usePicking<A extends Found>({ query, layers, shown, symbolOf = asPicked, added }: Options<A>) {
  type Line = NonNullable<A['lines']>[number]
  type Spot = NonNullable<A['points']>[number] & ClearDredgeFacility

  const { apiInstance, baseView } = useMapPage()
  const lines = shallowRef<Line[]>([])
  const points = shallowRef<Spot[]>([])
  // 're-line' is never stored: `setMode` turns it into 'line', so the code that reads the mode has
  // one case less.
  const mode = shallowRef<Exclude<PickMode, 're-line'>>('point')
  const start = shallowRef<{ x: number; y: number }>()
  const located = shallowRef<ClearDredgeFacility[]>([])

  const layer = useFacilityLayer<Shaped>(layers[0], () => [...lines.value, ...points.value], symbolOf, shown)
  useFacilityLayer(
    layers[1],
    () => (start.value ? [{ pointWkt: pointToWKT(start.value) }] : []),
    () => startSymbol,
    shown,
  )
  useFacilityLayer(
    layers[2],
    () => located.value,
    ({ lineWkt }) => (lineWkt ? locatedLine : locatedPoint),
    shown,
  )

  const search = useRequest(query, { when: 'asked', toast: true, failed: '查询设施失败，请再点一次' })
  const isBusy = computed(() => search.state === 'loading')

  // The highlight goes with every change of the selection, otherwise a facility just removed could
  // stay marked on the map.
  function change(nextLines: Line[], nextPoints: Spot[]) {
    lines.value = nextLines
    points.value = nextPoints
    located.value = []
  }
  const drop = (gone: ClearDredgeFacility[]) => change(without(lines.value, gone), without(points.value, gone))

  const chips = chipTaps<ClearDredgeFacility>(
    (one) => {
      // A new array each time, so that the highlight layer notices even a second look at the same
      // facility.
      located.value = [one]
      showFacilities(baseView, [one])
    },
    (one) => drop([one]),
  )

  /** Forgets what is half done. */
  function interrupt() {
    search.clear()
    chips.cancel()
    start.value = undefined
    located.value = []
  }
  // A hidden selection keeps its lists, but a start point or a waiting chip tap must not take
  // effect once it is shown again.
  watch(shown, (isShown) => isShown || interrupt())
  // A timer still running would otherwise move the map after its owner is gone.
  onScopeDispose(chips.cancel)

  // Replaces the whole selection. Merging into an empty list drops duplicates by `usid`, the first
  // one staying.
  function select(nextLines: Line[] = [], nextPoints: Spot[] = []) {
    interrupt()
    change(withAdded([], nextLines), withAdded([], nextPoints))
  }

  // The search distance is worked out anew for each pick, because the same 10 on the screen cover
  // more of the map the further it is zoomed out.
  async function pick(range: Omit<RangeQuery, 'pointBufferDistance'>, removes: boolean) {
    const answer = await search.load({
      ...range,
      pointBufferDistance: apiInstance.screenLengthToMapLength(baseView, 10),
    })
    // An answer without `lines` counts as none, even if it has points. An empty array passes, so a
    // well alone can be picked.
    if (!answer?.lines) return
    const [foundLines, foundPoints] = [answer.lines, answer.points ?? []]
    if (removes) return drop([...foundLines, ...foundPoints])
    if (!foundLines.length && !foundPoints.length) return
    // Runs before the lists change, so the callback still finds the selection as it was. Removals
    // and empty answers do not get here.
    added?.(answer)
    change(withAdded(lines.value, foundLines), withAdded(points.value, foundPoints))
  }

  // Taps are refused while a query runs, so two answers never compete for the lists. In 'line'
  // mode the first tap only sets the start and the second one sends the query from there to its
  // own place.
  function tapped({ mapPoint: { x, y } }: TapEvent) {
    if (isBusy.value) return void toast('正在查询种，请稍后再试', { icon: 'warning' })
    if (mode.value === 'clean') return
    if (mode.value !== 'line') return void pick({ sx: x, sy: y }, mode.value === 'remove')
    const from = start.value
    // Cleared before the query is sent, so the next tap begins a new run. After a failed query
    // both ends have to be tapped again.
    start.value = from ? undefined : { x, y }
    if (from) void pick({ sx: from.x, sy: from.y, ex: x, ey: y }, false)
    else void toast('请选择终点窨井')
  }

  // Changing the mode drops a start that has no end yet but keeps the selection, except for
  // 'clean', which empties it at once and then ignores taps on the map.
  function setMode(next: PickMode) {
    mode.value = next === 're-line' ? 'line' : next
    start.value = undefined
    if (next === 'clean') select()
    hint(hints[mode.value])
  }

  return { lines, points, mode, isBusy, layer, select, setMode, tapped, tapChip: chips.tap }
}

/** A picking of any kind of record. */
export interface Picking extends Omit<ReturnType<typeof usePicking<Found>>, 'select'> {
  /**
   * `Omit` and this wider signature let pickings of different record types be passed around as one
   * type.
   */
  select(lines?: ClearDredgeFacility[], points?: ClearDredgeFacility[]): void
}
