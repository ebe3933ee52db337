import { remember } from './state'
import { refuse } from './handler'
import type { ServiceReply } from '../src/net/requestFailure'

/** Bad days that the desk orders for a path. */
export interface Trouble {
  /** Path below `/srv`, or "*" for all of them. */
  path: string
  /** How many more calls it meets. */
  calls: number
  /** An HTTP status; 0 never answers. */
  status?: number
  /** Refuses with these words. */
  msg?: string
  /** Milliseconds before the answer. */
  delay?: number
}

export const troubles = remember<Trouble[]>(() => [])

/** How an ended session is told: the company's servers do it with 200, their gateway with 401. */
export const troubleSettings = remember(() => ({ expiredStatus: 200 }))

const wait = (time: number) => new Promise((done) => setTimeout(done, time))

export async function troubleFor(path: string): Promise<{ status: number; reply: ServiceReply } | undefined> {
  const trouble = troubles.value.find((other) => other.calls > 0 && (other.path === path || other.path === '*'))
  if (!trouble) return undefined
  trouble.calls--
  if (trouble.delay) await wait(trouble.delay)
  if (trouble.status === 0) await new Promise(() => {})
  if (trouble.msg !== undefined) return { status: trouble.status ?? 200, reply: refuse(trouble.msg) }
  return trouble.status ? { status: trouble.status, reply: refuse('', trouble.status) } : undefined
}
