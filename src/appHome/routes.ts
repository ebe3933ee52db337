/*
 * Declares the home screen and the message centre, their components imported lazily.
 */
import { screen } from '@/shell/screen'

export const homeRoutes = [
  screen('appHome', '首页', () => import('./HomeScreen.vue')),
  screen('messageCenter', '消息中心', () => import('./messages/MessageCenter.vue')),
]
