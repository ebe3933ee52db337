import { reactive } from 'vue'
import { takeStep } from '@/net/steps'
import { useSend } from '@/net/useSend'
import { getDevicePlatform } from '@/plugins/device'
import { toast } from '@/shell/dialogs'
import { behindMask } from '@/shell/loadingMask'
import { aesHelper } from './aesHelper'
import { passwordFault } from '@/session/passwordRules'
import { refuse } from './refuse'
import { connetVpn } from './startChain'
import { userFacade } from '@/session/userFacade'
import type { OrgOption } from '@/session/userStore'

const noApplication = () => ({
  regUserName: '',
  /** Made by the server for the name that stands above it. */
  regLoginName: '',
  regPassword: '',
  regPassword1: '',
  /** Each the way through its tree, from the top down. */
  regDepartments: [] as OrgOption['value'][],
  regPositions: [] as OrgOption['value'][],
  regPhoneNum: '',
})

/** What somebody without an account has filled in. It stays until it has been sent, also while the form is closed. */
export const application = reactive(noApplication())

export const resetRegInfo = () => void Object.assign(application, noApplication())

/** The form opens: makes sure that the company's network is there, and what there is to choose from. */
export async function register() {
  // What one person typed here is not for the next one.
  Object.assign(application, { regPassword: '', regPassword1: '' })
  if (getDevicePlatform() !== 'Android') return
  await behindMask(connetVpn)
}

const typedName = () => application.regUserName.trim()

/** Has the server make a login name of the person's name. */
export async function checkLoginName() {
  const name = typedName()
  if (!name || application.regLoginName) return
  try {
    const loginName = await userFacade.checkLoginName(name)
    // By now another name may stand there.
    if (name === typedName()) application.regLoginName = loginName
  } catch {
    // Without a login name the application cannot be sent, and then the user hears of it.
  }
}

/** The first thing that keeps an application from being sent; empty when there is none. */
export function applicationFault(form: typeof application): string {
  if (!form.regUserName.trim()) return '请输入姓名'
  if (!form.regLoginName) return '无法创建登录账户，请联系管理员'
  if (!form.regPassword) return '请输入密码'
  const fault = passwordFault(form.regPassword)
  if (fault) return fault
  if (form.regPassword !== form.regPassword1) return '两次输入的密码不一致'
  if (!form.regPhoneNum.trim()) return '请输入手机号码'
  if (!form.regDepartments.length) return '请选择所属单位'
  if (!form.regPositions.length) return '请选择所属职位'
  return ''
}

const send = useSend()

/** Sends the application. Answers whether it got there; if not, the user has been told why. */
export async function summitReg(): Promise<boolean> {
  const fault = applicationFault(application)
  if (fault) {
    refuse(fault)
    // A login name that failed to come may be there at the next tap.
    void checkLoginName()
    return false
  }
  // Sending twice does no harm: the check of the phone number finds the first application.
  const sent = await send(apply, { failed: () => refuse('注册失败，请稍后再试', 1500), unsure: false })
  return sent?.result ?? false
}

async function apply(): Promise<boolean> {
  const phone = application.regPhoneNum.trim()
  const earlier = await userFacade.checkPhone(phone)
  if (earlier?.loginName) {
    refuse(
      `您已提交过注册申请，用户名为【${earlier.loginName}】，请联系管理员进行审批。如已忘记密码，请使用重置密码功能。`,
      10_000,
    )
    return false
  }
  const filledIn = {
    name: typedName(),
    loginName: application.regLoginName,
    password: aesHelper.encrypt(application.regPassword),
    checkPass: aesHelper.encrypt(application.regPassword1),
    department: application.regDepartments.at(-1)!,
    position: String(application.regPositions.at(-1)),
    phone,
  }
  const { loginName } = await takeStep<{ loginName?: string }>({
    run: () => userFacade.registerUser(filledIn),
    // Nobody had applied with this number a moment ago.
    async find() {
      const stored = await userFacade.checkPhone(phone, {})
      return stored?.loginName ? stored : undefined
    },
  })
  resetRegInfo()
  void toast(`注册成功，您的用户名为 \n${loginName}`, { icon: 'success', duration: 2000 })
  return true
}
