/*
 * Holds the state of the turn-out form and sends it. While the screen is shown, a poll every 6000
 * ms refreshes role, places, cars and members; the first answer also fills the form through
 * initialise. submit checks the input, pauses the poll and goes through take, which recognises an
 * earlier try that reached the server, and store, which sends the record by origin. begin then
 * hands the drive on and the notice is closed. reset drops what was entered: after success, on
 * another request or when the role changes.
 */
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { read } from '@/map/wkt'
import {
  accepted,
  emergencyService,
  type BodyCameraEntry,
  type DispatchType,
  type DutyRoleInfo,
  type TurnOutPoint,
  type TurnOutRecord,
} from '@/net/emergencyService'
import { isSessionEnd, RequestFailure } from '@/net/requestLayer'
import type { Id } from '@/net/serviceTable'
import { usePoll } from '@/net/usePoll'
import { createSteps } from '@/net/steps'
import { useSend } from '@/net/useSend'
import { eventBus } from '@/shell/eventBus'
import { backTo, liesBehind, useScreen } from '@/shell/navigation'
import {
  closeNotice,
  dutyChange,
  getAllBelongCar,
  getBeforeTurnOut,
  getDrivingRoute,
  hasEmergencyRight,
  isRequestGone,
} from '../dutyRequests'
import { $ecDialog } from '../ecDialog'
import { resolveCamera, searchAllEquipment } from '../equipment/bodyCamera'
import { complain, say } from '../feedback'
import { storedDispatch, storedEndPoint, storedMembers, storedTrip } from '../handedOver'
import { isOut, pointlessTask } from '../home/dutyState'
import { useLeave } from '../leave'
import { positionText } from '../map/dutyPoints'
import { startPointText } from '../map/position'
import { createUploader, lastPhoto } from '../photos/photoSet'
import {
  durationText,
  emptyForm,
  firstDrawer,
  mayNeedPhoto,
  startingForm,
  teamTypeOf,
  turnOutRecord,
} from './turnOutForm'
import { requestOf, type TurnOutQuery } from './turnOutQuery'
import { usePlans } from './usePlans'

export type TurnOut = ReturnType<typeof useTurnOut>

const quiet = { quiet: true }

function placeText({ wkt }: TurnOutPoint) {
  const [x, y] = read(wkt) ?? []
  return positionText({ x, y })
}

const failures = {
  dutyHandover: '处理交接班申请失败',
  taskDispatch: '接受任务调度失败',
  taskFinish: '出勤失败',
  extraTurnout: '出勤失败',
}

/** One turn-out, from the role's places to the record that is sent. The form is kept until then. */
export function useTurnOut() {
  const query = shallowRef<TurnOutQuery>({})
  const role = shallowRef<DutyRoleInfo>()
  const form = reactive(emptyForm())
  /** The form has its starting values. */
  const isInitialised = ref(false)
  /** The last question for the role went unanswered. */
  const hasFailed = ref(false)
  const drawer = reactive({ isOpen: false, isForced: false })
  const needsPhoto = ref(false)
  const carList = shallowRef<string[]>([])
  const members = shallowRef<Id[]>([])
  /** The quickest way to each place, by its id. */
  const durations = reactive<Record<string, string>>({})
  let cameras: BodyCameraEntry[] = []
  let start: string | undefined

  const place = computed(() => role.value?.points?.find(({ oid }) => String(oid) === String(form.pointId)))
  // The chosen place wins over the point of the query, which serves when the role's list does not
  // hold it.
  const endPoint = () => (place.value && placeText(place.value)) ?? query.value.endPoint
  // Found once and kept until reset, so that durations and routes start from the same point. An
  // undefined answer is not kept, and is asked for again.
  const startPoint = () => (start ??= startPointText())
  const plans = usePlans(startPoint, endPoint)
  watch(() => drawer.isOpen, plans.clear)

  const send = useSend()
  const leave = useLeave()
  const steps = createSteps()
  const uploadImg = createUploader('turnout')

  // Clearing isInitialised makes the next refresh fill the form anew. Forgetting the steps lets
  // the next submit send a new record instead of going on with the last.
  function reset() {
    Object.assign(form, emptyForm())
    Object.assign(drawer, { isOpen: false, isForced: false })
    isInitialised.value = needsPhoto.value = false
    start = undefined
    plans.clear()
    steps.reset()
    storedMembers.remove()
  }

  async function initialise(info: DutyRoleInfo) {
    Object.assign(form, startingForm(info, query.value))
    const opening = firstDrawer(info.teamType, query.value)
    Object.assign(drawer, { isOpen: Boolean(opening), isForced: opening === 'forced' })
    isInitialised.value = true
    if (!mayNeedPhoto(info.teamType, query.value)) return
    const rule = await accepted(emergencyService.toSureUploadPicture()).catch(say('是否出勤前交接判断失败'))
    // The query may have changed during the request, so the need is judged again with the present
    // one. Without a rule no photo is asked for.
    needsPhoto.value = rule?.upload === 'yes' && mayNeedPhoto(info.teamType, query.value)
  }

  function refreshDurations(places: TurnOutPoint[]) {
    const from = places.length ? startPoint() : undefined
    for (const one of places) {
      const to = placeText(one)
      if (!from || !to) continue
      getDrivingRoute(from, to, 0).then(
        (route) => route && (durations[one.oid] = durationText(route.duration)),
        // The place keeps its old time.
        () => {},
      )
    }
  }

  // Stored members come first, then those the server marks as chosen, then the list as it stands.
  // The store is read again after the request, since a choice may have been made meanwhile.
  async function refreshMembers() {
    if (!hasEmergencyRight('ecSelectMember')) return
    const team = storedMembers.get()
      ? undefined
      : await emergencyService.getFreeTeam(undefined, quiet).catch(() => undefined)
    const bound = team?.data?.filter(({ beChosen }) => beChosen).map(({ userId }) => userId)
    members.value = storedMembers.get() ?? bound ?? members.value
  }

  async function refresh(isWanted: () => boolean) {
    // Once the form is filled or a failure has been met, later questions are asked quietly, so the
    // poll does not complain every six seconds.
    const info = await getBeforeTurnOut({ quiet: isInitialised.value || hasFailed.value })
    if (!isWanted()) return
    hasFailed.value = !info
    if (!info) return
    // In another role the place, the minimums and the need for a photo are all different.
    const isSameRole = info.teamType === role.value?.teamType
    // Once the record is sent, the form stays even in a changed role, because a further submit has
    // to recognise the same turn-out and finish its notice.
    if (!isSameRole && isInitialised.value && !steps.isTaken('store')) reset()
    // An empty list in the same role keeps the places known so far; in a new role the old ones
    // must not stay.
    role.value = { ...info, points: info.points?.length || !isSameRole ? info.points : role.value?.points }
    if (info.teamType !== '巡防组') refreshDurations(info.points ?? [])
    if (!isInitialised.value) void initialise(info)
    void getAllBelongCar(quiet).then((cars) => (carList.value = cars ?? carList.value))
    void refreshMembers()
  }

  /** False while it is sent, which may change the role, and from a successful turn-out until the next visit. */
  const isAtWork = ref(false)
  const poll = usePoll(refresh, 6000, { while: () => isAtWork.value })

  useScreen<'ecDutyPreparation'>({
    entered(visit) {
      // Coming back about the same request keeps what was entered; another request starts from an
      // empty form.
      if (requestOf(visit.query) !== requestOf(query.value)) reset()
      query.value = visit.query
      members.value = storedMembers.get() ?? members.value
      if (isAtWork.value) poll.now()
      isAtWork.value = true
      if (!cameras.length) void searchAllEquipment().then((found) => (cameras = found ?? []))
    },
    left: () => (isAtWork.value = false),
  })

  // Passes only on a clear "no"; any other answer counts as bound. The end of a session is thrown
  // on unchanged, other errors get their own words.
  async function checkCamera(videoId: number) {
    const judged = await emergencyService
      .judgeTurnOutVideo({ videoId, toMeetId: query.value.toMeetId })
      .catch((error) => {
        throw isSessionEnd(error) ? error : new RequestFailure('判断执法仪编码是否已被出勤选中失败')
      })
    if (judged.success !== true || judged.data !== 'no') throw new RequestFailure('设备已被绑定')
  }

  // Camera and photo come first, because either may fail while nothing has been sent, and the
  // stored dispatch is then still there for the next try.
  async function store(record: TurnOutRecord, cameraId?: number) {
    const { origin, type } = query.value
    if (cameraId !== undefined) await checkCamera(cameraId)
    if (needsPhoto.value) [record.uploadFileId] = await uploadImg(form.imgList)
    // Before the answer, which may be lost: from here on the crew may have another task.
    storedDispatch.remove()
    if (origin === 'dutyHandover') return accepted(emergencyService.toHandleMeet(record))
    if (origin !== 'taskDispatch') return accepted(emergencyService.toTurnOut(record))
    const reply = await emergencyService.toHandleDispatch({ result: '出勤', type: type as DispatchType, ...record })
    if (reply.code !== '200') throw new RequestFailure(reply.msg ?? '', { reply })
  }

  /** What home and phone have to know of the drive. */
  function begin({ teamType, mainCars }: TurnOutRecord) {
    const { origin, type, pointId } = query.value
    const drives = (teamType === '标准组' || teamType === '大型组') && origin !== 'extraTurnout'
    const plan = plans.routes.find(({ selected }) => selected)
    const payload = {
      dutyNavigationRoutes: plan?.steps ?? [],
      durationSeconds: plan?.durationSeconds ?? 0,
      carName: mainCars,
      origin,
      teamType: query.value.teamType,
    }
    eventBus.emit('ec-startPlan-startReport', drives ? payload : undefined)
    if (type === 'dispatch') storedDispatch.set({ pointId })
    if (drives) storedTrip.set(payload)
    if (drives && !form.pointId) complain('无法获取导航地点')
    // Here the point of the query comes first, unlike in endPoint. A crew that does not drive and
    // has none stores an empty text.
    storedEndPoint.set(query.value.endPoint ?? ((drives && endPoint()) || ''))
  }

  /**
   * Sends it once, and answers what was sent. When that was an earlier try whose answer got lost, cars and camera are
   * brought up to date; the rest stands.
   */
  async function take(record: TurnOutRecord, cameraId?: number) {
    const { mainCars, otherCars, videoNo } = record
    const goal = query.value.origin === 'extraTurnout' && !form.pointId ? pointlessTask : taskName.value
    const before = await accepted(emergencyService.toGetTurnOutInfo()).catch(() => undefined)
    // The turn-out that only its notice was missing from is over: this is another one.
    if (steps.isTaken('store') && before && !isOut(before)) steps.reset()
    // Without a goal, the state and the main car alone decide whether the turn-out is found.
    const find = await dutyChange(
      (info) =>
        info.turnOut === '已出勤未到位' && info.mainCars === mainCars && (goal === undefined || info.taskName === goal),
      before,
    )
    return steps.take('store', {
      entered: record,
      // store writes uploadFileId into its record, so it gets a copy and the record kept for
      // comparison stays as entered.
      run: () => store({ ...record }, cameraId).then(() => record),
      find: find && (async () => (await find()) && record),
      // Only these three fields are sent after an earlier success, and submit leaves the same
      // three out of its comparison.
      update: () => emergencyService.toChangeTurnOutCarInfo({ mainCars, otherCars, videoNo }),
    })
  }

  async function submit() {
    const camera = resolveCamera(form, cameras)
    if (camera.fault !== undefined) return complain(camera.fault)
    const { videoNo, equipmentId } = camera
    // Waited for before the count, so that a photo still on its way can be in imgList by then.
    if (needsPhoto.value) await lastPhoto()
    if (needsPhoto.value && !form.imgList.length) return complain('请上传出勤前的照片')
    if (!form.mainCar) return complain('请至少选择一辆主车')
    const teamType = teamTypeOf(role.value!.teamType, query.value)
    const record = turnOutRecord(form, teamType, query.value, { videoNo, members: storedMembers.get() })

    const { origin, isFromMessageCenter } = query.value
    let sent = record
    // When only the notice could not be marked, a second tap does not turn out again.
    async function turnOut() {
      try {
        sent = await take(record, equipmentId)
      } catch (error) {
        // Nobody waits for the crew any more, so nothing else would ever close the notice.
        if (isRequestGone(error)) await closeNotice({ ...query.value, infoState: origin === 'dutyHandover' ? 2 : 1 })
        throw error
      }
      // An earlier try may have gone to another place. Routes to the place now chosen are then
      // dropped before begin reads them, and place and endPoint follow what was sent.
      if (form.pointId !== sent.pointId) plans.clear()
      form.pointId = sent.pointId
      begin(record)
      return closeNotice(query.value)
    }
    isAtWork.value = false
    const isDone = (await send(turnOut, origin ? failures[origin] : '出勤失败'))?.result
    if (!isDone) return void (isAtWork.value = true)
    reset()
    // A dispatch may be accepted over the form of a turn-out, which is pointless from then on.
    leave(liesBehind('ecDutyPreparation') ? () => backTo('emergencyCommand') : isFromMessageCenter ? 2 : 1)
    const { mainCars, otherCars } = record
    // With place 5 sent by the earlier try and 7 chosen now, the texts differ and the warning
    // shows. Other cars or another camera do not count, since update has brought them across.
    const isKept = JSON.stringify({ ...sent, mainCars, otherCars, videoNo }) === JSON.stringify(record)
    if (isKept) $ecDialog.success({ message: '出勤成功', showCancelBtn: false })
    else $ecDialog.warn({ message: '上次提交已经出勤成功，之后修改的地点和人员没有保存', showCancelBtn: false })
  }

  function openDrawer() {
    if (!form.pointId && query.value.origin !== 'extraTurnout') return complain('请选择出勤地点')
    drawer.isOpen = true
  }

  // take reads this although it stands below, which works because take runs only after the setup
  // is done. A dispatch whose place is not in the role's list is named by the query.
  const taskName = computed(() => place.value?.name ?? query.value.name)

  return {
    query,
    role,
    form,
    isInitialised,
    hasFailed,
    drawer,
    needsPhoto,
    carList,
    members,
    durations,
    plans,
    taskName,
    openDrawer,
    submit,
  }
}
