/*
 * Ties two screen names to components loaded on demand, and declares what may be passed when
 * opening each.
 */
import { screen } from '@/shell/screen'

declare module '@/shell/screen' {
  interface Screens {
    appLogin: { query?: { mode?: 'reLogin' }; params?: { hasCode: boolean } }
    personalCenter: TakesNothing
  }
}

export const signinRoutes = [
  screen('appLogin', '登录', () => import('./SignInScreen.vue')),
  screen('personalCenter', '个人中心', () => import('./PersonalCenter.vue')),
]
