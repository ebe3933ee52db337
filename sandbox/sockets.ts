import type { IncomingMessage } from 'node:http'
import { unescape } from 'node:querystring'
import type { Duplex } from 'node:stream'
import { WebSocketServer, type WebSocket } from 'ws'
import { remember } from './state'

/** One phone's open socket. */
export interface Listener {
  /** What follows the service's path in the address: the company's servers read a user's name there. */
  name: string
  query: URLSearchParams
  /** A text goes out as it is, anything else as JSON. */
  send: (frame: unknown) => void
}

interface SocketHooks {
  opened?: (listener: Listener) => void
  heard?: (listener: Listener, text: string) => void
}

const services = new Map<string, (socket: WebSocket, name: string, query: URLSearchParams) => void>()
const upgrades = new WebSocketServer({ noServer: true })

/** Listens for sockets at a path below `/srv`, such as "/webSocketH5". */
export function socketService(path: string, { opened, heard }: SocketHooks = {}) {
  if (services.has(path)) throw new Error(`Two handlers for ${path}`)
  const open = new Map<WebSocket, Listener>()
  services.set(path, (socket, name, query) => {
    const send = (frame: unknown) => socket.send(typeof frame === 'string' ? frame : JSON.stringify(frame))
    const listener = { name, query, send }
    open.set(socket, listener)
    socket.on('close', () => open.delete(socket))
    socket.on('error', () => socket.terminate())
    socket.on('message', (text) => heard?.(listener, String(text)))
    opened?.(listener)
  })

  const service = {
    listeners: () => [...open.values()],
    /** Reaches every phone on which that name listens. Whoever does not listen hears nothing. */
    send(name: string, frame: unknown) {
      for (const listener of open.values()) if (listener.name === name) listener.send(frame)
    },
    /** Breaks all lines, as a restart of the server would. */
    drop() {
      for (const socket of open.keys()) socket.terminate()
      open.clear()
    },
  }
  remember(service.drop)
  return service
}

/** Hands a phone's socket to the service at its address, or breaks it off. */
export function acceptSocket(request: IncomingMessage, line: Duplex, head: Buffer) {
  const { pathname, searchParams } = new URL(request.url ?? '/', 'http://sandbox')
  const below = pathname.slice('/srv'.length)
  const [path, accept] = [...services].find(([path]) => `${below}/`.startsWith(`${path}/`)) ?? []
  if (!path || !accept) return void line.destroy()
  const name = unescape(below.slice(path.length + 1))
  upgrades.handleUpgrade(request, line, head, (socket) => accept(socket, name, searchParams))
}

export function closeSockets() {
  for (const socket of upgrades.clients) socket.terminate()
}
