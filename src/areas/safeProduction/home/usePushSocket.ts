import { onScopeDispose } from 'vue'
import type { SafeProdPushMessage } from '@/areas/appHome'
import { serverConfig } from '@/net/serverConfig'
import { createSocket } from '@/net/socket'
import { eventBus } from '@/shell/eventBus'
import { useScreen } from '@/shell/navigation'

function readFrame(text: string): SafeProdPushMessage {
  const frame = JSON.parse(text) as SafeProdPushMessage
  if (!frame.data) throw new TypeError('A frame without data')
  return frame
}

/**
 * The push socket of the whole app. It stays open while the home is kept behind other screens, and one that was
 * lost is opened again at the next visit.
 */
export function usePushSocket(heard: () => void) {
  const socket = createSocket({
    url: () => `${serverConfig.wsUrl}/${encodeURIComponent(localStorage.getItem('zelkUserName') ?? '')}`,
    onOpen: () => console.log('[安全生产]websocket: 成功连接'),
    onClose: () => console.log('Socket已关闭'),
    onError: () => console.error('Socket发生了错误'),
    onMessage(text) {
      console.log('[成功]websocket: onmessage', text)
      try {
        eventBus.emit('messagePush', readFrame(text))
        heard()
      } catch (error) {
        console.error('[失败]websocket', error)
      }
    },
  })
  useScreen({ entered: socket.open })
  onScopeDispose(() => console.log('[安全生产]websocket: 成功停止'))
}
