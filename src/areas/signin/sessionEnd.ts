import { alert } from '@/shell/dialogs'
import { eventBus } from '@/shell/eventBus'
import { openScreen } from '@/shell/navigation'
import { oneAtATime } from '@/shell/oneAtATime'
import { admitted } from '@/shell/session'
import { closeForm } from './openForm'
import { signinState } from './signinState'
import { connetVpn } from './startChain'
import { userFacade } from '@/session/userFacade'

/** Connects again and returns to the sign-in screen. */
export const reLogin = oneAtATime(async () => {
  userFacade.stopRefreshToken()
  admitted.value = false
  if (!(await connetVpn())) return
  // What was open over the form belongs to the sign-in before.
  closeForm()
  signinState.checkUserCodeVisible = false
  await openScreen('appLogin', { query: { mode: 'reLogin' }, params: { hasCode: true } })
})

/** The session could not be refreshed. */
export async function askToSignInAgain() {
  admitted.value = false
  await alert({ title: '登录过期提示', message: '您的登录已过期，请重新登录,谢谢' })
  await reLogin()
}

let watching = false

/** Listens for the end of the session, for the life of the page. */
export function watchSession() {
  if (watching) return
  watching = true
  eventBus.on('relogin', () => void reLogin())
  const stopListening = eventBus.on('loginTimeout', async () => {
    // Every request that is still under way will tell the same.
    stopListening()
    eventBus.emit('loading-end')
    void reLogin()
    await alert({
      title: '登录已过期',
      message: '您的登录已过期或有其他设备正在登录，请重新登录。',
      icon: 'error',
      confirmText: '知道了',
      urgent: true,
    })
    location.reload()
  })
}
