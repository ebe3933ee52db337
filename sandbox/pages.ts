import { readFile } from 'node:fs/promises'
import type { IncomingMessage, Server, ServerResponse } from 'node:http'
import { extname, join, normalize } from 'node:path'
import { fileURLToPath } from 'node:url'

/** Answers with the app and the desk. */
export type Pages = (request: IncomingMessage, response: ServerResponse) => void | Promise<void>

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.woff2': 'font/woff2',
}

/** The pages as they were built into a folder. */
export const builtPages =
  (site: string): Pages =>
  async (request, response) => {
    const { pathname } = new URL(request.url ?? '/', 'http://sandbox')
    // Decoded first: an encoded ".." leads out of the folder as well as a plain one.
    const path = normalize(decodeURIComponent(pathname))
    const file = join(site, path.endsWith('/') ? `${path}index.html` : path)
    const content = await readFile(file).catch(() => undefined)
    if (content) response.setHeader('Content-Type', types[extname(file)] ?? 'application/octet-stream')
    response.writeHead(content ? 200 : 404).end(content)
  }

/** The pages from their sources, built as they are asked for. */
export async function livePages(server: Server, allowedHosts: string[]): Promise<Pages> {
  const { createServer, normalizePath } = await import('vite')
  const root = normalizePath(fileURLToPath(new URL('..', import.meta.url)))
  // Other deployments' records, and what was built from them, hold real keys. The rest is Vite's own list.
  const deny = [
    `${root}settings/!(sandbox.ts|deployment.ts)`,
    `${root}settings/*/**`,
    `${root}dist/**`,
    `${root}.cache/!(vite)/**`,
    '.env',
    '.env.*',
    '*.{crt,pem}',
    '**/.git/**',
  ]
  const vite = await createServer({
    root,
    appType: 'mpa',
    server: {
      middlewareMode: true,
      // News of changed sources comes over the same port as the pages.
      ws: { server },
      // What tests, measurements and builds write is no source: it would start the app anew and sign everybody out.
      watch: { ignored: ['**/.cache/**', '**/dist/**', '**/test-results/**', '**/playwright-report/**'] },
      allowedHosts,
      fs: { deny },
    },
  })
  server.once('close', () => void vite.close())
  return (request, response) => vite.middlewares(request, response, () => response.writeHead(404).end())
}
