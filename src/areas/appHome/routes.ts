/*
 * Registers the home screen and the message centre; their components load on demand through
 * dynamic imports, and both message centre parameters are optional.
 */
import { screen } from '@/shell/screen'

declare module '@/shell/screen' {
  interface Screens {
    appHome: TakesNothing
    messageCenter: { params?: { shouldReload?: boolean; isForceHandle?: boolean } }
  }
}

export const homeRoutes = [
  screen('appHome', '首页', () => import('./HomeScreen.vue')),
  screen('messageCenter', '消息中心', () => import('./messages/MessageCenter.vue')),
]
