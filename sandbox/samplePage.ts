import { createApp, type Component } from 'vue'
import { createRouter, createWebHashHistory } from 'vue-router'
import { setToken } from '@/net/requestLayer'
import { eventBus } from '@/shell/eventBus'
import { guardRoutes } from '@/app/guard'
import { watchHistory } from '@/shell/back'
import { installNavigation } from '@/shell/navigation'
import { fitToScreen } from '@/shell/scaling'

/** Shows parts of the app on a page of their own, where none of the app's screens is needed. */
export function showSamples(page: Component) {
  fitToScreen()
  window.eventHelper = eventBus
  // The desk signs somebody in and hands the session over in the address.
  setToken(new URLSearchParams(location.search).get('token') ?? '')

  // Twice in the history, so that the back key finds a step to take and closes what is open over the page.
  history.replaceState({ position: 0 }, '', '#/')
  history.pushState({ position: 1 }, '', '#/')
  watchHistory()
  const router = createRouter({
    history: createWebHashHistory(),
    routes: [{ path: '/:all(.*)*', component: { render: () => null } }],
  })
  guardRoutes(router)
  installNavigation(router)
  createApp(page).use(router).mount('#app')
}
