import { failureText, getToken, isSessionEnd, isUnanswered } from '@/net/requestLayer'
import { useSend } from '@/net/useSend'
import { saveCredential } from '@/plugins/credentials'
import { getClientBrowser, getDevicePlatform, getPad } from '@/plugins/device'
import { alert, toast } from '@/shell/dialogs'
import { eventBus } from '@/shell/eventBus'
import { openScreen } from '@/shell/navigation'
import { oneAtATime } from '@/shell/oneAtATime'
import { admitted, changeUser } from '@/shell/session'
import { wait } from '@/shell/wait'
import { aesHelper } from './aesHelper'
import { loadDayPunches } from '@/session/dayPunches'
import { checkUserLoginRecord, setUserLoginRecord } from './deviceCheck'
import { getValidateCode } from './imageCode'
import { closeForm, openForm } from './openForm'
import { passwordMayHaveChanged } from './refuse'
import { askToSignInAgain } from './sessionEnd'
import { checkAndSaveAppUpdateLog, getNotSendJPushMessage, initJPush, saveHotUpdateServer } from './sideTasks'
import { signinState } from './signinState'
import type { LoginForm } from '@/session/userApi'
import { userFacade } from '@/session/userFacade'
import { userStore, type CurrentUser } from '@/session/userStore'

const refuse = (text: string, duration: number) => void toast(text, { icon: 'error', duration })

/** With what the present session was opened. The form may say something else by now. */
const opened = { account: '', password: '' }

/** The button "登录". */
export const login = oneAtATime(async () => {
  const { userName, password, checkcode, safeCodePath, loginComplete } = signinState
  if (!userName || !password || (!checkcode && safeCodePath)) return refuse('请输入正确的用户名密码和验证码.', 1500)
  // Without a picture there is no code to type: the start has not come that far.
  if (!checkcode || !loginComplete) return refuse('请确认所有手机权限配置均已完成.', 1500)

  eventBus.emit('loading-start')
  const token = await requestToken(userName, password)
  if (token) await openSession(token, userName, password)
})

/** Answers nothing when the server did not let the user in; then the screen says why. */
async function requestToken(account: string, password: string): Promise<string | undefined> {
  const form: LoginForm = {
    username: account,
    password: aesHelper.encrypt(password),
    hasParam: 1,
    clientIP: '',
    clientOS: (getDevicePlatform() || 'Android') + getPad(),
    clientBrowser: getClientBrowser(),
    vcode: signinState.checkcodeId,
    clientType2: 'app',
    vtext: signinState.checkcode,
  }
  let failure = tryLater
  try {
    const answer = await userFacade.login(form)
    if (answer?.token) return answer.token
  } catch (error) {
    if (isSessionEnd(error)) return undefined
    failure = failureText(error, tryLater)
  }
  eventBus.emit('loading-end')
  void getValidateCode()
  refuse(failure, 2500)
  return undefined
}

const tryLater = '登录失败，请稍后再试'

async function openSession(token: string, account: string, password: string) {
  Object.assign(opened, { account, password })
  admitted.value = false
  userFacade.setToken(token)
  await changeUser(account)
  void loadDayPunches(account)
  userFacade.startRefreshTokenInterval(askToSignInAgain)

  let entering: Promise<void>
  if (userFacade.validPasswordStrength(password)) {
    entering = enter()
    void checkAndSaveAppUpdateLog()
  } else {
    eventBus.emit('loading-end')
    entering = demandNewPassword()
  }
  saveHotUpdateServer()
  await entering
}

/** Tells the app who has signed in. Whoever listens finds no user information yet: it is on its way. */
function enter(): Promise<void> {
  eventBus.emit('login')
  const informed = getUserInfo()
  eventBus.emit('loginSuccess', { userName: opened.account })
  return informed
}

async function demandNewPassword() {
  await alert({
    title: '修改密码提示',
    message: '您的密码过于简单，请立即修改密码。',
    icon: 'warning',
    confirmText: '修改',
  })
  await openForm(() => import('./ForcedPasswordChange.vue'))
}

/** Loads what the app has to know about the user, and opens the home screen on a device that is known. */
async function getUserInfo(): Promise<void> {
  eventBus.emit('loading-start')
  const user = await loadUser()
  if (user) {
    remember(user)
    if (await checkUserLoginRecord(opened.account)) await openHome()
    // A session that ended meanwhile speaks for itself.
    else if (getToken()) askForSmsCode(user.phone)
  }
  await wait(500)
  eventBus.emit('loading-end')
}

async function loadUser(): Promise<CurrentUser | undefined> {
  try {
    const { success, data } = await userFacade.getCurrentUserInfo()
    if (success && data) return data
  } catch (error) {
    if (isSessionEnd(error)) return undefined
  }
  refuse('获取信息失败！', 1500)
  return undefined
}

function remember(user: CurrentUser) {
  localStorage.setItem('zelkUserName', opened.account)
  // On a phone without a secure store the password is not remembered, and nobody has to hear of it.
  saveCredential('zelkPassword', opened.password).catch(() => {})
  localStorage.setItem('name', user.name)
  localStorage.setItem('userId', user.id)
  localStorage.setItem('userInfo', JSON.stringify(user))
  userStore.setUserRoles(user.roles)
  userStore.setUserInfo(user)
}

function askForSmsCode(phone?: string) {
  if (phone) Object.assign(signinState, { userPhone: phone, checkUserCodeVisible: true })
  else void toast('该账户没有设置手机号码，无法接收验证码！', { icon: 'warning', duration: 3000 })
}

/** The user has proved to be allowed on this device. */
async function openHome() {
  void setUserLoginRecord(opened.account)
  admitted.value = true
  // Not earlier: a password alone must not lead the user's notices to a strange phone.
  void initJPush(opened.account)
  void getNotSendJPushMessage()
  await openScreen('appHome')
}

/** The code that went to the user's phone was the right one. */
export async function updateUserLoginRecord() {
  signinState.checkUserCodeVisible = false
  await openHome()
}

const send = useSend()

/** Replaces the weak password with which the session was opened, and then goes on as after a strong one. */
export async function changeWeakPassword(newPassword: string) {
  const passwords = { password: aesHelper.encrypt(opened.password), newPassword: aesHelper.encrypt(newPassword) }
  const update = () =>
    userFacade.updatePassword(passwords).catch((error: unknown) => {
      // The open form would go on giving the old password. Signing in tells which one holds.
      if (isUnanswered(error)) {
        signinState.password = newPassword
        closeForm()
        void getValidateCode()
      }
      throw error
    })
  const sent = await send(update, {
    done: '您的密码修改成功',
    failed: () => refuse('您的密码修改失败，请稍后再试', 2500),
    unsure: passwordMayHaveChanged,
  })
  if (!sent) return
  opened.password = signinState.password = newPassword
  const entering = enter()
  closeForm()
  await entering
}
