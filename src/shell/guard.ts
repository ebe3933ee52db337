import type { Router } from 'vue-router'
import { getToken } from '@/net/serviceUrl'
import { eventBus } from './eventBus'
import { closeCover } from './navigation'
import { admitted } from './session'

const signIn = 'appLogin'
const home = 'appHome'

/** Decides on every step between screens, most of all on those of the back key. */
export function guardRoutes(router: Router) {
  router.beforeEach((to, from) => {
    if (closeCover()) return false
    // The app is starting: nobody has stepped anywhere yet.
    if (!from.matched.length) return true

    const signedIn = admitted.value && Boolean(getToken())
    if (from.name === signIn && !(to.name === home && signedIn)) {
      eventBus.emit('backEnd')
      return to.name === signIn && !Object.keys(to.query).length ? true : { name: signIn }
    }
    // Stepping back from the home ends on the sign-in screen, with the question over it.
    if (to.name === signIn && from.name === home && signedIn) eventBus.emit('backEnd')
    return true
  })
}
