/*
 * Puts a fake in place of the global `WebSocket` that records each instance, then fires 'open' and
 * 'close' by hand to settle what `connect` returned.
 */
import { expect, test, vi } from 'vitest'
import { webSocketHelper } from './webSocketHelper'

test('holds one socket, beside the basic server', async () => {
  const sockets: Socket[] = []
  class Socket extends EventTarget {
    close = vi.fn()
    constructor(readonly url: string) {
      super()
      sockets.push(this)
    }
  }
  vi.stubGlobal('WebSocket', Socket)
  const line = vi.spyOn(console, 'log').mockImplementation(() => {})

  const first = webSocketHelper.connect('/endpointMain?token=T')
  sockets[0]!.dispatchEvent(new Event('open'))
  await first
  expect(sockets[0]!.url).toMatch(/^ws:.*\/srv\/basic\/endpointMain\?token=T$/)
  expect(line.mock.lastCall?.[0]).toMatch(/^connect--ws:.*\/endpointMain$/)

  const second = webSocketHelper.connect('/endpointMain')
  expect(sockets[0]!.close).toHaveBeenCalled()
  // This socket never opened, so its close rejects; after an 'open' the promise is settled and a
  // close changes nothing.
  sockets[1]!.dispatchEvent(new Event('close'))
  await expect(second).rejects.toThrow('socket错误！')
})
