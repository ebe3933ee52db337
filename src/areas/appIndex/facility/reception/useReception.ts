/*
 * Runs the reception of pipe lines on the map, from picking or drawing to submitting. A tap or a
 * box asks the service for lines, and those still waiting go into state.selectedLines, which
 * receive() submits after checking them against the present state. A drawn line takes another way:
 * it rests in tempLine, is shown through state.pipeDetail once its label is tapped, and is sent by
 * confirmReceiveTempLine(). Switching tools goes through begin(), which puts the old pen and its
 * drawing away. The map layers and the tap answer while state.analysisVisible is true, so
 * startReceive() comes first and close() last.
 */
import { shallowReactive } from 'vue'
import { Extent, type Coordinates } from '@/map/geometry'
import { useGraphicsLayer } from '@/map/useLayer'
import { useTap } from '@/map/useTap'
import { polygonToWKT } from '@/map/wkt'
import { pipeService, type FoundLines, type ManageType, type ReceptionLine } from '@/net/pipeService'
import { outdated, readNow, tracePatience } from '@/net/presentRecord'
import { failureText, withReason } from '@/net/requestFailure'
import { createSteps, tooLate } from '@/net/steps'
import { useRequest } from '@/net/useRequest'
import { useSend } from '@/net/useSend'
import { confirm, notify, toast, type Icon } from '@/shell/dialogs'
import { picture } from '@/shell/pictures'
import { useMapPage } from '../../page/mapPage'
import { modeReceivePoint } from '../../page/modeNumbers'
import { askToProceed, askToUnpickAll } from '../askToProceed'
import { pathOf } from '../entries'
import { redraw } from '../mapChanges'
import { hasEnds } from '../takeEdit'
import { pickedLine, selectionLayers, useFlowLines, type FlowLine } from '../useFlowLines'
import { boxPicks, detailOf, isReceived, metresIn, type PipeDetail } from './receptionLines'

/**
 * Kept outside the composable, so that a notice from an earlier use is closed as well.
 */
let lastNotice: { close: () => void } | undefined
/** One at a time: a pile of notices would cover the pipes that are to be tapped next. */
function tell(icon: Icon, title: string, message: string) {
  lastNotice?.close()
  lastNotice = notify({ icon, title, message }, 3000)
}
const warn = (message: string) => tell('warning', '警告', message)
const say = (text: string, icon?: Icon) => void toast(text, { icon, place: 'top' })
const failing = (title: string, words: string) => (error: unknown) =>
  tell('error', title, words + failureText(error, ''))

const inspectedLine = (wkt: string): FlowLine => ({
  wkt,
  symbol: { color: [100, 196, 242], width: 4, style: 'dash' },
  arrow: [0, 0, 0],
})

const receivedLayers = ['received-pipe-line', 'extra-received-pipe-line']

/** Picks lines by tap or box, or draws one that no chart has, and takes them into the company's maintenance. */
export function useReception() {
  const page = useMapPage()
  const { apiInstance, baseView } = page
  const send = useSend()
  const steps = createSteps()

  const state = shallowReactive({
    /** Reception runs. */
    analysisVisible: false,
    /** What lies below the map meanwhile. */
    view: 'picks' as 'picks' | 'received' | 'hidden',
    command: 'point' as 'point' | 'box' | 'line',
    /** The latest first. */
    selectedLines: [] as ReceptionLine[],
    /** A received line that the user looks at. */
    inspected: undefined as ReceptionLine | undefined,
    /** Who pays for the next submission. */
    stateValue: '市出资' as ManageType | '',
    pipeDetail: undefined as PipeDetail | undefined,
  })

  // Handed over as a function, so that it is asked anew whenever reception starts or stops.
  const when = () => state.analysisVisible
  useFlowLines(selectionLayers, () => [
    ...state.selectedLines.map(({ wkt }) => pickedLine(wkt, 4)),
    ...(state.inspected?.wkt ? [inspectedLine(state.inspected.wkt)] : []),
  ])

  const totals = useRequest(() => pipeService.getReceptionStatsByUser(), { when: 'asked' })
  async function loadTotals() {
    await totals.reload()
    if (totals.state === 'failed') say(`获取接收状态出错!原因:${totals.error}`, 'error')
  }
  // For after a change on the server: the map and the totals would otherwise still show the state
  // before it.
  function showChange() {
    redraw(page)
    void loadTotals()
  }

  // Picking

  const unpick = ({ usid }: ReceptionLine) =>
    (state.selectedLines = state.selectedLines.filter((line) => line.usid !== usid))

  // The order of the checks matters. Several hits are refused before the first is looked at, as it
  // might not be the one that was meant. A received line is opened for reading and not picked, and
  // a second tap on a picked line takes it off again.
  function pickTapped({ records: [line, ...others] = [], message }: FoundLines) {
    if (!line) return message ? warn(message) : say('没有选中的管线.')
    if (others.length) return warn('选中多于1条管线，请点击准确位置。')
    if (isReceived(line)) return void Object.assign(state, { inspected: line, pipeDetail: detailOf(line) })
    if (state.selectedLines.some(({ usid }) => usid === line.usid)) return void unpick(line)
    state.selectedLines = [line, ...state.selectedLines]
    tell('success', '已选中管线：', line.usid)
  }

  function pickBoxed({ records, message, success }: FoundLines) {
    if (success === false) return tell('error', '错误', message ?? '')
    // It stays beside the count.
    if (message) notify({ icon: 'warning', title: '警告', message })
    else if (!records?.length) say('没有选中的管线.')
    // The count of found lines includes those picked before. A box around nothing but picked lines
    // therefore reports 0 added, and the warning is left for a box in which no line waits.
    const { added, found } = boxPicks(records ?? [], state.selectedLines)
    state.selectedLines = [...added, ...state.selectedLines]
    if (found) tell('success', '已选中管线：', `${added.length}条`)
    else warn('该范围内无未接受管线!')
  }

  // An empty answer becomes an empty object, so that it still leads to a message. The callers take
  // undefined from load() as a sign to stop.
  const search = useRequest(async (ask: () => Promise<FoundLines | undefined>) => (await ask()) ?? {}, {
    when: 'asked',
    mask: true,
    toast: true,
  })

  async function queryPipeLine({ x, y }: { x: number; y: number }) {
    Object.assign(state, { view: 'picks', inspected: undefined })
    // The reach of a tap is given on the screen and converted, so that it follows the zoom of the
    // map.
    const bufferDistance = apiInstance.screenLengthToMapLength(baseView, 8)
    const found = await search.load(() => pipeService.queryPipeLineByPoint({ x, y, bufferDistance }))
    if (found) pickTapped({ ...found, records: found.records ?? [] })
  }
  useTap(({ mapPoint }) => void (state.command === 'point' && queryPipeLine(mapPoint)), when)

  // The pens

  /** The line that the user has drawn, with what was typed for it. */
  let tempLine: PipeDetail | undefined
  // Ends whichever pen is active; undefined while none has been taken up.
  let putPenAway: (() => void) | undefined

  const penLayer = useGraphicsLayer('draw-pipe-line-area', { when })
  // The label is the way back to the form of the drawn line: closing the form leaves tempLine as
  // it is, and a tap brings the same object with what was typed.
  const labelLayer = useGraphicsLayer('draw-pipe-line-label-area', {
    when,
    tapped: ({ attributes }) => void (attributes.facilityType === 'receive-line' && (state.pipeDetail = tempLine)),
  })

  // The pen is ended before its layers are emptied. The steps are reset too, so that what was
  // begun with the former tool does not carry over to the next one.
  function begin(command: typeof state.command) {
    putPenAway?.()
    putPenAway = tempLine = undefined
    steps.reset()
    penLayer.removeAll()
    labelLayer.removeAll()
    state.command = command
  }

  function queryArea(done: () => void) {
    begin('box')
    say('框选功能开启!', 'success')
    const pen = apiInstance.initDrawPen(baseView, penLayer, async (box) => {
      // Taps pick lines again as soon as the box is closed, without waiting for the answer.
      state.command = 'point'
      done()
      const found = await search.load(() => pipeService.queryPipeLineByWKT(apiInstance.polygonToWKT(box)))
      // Comes before the check, so that the box also leaves the map when the search has brought
      // nothing.
      penLayer.removeAll()
      if (!found) return
      state.view = 'picks'
      pickBoxed(found)
    })
    putPenAway = pen.endDraw
    pen.startDraw()
  }

  function createTempLine() {
    begin('line')
    page.mode = modeReceivePoint
    const pen = apiInstance.enableCreateLine(baseView, penLayer, labelLayer, picture('add'), (event, label) => {
      if (event.type !== 'draw-complete') return
      // The length is read from the label of the drawing, so "1.25千米" is stored as 1250. The type
      // starts as a pipe, and the user may change it in the form.
      tempLine = shallowReactive({ disabled: false, type: '1', length: metresIn(label), ds: '', rings: event.vertices })
    })
    putPenAway = pen.destroy
  }

  // Receiving

  /** What the user has received since then, of the latest so many. */
  async function receivedSince(since: string, pageSize: number) {
    const log = await pipeService.getPipeReceiveLogList({ pageNumber: 1, pageSize })
    // The times are compared as text, which needs both in the same format with the largest unit
    // first.
    return (log?.records ?? []).filter(({ receiveTime }) => receiveTime >= since)
  }

  /** The picked lines as they are now, and some beside them. */
  async function linesNow(picked: ReceptionLine[]) {
    // A few may lie at both ends of the city, and a box around them would hold all between.
    if (picked.length <= 5) {
      // The first point of a line is enough to find it again. Neighbours that touch this point
      // come along, which does no harm as mustWait() goes by usid.
      const starts = picked.flatMap(({ wkt }) => pathOf(wkt).slice(0, 1))
      const ask = ([x = 0, y = 0]: Coordinates) => pipeService.queryPipeLineByPoint({ x, y, bufferDistance: 1 })
      return (await Promise.all(starts.map(ask))).flatMap((found) => found?.records ?? [])
    }
    // For more lines one request covers them all. The margin of 1 on each side keeps the box from
    // being flat when the lines run straight along an axis.
    const { xmin, ymin, xmax, ymax } = Extent.of(picked.flatMap(({ wkt }) => pathOf(wkt)))
    const [west, south, east, north] = [xmin - 1, ymin - 1, xmax + 1, ymax + 1]
    const around = polygonToWKT({
      rings: [
        [west, south],
        [east, south],
        [east, north],
        [west, north],
        [west, south],
      ],
    })
    return (await pipeService.queryPipeLineByWKT(around))?.records ?? []
  }

  /** Puts those down that a colleague has received since they were picked: he has settled who pays for them. */
  async function mustWait(picked: ReceptionLine[]) {
    const now = await readNow(() => linesNow(picked), undefined, tracePatience)
    const received = new Set(now.filter(isReceived).map(({ usid }) => usid))
    // A line that the answer does not mention stays picked; just those reported as received are
    // put down.
    const waiting = picked.filter(({ usid }) => !received.has(usid))
    if (waiting.length === picked.length) return
    // The picks are corrected before the rejection, so that the user returns to a list that he can
    // submit.
    state.selectedLines = waiting
    throw outdated('管线')
  }

  async function receive() {
    // Taken once at the start: the question, the check and the submission then speak of the same
    // lines, and clearing stateValue below does not touch the type that is sent.
    const { stateValue: manageType, selectedLines } = state
    if (!manageType) return tell('error', '错误', '未选择管养类型，无法接收。')
    const confimLines = selectedLines.map(({ usid }) => usid)
    const count = confimLines.length
    if (
      !(await confirm({ title: `你将接收 ${count} 条 ${manageType} 管线:`, message: '是否确认?', confirmText: '确认' }))
    )
      return

    // After a failure the user says again who pays.
    state.stateValue = ''
    const failed = failing('操作失败', `未接收${count}条管线。失败原因:`)
    const step = {
      entered: { confimLines, manageType },
      async run() {
        // Belongs to the step itself and not before it, so that a colleague's reception is noticed
        // right before submitting.
        await mustWait(selectedLines)
        return pipeService.submitPipes({ confimLines, manageType })
      },
      async find(since: string) {
        const received = new Set((await receivedSince(since, count)).map(({ usid }) => usid))
        // One missing line is enough for undefined: a submission counts as found when the log
        // holds the whole of it.
        return confimLines.every((usid) => received.has(usid)) || undefined
      },
    }
    // On failure the picks stay for another try, while the payer has to be chosen again.
    if (!(await send(() => steps.take<unknown>('picked', step), { failed, readAnew: () => redraw(page) }))) return
    steps.reset()
    tell('success', '操作成功', `已成功接收${count}条管线。`)
    Object.assign(state, { selectedLines: [], inspected: undefined, stateValue: '市出资' })
    showChange()
  }

  async function deletePipe(usid: string) {
    if (!(await askToProceed('提示', `取消接收管线 ${usid} , 是否继续?`, { danger: true }))) return
    // Shared by success and by the reading anew after a failure, because in both cases the open
    // details may no longer be true.
    function showGone() {
      Object.assign(state, { pipeDetail: undefined, inspected: undefined })
      showChange()
    }
    // After a lost answer a tap on the line tells whether it is still received.
    const told = { failed: failing('错误', '操作失败，错误原因:'), readAnew: showGone }
    if (!(await send(() => pipeService.deletePipes({ usid }), told))) return
    tell('success', '操作成功', `管线 ${usid} 已成功删除!`)
    showGone()
  }

  async function confirmReceiveTempLine({ type, length, ds, rings }: PipeDetail) {
    const line = { type, length, ds, rings }
    const step = {
      entered: line,
      run: () => pipeService.submitExtraPipeLine(line),
      // A drawn line has no usid yet, so it is recognised in the log by its ends.
      find: async (since: string) =>
        (await receivedSince(since, 10)).some(({ wkt }) => hasEnds(wkt, rings)) || undefined,
      update: tooLate,
    }
    const told = {
      done: '额外管线已成功接收!',
      failed: withReason('接收额外管线失败!失败原因:', ''),
      readAnew: () => redraw(page),
    }
    // On failure the form and the drawing stay, so that nothing has to be drawn again.
    if (!(await send(() => steps.take<unknown>('drawn', step), told))) return
    state.pipeDetail = undefined
    // Removes the drawing, which the redrawn map replaces with the received line.
    begin('point')
    showChange()
  }

  async function deleteSelected(line: ReceptionLine) {
    if (!(await askToProceed('提示', `取消已选择的管线 ${line.usid} , 是否继续?`))) return
    unpick(line)
    tell('warning', '移除成功', `已移除管线${line.usid}`)
  }

  async function removeAll() {
    if (!(await askToUnpickAll(state.selectedLines.length))) return
    Object.assign(state, { selectedLines: [], inspected: undefined })
    tell('warning', '移除成功', '已移除所有已选管线')
  }

  // Beginning and ending

  function setRunning(isRunning: boolean) {
    state.analysisVisible = isRunning
    for (const id of receivedLayers) {
      // The layers belong to the map and may not be there, in which case nothing is switched.
      const layer = page.mapEntity.getLayerById(id)
      if (layer) layer.visible = isRunning
    }
  }

  function startReceive() {
    setRunning(true)
    state.view = 'picks'
    void loadTotals()
  }

  function queryPoint() {
    begin('point')
    say('点选功能开启!', 'success')
  }

  // Answers false when the user would rather keep his picks, so that the caller can stay on the
  // page, and true once everything has been put away.
  async function close() {
    const question = { title: '你有未提交接收的管线', message: '是否继续退出？', confirmText: '确定退出' }
    if (state.selectedLines.length && !(await confirm(question))) {
      say('已取消')
      return false
    }
    begin('point')
    search.clear()
    Object.assign(state, { selectedLines: [], inspected: undefined, pipeDetail: undefined })
    setRunning(false)
    say('接收管线功能关闭', 'success')
    return true
  }

  return {
    state,
    totals,
    startReceive,
    queryPoint,
    queryArea,
    createTempLine,
    receive,
    deletePipe,
    confirmReceiveTempLine,
    deleteSelected,
    removeAll,
    close,
  }
}
