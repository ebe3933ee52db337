import type { ServiceReply } from '../src/net/requestFailure'
import { Refusal, refuse } from './handler'
import { remember } from './state'

/** Bad days that the desk orders for a path. */
export interface Trouble {
  /** Path below `/srv`, whole path of the map server, or "*" for all but the log's. */
  path: string
  /** How many more calls it meets. */
  calls: number
  /** An HTTP status; 0 never answers. */
  status?: number
  /** Refuses with these words. */
  msg?: string
  /** Milliseconds before the answer. */
  delay?: number
  /** The server does what it is asked, and the line breaks before the answer is through. */
  lost?: boolean
  /** The gateway answers with `status`, but the server goes on, and has done what it is asked after so many milliseconds. */
  late?: number
}

export const troubles = remember<Trouble[]>(() => [])

/** How an ended session is told: the company's servers do it with 200, their gateway with 401. */
export const troubleSettings = remember(() => ({ expiredStatus: 200 }))

/** Takes the place of what was ordered for the same path before. */
export function orderTrouble({ path, calls, ...kind }: Partial<Trouble>) {
  const { status, msg, delay, lost, late } = kind
  if (!path || !Number.isInteger(calls)) throw new Refusal('请给出 path 和 calls', 400)
  if (status && !(status >= 200 && status < 600)) throw new Refusal('status 不是 HTTP 状态码', 400)
  troubles.value = troubles.value.filter((other) => other.path !== path)
  if (calls! > 0) troubles.value.push({ path, calls: calls!, status, msg, delay, lost, late })
}

export const wait = (time: number) => new Promise((done) => setTimeout(done, time))

/** The app writes to its log all the time. What is meant for the next thing that the user does must not meet that. */
const isLog = (path: string) => path.includes('/systemLog/')

const orderedFor = (path: string) =>
  troubles.value.find((other) => other.path === path || (other.path === '*' && !isLog(path)))

/** Whether the next call to the path loses its answer. To be asked before `troubleFor`, which counts the call. */
export const losesAnswer = (path: string) => orderedFor(path)?.lost === true

interface Failure {
  status: number
  reply: ServiceReply
  late?: number
}

export async function troubleFor(path: string): Promise<Failure | undefined> {
  const trouble = orderedFor(path)
  if (!trouble) return undefined
  trouble.calls--
  troubles.value = troubles.value.filter(({ calls }) => calls > 0)
  const { status, msg, delay, late } = trouble
  if (delay) await wait(delay)
  if (status === 0) await new Promise(() => {})
  if (!status && !msg) return undefined
  return { status: status ?? 200, reply: refuse(msg || '服务暂时不可用，请稍后再试', status), late }
}
