/*
 * Starts the app in a fixed order: the page and its globals are prepared, then the router is made
 * and given its guards and watchers, and mounting comes last.
 */
import { createApp } from 'vue'
import { createRouter, createWebHashHistory } from 'vue-router'
import App from './app/App.vue'
import { eventBus } from './shell/eventBus'
import { beginAtSignIn, guardRoutes } from './app/guard'
import { watchHistory } from './shell/back'
import { dropHastyTaps } from './shell/hastyTaps'
import { driveLoadingMask } from './shell/loadingMask'
import { installNavigation } from './shell/navigation'
import { routeTable } from './app/routes'
import { fitToScreen, markDevice } from './shell/scaling'
import { watchLoading } from './shell/upcoming'

declare global {
  interface Window {
    eventHelper: typeof eventBus
    /** Stays empty: the map engine is bundled, and needs no loader in the page. */
    zelk: Record<string, unknown>
  }
}

fitToScreen()
markDevice()
dropHastyTaps()

window.eventHelper = eventBus
window.zelk = {}
driveLoadingMask(document.getElementById('loadingMask')!)

beginAtSignIn()
watchHistory()
/**
 * The hash history reads its starting place from the address when it is made, so whatever is to
 * change that place must run earlier.
 */
const router = createRouter({ history: createWebHashHistory(), routes: routeTable })
guardRoutes(router)
watchLoading(router)
installNavigation(router)
// `use(router)` starts the first navigation; a guard added after it could miss that one.
createApp(App).use(router).mount('#app')
