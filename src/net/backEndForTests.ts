import browserConsole from 'node:console'
import { createServer, type IncomingHttpHeaders } from 'node:http'
import type { AddressInfo } from 'node:net'
import type { DetachedWindowAPI } from 'happy-dom'

interface Asked {
  method: string
  /** As it came, with the query. */
  url: string
  headers: IncomingHttpHeaders
  body: string
}

interface Answer {
  status?: number
  headers?: Record<string, string>
  /** A record travels as JSON, a text as it stands. Without a body the server hangs up. */
  body?: unknown
}

/**
 * A server that keeps what it was asked and answers as it is told. All addresses of the deployment lead to
 * it, so import what is to be tested after the start:
 *
 *     const backEnd = await startBackEnd()
 *     const { sendGet } = await import('./requestLayer')
 */
export async function startBackEnd() {
  const asked: Asked[] = []
  let answer: (url: string) => Answer = () => ({ body: { success: true } })

  const server = createServer(async (request, response) => {
    const chunks: Buffer[] = []
    for await (const chunk of request) chunks.push(chunk as Buffer)
    const { method = '', url = '', headers } = request
    asked.push({ method, url, headers, body: Buffer.concat(chunks).toString() })
    const { status = 200, headers: told, body } = answer(url)
    if (body === undefined) return void request.socket.destroy()
    response.writeHead(status, told).end(typeof body === 'string' ? body : JSON.stringify(body))
  })
  await new Promise<void>((ready) => void server.listen(0, '127.0.0.1', ready))
  const { port } = server.address() as AddressInfo
  const { happyDOM } = window as unknown as { happyDOM: DetachedWindowAPI }
  happyDOM.setURL(`http://127.0.0.1:${port}/`)
  // The stand-in browser writes a line for each failed request; here failures are the subject.
  browserConsole.error = () => {}

  return {
    last: () => asked.at(-1)!,
    /** What it answers from now on. */
    answers: (next: Answer | typeof answer) => void (answer = typeof next === 'function' ? next : () => next),
    stop: () => server.close(),
  }
}
