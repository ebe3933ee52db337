import type { IncomingMessage } from 'node:http'
import { Refusal, type BodyKind, type Call } from './handler'

const megabyte = 1024 * 1024
const limit = 50 * megabyte

async function readBody(request: IncomingMessage) {
  const chunks: Buffer[] = []
  let size = 0
  for await (const chunk of request as AsyncIterable<Buffer>) {
    size += chunk.length
    // What is too much is let through unread: a sender hears the answer only when all has gone out.
    if (size <= limit) chunks.push(chunk)
  }
  if (size > limit) throw new Refusal(`上传的内容过大，不能超过${limit / megabyte}MB`, 413)
  return Buffer.concat(chunks)
}

/** A name that comes more than once stands for a list. */
function gather(pairs: Iterable<[string, unknown]>): Record<string, unknown> {
  const fields = new Map<string, unknown>()
  for (const [name, value] of pairs) fields.set(name, fields.has(name) ? [fields.get(name), value].flat() : value)
  return Object.fromEntries(fields)
}

async function readFields(
  body: Buffer<ArrayBuffer>,
  type: string,
): Promise<{ fields: Record<string, unknown>; files: File[] }> {
  if (!body.length) return { fields: {}, files: [] }
  if (/json/.test(type)) {
    const text = body.toString()
    // Some services take a bare text, such as a serial number, under the name of JSON.
    const record: unknown = /^\s*[[{"]|^[1-9]\d{0,14}$/.test(text) ? JSON.parse(text) : text
    const named = typeof record === 'object' && !Array.isArray(record)
    return { fields: named ? { ...record } : { body: record }, files: [] }
  }
  const pairs = [...(await new Response(body, { headers: { 'Content-Type': type } }).formData())]
  return {
    fields: gather(pairs.filter(([, value]) => typeof value === 'string')),
    files: pairs.map(([, value]) => value).filter((value) => value instanceof File),
  }
}

const kindOf = (type: string): BodyKind => (/json/.test(type) ? 'json' : /multipart/.test(type) ? 'multipart' : 'form')

/** Query, form, JSON and multipart fields in one record, as the company's servers read them. */
export async function readCall(request: IncomingMessage, url: URL): Promise<Omit<Call, 'path' | 'user'>> {
  const body = await readBody(request)
  const type = request.headers['content-type'] ?? ''
  const { fields, files } = await readFields(body, type).catch(() => {
    throw new Refusal('请求内容无法读取', 400)
  })
  const query = gather(url.searchParams)
  const params = { ...query, ...fields }
  const { host, range } = request.headers
  const sent = { method: request.method ?? 'GET', body: body.length ? kindOf(type) : undefined, host, range }
  return { params, query, fields, files, sent, token: String(params.token ?? '') }
}
