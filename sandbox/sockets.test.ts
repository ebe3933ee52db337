/*
 * Opens real sockets to a sandbox on a free local port. The echo service registered here answers
 * with the name from the address, and dropping its lines must close the phone's socket and empty
 * the list of listeners.
 */
import { once } from 'node:events'
import { afterAll, expect, test } from 'vitest'
import { WebSocket } from 'ws'
import { startSandbox } from './server'
import { socketService } from './sockets'

const echo = socketService('/echo', { heard: ({ name, send }, text) => send({ name, text }) })
const { address, close } = await startSandbox({ port: 0, host: '127.0.0.1', site: '.' })
afterAll(close)

const connect = (path: string, origin?: string) =>
  new WebSocket(`${address.replace('http', 'ws')}/srv${path}`, { origin })

test('a phone is known by the name in its address, until the line is dropped', async () => {
  const phone = connect(`/echo/${encodeURIComponent('李伟')}`)
  await once(phone, 'open')
  phone.send('ping')
  expect(String(await once(phone, 'message').then(([frame]) => frame))).toBe('{"name":"李伟","text":"ping"}')
  echo.drop()
  await once(phone, 'close')
  expect(echo.listeners()).toEqual([])
})

test.each([
  ['/echoes/liwei', undefined],
  ['/echo/liwei', 'http://elsewhere.example'],
])('a socket to %s from %s is broken off', async (path, origin) => {
  // '/echoes/liwei/' does not begin with '/echo/', so no service takes it. `once` rejects when the
  // socket emits an error.
  await expect(once(connect(path, origin), 'open')).rejects.toThrow()
})
