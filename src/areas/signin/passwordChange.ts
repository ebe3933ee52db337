import { isSessionEnd } from '@/net/requestLayer'
import { toast } from '@/shell/dialogs'
import { passwordCipher } from './aesHelper'
import { testPassword, validatePassword } from '@/session/passwordRules'
import { refuse } from './refuse'
import { userApi } from '@/session/userApi'

export const noPasswords = () => ({
  /** The old one. */
  password: '',
  newPass: '',
  checkPass: '',
})
type Passwords = ReturnType<typeof noPasswords>

const isMissing = (password: string) => !password || /\s/.test(password)

/** The first thing that is wrong with a wanted change; empty when it may be sent. */
export function changeFault({ password, newPass, checkPass }: Passwords): string {
  if (!password.trim()) return '请输入原密码'
  if (isMissing(newPass)) return '请输入新密码，密码不能包含空格'
  if (isMissing(checkPass)) return '请输入确认密码，密码不能包含空格'
  if (newPass === password) return '新密码与原密码一样'
  if (!testPassword(newPass)) return '新密码过于简单，至少包含1位数字和英文字母'
  if (!validatePassword(newPass)) return '新密码至少需要大、小写字母、特殊字符、数字任意三类组合'
  if (checkPass !== newPass) return '新密码与确认密码不一致'
  return ''
}

/** Answers whether the new password holds. The user has been told either way. */
export async function modifyPassword(form: Passwords): Promise<boolean> {
  const fault = changeFault(form)
  if (fault) {
    refuse(fault)
    return false
  }
  try {
    const { success, msg } = await userApi.modifyPassword({
      oldPassword: passwordCipher.encrypt(form.password),
      newPassword: passwordCipher.encrypt(form.newPass),
    })
    if (success) void toast('密码修改成功', { icon: 'success' })
    else refuse(msg || '密码修改失败')
    return success === true
  } catch (error) {
    if (!isSessionEnd(error)) refuse('密码修改失败')
    return false
  }
}
