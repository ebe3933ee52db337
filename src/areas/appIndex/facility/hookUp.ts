import { alert } from '@/shell/dialogs'
import { eventBus } from '@/shell/eventBus'
import type { ConnectionWell } from '../layers/tools'

/** Leads from a connection well that was just stored to the tool that ties it to its drainage unit. */
export async function promptHookUp(title: string, message: string, well: ConnectionWell) {
  await alert({ title, message, confirmText: '开始挂接' })
  eventBus.emit('connect-pipe-user', well)
}
