/*
 * Answers the desk's requests: a GET of `state` returns one JSON object of what the sandbox holds,
 * and a POST runs a named action and returns the state after it, with the action's own result
 * merged in. Both state and actions are put together from a common part and whatever each service
 * area contributes. Nothing is kept here; every answer is gathered anew from the shared stores.
 */
import { accounts, findAccount } from '../accounts'
import { json, type Answer } from '../answer'
import { joinTables, type Area } from '../area'
import { addressText } from '../city/addresses'
import { Refusal, type Call } from '../handler'
import { imageCodes } from '../imageCodes'
import { unitName } from '../organisation'
import { applications, approve } from '../services/signin/accounts'
import { pushMessage } from '../services/appHome/messages'
import { systemLog } from '../services/signin/start'
import { pointOf } from '../services/common/geocoder'
import { taskLinks } from '../services/common/taskLink'
import { allAreas } from '../services'
import type * as areas from '../services/areas'
import { endSessions, isOnline, startSession } from '../sessions'
import { sentSms } from '../sms'
import { resetSandbox } from '../state'
import { orderTrouble, troubles, troubleSettings } from '../trouble'

const commonState = () => ({
  sms: sentSms.value,
  imageCodes: imageCodes.value,
  log: systemLog.value,
  taskLinks: taskLinks.value,
  troubles: troubles.value,
  expiredStatus: troubleSettings.value.expiredStatus,
  accounts: accounts.value.map((account) => {
    // The department goes out as the name of its unit, and `online` is worked out at each call.
    const { area, loginName, password, name, position, phone, version } = account
    const unit = unitName(account.department)
    return { area, loginName, password, name, position, unit, phone, version, online: isOnline(account) }
  }),
  applications: applications.value.map(({ time, loginName, name, position, phone }) => ({
    time,
    loginName,
    name,
    position,
    phone,
  })),
})

type StateOf<A> = A extends { deskState: () => infer State } ? State : never
/**
 * Turns the union of the areas' states into their intersection: `{ a } | { b }` becomes `{ a } & {
 * b }`, because a type inferred from parameter positions must satisfy every member.
 */
type AllOf<Union> = (Union extends unknown ? (each: Union) => void : never) extends (all: infer All) => void
  ? All
  : never

export type DeskState = ReturnType<typeof commonState> & AllOf<StateOf<(typeof areas)[keyof typeof areas]>>

/**
 * An area without `deskState` gives undefined, which `Object.assign` skips. Where two parts share
 * a key, the later one wins.
 */
const deskState = (): DeskState => Object.assign(commonState(), ...allAreas.map((area) => area.deskState?.()))

function accountOf(loginName: string) {
  const account = findAccount(loginName)
  if (!account) throw new Refusal(`没有此账户：${loginName}`, 400)
  return account
}

/** What an action answers comes back beside the state. */
const commonActions: NonNullable<Area['deskActions']> = {
  reset: resetSandbox,
  // Clearing answers the new empty array, which adds no keys when spread into the reply.
  trouble: (params) => (params.clear ? (troubles.value = []) : orderTrouble(params)),
  expiredStatus({ status }) {
    // The comparison is strict, so the text "401" is refused too.
    if (status !== 200 && status !== 401) throw new Refusal('status 只能是 200 或 401', 400)
    troubleSettings.value.expiredStatus = status
  },
  address: ({ longitude, latitude }) => ({ address: addressText(pointOf(Number(longitude), Number(latitude))) }),
  approve: ({ loginName }) => approve(loginName),
  message: ({ loginName, pushType }) => ({ pushed: pushMessage(accountOf(loginName), Number(pushType)) }),
  session: ({ loginName }) => ({ token: startSession(accountOf(loginName)) }),
  endSessions: ({ loginName }) => endSessions(loginName),
  version({ loginName, version }) {
    accountOf(loginName).version = String(version ?? '')
  },
}

const actions = joinTables([commonActions, ...allAreas.map((area) => area.deskActions ?? {})])

/** What the desk and the walks do to the sandbox, told in `sandbox/README.md`. */
export function deskAnswer(method: string, name: string, params: Call['params']): Answer {
  if (method === 'GET' && name === 'state') return json(deskState())
  // `hasOwn` keeps inherited names such as `toString` from passing as actions.
  if (method !== 'POST' || !Object.hasOwn(actions, name)) throw new Refusal(`没有此操作：${method} ${name}`, 404)
  // Must run before `deskState()` is called, or the reply would show the state from before the
  // action.
  const answer = actions[name]!(params)
  return json({ ...deskState(), ...answer })
}
