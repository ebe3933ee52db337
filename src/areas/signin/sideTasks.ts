import { emergencyService } from '@/net/emergencyService'
import { logEvent, logService } from '@/net/logService'
import { getDevicePlatform } from '@/plugins/device'
import { push } from '@/plugins/push'
import { wait } from '@/shell/wait'
import deployment from '@settings'
import { signinState } from './signinState'
import { isNewerVersion } from './version'

/** What a sign-in does on the side. Nobody waits for any of it, and a failure disturbs nobody. */

/** Tells the system log once that the phone runs a newer version than before. */
export async function checkAndSaveAppUpdateLog() {
  const stored = localStorage.getItem('appVersion')
  const running = signinState.appVersion
  if (!stored || !running || !isNewerVersion(running, stored)) return
  const platform = getDevicePlatform() || 'Android'
  try {
    await logService.saveSystemLog({
      loginName: localStorage.getItem('zelkUserName') ?? '',
      funName: 'APP版本更新成功',
      type: 4,
      clientBrowser: `${platform}:${stored}更新至${running}`,
      clientVersion: `${platform}-${stored}`,
    })
    localStorage.setItem('appVersion', running)
  } catch (error) {
    // The stored version stays, so the next sign-in tries again.
    console.log('[失败]记录版本更新', error)
  }
}

/** Tells the system log which update server this phone was pointed to, where somebody has done so. */
export function saveHotUpdateServer() {
  const server = localStorage.getItem('hotUpdateServer')
  if (server && localStorage.getItem('zelkUserName')) logEvent(4, 'APP热更新目标服务器', { clientBrowser: server })
}

export async function getNotSendJPushMessage() {
  try {
    await emergencyService.loginGetByPush()
    console.log('[成功]获取未推送的消息')
  } catch (error) {
    console.log('[失败]获取未推送的消息', error)
  }
}

/** Test accounts are called like the person that they stand for, behind the debug word and "_". */
export function pushAlias(account: string, debugWord: string): string {
  const prefix = `${debugWord}_`
  return debugWord && account.includes(prefix) ? account.slice(prefix.length) : account
}

const aliasDelay = 5000
/** The name wanted last: a slow attempt for an earlier user must not replace it. */
let wantedAlias = ''
let listening = false

/** Makes the phone reachable for messages to this user. */
export async function initJPush(account: string) {
  const alias = (wantedAlias = pushAlias(account, deployment.debugWord))
  if (!(await push.isAvailable())) {
    console.log('[失败]手机没有推送插件')
    return
  }
  listenToNotices()
  try {
    await push.debug()
    await push.init()
    reportPushSettings()
    console.log('[成功]获取推送注册号', await push.getRegistrationId())
    await setAlias(alias)
  } catch (error) {
    console.log('[失败]初始化推送', error)
  }
}

async function setAlias(alias: string, retries = 1): Promise<void> {
  await wait(aliasDelay)
  if (alias !== wantedAlias) return
  try {
    await push.setAlias(alias)
  } catch (error) {
    console.log('[失败]设置推送别名', error)
    if (retries) return setAlias(alias, retries - 1)
    return
  }
  console.log('[成功]设置推送别名', alias)
  if (getDevicePlatform() === 'iOS') {
    await push.resetBadge()
    await push.setIconBadge(0)
  }
}

function reportPushSettings() {
  const report = (what: string, answer: Promise<unknown>) =>
    answer.then(
      (value) => console.log(`[成功]${what}`, value),
      (error: unknown) => console.log(`[失败]${what}`, error),
    )
  void report('查询推送是否停止', push.isStopped())
  void report('查询通知设置', push.areNoticesAllowed())
}

function listenToNotices() {
  if (listening) return
  listening = true
  push.onOpened((text) => console.log('[成功]打开推送通知', text))
  push.onReceived((text) => console.log('[成功]收到推送通知', text))
}
