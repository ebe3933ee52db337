import { dataOrRefusal, failureText } from '@/net/requestLayer'
import { useSend } from '@/net/useSend'
import { passwordCipher } from './aesHelper'
import { testPassword, validatePassword } from '@/session/passwordRules'
import { passwordMayHaveChanged, refuse } from './refuse'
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

const send = useSend()

/** Answers whether the new password holds. The user has been told either way. */
export async function modifyPassword(form: Passwords): Promise<boolean> {
  const fault = changeFault(form)
  if (fault) {
    refuse(fault)
    return false
  }
  const passwords = {
    oldPassword: passwordCipher.encrypt(form.password),
    newPassword: passwordCipher.encrypt(form.newPass),
  }
  const sent = await send(async () => dataOrRefusal(await userApi.modifyPassword(passwords)), {
    done: '密码修改成功',
    failed: (error) => refuse(failureText(error, '密码修改失败')),
    unsure: passwordMayHaveChanged,
  })
  return Boolean(sent)
}
