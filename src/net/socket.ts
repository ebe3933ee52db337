import { onScopeDispose } from 'vue'
import { onUserChange } from '@/shell/session'

export interface SocketOptions {
  /** Read at each connection. */
  url: () => string
  onMessage: (text: string) => void
  onOpen?: (event: Event) => void
  /** The line has ended, or could not be opened. Not called after `close`. */
  onClose?: (event: CloseEvent) => void
  onError?: (event: Event) => void
  /** Milliseconds after which a line that has ended is opened again. Without it that waits for the next `open`. */
  reconnectAfter?: number
  /** Sends "ping" every so many milliseconds while it is open. */
  pingEvery?: number
}

/** One line to a server. It is closed when another account signs in, and with the component that made it. */
export function createSocket(options: SocketOptions) {
  let line: WebSocket | undefined
  let pinging: ReturnType<typeof setInterval> | undefined
  let reconnecting: ReturnType<typeof setTimeout> | undefined
  let stopWatchingUser: (() => void) | undefined

  /** Does nothing while the line is open or opening, so it may be called at every visit. */
  function open() {
    if (line) return
    clearTimeout(reconnecting)
    stopWatchingUser = onUserChange(close)
    line = new WebSocket(options.url().replace(/^http/, 'ws'))
    line.onopen = (event) => {
      if (options.pingEvery) pinging = setInterval(send, options.pingEvery, 'ping')
      options.onOpen?.(event)
    }
    line.onmessage = ({ data }) => options.onMessage(String(data))
    // A browser follows every error with a close, so only that reconnects.
    line.onerror = (event) => options.onError?.(event)
    line.onclose = (event) => {
      forget()
      if (options.reconnectAfter !== undefined) reconnecting = setTimeout(open, options.reconnectAfter)
      options.onClose?.(event)
    }
  }

  function forget() {
    clearInterval(pinging)
    if (line) line.onopen = line.onmessage = line.onerror = line.onclose = null
    line = undefined
  }

  function close() {
    const closing = line
    forget()
    clearTimeout(reconnecting)
    stopWatchingUser?.()
    closing?.close()
  }

  const isOpen = () => line?.readyState === WebSocket.OPEN

  /** Answers whether the line was open to take it. */
  function send(text: string): boolean {
    if (!isOpen()) return false
    line!.send(text)
    return true
  }

  onScopeDispose(close, true)
  return { open, close, send, isOpen }
}
