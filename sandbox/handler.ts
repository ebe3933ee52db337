import type { ServiceReply } from '../src/net/requestFailure'
import type { Account } from './accounts'

export type BodyKind = 'form' | 'json' | 'multipart'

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
  /** How it came over the wire. Tests that call a handler directly leave it out. */
  sent?: { method: string; body?: BodyKind; host?: string; range?: string }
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

const declaredHandlers = new WeakSet<Handler>()

function declared(handler: Handler): Handler {
  declaredHandlers.add(handler)
  return handler
}

/** A handler that took any method would let the app send what the company's server refuses. */
export function requireDeclared(handlers: Handlers): Handlers {
  const loose = Object.keys(handlers).filter((path) => !declaredHandlers.has(handlers[path]!))
  if (loose.length) throw new Error(`Wrap in takes.get, takes.form, …: ${loose.join(', ')}`)
  return handlers
}

/** A handler that sees only the fields in the place where its server reads them, and refuses other ways of sending. */
const strictly = (method: 'GET' | 'POST', body?: BodyKind) => (handler: Handler) =>
  declared((call) => {
    const { sent, query = call.params, fields = {} } = call
    if (sent && sent.method !== method) throw new Refusal(`不支持${sent.method}请求`, 405)
    if (sent?.body && sent.body !== body) throw new Refusal('请求内容的格式不受支持', 415)
    if (!body) return handler({ ...call, params: query })
    // A form's fields may stand in the address too; a JSON record is read from the body alone.
    return handler(body === 'json' ? { ...call, params: fields } : call)
  })

const get = strictly('GET')
const form = strictly('POST', 'form')

/** How the company's server takes a request: `takes.json(({ params }) => …)`. `open` goes around it. */
export const takes = {
  /** GET, with its fields in the address. */
  get,
  /** POST without a body, with its fields in the address. */
  postQuery: strictly('POST'),
  form,
  /** For the few paths that one screen asks by GET and another by a form. */
  getOrForm: (handler: Handler) => declared((call) => (call.sent?.method === 'POST' ? form : get)(handler)(call)),
  /** `params` is the body; what stands in the address is in `query`. */
  json: strictly('POST', 'json'),
  multipart: strictly('POST', 'multipart'),
}
