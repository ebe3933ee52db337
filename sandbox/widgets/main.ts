import { createApp } from 'vue'
import { createRouter, createWebHashHistory } from 'vue-router'
import { setToken } from '@/net/requestLayer'
import { eventBus } from '@/shell/eventBus'
import { installNavigation } from '@/shell/navigation'
import { fitToScreen } from '@/shell/scaling'
import WidgetsPage from './WidgetsPage.vue'

fitToScreen()
window.eventHelper = eventBus
// The desk signs somebody in and hands the session over in the address.
setToken(new URLSearchParams(location.search).get('token') ?? '')

const router = createRouter({
  history: createWebHashHistory(),
  routes: [{ path: '/:all(.*)*', component: { render: () => null } }],
})
installNavigation(router)
createApp(WidgetsPage).use(router).mount('#app')
