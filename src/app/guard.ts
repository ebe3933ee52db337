import type { Router } from 'vue-router'
import { getToken } from '@/net/serviceUrl'
import { eventBus } from '@/shell/eventBus'
import { closeOnBack } from '@/shell/navigation'
import { admitted } from '@/shell/session'

const signIn = 'appLogin'
const home = 'appHome'

/**
 * A token lives in memory only: whatever screen the address still names, it has no session. The sign-in
 * stands twice in the history, so that the back key finds a step to take there and the guard can ask.
 */
export function beginAtSignIn() {
  const position = Number(history.state?.position ?? history.length - 1)
  history.replaceState({ position }, '', `#/${signIn}`)
  history.pushState({ position: position + 1 }, '', `#/${signIn}`)
}

/** Decides which screen may follow another. */
export function guardRoutes(router: Router) {
  router.beforeEach((to, from) => {
    // The app is starting: nobody has stepped anywhere yet.
    if (!from.matched.length) return true
    // The back key moves the address first and asks then; whoever opens a screen asks first.
    const steppedBack = router.options.history.location === to.fullPath
    // The session has ended, and the app itself leads back.
    if (to.name === signIn && to.query.mode === 'reLogin' && !steppedBack) return true

    if (from.name === signIn) {
      if (to.name === home && admitted.value && getToken()) return true
      eventBus.emit('backEnd')
      return false
    }
    // An address without a screen would leave the user in front of an empty page.
    if (!to.matched.length) return false
    // Stepping back from the home ends on the sign-in screen, with the question over it.
    if (to.name === signIn && from.name === home) eventBus.emit('backEnd')
    return true
  })

  // From the sign-in screen the back key leads nowhere.
  let release = () => {}
  router.afterEach((to, _, failure) => {
    if (failure) return
    release()
    release = to.name === signIn ? closeOnBack(() => eventBus.emit('backEnd')) : () => {}
  })
}
