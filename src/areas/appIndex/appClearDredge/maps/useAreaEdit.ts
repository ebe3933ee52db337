/*
 * Runs the editing of an open order's range on the map. Opening reads the order's own facilities
 * and the log of its present process and lays one over the other; taps and searches then change
 * the list, from which the drawing, the lengths and finally the form's quantities follow. A submit
 * first merges what the server holds by then, stores the log, and only after that fills the form's
 * column and saves the order.
 */
import { computed, onBeforeUnmount, reactive, ref, shallowRef, watch } from 'vue'
import { numberOf } from '@/components/figures'
import { refuse } from '@/components/workflow/useActions'
import { useBlink } from '@/map/useBlink'
import { isSame, withOwnChanges } from '@/net/ownChanges'
import { readNow, tracePatience } from '@/net/presentRecord'
import { rejectWithReason, withReason } from '@/net/requestFailure'
import { takeStep } from '@/net/steps'
import { useRequest } from '@/net/useRequest'
import { useMapPage } from '../../page/mapPage'
import { clearDredgeService } from '../clearDredgeService'
import { clearDredgeStore, useMapClick } from '../clearDredgeStore'
import { totalLength, twoDecimals } from '../figures'
import { processOf } from '../order/status'
import { viewer } from '../order/viewer'
import { lineSymbol, pickedPoint, pointSymbol, showSlice } from '../picking/shapes'
import { useFacilityLayer } from '../picking/useFacilityLayer'
import type { Facilities, MarkedFacility, QsAreaEditLog } from '../records'
import { changesOf, isSameEdit, marked, rangeOf, recount, toggled, withOwnTaps } from './areaEdit'
import { facilitiesIn, useCircleSearch } from './useCircleSearch'

const line = (...colour: number[]) => lineSymbol([...colour, 0.85], 7)
const lines = { origin: line(104, 206, 255), add: line(64, 165, 57), cancelled: line(255, 7, 7) }
/** Contractors have no chart of the network, so the order's own pipes tell them what flows there. */
const bySort = new Map([
  ['雨水', line(17, 253, 17)],
  ['污水', line(255, 148, 42)],
  ['雨污合流', line(27, 27, 255)],
])
const cancelledPoint = pointSymbol('cleanPipe/cancelledPoint')

/**
 * A missing reason becomes an empty string, so that no log and a log without reasons compare
 * alike.
 */
const reasonsOf = ({ addReason = '', deleteReason = '' }: Partial<QsAreaEditLog> = {}) => ({ addReason, deleteReason })

/** The range of the open order, with the edit of its present process. Every opening loads both anew. */
export function useAreaEdit(isShown: () => boolean) {
  const { baseView } = useMapPage()
  const home = clearDredgeStore.getClearDredgeHome()
  const { id, info, known, pageState, send, saveOrder, confirmTurn, follow } = clearDredgeStore.getOrderDetail()
  const reportId = id!
  const isExternal = viewer().has('cleanup-external-units')

  // Shallow, so the map and the page notice only a new array, never a change inside an entry.
  const list = shallowRef<MarkedFacility[]>([])
  const options = shallowRef<MarkedFacility[]>([])
  const reason = reactive({ addLong: 0, deleteLong: 0, addReason: '', deleteReason: '' })
  const offersAll = ref(true)

  // Edits go through here so that both lengths keep in step with the added and cancelled pipes. It
  // overwrites stored lengths, which therefore have to be set after it.
  function change(next: MarkedFacility[]) {
    list.value = next
    const { lstAddLine, lstDeleteLine } = changesOf(next)
    Object.assign(reason, { addLong: totalLength(lstAddLine), deleteLong: totalLength(lstDeleteLine) })
  }

  // A facility without a line geometry is drawn as a point. Being cancelled outranks the colour by
  // `sort`, which is used just for the order's own pipes and external users; a `sort` without an
  // entry falls back to the usual colour.
  function symbolOf({ lineWkt, _type, _selected, sort }: MarkedFacility) {
    if (!lineWkt) return _selected ? pickedPoint : cancelledPoint
    if (!_selected) return lines.cancelled
    return (isExternal && _type === 'origin' && bySort.get(sort ?? '')) || lines[_type]
  }
  const layer = useFacilityLayer('clearDredgeProblemBootGraLayer', () => list.value, symbolOf, isShown)
  const { blink, stop } = useBlink(700)
  const circle = useCircleSearch(isShown)

  const readLog = async () =>
    (await clearDredgeService.getQsAreaEdit({ reportId }))?.find(
      ({ statusText }) => statusText === processOf(info.basic),
    )

  const stored = useRequest(
    async () => {
      // A log that cannot be read fails the whole request, because the bare range would look like
      // one that nobody has edited.
      const [own, log] = await Promise.all([
        clearDredgeService.qsProblemLineById({ reportId }),
        readLog().catch(rejectWithReason('获取管线修改记录失败')),
      ])
      // `null` has to become undefined: the default parameter in `marked` stands in for undefined
      // only, and destructuring `null` would throw.
      return { own: own ?? undefined, log }
    },
    {
      when: 'asked',
      failed: '获取详情失败',
      loaded: show,
    },
  )

  /** As it was read, and as it was sent since: after a lost answer the server may hold either. */
  let before: { range: MarkedFacility[]; reasons: ReturnType<typeof reasonsOf> }[] = []

  function show({ own, log }: { own?: Facilities; log?: QsAreaEditLog }) {
    change(rangeOf(own, log))
    // Drops all earlier pictures, since the server's state has just been read. It needs the list
    // that `change` has set.
    before = [{ range: list.value, reasons: reasonsOf(log) }]
    if (!log) return
    // What was approved are the stored lengths, even if the pipes have been measured anew since.
    reason.addLong = twoDecimals(numberOf(log.addLength) ?? reason.addLong)
    reason.deleteLong = twoDecimals(numberOf(log.deleteLength) ?? reason.deleteLong)
    Object.assign(reason, reasonsOf(log))
  }

  /** Both edit one log: what a colleague has stored of it since comes to the user's own edit. */
  function catchUp(log?: QsAreaEditLog) {
    const { own } = stored.data!
    // Worked out before `show`, which replaces the list, the reasons and the pictures that this
    // comparison needs.
    const range = withOwnTaps(
      before.map((picture) => picture.range),
      list.value,
      rangeOf(own, log),
    )
    const reasons = withOwnChanges({
      before: before.map((picture) => picture.reasons),
      entered: reasonsOf(reason),
      now: reasonsOf(log),
    })
    show({ own, log })
    // An unchanged range keeps the stored lengths that `show` has just taken over; `change` would
    // compute them from the pipes again.
    if (!isSame(range, list.value)) change(range)
    Object.assign(reason, reasons)
    // Noted before the log goes out. If the answer is lost, the next try compares the user's list
    // with both the state read and the one sent.
    before.push({ range, reasons })
  }
  const isWorked = computed(() => pageState.value === 'edit' || pageState.value === 'audit')
  /** From a list that has not come, a save would write zeros. */
  const isEditable = computed(() => isWorked.value && stored.state === 'done')

  // The finder is passed in, so that the circle and the whole slice share one request and one set
  // of options.
  const search = useRequest((find: () => Promise<Facilities | undefined>) => find().then((found) => found ?? {}), {
    when: 'asked',
    toast: true,
    failed: '获取详情失败',
    // Hits are marked as additions even if they are in the range already. That does no harm, as
    // `toggled` then flips the list's own entry and not the option.
    loaded: (found) => (options.value = marked(found, 'add')),
  })
  useMapClick(
    (tap) => search.load(() => circle.around(tap)),
    () => isEditable.value && home.pageType.value === 'orderEditMap',
  )

  function open() {
    // Empties the list at once, so that the range of the last visit is not shown or edited while
    // the new one loads.
    change([])
    options.value = []
    circle.clear()
    showSlice(baseView, info.basic.partionWkt)
    blink(layer)
    void stored.load()
  }

  function takeQuantities() {
    const process = processOf(info.basic)
    if (!process) return
    const metres = recount(info.formData, process, list.value, reason)
    // A length that comes to 0 sets the flag back to false, as if none had been taken from the
    // map.
    known[process === '清疏过程' ? 'hadActualclLength' : 'hadAuditLength'] = metres !== 0
  }

  async function accept() {
    // A colleague may have accepted it meanwhile, in figures of his own.
    const isRead = await follow()
    if (known.hadAuditLength) return
    takeQuantities()
    // If the order could not be read anew, the figures stay in the form and are not sent over what
    // a colleague may have stored.
    if (isRead) await saveOrder(false)
  }

  function close() {
    // A verifier who finds nothing to change has accepted the range by looking at it.
    const accepts = isEditable.value && pageState.value === 'audit' && info.basic.statue === 6
    if (accepts && !known.hadAuditLength) void accept()
    // Cleared only now, because `isEditable` above depends on the state of `stored`. The list
    // stays filled: `accept` still counts from it after its wait.
    for (const request of [stored, search]) request.clear()
    stop()
  }
  watch(isShown, (shown) => (shown ? open() : close()), { flush: 'post' })
  onBeforeUnmount(close)

  async function selectAll() {
    const { partionWkt, addType } = info.basic
    if (!partionWkt) return refuse('获取不到切片wkt')
    // With an `addType` of 1 the facilities come from the order's '计划' log, otherwise from a
    // search within the slice's polygon.
    const found = await search.load(() =>
      addType === 1
        ? clearDredgeService.getQsSdeLogByEditType({ reportId, editType: '计划' })
        : facilitiesIn(partionWkt),
    )
    // After a failed search the range stays as it is. After a good one, `loaded` has to have
    // filled the options before `load` answers, since they become the list.
    if (!found) return
    change(options.value)
    offersAll.value = false
  }

  function clear() {
    change([])
    options.value = []
    offersAll.value = true
  }

  async function submit() {
    async function work() {
      const readPresent = async () => ({ log: await readLog() })
      // Either failure ends the work here, before anything is merged or stored.
      const [{ log }] = await Promise.all([readNow(readPresent, undefined, tracePatience), confirmTurn()])
      catchUp(log)
      // Read after `catchUp`, which may have changed the reasons and the lengths.
      const { addReason, deleteReason, addLong: addLength, deleteLong: deleteLength } = reason
      const edit: QsAreaEditLog = {
        id: log?.id ?? 0,
        ...{ reportId, addReason, deleteReason, addLength, deleteLength },
        ...changesOf(list.value),
        statusText: pageState.value === 'edit' ? '清疏过程' : '验收过程',
      }
      await takeStep<unknown>({
        run: () => clearDredgeService.saveQsAreaEdit(edit),
        // Recognises the edit by its reasons and the sorted usids of its four lists. The lengths
        // are not compared.
        async find() {
          const log = await readLog()
          return log && isSameEdit(log, edit) ? log : undefined
        },
      })
    }
    // The quantities must not change unless the log is stored, so a failed send ends here with the
    // user's edit still on the map.
    if (!(await send(work, { done: '提交成功', failed: withReason('提交失败') }))) return
    takeQuantities()
    await saveOrder(false)
    home.goBack()
    // Loads the stored range again, which also makes it the one picture that later taps are
    // compared with.
    open()
  }

  const toggle = (option: MarkedFacility) => change(toggled(list.value, option, options.value))
  return { list, options, reason, offersAll, stored, search, isWorked, isEditable, toggle, selectAll, clear, submit }
}
