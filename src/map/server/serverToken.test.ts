/*
 * Drives the token handling with `fetch` replaced. Passes live in the module, so the second test's
 * registration replaces the first's under the same root.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { registerServer, tokenFor } from './serverToken'

const login = {
  serverString: 'http://host/rest/services',
  tokenServiceUrl: 'http://host/tokens',
  username: 'name',
  password: 'secret',
}
const picture = 'http://host/rest/services/run/MapServer/export'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('only the server itself is shown the token, which is renewed before it ends', async () => {
  vi.useFakeTimers()
  let count = 0
  const server = vi.fn(async () => Response.json({ token: `token${++count}`, expires: Date.now() + 3_600_000 }))
  vi.stubGlobal('fetch', server)
  await registerServer(login)
  expect([await tokenFor(picture), await tokenFor('http://elsewhere/tile')]).toEqual(['token1', ''])
  expect(JSON.stringify(server.mock.calls.map(([url]: unknown[]) => url))).toBe('["http://host/tokens"]')

  // The token ends at 3600 s and is renewed 60 s ahead, so at 3550 s it is due; the second call
  // finds the new pass and shares it.
  vi.advanceTimersByTime(3_550_000)
  expect([await tokenFor(picture), await tokenFor(picture)]).toEqual(['token2', 'token2'])
  // A server that has started anew knows no old tokens.
  vi.advanceTimersByTime(20_000)
  expect(await tokenFor(picture, true)).toBe('token3')
})

test('a refusal is logged without the login, and the map goes on without a token', async () => {
  vi.stubGlobal('fetch', async () => Response.json({ error: { code: 400, message: 'secret is wrong' } }))
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  await registerServer(login)
  // The failed pass is less than 10 s old, so this call asks for no other and the log keeps one
  // entry.
  expect(await tokenFor(picture)).toBe('')
  expect(log.mock.calls).toEqual([['地图权限认证失败！']])
})
