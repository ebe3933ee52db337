import { toast } from '@/shell/dialogs'

/** Says what is wrong with a form, at the top, where it hides neither the fields nor the keyboard. */
export const refuse = (text: string, duration = 2000) => void toast(text, { icon: 'error', place: 'top', duration })

export const passwordMayHaveChanged = '没有收到服务器的答复，密码可能已经修改。下次登录请先试新密码，不行再用原密码。'
