/*
 * Serves pages, desk orders, map requests and the services under /srv/ from a single HTTP server.
 * Pages are handed on as they are; for everything else respond checks the caller, reads the whole
 * call and sends the Answer of the part in charge. Errors from any of these come together in one
 * catch, which turns them into JSON refusals. Sockets take the separate upgrade event but pass the
 * same caller check. The pages are prepared before listening starts, so the first request finds
 * them ready.
 */
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import { answer, json, type Answer } from './answer'
import { isOwnCaller, ownNames } from './callers'
import { deskAnswer } from './desk/api'
import { Refusal, refuse } from './handler'
import { mapAnswer } from './mapServer/answer'
import { builtPages, livePages } from './pages'
import { readCall } from './readCall'
import { acceptSocket, closeSockets } from './sockets'

export interface SandboxOptions {
  port: number
  host: string
  /** A folder with the built pages; without it they come from the sources. */
  site?: string
}

export interface Sandbox {
  address: string
  close: () => void
}

/** Starts the stand-in city: app, desk and all the company's servers under one address. */
export async function startSandbox({ port, host, site }: SandboxOptions): Promise<Sandbox> {
  const names = ownNames(host)
  const server = createServer((request, response) => {
    respond(request, response).catch((error: unknown) => {
      // Nobody is left to answer: a page was closed or gave up waiting.
      if (response.destroyed || response.headersSent) return void response.destroy()
      // A Refusal is an expected answer and is not logged. The query is cut from the logged
      // address, since it can carry a token.
      if (!(error instanceof Refusal)) console.error(request.url?.split('?')[0], error)
      const { message, code } = error instanceof Refusal ? error : new Refusal('请求无法处理')
      send(response, json(refuse(message, code), code))
    })
  })
  server.on('upgrade', (request, line, head) => {
    // Other sockets bring news of changed sources, and are not ours to answer.
    if (!request.url?.startsWith('/srv/')) return
    // With an upgrade listener in place Node leaves the socket to it, so a caller that is turned
    // away has to be cut off here.
    if (isOwnCaller(request, names)) acceptSocket(request, line, head)
    else line.destroy()
  })
  const pages = site ? builtPages(site) : await livePages(server, names)

  function send(response: ServerResponse, { status, type, body, headers }: Answer) {
    // The answer's own headers come last and so can replace the type and the caching rule.
    response.writeHead(status, { 'Content-Type': type, 'Cache-Control': 'no-store', ...headers }).end(body)
  }

  async function respond(request: IncomingMessage, response: ServerResponse) {
    const url = new URL(request.url ?? '/', 'http://sandbox')
    // For /srv/vrek/vcode/getImage the area is srv, and the rest is joined again to
    // /vrek/vcode/getImage, the form in which the handler tables name their services.
    const [, area, ...rest] = url.pathname.split('/')
    if (area === 'desk' && !rest.join('')) {
      response.writeHead(302, { Location: '/sandbox/desk/index.html' }).end()
      return
    }
    const toDesk = area === 'desk' && rest[0] === 'api'
    const toMaps = area === 'arcgis' || area === 'arcgis180'
    if (area !== 'srv' && !toDesk && !toMaps) return pages(request, response)
    if (!isOwnCaller(request, names)) throw new Refusal('只接受来自本机页面的请求', 403)
    const call = await readCall(request, url)
    if (toDesk) send(response, deskAnswer(request.method ?? '', rest[1] ?? '', call.params))
    else if (toMaps) send(response, await mapAnswer(url.pathname, call.params))
    else send(response, await answer({ path: `/${rest.join('/')}`, ...call }))
  }

  await new Promise<void>((ready, failed) => server.once('error', failed).listen(port, host, ready))
  // With port 0 the real port is known only now, after listening has begun.
  const address = server.address()
  const taken = typeof address === 'object' && address ? address.port : port
  return {
    address: `http://${['127.0.0.1', '0.0.0.0', '::'].includes(host) ? 'localhost' : host}:${taken}`,
    // Closing the server only stops new connections. Kept-alive ones are ended by
    // closeAllConnections, which does not cover upgraded sockets, so those are closed separately.
    close() {
      closeSockets()
      server.close()
      server.closeAllConnections()
    },
  }
}
