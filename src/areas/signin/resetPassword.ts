import { ref } from 'vue'
import { logEvent } from '@/net/logService'
import { isSessionEnd } from '@/net/requestLayer'
import { useSend } from '@/net/useSend'
import { alert, toast } from '@/shell/dialogs'
import { oneAtATime } from '@/shell/oneAtATime'
import { passwordCipher } from './aesHelper'
import { countdown } from './countdown'
import type { ImageCode } from './imageCode'
import { toOptions } from './organisation'
import { validatePassword } from '@/session/passwordRules'
import { passwordMayHaveChanged, refuse } from './refuse'
import { userFacade } from '@/session/userFacade'
import type { OrgOption } from '@/session/userStore'

export const emptyForm = () => ({
  loginName: '',
  /** The way through the tree to the user's unit, from the top down. */
  departments: [] as OrgOption['value'][],
  phone: '',
  phoneCode: '',
  password: '',
  checkPass: '',
})
export type ResetForm = ReturnType<typeof emptyForm>

const isBlank = (text: string) => !text.trim()

/** What is wrong with each field; empty where all is well. */
export const faultOf: Record<keyof ResetForm, (form: ResetForm) => string> = {
  loginName: ({ loginName }) => (isBlank(loginName) ? '请输入姓名' : ''),
  departments: ({ departments }) => (departments.length ? '' : '请选择所属部门'),
  phone({ phone }) {
    if (!phone) return '请输入手机号码'
    return /^\d{11}$/.test(phone) ? '' : '手机号码格式不正确'
  },
  phoneCode: ({ phoneCode }) => (phoneCode ? '' : '请输入验证码'),
  password({ password }) {
    if (isBlank(password)) return '请输入密码，密码不能包含空格'
    if (password.length < 8) return '长度至少8位数'
    return validatePassword(password) ? '' : '密码至少需要大、小写字母、特殊字符、数字任意三类组合'
  },
  checkPass({ password, checkPass }) {
    if (isBlank(checkPass)) return '请再次输入密码，密码不能包含空格'
    return checkPass === password ? '' : '两次输入密码不一致!'
  },
}

export const units = ref<OrgOption[]>([])

/** Loads the units to choose from. Those of an earlier opening stay when that fails, which the user is told. */
export async function loadUnits() {
  const [root] = await userFacade.getOrgTree().catch(() => [])
  if (root) units.value = toOptions(root.children, 'id')
}

/** Whose password it is, by what the company knows of its owner. */
const ownerIn = ({ loginName, departments, phone }: ResetForm) => ({
  loginName: loginName.trim(),
  department: departments.at(-1),
  phone,
})

/** Seconds until another SMS may be asked for. They go by whether the form is open or not. */
const { seconds: codeTime, start, stop } = countdown()
export { codeTime }

/** Sends a code to the phone that belongs to the account. */
export const sendSmsCode = oneAtATime(async (form: ResetForm) => {
  const owner = ownerIn(form)
  if (!owner.loginName || !owner.department || !owner.phone) return refuse('请先填写账号、所属单位、手机号', 1500)
  try {
    const answer = await userFacade.sendSmsCode(owner)
    if (!answer?.success) return refuse('您填写的资料不正确，请核对后录入', 1500)
  } catch (error) {
    return isSessionEnd(error) || refuse('发送短信失败', 1500)
  }
  start(60)
  void toast('验证码已发送成功', { duration: 3000 })
  logEvent(3, '修改密码-发送短信', { loginName: owner.loginName })
})

const send = useSend()

/** Answers whether the new password holds. The user has been told either way. */
export async function resetPwd(form: ResetForm, { checkcodeId, checkcode }: ImageCode): Promise<boolean> {
  const owner = ownerIn(form)
  const tell = (outcome: string) => logEvent(3, outcome, { loginName: owner.loginName })
  const reset = () =>
    userFacade.resetPwd({
      ...owner,
      vcode: checkcodeId,
      vtext: checkcode,
      phoneCode: form.phoneCode,
      newPassword: passwordCipher.encrypt(form.password),
    })
  function failed() {
    tell('密码修改失败')
    refuse('密码修改失败')
  }
  if (!(await send(reset, { failed, unsure: passwordMayHaveChanged }))) return false
  tell('密码修改成功')
  await alert({ message: '密码修改成功!', icon: 'success' })
  stop()
  return true
}
