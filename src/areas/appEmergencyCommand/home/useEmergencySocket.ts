import { getClientVersion, logService } from '@/net/logService'
import { getToken, getWsEmerUrl } from '@/net/requestLayer'
import { createSocket } from '@/net/socket'
import { admitted } from '@/shell/session'
import { groupsOf, type MessageGroup } from './frames'

/** Writes an event of the socket to the system log, until the log has taken one of its kind. */
function logOnce(funName: string) {
  let isLogged = false
  return (event: Event) => {
    if (isLogged || !getToken()) return
    const loginName = localStorage.getItem('zelkUserName') ?? ''
    const clientBrowser =
      event.type === 'open' ? undefined : JSON.stringify(event, ['type', 'code', 'reason', 'wasClean', 'target'])
    isLogged = true
    logService
      .saveSystemLog({ type: 4, funName, loginName, clientVersion: getClientVersion(), clientBrowser })
      .catch(() => (isLogged = false))
  }
}

/** Listens to the command centre for as long as the component lives. Groups are handled one after the other. */
export function useEmergencySocket(handle: (group: MessageGroup) => Promise<unknown>) {
  let handled: Promise<unknown> = Promise.resolve()

  function onMessage(frame: string) {
    // Nobody is signed in: the notice waits in the notice centre.
    if (!admitted.value) return
    for (const group of groupsOf(frame, Number(localStorage.getItem('userId')))) {
      handled = handled.then(() => handle(group)).catch((error) => console.error(`[错误]处理${group.type}消息`, error))
    }
  }

  createSocket({
    url: getWsEmerUrl,
    reconnectAfter: 2000,
    pingEvery: 120_000,
    onMessage,
    onOpen: logOnce('[websocket][onopen]已连接'),
    onClose: logOnce('[websocket][onclose]已关闭'),
    onError: logOnce('[websocket][onerror]发生错误'),
  }).open()
}
