import { logEvent } from '@/net/logService'
import { closeApp, getConnectionType, onResume } from '@/plugins/app'
import { hasPlugin } from '@/plugins/bridge'
import { fetchRelease, installRelease, isReleaseReady, type ContentUpdateError } from '@/plugins/contentUpdate'
import { alert, confirm, lock, toast } from '@/shell/dialogs'
import { wait } from '@/shell/wait'
import { signinState } from './signinState'

interface UpdateFailure {
  title: string
  message: string
  /** Trying again would change nothing. */
  final?: true
  /** What the system log is told. */
  log?: string
}

const advice = '建议您再试一次，或退出后重启app'

const tooSlow: UpdateFailure = {
  title: '更新失败',
  message: `检测到您的网速较慢，${advice}`,
  log: '用户下载等待时间超过90秒',
}
const interrupted: UpdateFailure = {
  title: '更新失败',
  message: `更新时请不要切换app，${advice}`,
  log: '用户更新时切换后台',
}

const withCode = (error: unknown) => `[错误代码:${(error as ContentUpdateError).code}]\n${advice}`

function downloadFailed(error: ContentUpdateError): UpdateFailure {
  const title = '下载更新包失败'
  const log = `用户下载更新包失败，错误代码：${error.code}`
  if (error.storage) return { title, message: '手机剩余空间不足，请先清理手机空间', final: true, log }
  return { title, message: withCode(error), log }
}

/**
 * Brings the app's content up to date, in as many attempts as the user has patience for. Answers whether
 * it is; otherwise the app has been closed.
 */
export async function update(): Promise<boolean> {
  const failure = await attempt()
  if (!failure) return true

  const { title, message, log } = failure
  if (log) logEvent(4, 'APP版本更新错误', { clientBrowser: log })
  if (failure.final) await alert({ title, message, confirmText: '退出' })
  else if (await confirm({ title, message, confirmText: '再试一次', cancelText: '退出' })) return update()
  await closeApp()
  return false
}

async function attempt(): Promise<UpdateFailure | undefined> {
  if (!(await hasPlugin('contentUpdate'))) {
    signinState.loginComplete = true
    return { title: '提示', message: '版本过旧，请联系管理员获取最新的安装包', final: true }
  }
  const outcome = await download()
  if (outcome === 'loaded') return install()
  if (outcome !== 'nothing') return outcome
  void toast('您已更新到最新版本', { place: 'bottom', duration: 2000 })
}

async function download(): Promise<'nothing' | 'loaded' | UpdateFailure> {
  Object.assign(signinState, { showUpdatePercentage: true, updatePercentage: 0, updateStatus: '' })

  const patience = countPatience()
  const presence = watchPresence()
  // The phone cannot break a download off. One that was given up may still answer: nobody listens then.
  const outcome = await Promise.race([fetchRelease().catch(downloadFailed), patience.over, presence.lost])
  patience.stop()
  presence.stop()

  const loaded = typeof outcome === 'string'
  if (loaded) signinState.updatePercentage = 100
  signinState.updateStatus = loaded ? 'success' : 'warning'
  await wait(1600)
  signinState.showUpdatePercentage = false
  return outcome
}

/** The phone tells nothing of how far it is. The ring shows that time goes by, and stops short of the end. */
function countPatience() {
  const step = 600
  let timer: ReturnType<typeof setInterval>
  const over = new Promise<UpdateFailure>((giveUp) => {
    let time = 0
    timer = setInterval(() => {
      if (time > 90_000) return giveUp(tooSlow)
      if (signinState.updatePercentage < 98) signinState.updatePercentage++
      time += step
    }, step)
  })
  return { over, stop: () => clearInterval(timer) }
}

/** A download that the phone put to sleep with the app seldom wakes up again. */
function watchPresence() {
  let stop = () => {}
  const lost = new Promise<UpdateFailure>((giveUp) => {
    stop = onResume(() => {
      void getConnectionType().then((type) => console.log(`更新时切换后台，网络类型：${type}`))
      giveUp(interrupted)
    })
  })
  return { lost, stop }
}

async function install(): Promise<UpdateFailure | undefined> {
  try {
    // A release that the phone has installed by itself meanwhile is no longer ready for it.
    if (!(await isReleaseReady())) return
  } catch (error) {
    return { title: '检查更新包失败', message: withCode(error) }
  }
  const overlay = lock('正在为您安装更新，请稍候')
  try {
    await installRelease()
  } catch {
    return { title: '安装更新包失败', message: advice }
  } finally {
    overlay.close()
  }
}
