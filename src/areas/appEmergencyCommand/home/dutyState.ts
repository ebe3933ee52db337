import type { ReserveStartInfo, TurnOutInfo } from '@/net/emergencyService'

export type WarningHandleMode = 'normal' | 'startPrepare' | 'onDuty' | 'hasMemberDuty'
export type DutyButton =
  'onduty' | 'changeduty' | 'addPoint' | 'changeDevice' | 'selectMember' | 'askforhelp' | 'report'

export const warningHandleBtnPool: Record<WarningHandleMode, DutyButton[]> = {
  normal: [],
  startPrepare: ['onduty', 'changeduty'],
  onDuty: ['addPoint', 'changeDevice', 'selectMember', 'askforhelp', 'report', 'changeduty'],
  hasMemberDuty: ['report'],
}

/** What the home shows of the user's duty. */
export const quietDuty = () => ({
  warningHandleMode: 'normal' as WarningHandleMode,
  /** Tells one warning from the next. Empty while none runs. */
  warningId: '',
  isNewWaterPoint: false,
  showWarningBanner: false,
  warningBannerText: '',
  showCurrentTaskBanner: false,
  currentTaskBannerText: '',
  showDutyEndBanner: false,
  dutyEndBannerText: '',
})
export type DutyState = ReturnType<typeof quietDuty>

/** The task of an extra turn-out that has no point yet. */
export const pointlessTask = '默认点'

/** Turned out, and neither stood down nor handed over. */
export const isOut = ({ turnOut }: TurnOutInfo) => turnOut === '已出勤未到位' || turnOut === '已到位'

export interface ServerState {
  reserve: ReserveStartInfo
  /** Missing outside a warning, and when it could not be read. */
  info?: TurnOutInfo
}

/**
 * The one rule by which mode and banners follow the server, whoever asked it. The warning banner appears only when
 * `announce` is set: at a visit, and after the user has answered a warning.
 */
export function followServer(state: DutyState, { reserve, info }: ServerState, announce: boolean): DutyState {
  if (reserve.reserve !== 'yes') {
    // The way to stand down stays until it is taken.
    return { ...quietDuty(), showDutyEndBanner: state.showDutyEndBanner, dutyEndBannerText: state.dutyEndBannerText }
  }

  const warningId = String(reserve.startId ?? 'running')
  const name = reserve.name ?? info?.name ?? ''
  const isLifted = reserve.isRevocation === 'yes'
  const next = { ...state, warningId, warningBannerText: name }
  if (warningId !== state.warningId && !isLifted) next.showDutyEndBanner = false
  if (!info) return next

  const isOnDuty = isOut(info)
  const isMember = reserve.isAffiliate === 'yes'
  const waitingMode = info.turnOut === '未出勤' ? 'startPrepare' : 'normal'
  next.warningHandleMode = isMember ? 'hasMemberDuty' : isOnDuty ? 'onDuty' : waitingMode
  next.isNewWaterPoint = isOnDuty && !isMember && info.isNewWaterPoint === 'yes'
  next.showWarningBanner ||= announce
  next.currentTaskBannerText = info.taskName ?? ''
  // The message that lifts a warning clears the screen for its own banner, and a poll does not undo that.
  next.showCurrentTaskBanner =
    (isOnDuty || isMember) && (announce || state.showCurrentTaskBanner || !next.showDutyEndBanner)
  if (isOnDuty && isLifted && !next.showDutyEndBanner) {
    next.showDutyEndBanner = true
    next.dutyEndBannerText = `${(info.name ?? name).slice(2)}已解除`
  }
  return next
}
