import { getClientVersion, logService } from '@/net/logService'
import { failureText } from '@/net/requestLayer'
import { serverConfig } from '@/net/serverConfig'
import { closeApp } from '@/plugins/app'
import { hasPlugin, PluginMissing } from '@/plugins/bridge'
import { readCredential } from '@/plugins/credentials'
import { deviceReady, getClientBrowser, getDevicePlatform, getPad } from '@/plugins/device'
import { vpnPlugin } from '@/plugins/native'
import { permissionCheck, PermissionRefused } from '@/plugins/permissionCheck'
import { alert, lock, toast } from '@/shell/dialogs'
import { eventBus } from '@/shell/eventBus'
import { wait } from '@/shell/wait'
import deployment from '@settings'
import { versionAndroid, versionIos } from '../../../package.json'
import { update } from './hotUpdate'
import { getValidateCode } from './imageCode'
import { getOrgTree } from './organisation'
import { signinState } from './signinState'
import { userFacade } from '@/session/userFacade'
import { isNewerVersion } from './version'

let chain: Promise<void> | undefined

/** Starts the chain of steps before a sign-in, once in the life of the page. */
export function startChain() {
  chain ??= runChain()
}

async function runChain() {
  void fillRemembered()
  const device = setAppVersion()
  // The splash stands for a moment, so that it is a greeting and not a flicker.
  await wait(1000)
  eventBus.emit('loading-end')

  const platform = await tellIfLate(device)
  if (platform === 'iOS') {
    openSignIn()
    await getIosVersionInfo()
  } else if (platform === 'Android') {
    if ((await checkUserVersion()) && (await checkAndroidPermission())) await connetVpn()
  }
}

/** Nothing works without the phone's shell. Should it come after all, the start goes on. */
async function tellIfLate(device: Promise<string>): Promise<string> {
  const early = await Promise.race([device, wait(10_000)])
  if (early) return early
  const overlay = lock('')
  overlay.fail('无法使用手机功能，请退出后从手机桌面重新打开APP')
  return device.finally(overlay.close)
}

async function fillRemembered() {
  signinState.userName ||= localStorage.getItem('zelkUserName') ?? ''
  const password = await readCredential('zelkPassword')
  signinState.password ||= password
}

async function setAppVersion(): Promise<string> {
  const platform = await deviceReady
  signinState.appVersion = platform === 'iOS' ? versionIos : versionAndroid
  if (!localStorage.getItem('appVersion')) localStorage.setItem('appVersion', signinState.appVersion)
  return platform
}

/** Updates the app's content, unless the server tells that this user has no need. Answers whether to go on. */
async function checkUserVersion(): Promise<boolean> {
  const userName = localStorage.getItem('zelkUserName')
  if (!userName) return update()

  const overlay = lock('检查更新中，请稍候')
  let wanted = ''
  try {
    wanted = String((await userFacade.getCurUserVersionInfo(userName)) ?? '')
  } catch (error) {
    void toast(`[失败]获取用户版本信息：${failureText(error)}`, { place: 'bottom', duration: 2000 })
    return update()
  } finally {
    overlay.close()
  }

  const needed = isNewerVersion(wanted, signinState.appVersion)
  if (deployment.debugWord && userName.includes(deployment.debugWord)) {
    const text = `[${needed ? '需' : '不需'}热更新]app版本为${signinState.appVersion},角色版本号为${wanted}`
    void toast(text, { place: 'bottom', duration: 3000 })
  }
  return needed ? update() : true
}

/** Answers whether all rights are granted. The user who refused one knows it; the next start asks again. */
async function checkAndroidPermission(retries = 1): Promise<boolean> {
  try {
    await permissionCheck()
    return true
  } catch (error) {
    if (error instanceof PermissionRefused) return false
    if (retries) return checkAndroidPermission(retries - 1)
    await alert({ message: failureText(error) })
    return false
  }
}

/** For the life of the page: a phone that has used them up has no network that one more would find. */
let reconnectCounter = 3

/**
 * Brings up the VPN and makes sure that the back end answers, then asks for image code and trees. When it
 * answers false the screen tells why, and the only way on is out of the app.
 */
export async function connetVpn(): Promise<boolean> {
  // An iPhone reaches the company's network without the app's help.
  if (getDevicePlatform() === 'iOS') return openSignIn()

  const overlay = lock('VPN初始化中，请稍候')
  if (await isFirstVpnStart()) {
    // The phone asks for consent to the VPN, and uses it from the next start of the app on.
    vpnPlugin.conn().catch(() => {})
    await alert({ message: 'VPN初始化成功，请退出APP后重新进入' })
    await closeApp()
    return false
  }

  try {
    await vpnPlugin.conn()
  } catch (error) {
    const reason = `错误信息:${failureText(error)}`
    if (!reconnectCounter || error instanceof PluginMissing) {
      overlay.fail(`无法连接VPN，请检查您的网络连接并退出重试\n${reason}`)
      return false
    }
    await toast(`VPN连接失败，正在重试\n${reason}`, { place: 'bottom', duration: 3000 })
    overlay.close()
    reconnectCounter--
    return connetVpn()
  }

  overlay.update('VPN初始化成功，正在建立连接')
  try {
    await probeBackEnd()
  } catch (error) {
    overlay.fail(`网络连接故障\n错误信息：${failureText(error)}`)
    return false
  }
  overlay.close()
  return openSignIn()
}

/** True once on each phone that has the VPN. */
async function isFirstVpnStart(): Promise<boolean> {
  if (localStorage.getItem('vpnInited') || !(await hasPlugin('vpnPlugin'))) return false
  localStorage.setItem('vpnInited', 'true')
  return true
}

/** Any request through the tunnel would do; this one leaves a trace of who connected with what. */
const probeBackEnd = () =>
  logService.saveSystemLog({
    funName: '测试后台能否连通',
    loginName: localStorage.getItem('zelkUserName') ?? '',
    type: 4,
    clientOS: getDevicePlatform() + getPad(),
    clientBrowser: getClientBrowser(),
    clientVersion: getClientVersion(),
  })

function openSignIn(): true {
  signinState.loginComplete = true
  void getValidateCode()
  void getOrgTree()
  return true
}

/** Looks whether the public store has a newer app, and leads there. */
async function getIosVersionInfo() {
  const { results } = await userFacade.getIosVersionInfo().catch(() => ({ results: [] }))
  const found = results?.[0]?.version
  if (!found) return console.log('[失败]获取iOS版本信息')

  const digits = (version: string) => version.replace(/[^\d.]/g, '')
  if (!isNewerVersion(digits(found), digits(versionIos))) return
  await alert({ title: '提示', message: '检测到新版本，请前往更新' })
  location.assign(serverConfig.iosAppStoreUrl)
}
