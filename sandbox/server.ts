import { createReadStream } from 'node:fs'
import { stat } from 'node:fs/promises'
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import { extname, join, normalize } from 'node:path'
import { fileURLToPath } from 'node:url'
import { answer } from './answer'
import { deskAnswer } from './desk/api'

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.json': 'application/json; charset=utf-8',
  '.png': 'image/png',
  '.woff2': 'font/woff2',
}

type Pages = (request: IncomingMessage, response: ServerResponse) => void | Promise<void>

/** Query, form, JSON and multipart fields in one record, as the company's servers read them. */
async function readCall(request: IncomingMessage, url: URL) {
  const params: Record<string, unknown> = Object.fromEntries(url.searchParams)
  const files: File[] = []
  const type = request.headers['content-type'] ?? ''
  const chunks: Buffer[] = []
  for await (const chunk of request) chunks.push(chunk as Buffer)
  const body = Buffer.concat(chunks)
  if (body.length && /json/.test(type)) {
    const record: unknown = JSON.parse(body.toString())
    Object.assign(params, Array.isArray(record) ? { body: record } : record)
  } else if (body.length) {
    const fields = await new Response(body, { headers: { 'content-type': type } }).formData()
    for (const [name, value] of fields) {
      if (typeof value === 'string') params[name] = value
      else files.push(value as File)
    }
  }
  return { params, files, token: String(params.token ?? '') }
}

/** The app and the desk as they were built into a folder. */
const builtPages = (site: string): Pages => async (request, response) => {
  const path = normalize(decodeURIComponent(new URL(request.url ?? '/', 'http://sandbox').pathname))
  const file = join(site, path.endsWith('/') ? `${path}index.html` : path)
  if (!(await stat(file).catch(() => undefined))?.isFile()) {
    response.writeHead(404).end()
    return
  }
  response.writeHead(200, { 'Content-Type': types[extname(file)] ?? 'application/octet-stream' })
  createReadStream(file).pipe(response)
}

/** The app and the desk from their sources, built as they are asked for. */
async function livePages(): Promise<Pages> {
  const { createServer: createVite } = await import('vite')
  const root = fileURLToPath(new URL('..', import.meta.url))
  const vite = await createVite({ server: { middlewareMode: true }, appType: 'mpa', root })
  return (request, response) => vite.middlewares(request, response, () => response.writeHead(404).end())
}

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
  const pages = site ? builtPages(site) : await livePages()
  const server = createServer((request, response) => {
    respond(request, response).catch((error: unknown) => {
      console.error(request.url?.split('?')[0], error)
      if (!response.headersSent) response.writeHead(500, { 'Content-Type': types['.json'] })
      response.end('{"success":false,"code":500,"msg":"请求无法读取"}')
    })
  })

  async function respond(request: IncomingMessage, response: ServerResponse) {
    const url = new URL(request.url ?? '/', 'http://sandbox')
    const [, area, ...rest] = url.pathname.split('/')
    if (area === 'desk' && rest.length === 0) {
      response.writeHead(302, { Location: '/sandbox/desk/index.html' }).end()
      return
    }
    const service = area === 'srv'
    if (!service && !url.pathname.startsWith('/desk/api/')) return pages(request, response)
    const call = { path: `/${rest.join('/')}`, ...(await readCall(request, url)) }
    const { status, type, body } = service ? await answer(call) : await deskAnswer(call)
    response.writeHead(status, { 'Content-Type': type, 'Cache-Control': 'no-store' }).end(body)
  }

  await new Promise<void>((ready, failed) => server.once('error', failed).listen(port, host, ready))
  const address = server.address()
  const taken = typeof address === 'object' && address ? address.port : port
  return {
    address: `http://${host === '127.0.0.1' ? 'localhost' : host}:${taken}`,
    close() {
      server.close()
      server.closeAllConnections()
    },
  }
}
