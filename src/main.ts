import { createApp } from 'vue'
import { createRouter, createWebHashHistory } from 'vue-router'
import App from './shell/App.vue'
import { eventBus } from './shell/eventBus'
import { guardRoutes } from './shell/guard'
import { installNavigation } from './shell/navigation'
import { routeTable } from './shell/routes'
import './shell/scaling'
import './shell/styles/index.css'

declare global {
  interface Window {
    eventHelper: typeof eventBus
    /** Where the map engine publishes its loader. */
    zelk: Record<string, unknown>
  }
}

window.eventHelper = eventBus
window.zelk = {}

// A token lives in memory only. Whatever screen the address still names, it has no session.
history.replaceState(null, '', '#/appLogin')

const router = createRouter({ history: createWebHashHistory(), routes: routeTable })
installNavigation(router)
guardRoutes(router)
createApp(App).use(router).mount('#app')
