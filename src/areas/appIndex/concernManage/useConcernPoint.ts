import { reactive, shallowReactive, watch } from 'vue'
import { firstFault, isBlank } from '@/components/form/formRows'
import { hasSameId } from '@/components/lists/pagedList'
import type { FocusPoint, LinkedGauge, StoredFocusPoint, StoredUnit, UpstreamTrace } from '@/net/pipe/concernPoints'
import { pipeService, type GridPoint } from '@/net/pipeService'
import { isSame as isSameContent } from '@/net/ownChanges'
import { createEdit, outdated, readNow, tracePatience } from '@/net/presentRecord'
import { RequestFailure, showFailure } from '@/net/requestFailure'
import { createSteps, takeStep, tooLate } from '@/net/steps'
import { required, useRequest } from '@/net/useRequest'
import { useSend } from '@/net/useSend'
import { alert, toast } from '@/shell/dialogs'
import { useLatest } from '@/shell/latest'
import { isAt } from '../facility/takeEdit'
import { useMapPage } from '../page/mapPage'
import * as records from './records'
import type { AnalysisPoint } from './records'
import type { useConcernDrawing } from './useConcernDrawing'

const upstreamOnly = { pointBufferDistance: 1, connectUp: 1, connectDown: 0, allDistrict: 0, addLineBufferdistance: 5 }
const emptyForm = () => ({ fpName: '', stateText: '', remark: '' })
const formOf = (point: FocusPoint): ReturnType<typeof emptyForm> => ({
  fpName: point.fpName,
  stateText: point.stateText,
  remark: records.remarkOf(point),
})
/** A stored point as it is now. Only the list is sure to tell its id and its pipe. */
const presentPoint = (row: FocusPoint, now: FocusPoint): FocusPoint => ({
  ...row,
  ...now,
  id: row.id,
  flPointUsid: row.flPointUsid ?? now.flPointUsid,
})
const nothing = () => ({
  /** The stored point. A new one has none. */
  row: undefined as FocusPoint | undefined,
  place: undefined as GridPoint | undefined,
  trace: undefined as UpstreamTrace | undefined,
  isTracing: false,
  flowAreaList: [] as StoredUnit[],
  analysisPoints: [] as AnalysisPoint[],
  facilityIdList: [] as LinkedGauge['facilityId'][],
  tabBox: [] as LinkedGauge[],
})

/** Stored samples are other objects after each reading, and new ones have no id yet. */
const isSame = (one?: AnalysisPoint) => (other: AnalysisPoint) => other === one || (!!one && hasSameId(other, one))

/** The one concern point that is being looked at or made, which all pages of the panel share. */
export function useConcernPoint(drawing: ReturnType<typeof useConcernDrawing>) {
  const page = useMapPage()
  const send = useSend()
  const begin = useLatest()
  const steps = createSteps()
  const state = shallowReactive(nothing())
  const form = reactive(emptyForm())
  const edit = createEdit<typeof form>()
  const notes = records.createNotes()
  const sampleEdit = createEdit<AnalysisPoint>()
  /** What the form of a stored point began with. */
  let begun = emptyForm()

  const named = (samples: AnalysisPoint[]) =>
    samples.map((one) => (one.codeNo === records.ownCode ? { ...one, name: form.fpName } : one))
  watch(
    () => form.fpName,
    () => (state.analysisPoints = named(state.analysisPoints)),
  )

  function setSamples(samples: AnalysisPoint[]) {
    state.analysisPoints = records.sortedByCode(named(samples))
    drawing.drawAllAnalysisPoint(records.placesOf(state.analysisPoints))
  }

  function setUnits(units: StoredUnit[]) {
    state.flowAreaList = units
    for (const { unitWkt } of units) drawing.drawUnitPolygon(unitWkt)
  }

  const gauges = useRequest(() => pipeService.getFacilityMap({ ids: state.facilityIdList.join() }), {
    when: 'asked',
    failed: '获取监测点列表失败',
    toast: true,
    loaded: (list) => (state.tabBox = list ?? []),
  })

  function beginWith(point: FocusPoint) {
    begun = formOf(point)
    edit.begin(begun)
    notes.begin(begun.remark)
  }

  function fill(point: FocusPoint) {
    beginWith(point)
    Object.assign(form, begun)
  }

  /** Notes the chosen state behind the stored notes. They may have been read anew since the form began. */
  function noteState(time: string) {
    if (state.row && !isSameContent(formOf(state.row), begun)) beginWith(state.row)
    form.remark = records.remarkFor(form.stateText, time, state.row)
  }

  function show({ focusPoint, flowConnectAnalysisBF: trace, flowAreaList, facilityRltList }: StoredFocusPoint) {
    const { x, y } = focusPoint
    const facilityIdList = (facilityRltList ?? []).map(({ facilityId }) => facilityId)
    Object.assign(state, { place: { x, y }, trace, facilityIdList })
    fill(focusPoint)
    drawing.drawConcernPoint({ x, y })
    drawing.drawCanvasLayer(trace?.mapAnalyzeResult)
    const area = drawing.drawUnitPolygon(trace?.mapAnalyzeResult?.allBFExtent)
    if (area) void page.baseView.goTo(area.geometry.extent.expand(2))
    else page.showPlace({ x, y }, 12)
    setUnits(flowAreaList ?? [])
    if (facilityIdList.length) void gauges.load()
  }

  const stored = useRequest(() => required(pipeService.getFocusPointById({ focusId: state.row!.id })), {
    when: 'asked',
    failed: '获取关注点详情失败',
    toast: true,
    readsAnew: true,
    loaded(point) {
      state.row = presentPoint(state.row!, point.focusPoint)
      // Read once more, it leaves the form alone, which may hold input. That of a closed point cannot be saved.
      if (!state.place) show(point)
      else if (isClosed()) fill(point.focusPoint)
      setSamples((point.analaysisPointList ?? []).map(records.sampleOf))
    },
  })

  /** Forgets the point, and whatever is still asked about it. What is drawn stays. */
  function drop() {
    begin()
    steps.reset()
    stored.clear()
    gauges.clear()
    Object.assign(state, nothing())
    Object.assign(form, emptyForm())
    edit.begin()
  }

  function open(row?: FocusPoint) {
    drop()
    drawing.clearAllCanvas()
    state.row = row
    if (row) void stored.load()
  }

  /** The point that is drawn already gets its form, which begins with what is stored now. */
  async function openForm() {
    const now = await stored.current()
    if (now) fill(now.focusPoint)
  }

  /** Marks a new point and traces upstream from it. A later marking, or leaving, voids its answers and its failures. */
  async function mark(place: GridPoint) {
    const isWanted = begin()
    steps.reset()
    drawing.clearAllCanvas()
    drawing.drawConcernPoint(place)
    Object.assign(state, { place, trace: undefined, flowAreaList: [], isTracing: true })
    let failed = '关注点追溯失败'
    try {
      const trace = await required(pipeService.flowConnectAnalysisBF({ ...place, ...upstreamOnly }))
      if (!isWanted()) return
      if (!trace.success) throw new RequestFailure(trace.msg ?? '')
      const { allBFExtent = '' } = trace.mapAnalyzeResult ?? {}
      drawing.drawCanvasLayer(trace.mapAnalyzeResult)
      drawing.drawUnitPolygon(allBFExtent)
      failed = '获取追溯范围列表失败'
      const range = await pipeService.getWaterUserByAnalysis({ allBFExtent })
      if (!isWanted()) return
      setUnits((range?.flowAreaList ?? []).map(records.storedUnit))
      Object.assign(state, { trace, isTracing: false })
    } catch (error) {
      if (!isWanted()) return
      open()
      showFailure(error, failed)
      if (!(error as Error).message) void alert({ message: '关注点标记失败，请联系管理员处理' })
    }
  }

  /** The new point as the server has it. Its remark tells when its state was chosen. */
  async function findNew({ x, y, fpName, workInfo }: Omit<FocusPoint, 'id'>) {
    const list = await pipeService.getFocusPointList({ pageSize: 9999, pageNumber: 1 })
    return list?.records?.some(
      (one) =>
        isAt([one.x, one.y], [x, y]) &&
        one.fpName === fpName &&
        records.remarkOf(one) === records.remarkOf({ workInfo }),
    )
  }

  /** A stored point as it is now, with what was changed of it here. */
  async function changedPoint(row: FocusPoint) {
    const ask = () => pipeService.getFocusPointById({ focusId: row.id })
    // Not all that was known of a point has to come with it.
    const now = { ...stored.data, ...(await readNow(ask, '关注点', tracePatience)) }
    const trace = now.flowConnectAnalysisBF
    const point = presentPoint(row, now.focusPoint)
    if (point.stateText === records.closedState) throw outdated('关注点')
    const present = formOf(point)
    const changed = await edit.over({ ...form }, async () => present)
    return {
      form: { ...changed, remark: notes.over(form.remark, present.remark) },
      point,
      trace,
      flowAreaList: now.flowAreaList ?? [],
      facilityIdList: (now.facilityRltList ?? []).map(({ facilityId }) => facilityId),
    }
  }

  function newPoint() {
    const { place, trace, flowAreaList, facilityIdList } = state
    const point = { id: 0, ...place!, flPointUsid: trace?.pipeLineClick?.usid }
    return { form, point, trace, flowAreaList, facilityIdList }
  }

  function recordOf({
    form,
    point,
    trace,
    ...lists
  }: Awaited<ReturnType<typeof changedPoint>> | ReturnType<typeof newPoint>) {
    const { id, x, y, flPointUsid } = point
    const { allBFExtent, pipeLineResult, showRecords } = trace?.mapAnalyzeResult ?? {}
    return {
      ...{ id, fpName: form.fpName, stateText: form.stateText, x, y },
      ...{ workInfo: JSON.stringify({ remark: form.remark }), flPointUsid },
      ...{ bfWkt: allBFExtent, pipeLineResult, showRecords, ...lists },
    }
  }

  async function save() {
    const { row } = state
    const fault = firstFault(
      [
        [() => !state.place, '请先添加关注点'],
        [({ fpName }) => isBlank(fpName), '名称不能为空'],
        [({ stateText }) => !stateText, '状态不能为空'],
      ],
      form,
    )
    if (fault) return void toast(fault, { icon: 'error' })
    const work = async () => {
      if (row) return pipeService.saveFocusPoint(recordOf(await changedPoint(row)))
      const samples = state.analysisPoints.map((one) => records.storedSample(one, 'withPoint'))
      const record = { ...recordOf(newPoint()), analaysisPointList: samples }
      const run = () => pipeService.saveFocusPoint(record)
      const find = async () => (await findNew(record)) || undefined
      return steps.take<unknown>('point', { entered: record, run, find, update: tooLate })
    }
    return send(work, { done: '保存关注点成功', failed: '保存关注点失败' })
  }

  /** A sample of the list as it is now, or nothing. */
  async function currentSample(sample: AnalysisPoint) {
    if (state.row && !(await stored.current())) return undefined
    const now = state.analysisPoints.find(isSame(sample))
    sampleEdit.begin(now)
    return now
  }

  /** The sample on the server, when it is there with all that was entered. */
  async function findStored(focusId: FocusPoint['id'], sample: AnalysisPoint) {
    const content = (one: AnalysisPoint) => JSON.stringify({ ...records.storedSample(one, 'alone'), id: sample.id })
    const point = await pipeService.getFocusPointById({ focusId })
    const found = point?.analaysisPointList
      ?.filter((one) => !sample.id || hasSameId(one, sample))
      .find((one) => content(records.sampleOf(one)) === content(sample))
    return found && { id: found.id ?? '' }
  }

  /** Adds a sample, or puts it in place of `before`. A stored point's goes to the server at once. */
  async function keepSample(sample: AnalysisPoint, before?: AnalysisPoint) {
    // The last try may have stored it, though its answer was lost.
    if (state.row && !(await stored.current())) return false
    if (!before && records.isSampledThatDay(state.analysisPoints, sample)) {
      void toast('录入失败，当天已存在同名的水质分析点', { icon: 'error' })
      return false
    }
    let kept = { ...sample }
    if (state.row) {
      const { id: focusId, fpName } = state.row
      const now = before && state.analysisPoints.find(isSame(before))
      if (isClosed() || (before && !now)) {
        showFailure(outdated(isClosed() ? '关注点' : '分析点'))
        return false
      }
      if (now) kept = await sampleEdit.over(kept, async () => now)
      else kept.codeNo = records.codeAmong(state.analysisPoints, kept)
      const step = {
        run: () => pipeService.saveAnalaysisPoint({ ...records.storedSample(kept, 'alone'), focusId, fpName }),
        find: () => findStored(focusId, kept),
      }
      const verb = before ? '修改' : '新增'
      const sent = await send(() => takeStep(step), { done: `${verb}分析点成功`, failed: `${verb}分析点失败` })
      if (!sent) return false
      kept.id = sent.result?.id ?? kept.id
    }
    const all = state.analysisPoints
    setSamples(before ? all.map((one) => (isSame(before)(one) ? kept : one)) : [...all, kept])
    return true
  }

  /** Answers whether there is nothing left to do with the sample that was shown. */
  async function deleteSample(sample: AnalysisPoint) {
    if (state.row) {
      const seen = state.analysisPoints.find(isSame(sample))
      if (!(await stored.current())) return false
      const now = state.analysisPoints.find(isSame(sample))
      if (isClosed() || (now && !isSameContent(now, seen))) {
        showFailure(outdated(isClosed() ? '关注点' : '分析点'))
        return true
      }
    }
    const remove = () => pipeService.deleteAnalaysisPoint({ id: sample.id!, pointName: form.fpName })
    const words = { done: '删除分析点成功', failed: '删除分析点失败' }
    if (sample.id && !(await send(remove, words))) return false
    setSamples(state.analysisPoints.filter((one) => !isSame(sample)(one)))
    return true
  }

  const isClosed = () => state.row?.stateText === records.closedState
  return {
    ...{ state, form, stored, isClosed, open, openForm, drop, mark, noteState, save },
    ...{ currentSample, keepSample, deleteSample },
  }
}

export type ConcernPoint = ReturnType<typeof useConcernPoint>
