import { ask, type Icon } from './dialogs'

export interface EcDialogOptions {
  title?: string
  message?: string
  confirmText?: string
  cancelText?: string
  /** Only false hides the cancel button. */
  showCancelBtn?: boolean
  showClose?: boolean
  confirm?: () => void
  cancel?: () => void
  onClose?: () => void
  /** Takes the place of the kind's own picture. */
  icon?: 'success' | 'warn' | 'fail' | 'bgSuccess'
  /** An emergency map inside the dialog. There is none to show yet. */
  mapConfig?: { showMap?: boolean; showCurrentPosition?: boolean; mode?: string }
}

const pictures: Record<NonNullable<EcDialogOptions['icon']>, Icon> = {
  success: 'success',
  bgSuccess: 'success',
  warn: 'warning',
  fail: 'error',
}

const dialog = (kind?: EcDialogOptions['icon']) => async (options: EcDialogOptions) => {
  const icon = options.icon ?? kind
  const { confirmed } = await ask({
    title: options.title,
    message: options.message ?? '',
    icon: icon && pictures[icon],
    confirmText: options.confirmText || '确定',
    cancelText: options.showCancelBtn === false ? undefined : options.cancelText || '取消',
    closable: options.showClose,
  })
  const handler = confirmed ? options.confirm : confirmed === false ? options.cancel : options.onClose
  handler?.()
}

/** The dialogs of the emergency pages. Each closes with any answer, and then calls that answer's handler. */
export const $ecDialog = { toast: dialog(), success: dialog('success'), warn: dialog('warn'), fail: dialog('fail') }
