import { onMounted, onScopeDispose, reactive, ref, watch } from 'vue'
import type { TeamType } from '@/net/emergencyService'
import { getToken, type RequestOptions } from '@/net/requestLayer'
import { createPoll } from '@/net/usePoll'
import { eventBus, useBus } from '@/shell/eventBus'
import { createAnswerOrder } from '../answerOrder'
import { getBeforeTurnOut, hasEmergencyRight, queryReserveStart, toGetTurnOutInfo } from '../dutyRequests'
import { claimStoredTrip, storedDispatch, storedEndPoint, storedTrip } from '../handedOver'
import { followServer, quietDuty, type DutyState, type ServerState } from './dutyState'
import { useTrip } from './useTrip'

export type Duty = ReturnType<typeof useDuty>

/**
 * The user's duty, for as long as the home lives. Start-up, poll, socket and bus all come down to `read`. `cycled`
 * is called after each round of the poll that has learnt whether a warning runs.
 */
export function useDuty(cycled: () => void) {
  claimStoredTrip()
  const state = reactive(quietDuty())
  const userRole = ref<TeamType>('标准组')
  const rights = reactive({ hasLeaderRole: false, hasSelectMemberAuthor: false, hasCaptainAuthor: false })
  const trip = useTrip()
  const order = createAnswerOrder()

  /** The next answer is to show the warning banner. */
  let announce = false
  /** The role was read since the warning began. */
  let isRoleKnown = false
  /** A visit has found a running warning. */
  let hasInit = false

  function set(next: Partial<DutyState>) {
    const wasOnDuty = state.warningHandleMode === 'onDuty'
    Object.assign(state, next)
    if (!wasOnDuty || state.warningHandleMode === 'onDuty') return
    trip.end()
    storedDispatch.remove()
  }

  /** A change that the phone knows of first. Answers that are under way do not know it yet. */
  function change(next: Partial<DutyState>) {
    order.outdate()
    set(next)
  }

  async function read(): Promise<ServerState | undefined> {
    const takeTurn = order.ask()
    const reserve = await queryReserveStart()
    if (!reserve) return undefined
    const server = { reserve, info: reserve.reserve === 'yes' ? await toGetTurnOutInfo() : undefined }
    if (!takeTurn()) return server
    const next = followServer(state, server, announce)
    if (next.warningId && next.warningId !== state.warningId) isRoleKnown = false
    if (server.info || !next.warningId) announce = false
    if (!next.warningId) {
      storedEndPoint.remove()
      storedTrip.remove()
    }
    set(next)
    return server
  }

  /** For when a warning runs: only then do role and rights count. Answers whether the role could be read. */
  async function readRole(options: RequestOptions = { quiet: true }) {
    rights.hasLeaderRole = hasEmergencyRight('ecAddWaterPoint')
    rights.hasSelectMemberAuthor = hasEmergencyRight('ecSelectMember')
    rights.hasCaptainAuthor = hasEmergencyRight('ecIsCaptain')
    const role = await getBeforeTurnOut(options)
    if (role) [userRole.value, isRoleKnown] = [role.teamType, true]
    return Boolean(role)
  }
  const knowRole = async () => isRoleKnown || readRole()

  /** As `read`, and shows the warning's banner. The first time it takes up a drive that a restart broke off. */
  async function initInterface() {
    announce = true
    const server = await read()
    if (!server?.info || hasInit) return server
    hasInit = true
    const payload = server.info.turnOut === '已出勤未到位' && server.reserve.isAffiliate !== 'yes' && storedTrip.get()
    if (payload) eventBus.emit('ec-startPlan-startReport', payload)
    return server
  }

  const poll = createPoll(
    async () => {
      // The home outlives a session: it waits for the next sign-in.
      if (!getToken() || !(await read())) return
      if (state.warningId) await knowRole()
      cycled()
    },
    () => (state.warningId ? 6000 : 30_000),
  )
  onMounted(poll.start)
  onScopeDispose(poll.stop)
  watch(
    () => state.warningId,
    () => poll.start(),
  )

  useBus('ec-startPlan-startPrepare', () => {
    if (userRole.value) change({ warningHandleMode: 'startPrepare' })
    announce = true
    void read()
  })

  useBus('ec-startPlan-startReport', (payload) => {
    // Who takes over a crew takes over its kind of duty.
    if (payload?.origin === 'dutyHandover' && payload.teamType === '标准组') userRole.value = '标准组'
    change({ warningHandleMode: 'onDuty' })
    if (payload) trip.start(payload)
    else trip.end()
    void read()
  })

  useBus('ec-endPlan', () => {
    if (!userRole.value) return
    change({
      warningHandleMode: 'normal',
      isNewWaterPoint: false,
      showWarningBanner: false,
      showCurrentTaskBanner: false,
    })
    trip.end()
  })

  return { state, userRole, rights, trip, change, read, readRole, knowRole, initInterface, hasInit: () => hasInit }
}
