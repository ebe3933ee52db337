/*
 * Turns messages from the command centre into dialogs, banners and screen changes, and runs the
 * stand-down, the call for help and the change of location. A message group enters through
 * `handleGroup`, which picks a handler by type; the user's answer to the dialog then opens a
 * screen, refuses, or acknowledges the notice. What the phone knows first goes into the shared
 * `duty` through `change`, and what only the server can settle comes back through `read`.
 */
import { accepted, emergencyService } from '@/net/emergencyService'
import { failureText, RequestFailure, showFailure } from '@/net/requestLayer'
import { takeStep } from '@/net/steps'
import { useSend } from '@/net/useSend'
import { eventBus } from '@/shell/eventBus'
import { goBack, openScreen, replaceScreen, shownScreen } from '@/shell/navigation'
import { dutyChange, noticeSave, queryReserveStart, toGetTurnOutInfo } from '../dutyRequests'
import { $ecDialog } from '../ecDialog'
import { storedDispatch, storedEndPoint } from '../handedOver'
import { refuseDispatch, refuseHandOver } from '../notices/refusals'
import { dispatchQuery, handOverQuery, noticeQuery, returnQuery, sendsBack } from '../turnOut/turnOutQuery'
import { isOut } from './dutyState'
import type { MessageGroup, OwnMessage } from './frames'
import type { Duty } from './useDuty'

/**
 * Answers false without a request when the message has no notice id, so callers that chain on it
 * stop there. The test is against undefined, so an id of 0 is still sent.
 */
const acknowledge = async ({ noticeId }: OwnMessage) => noticeId !== undefined && noticeSave(noticeId)

/** What the home does when the command centre speaks, and when the user stands down or calls for help. */
export function createDutyActions(duty: Duty) {
  const send = useSend()

  const hideDutyEndBanner = () => duty.change({ showDutyEndBanner: false, dutyEndBannerText: '' })

  async function startContingencyPlan(message?: OwnMessage) {
    // Comes before the test for an own message, so the banner also goes when only others were
    // addressed.
    hideDutyEndBanner()
    // Others were called: whether that changes anything for this user, the server knows.
    if (!message) return void duty.read()
    // Asks afresh even where `knowRole` would be content. If the read fails, `userRole` keeps its
    // former value, and that decides the buttons below.
    await duty.readRole()
    // The listener in `useDuty` ignores this event while the role is empty, so the role has to be
    // read first.
    eventBus.emit('ec-endPlan')
    // Taken once, so that buttons and handlers agree even if the role changes while the dialog is
    // open.
    const hasRole = Boolean(duty.userRole.value)
    // Every way out of the dialog raises the prepare event; they differ only in the screen opened
    // before it. Without a role no screen opens, and confirming merely takes note.
    const prepare = (screen?: 'ecDutyPreparation' | 'ecDutyHandover') => () => {
      if (screen && hasRole) void openScreen(screen, { query: noticeQuery(message.noticeId) })
      eventBus.emit('ec-startPlan-startPrepare')
    }
    $ecDialog.toast({
      title: '消息',
      message: message.msg,
      confirmText: hasRole ? '出勤' : '知悉',
      cancelText: '交接班',
      showCancelBtn: hasRole,
      showClose: hasRole,
      confirm: prepare('ecDutyPreparation'),
      cancel: prepare('ecDutyHandover'),
      onClose: prepare(),
    })
  }

  // A change counts as a start only in mode 'normal'. Whoever is already preparing, on duty or a
  // member keeps his mode.
  const changeContingencyPlan = (message?: OwnMessage) =>
    duty.state.warningHandleMode === 'normal' ? startContingencyPlan(message) : hideDutyEndBanner()

  const startDutyHandover = (message: OwnMessage) =>
    $ecDialog.toast({
      title: '消息',
      message: message.msg,
      confirmText: '出勤',
      cancelText: '拒绝',
      confirm: () => openScreen('ecDutyPreparation', { query: handOverQuery(message, message.noticeId) }),
      cancel: () => refuseHandOver(message, message.noticeId),
    })

  function handleDutyHandover(message: OwnMessage) {
    // Without an id `acknowledge` would answer false and the confirm button would do nothing, so
    // no dialog is shown.
    if (message.noticeId === undefined) return
    // Only the wording tells the outcome: a text that starts with '已经' gets the success dialog.
    // Confirming does the same in both cases.
    const isDone = message.msg.startsWith('已经')
    $ecDialog[isDone ? 'success' : 'toast']({
      title: '消息',
      message: message.msg,
      confirmText: isDone ? '返回首页' : '确定',
      showCancelBtn: isDone,
      async confirm() {
        // `info` is missing when no warning runs or the turn-out could not be read; the user then
        // stays on the present screen.
        if ((await acknowledge(message)) && (await duty.initInterface())?.info) await returnHome()
      },
    })
  }

  const cancelDutyHandover = (message: OwnMessage) =>
    $ecDialog.toast({
      title: '消息',
      message: message.msg,
      showCancelBtn: false,
      confirm: async () => (await acknowledge(message)) && returnHome(),
    })

  const handleTaskDispatch = (message: OwnMessage) =>
    $ecDialog.toast({
      title: message.type === 'dispatch' ? '任务调度派遣' : '请求增援派遣',
      message: message.msg,
      confirmText: '接受调度',
      cancelText: '拒绝调度',
      confirm: () => openScreen('ecDutyPreparation', { query: dispatchQuery(message, message.noticeId) }),
      cancel: () => refuseDispatch(message, message.noticeId),
    })

  function handleTaskFinishedDispatch(message: OwnMessage) {
    // Dropped on arrival, not on confirmation, so `updateLocation` no longer hands the old
    // dispatch to the map while the dialog is open.
    storedDispatch.remove()
    $ecDialog.warn({
      message: message.msg,
      showCancelBtn: false,
      confirm: () =>
        sendsBack(message)
          ? openScreen('ecDutyPreparation', { query: returnQuery(message, message.noticeId) })
          : acknowledge(message),
    })
  }

  const handleUrge = (message: OwnMessage) =>
    $ecDialog.warn({
      message: message.msg,
      confirmText: '知悉',
      showCancelBtn: false,
      confirm: () => acknowledge(message),
    })

  // Going through `duty.change` outdates reads under way, whose answers could otherwise bring the
  // cleared banners back.
  const handleEndDuty = ({ msg }: OwnMessage) =>
    duty.change({
      showDutyEndBanner: true,
      dutyEndBannerText: msg,
      showWarningBanner: false,
      showCurrentTaskBanner: false,
    })

  /** Only for a user with a duty role. */
  const crewActions: Record<string, (message: OwnMessage) => void> = {
    meet: startDutyHandover,
    handlemeet: handleDutyHandover,
    cancelmeet: cancelDutyHandover,
    revocationReserve: handleEndDuty,
    endreserve: handleEndDuty,
    dispatch: handleTaskDispatch,
    request: handleTaskDispatch,
    goback: handleTaskFinishedDispatch,
    urge: handleUrge,
  }

  async function handleGroup({ type, own }: MessageGroup) {
    if (type === 'reserve') return startContingencyPlan(own)
    if (type === 'reserveChange') return changeContingencyPlan(own)
    // The type comes from parsed JSON; `hasOwn` keeps an inherited name such as 'toString' from
    // passing as a handler.
    if (!own || !Object.hasOwn(crewActions, type)) return
    await duty.knowRole()
    if (duty.userRole.value) crewActions[type]!(own)
  }

  /** Answers false where the user has been told why he cannot. */
  async function standDown() {
    const reserve = await queryReserveStart()
    const info = reserve?.reserve === 'yes' ? await toGetTurnOutInfo() : undefined
    // A failed read ends here. With no warning running, `info` is rightly undefined and the
    // stand-down still goes out.
    if (!reserve || (reserve.reserve === 'yes' && !info)) return false
    // Who has handed over, or has stood down already, no longer answers for the water.
    if (info?.report === '有积水' && info.turnOut !== '无需出勤' && info.turnOut !== '已结束出勤') {
      $ecDialog.warn({ message: '当前任务有积水，请处理完任务后再撤防', showCancelBtn: false })
      return false
    }
    // `dutyChange` is awaited before `takeStep` is called, so it starts from the turn-out as read
    // before the stand-down. Without a warning there is no `find`.
    await takeStep<unknown>({
      run: () => accepted(emergencyService.endTurnOut()),
      find: info && (await dutyChange(({ turnOut }) => turnOut === '已结束出勤', info)),
    })
    return true
  }

  /** An earlier try whose answer was lost may have ended the duty: then there is nothing to stand down from. */
  async function checkDuty() {
    await duty.initInterface()
    const info = await toGetTurnOutInfo()
    // If the second read fails the banner stays, and the user can try again.
    if (info && !isOut(info)) hideDutyEndBanner()
  }

  function standDownFailed(error: unknown) {
    if (!(error instanceof RequestFailure && error.reply)) return showFailure(error, '结束当前出勤失败')
    const message = failureText(error, '撤防失败')
    $ecDialog.fail({ message, confirmText: '返回', showCancelBtn: false, confirm: checkDuty })
  }

  async function endTurnOut() {
    // Stops both when `send` gives no answer and when `standDown` answered false.
    if (!(await send(standDown, { failed: standDownFailed, unsure: false, readAnew: duty.read }))?.result) return
    $ecDialog.success({
      message: '撤防成功',
      confirmText: '返回首页',
      showCancelBtn: false,
      confirm() {
        // Hidden before the read, because `followServer` carries a visible stand-down banner over
        // from the present state.
        hideDutyEndBanner()
        eventBus.emit('ec-endPlan')
        storedEndPoint.remove()
        return duty.read()
      },
    })
  }

  const toRequestingBackup = () =>
    $ecDialog.warn({
      message: '您确定请求增援吗',
      async confirm() {
        const sent = await send(() => accepted(emergencyService.toRequestingBackup()), {
          failed: (error) => $ecDialog.fail({ message: failureText(error, '请求增援失败'), showCancelBtn: false }),
        })
        if (sent) $ecDialog.success({ message: '请求增援成功', showCancelBtn: false })
      },
    })

  async function updateLocation() {
    const info = await toGetTurnOutInfo()
    if (!info) return
    const { x, y } = info
    const updateCurrlocationInfo = storedDispatch.get() ?? null
    await openScreen('ecHandleMap', { query: { handleMode: 'updatePoint', x, y, updateCurrlocationInfo } })
  }

  return { handleGroup, endTurnOut, toRequestingBackup, updateLocation }
}

/**
 * The pattern matches names like 'ecHandleMap' but not 'emergencyCommand', whose second letter is
 * 'm'. An unknown screen becomes 'undefined', does not match either, and the home is opened.
 */
function returnHome() {
  // Any other screen stays in the history: without the app's home there the map would have no way back.
  if (!/^ec[A-Z]/.test(String(shownScreen()?.name))) return openScreen('emergencyCommand')
  // Replacing a screen that was opened from the home would leave the home twice in the history.
  return history.state?.back === '/emergencyCommand' ? goBack() : replaceScreen('emergencyCommand')
}
