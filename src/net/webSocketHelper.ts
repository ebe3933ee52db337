import { onUserChange } from '@/shell/session'
import { getBasicPath } from './serviceUrl'

let socket: WebSocket | undefined

const connected = () => {
  if (!socket) throw new Error('尚未连接')
  return socket
}

/** One socket to the basic server at a time. It never reconnects by itself. */
export const webSocketHelper = {
  /** Fulfilled when the socket is open. A socket from before is closed. */
  connect(path: string): Promise<void> {
    socket?.close()
    const url = (getBasicPath() + path).replace(/^http/, 'ws')
    const opening = (socket = new WebSocket(url))
    return new Promise((opened, failed) => {
      opening.addEventListener('open', () => {
        // Without the query, which may hold the token.
        console.log(`connect--${url.split('?')[0]}`)
        opened()
      })
      opening.addEventListener('close', () => failed(new Error('socket错误！')))
    })
  },
  send: (text: string) => connected().send(text),
  close: () => socket?.close(),
  onmessage: (handler: (event: MessageEvent) => void) => void (connected().onmessage = handler),
  onclose: (handler: () => void) => void (connected().onclose = handler),
  onerror: (handler: (text: string) => void) => void (connected().onerror = () => handler('socket错误！')),
}

onUserChange(webSocketHelper.close)
