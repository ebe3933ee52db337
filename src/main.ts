import { createApp } from 'vue'
import { createRouter, createWebHashHistory } from 'vue-router'
import App from './shell/App.vue'
import { eventBus } from './shell/eventBus'
import { beginAtSignIn, guardRoutes } from './shell/guard'
import { dropHastyTaps } from './shell/hastyTaps'
import { driveLoadingMask } from './shell/loadingMask'
import { installNavigation } from './shell/navigation'
import { routeTable } from './shell/routes'
import { fitToScreen, markDevice } from './shell/scaling'
import { watchLoading } from './shell/upcoming'

declare global {
  interface Window {
    eventHelper: typeof eventBus
    /** Where the map engine publishes its loader. */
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
const router = createRouter({ history: createWebHashHistory(), routes: routeTable })
guardRoutes(router)
watchLoading(router)
installNavigation(router)
createApp(App).use(router).mount('#app')
