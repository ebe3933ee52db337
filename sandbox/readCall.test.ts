// @vitest-environment node
import type { IncomingMessage } from 'node:http'
import { Readable } from 'node:stream'
import { expect, test } from 'vitest'
import { readCall } from './readCall'

/**
 * Builds just enough of a request for readCall: a stream of chunks with a headers object attached.
 * A form goes through Response first, which encodes it and supplies the matching content type,
 * with the boundary a multipart body needs. Plain chunks carry no content type unless one is
 * given.
 */
async function read(body: BodyInit | Iterable<Buffer>, query = '', type?: string) {
  const sent = body instanceof FormData || body instanceof URLSearchParams ? new Response(body) : undefined
  const chunks = sent ? [Buffer.from(await sent.arrayBuffer())] : (body as Iterable<Buffer>)
  const headers = { 'content-type': type ?? sent?.headers.get('content-type') ?? undefined }
  const request = Object.assign(Readable.from(chunks), { headers }) as unknown as IncomingMessage
  return readCall(request, new URL(`http://sandbox/${query}`))
}

test('query and form come together, and repeated names as a list', async () => {
  const form = new URLSearchParams([
    ['token', 'new'],
    ['ids', '1'],
    ['ids', '2'],
    ['ids', '3'],
    ['name', 'A&B #1+'],
  ])
  // The name token is in both places, and the form's wins because readCall spreads the body fields
  // after the query. The name r comes twice in the query and so turns into a list, while x stays a
  // plain text.
  const { params, token } = await read(form, '?token=old&r=0.1&r=0.2&x=1')
  expect(params).toEqual({ token: 'new', ids: ['1', '2', '3'], name: 'A&B #1+', r: ['0.1', '0.2'], x: '1' })
  expect(token).toBe('new')
})

test('an upload brings its file and its fields', async () => {
  const form = new FormData()
  form.append('file_data', new Blob(['picture'], { type: 'image/png' }), 'a.png')
  form.append('bizId', '7')
  const { params, files } = await read(form)
  expect(params).toEqual({ bizId: '7' })
  expect(await files[0]!.text()).toBe('picture')
})

test('a JSON record gives fields, a JSON list stands by itself', async () => {
  const json = (value: unknown) =>
    read([Buffer.from(JSON.stringify(value))], '?token=t', 'application/json;charset=UTF-8')
  expect((await json({ a: { b: 1 } })).params).toEqual({ token: 't', a: { b: 1 } })
  expect((await json([1, 2])).params).toEqual({ token: 't', body: [1, 2] })
})

test('more than 50 MB are refused, and still taken in to the end', async () => {
  const megabyte = Buffer.alloc(1024 * 1024)
  let taken = 0
  const upload = function* () {
    // The counter rises only when the reader asks for more after a chunk, so 60 shows that reading
    // went on past the limit and through the last one.
    for (; taken < 60; taken++) yield megabyte
  }
  await expect(read(upload())).rejects.toMatchObject({ code: 413 })
  expect(taken).toBe(60)
})
