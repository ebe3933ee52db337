/*
 * Plays the server by calling the handlers of a fake WebSocket, whose instances collect in
 * `lines`, while fake timers move the clock.
 */
import { expect, test, vi } from 'vitest'
import { changeUser } from '@/shell/session'
import { createSocket } from './socket'

test('a line that breaks comes back once, pings only while open, and ends with its user', async () => {
  vi.useFakeTimers()
  const lines: Line[] = []
  class Line {
    static OPEN = 1
    readyState = 1
    send = vi.fn()
    close = vi.fn()
    declare onopen: () => void
    declare onerror: () => void
    declare onclose: () => void
    constructor() {
      lines.push(this)
    }
  }
  vi.stubGlobal('WebSocket', Line)
  await changeUser('chenjing')
  const socket = createSocket({ url: () => 'ws://host', onMessage() {}, reconnectAfter: 2000, pingEvery: 1000 })
  socket.open()
  socket.open()
  lines[0]!.onopen()
  vi.advanceTimersByTime(1000)
  lines[0]!.onerror()
  lines[0]!.onclose()
  // `onclose` stops the pings and sets one reconnect for 2000 ms later. The second line never gets
  // `onopen`, so it sends nothing.
  vi.advanceTimersByTime(10_000)
  expect([lines.length, lines[0]!.send.mock.calls]).toEqual([2, [['ping']]])

  lines[1]!.onclose()
  // A reconnect is pending here, which the change of user has to cancel.
  await changeUser('lianghao')
  vi.advanceTimersByTime(10_000)
  expect(lines).toHaveLength(2)
  vi.useRealTimers()
})
