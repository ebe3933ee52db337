/*
 * Signs users in and serves their sessions. Sign-in checks the image code, then the account and
 * password, and starts a session whose token is the answer; the services not wrapped in open get
 * their user from the call. Passwords arrive encrypted and go through typed before they are
 * compared or stored.
 */
import { aesHelper } from '../../../src/areas/signin/aesHelper'
import { testPassword, validatePassword } from '../../../src/session/passwordRules'
import { findAccount, type Account } from '../../accounts'
import { open, Refusal, takes, type Handlers } from '../../handler'
import { isImageCode } from '../../imageCodes'
import { startSession } from '../../sessions'

/** A password as it was typed. What was not encrypted with the shared key is nobody's password. */
export function typed(password: unknown): string {
  // A failed decryption becomes an empty string rather than an error, so callers can answer with
  // their own refusal.
  try {
    return aesHelper.decrypt(String(password))
  } catch {
    return ''
  }
}

/**
 * Picks the fields one by one, which keeps the password out of the answer. Each role is wrapped as
 * an object with a codeId.
 */
const userRecord = ({ id, name, loginName, phone, position, department, roles, dataRoles, superAdmin }: Account) => ({
  id,
  name,
  loginName,
  phone,
  position,
  department,
  roles: roles.map((codeId) => ({ codeId })),
  dataRoles,
  superAdmin,
})

/** From the sign-in button to the user's record, and the session's care. */
export const signinServices: Handlers = {
  '/vrek/login/loginValidNew3': open(
    takes.form(({ params }) => {
      if (!isImageCode(params.vcode, params.vtext)) throw new Refusal('验证码错误或已过期，请重新输入')
      const account = findAccount(params.username)
      // An unknown name and a wrong password get the same message.
      if (!account || account.password !== typed(params.password)) throw new Refusal('用户名或密码错误')
      return { token: startSession(account) }
    }),
  ),

  '/tolmar/sysUser/getUserInfo': takes.form(({ user }) => userRecord(user)),
  '/tolmar/login/updateToken': takes.form(() => null),

  '/tolmar/sysUser/modifyPassword': takes.form(({ user, params }) => {
    const password = typed(params.newPassword)
    if (typed(params.oldPassword) !== user.password) throw new Refusal('原密码错误')
    // Both rules must hold, and nothing is changed before they and the old password have been
    // checked.
    if (!testPassword(password) || !validatePassword(password)) throw new Refusal('新密码过于简单，请重新设置')
    user.password = password
  }),

  // Nobody has missed a notice.
  '/emg/jPush/loginGetByPush': takes.form(() => []),
}
