import { defineAsyncComponent, h, markRaw } from 'vue'
import { ask, shown, type Icon } from '@/shell/dialogs'
import { onUserChange } from '@/shell/session'
import type { MapConfig } from './map/DialogMap.vue'

export interface EcDialogOptions {
  title?: string
  message?: string
  confirmText?: string
  cancelText?: string
  /** Only false hides the cancel button. */
  showCancelBtn?: boolean
  showClose?: boolean
  /** The confirm button undoes something. */
  danger?: boolean
  confirm?: () => unknown
  cancel?: () => unknown
  onClose?: () => unknown
  /** Takes the place of the kind's own picture. */
  icon?: 'success' | 'warn' | 'fail' | 'bgSuccess'
  mapConfig?: MapConfig
}

const pictures: Record<NonNullable<EcDialogOptions['icon']>, Icon> = {
  success: 'success',
  bgSuccess: 'success',
  warn: 'warning',
  fail: 'error',
}

const DialogMap = defineAsyncComponent(() => import('./map/DialogMap.vue'))

/** The first one is shown. */
let queue: EcDialogOptions[] = []

onUserChange(() => {
  queue = []
  shown.dialogs = shown.dialogs.filter(({ needsTap }) => !needsTap)
})

async function showFirst() {
  const options = queue[0]
  if (!options) return
  const { mapConfig, icon } = options
  const { confirmed } = await ask({
    title: options.title,
    message: options.message ?? '',
    icon: icon && pictures[icon],
    body: mapConfig?.showMap ? markRaw({ render: () => h(DialogMap, { mapConfig }) }) : undefined,
    confirmText: options.confirmText || '确定',
    cancelText: options.showCancelBtn === false ? undefined : options.cancelText || '取消',
    closable: options.showClose,
    danger: options.danger,
    // "取消" may be "拒绝调度".
    needsTap: true,
  })
  queue.shift()
  void showFirst()
  const handler = confirmed ? options.confirm : confirmed === false ? options.cancel : options.onClose
  await handler?.()
}

const dialog = (kind?: EcDialogOptions['icon']) => (options: EcDialogOptions) => {
  if (queue.push({ icon: kind, ...options }) === 1) void showFirst()
}

/**
 * The dialogs of the emergency pages, over whatever screen is shown and in the order they came. Each closes with any
 * answer, and then calls that answer's handler.
 */
export const $ecDialog = { toast: dialog(), success: dialog('success'), warn: dialog('warn'), fail: dialog('fail') }
