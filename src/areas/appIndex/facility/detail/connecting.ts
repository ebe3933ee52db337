/*
 * Lets the user lay a new pipe or canal between two points of the network. `connectLine` takes the
 * start and puts the page in connecting mode, `showQueryResultAdd` receives the points found and
 * proposes the first as the end, and `submitExtraLine` sends the line and empties the list for the
 * next one. `line` holds what was chosen, and `ends` derives from it the two points in flow order,
 * on which the drawing, the levelled heights and the request rest.
 */
import { computed, reactive, shallowReactive, watch } from 'vue'
import { pipeService, type PipeFeatureGroup } from '@/net/pipeService'
import { outdated, readNow, tracePatience } from '@/net/presentRecord'
import { createSteps, tooLate } from '@/net/steps'
import { useSend } from '@/net/useSend'
import { toast } from '@/shell/dialogs'
import { eventBus } from '@/shell/eventBus'
import { modeConnect, modeFacilityTools } from '../../page/modeNumbers'
import { endPointsOf, placeOf, type FacilityEntry, type SortCode } from '../entries'
import { markerOf } from '../looks'
import { changedPlaceOf, redraw } from '../mapChanges'
import { isLogged, present } from '../takeEdit'
import { useFlowLines } from '../useFlowLines'
import {
  isInTempChart,
  lineProblem,
  lineRequest,
  newLineForm,
  noHeights,
  tempLineRequest,
  usualSize,
  wellBottomsOf,
  type LineEnds,
} from './newLine'
import type { FacilityPanel } from './panelState'

/**
 * Chosen by the sort of the end point; sorts that are missing here get the fallback colour where
 * the line is drawn.
 */
const proposalColours: Partial<Record<SortCode, number[]>> = { dirty: [230, 0, 169], mix: [230, 152, 0] }

export type Connecting = ReturnType<typeof useConnecting>

/** Lays a new pipe or canal from one point of the network to another. */
export function useConnecting({ page, state, detailLayer, backToList }: FacilityPanel) {
  const send = useSend()
  /** Sort and owner stay from one line to the next. */
  const form = reactive(newLineForm())
  // Only the replacing of a field is noticed, not a change inside an entry or the list, so new
  // values must be assigned whole.
  const line = shallowReactive({
    start: undefined as FacilityEntry | undefined,
    candidates: [] as FacilityEntry[],
    end: undefined as FacilityEntry | undefined,
    /** The water runs from the start to the chosen end. */
    forward: true,
    showAddLine: false,
  })
  const steps = createSteps()
  // Without a start it clears the line altogether, as after saving or when a tool ends.
  function begin(start?: FacilityEntry) {
    Object.assign(line, { start, candidates: [], end: undefined, forward: true, showAddLine: false })
    steps.reset()
  }

  // A line that was given up must not be offered to the next tool.
  watch(
    () => page.endedTools,
    () => begin(),
    { flush: 'sync' },
  )

  // Undefined until both points are there and the panel is adding, which also takes the drawing
  // off the map. Against the flow the pair is swapped: start A and end B give [B, A].
  const ends = computed((): LineEnds | undefined => {
    const { start, end, forward } = line
    return state.isAdd && start && end ? (forward ? [start, end] : [end, start]) : undefined
  })

  useFlowLines(['new-line-layer', 'line-arrow-layer'], () => {
    if (!ends.value) return []
    // The first coordinate of each point makes the line, so points at 1 2 and 3 4 give "LINESTRING
    // (1 2,3 4)".
    const wkt = `LINESTRING (${ends.value.map(({ path }) => path[0]!.join(' ')).join()})`
    return [{ wkt, symbol: { color: proposalColours[line.end!.type] ?? [0, 255, 197], width: 5 }, arrow: '#2F4F4F' }]
  })

  // Clears the heights when the option is off or an end is still lacking.
  function levelWithWells() {
    Object.assign(form, form.isSameHeight && ends.value ? wellBottomsOf(ends.value) : noHeights)
  }
  // The well bottoms are taken in flow order, so turning the flow means filling them in anew. With
  // the option off, typed heights stay.
  watch(
    () => line.forward,
    () => form.isSameHeight && levelWithWells(),
  )

  // Heights entered for the former end do not fit another one, so they go first. Without an end,
  // or one without a place, the old marker is removed and no new one is drawn.
  function chooseEnd(end?: FacilityEntry) {
    line.end = end
    Object.assign(form, noHeights)
    detailLayer.removeAll()
    const place = end && placeOf(end)
    if (!place) return
    page.apiInstance.createPictureMarkSymbol(detailLayer, place.x, place.y, markerOf(end.type, 12))
    void page.baseView.keepInSight(place)
  }

  function showEmptyList(start?: FacilityEntry) {
    backToList()
    begin(start)
    Object.assign(state, { facilityVisible: true, isAdd: true, distance: 10 })
  }

  // A start without a place changes nothing but shows a message. The usual size is filled in only
  // when the kind has to go back to 管线, so a size entered for a pipe lasts from one line to the
  // next.
  function connectLine(start: FacilityEntry) {
    const place = placeOf(start)
    if (!place) return void toast('未选中管点，请重新选择', { duration: 1500 })
    if (form.kind !== '管线') Object.assign(form, { kind: '管线' }, usualSize('管线'))
    showEmptyList(start)
    page.mode = modeConnect
    // The page draws wider circles around this marker.
    page.addMapPoint(place)
    eventBus.emit('update-current-query-point', place)
  }

  // An answer that comes after the line was given up finds no start and is dropped.
  function showQueryResultAdd(groups: PipeFeatureGroup[]) {
    if (!line.start) return
    line.candidates = endPointsOf(groups, line.start).filter(placeOf)
    Object.assign(state, { facilityVisible: true, facilityListVisible: true, isAdd: true })
    // With no candidates this passes undefined, which clears the former end and its marker.
    chooseEnd(line.candidates[0])
  }

  async function submitExtraLine() {
    // Kept apart from `ends`, which becomes undefined once the list is emptied, while the first
    // point is still needed for the event below.
    const between = ends.value
    if (!between) return
    const inTempChart = isInTempChart(between, page.currentModuleId)
    const problem = lineProblem(form, inTempChart)
    if (problem) return void toast(problem, { icon: 'error', duration: 1500 })
    const pathOf = (points: FacilityEntry[]) => points.map((end) => end.path[0]!)
    // `run` replaces this with the present coordinates, so that `find` searches the log for the
    // line as it was last sent.
    let path = pathOf(between)
    const step = {
      entered: form,
      async run(): Promise<unknown> {
        // A colleague may have moved one of them.
        const now = await readNow(() => present(between), undefined, tracePatience)
        // Fewer points than were asked for means that an end was not found again, so no line is
        // sent.
        if (now.length < between.length) throw outdated('管点')
        path = pathOf(now)
        const presentEnds = now as LineEnds
        return inTempChart
          ? pipeService.createTempPipeLine(tempLineRequest(presentEnds, form))
          : pipeService.createPipeLine(lineRequest(presentEnds, form))
      },
      find: (since: string) => isLogged('新增', [path], since),
      update: tooLate,
    }
    const sent = await send(() => steps.take(JSON.stringify(path), step), {
      done: '保存成功,请您继续关联其他窨井',
      failed: '保存失败，请稍后再试',
      readAnew: () => redraw(page),
    })
    // After a failure the points and the form stay as they are for another try.
    if (!sent) return

    showEmptyList()
    // The next tap chooses the start of another line.
    page.isQuery = true
    page.drawLayer.removeAll()
    page.resetPositionLayer()
    redraw(page)
    // The first in flow order, which is the chosen end when the flow was turned.
    const [from] = between
    if (page.currentModuleId === 'problemPointCheck') eventBus.emit('refreshFacilityStatus', placeOf(from)!)
    else eventBus.emit('refreshFacilityStatus-normal', changedPlaceOf(from))
  }

  // The mode is set in the callback of `reset`, which leads back to the facility tools.
  const cancelConnect = () => void page.reset(() => (page.mode = modeFacilityTools))

  return { form, line, connectLine, showQueryResultAdd, chooseEnd, levelWithWells, submitExtraLine, cancelConnect }
}
