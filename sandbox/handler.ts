import type { ServiceReply } from '../src/net/requestFailure'
import type { Account } from './accounts'

/** One request to a server of the sandbox, whatever form it came in. */
export interface Call {
  /** Path below `/srv`, such as `/vrek/login/loginValidNew3`. */
  path: string
  /** Query, form, JSON and multipart fields, put together. A JSON list stands under `body`. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- what arrives is the handler's to check
  params: Record<string, any>
  /** Both by themselves, for services that mean something else by a name in the address than in the body. */
  query?: Record<string, unknown>
  fields?: Record<string, unknown>
  files: File[]
  token: string
  /** Who the token belongs to. Handlers that are `open` may find nobody. */
  user: Account
}

/** Answers with the reply's `data`. To refuse, throw a `Refusal`. */
export type Handler = (call: Call) => unknown

/** By path below `/srv`, since several keys of the app may share one. */
export type Handlers = Record<string, Handler>

/** A request that the company's servers would turn down, in their words. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly code = 500,
  ) {
    super(message)
  }
}

/** An answer that has no envelope, or isn't JSON at all. */
export class Raw {
  constructor(
    readonly body: string | Uint8Array | object,
    readonly type = 'application/json',
    readonly headers: Record<string, string> = {},
  ) {}
}

const openHandlers = new WeakSet<Handler>()

/** Marks a handler that answers without a session. */
export function open(handler: Handler): Handler {
  openHandlers.add(handler)
  return handler
}

export const isOpen = (handler: Handler) => openHandlers.has(handler)

export const accept = (data: unknown): ServiceReply => ({ success: true, code: 200, msg: '', data })
export const refuse = (msg: string, code = 500): ServiceReply => ({ success: false, code, msg, data: null })
