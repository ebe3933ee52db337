import { aesHelper } from '../../../src/areas/signin/aesHelper'
import { Refusal, takes, type Handlers } from '../../handler'
import { isSmsCode, sendSmsCode } from '../../sms'
import { remember } from '../../state'

/** When an account last signed in on a device, by both. The time is the phone's own. */
const loginRecords = remember(() => new Map<string, string>())

const recordKey = (loginName: string, virtualId: unknown) => JSON.stringify([loginName, virtualId])

/** Whether a device is known, and the code by SMS for one that isn't. */
export const newDeviceServices: Handlers = {
  '/vrek/login/getLoginLog': takes.get(({ user, params: { virtualId } }) => {
    const loginDateStr = loginRecords.value.get(recordKey(user.loginName, virtualId))
    return loginDateStr && aesHelper.encrypt(JSON.stringify({ loginDateStr, virtualId }))
  }),

  '/vrek/login/saveLoginLog': takes.form(({ user, params }) => {
    const { loginTime, virtualId } = JSON.parse(aesHelper.decrypt(params.loginLog))
    loginRecords.value.set(recordKey(user.loginName, virtualId), loginTime)
  }),

  '/vrek/pipeUserManager/sendSmsCheckCode2': takes.get(({ user, params }) => {
    // A code that went to any other phone would prove nothing.
    if (params.phone !== user.phone) throw new Refusal('该手机号码不属于此账户')
    sendSmsCode(user.phone)
  }),

  // The session's own token says yes; any other answer is a no.
  '/vrek/pipeUserManager/checkLoginSmsCode': takes.get(({ user, token, params }) =>
    isSmsCode(user.phone, params.securityCode) ? token : '',
  ),
}
