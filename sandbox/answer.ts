/*
 * Turns one call into a status, a type and a body. The call passes through answer, which may lose
 * the result, then wholeAnswer, which may put a trouble's reply in its place, then handled, which
 * finds the handler, checks the user and wraps what comes back. A handler's result goes into the
 * envelope unless it is a Raw.
 */
import { accept, isOpen, Raw, refuse, Refusal, type Call } from './handler'
import { losesAnswer, troubleFor, troubleSettings, wait } from './trouble'
import { handlers } from './services'
import { userOf } from './sessions'

export interface Answer {
  status: number
  type: string
  body: string | Uint8Array
  headers?: Record<string, string>
}

export const json = (record: unknown, status = 200): Answer => ({
  status,
  type: 'application/json; charset=utf-8',
  body: JSON.stringify(record),
})

/** It breaks off in the middle: after a line that is cut before the first byte, a browser sends again by itself. */
const brokenOff: Answer = { ...json(''), headers: { 'Content-Length': '1000', Connection: 'close' } }

/** Players ask for a video piece by piece, and cannot seek in one that comes whole. */
function partOf({ type, body, headers }: Omit<Answer, 'status'> & { body: Uint8Array }, range = ''): Answer {
  const [, first, last] = /^bytes=(\d+)-(\d*)$/.exec(range) ?? []
  if (!first) return { status: 200, type, body, headers: { ...headers, 'Accept-Ranges': 'bytes' } }
  // An open end, as in "bytes=100-", becomes Infinity and is cut to the last byte: of 1000 bytes,
  // 100 to 999 are sent, 900 in all.
  const [from, to] = [Number(first), Math.min(body.length - 1, Number(last || Infinity))]
  if (from > to) return { status: 416, type, body: '', headers: { 'Content-Range': `bytes */${body.length}` } }
  const told = {
    ...headers,
    'Content-Range': `bytes ${from}-${to}/${body.length}`,
    'Content-Length': `${to - from + 1}`,
  }
  return { status: 206, type, body: body.subarray(from, to + 1), headers: told }
}

/** One request to the company's servers, from the token to the envelope. */
export async function answer(request: Omit<Call, 'user'>): Promise<Answer> {
  // Settled before the work starts. The handler still runs when the answer is lost, so its changes
  // stay although the caller sees a failure.
  const isLost = losesAnswer(request.path)
  const whole = await wholeAnswer(request)
  return isLost ? brokenOff : whole
}

async function wholeAnswer(request: Omit<Call, 'user'>): Promise<Answer> {
  const trouble = await troubleFor(request.path)
  // The trouble's reply does not wait for this: the request is carried out later, and its result
  // is dropped.
  if (trouble?.late) void wait(trouble.late).then(() => handled(request))
  return trouble ? json(trouble.reply, trouble.status) : handled(request)
}

async function handled(request: Omit<Call, 'user'>): Promise<Answer> {
  const handler = Object.hasOwn(handlers, request.path) ? handlers[request.path] : undefined
  if (!handler) return json(refuse(`没有此服务：${request.path}`, 404), 404)

  const user = userOf(request.token)
  if (!user && !isOpen(handler)) return json(refuse('权限验证失败', 401), troubleSettings.value.expiredStatus)
  try {
    // Open handlers can get here without a user, despite the assertion.
    const data = await handler({ ...request, user: user! })
    if (!(data instanceof Raw)) return json(accept(data ?? null))
    const { body, type, headers } = data
    if (type === 'video/mp4' && body instanceof Uint8Array) return partOf({ type, body, headers }, request.sent?.range)
    return typeof body === 'string' || body instanceof Uint8Array ? { status: 200, type, body, headers } : json(body)
  } catch (error) {
    // A refusal travels with HTTP status 200; its code stands in the envelope.
    if (error instanceof Refusal) return json(refuse(error.message, error.code))
    console.error(request.path, error)
    return json(refuse('服务器内部错误'), 500)
  }
}
