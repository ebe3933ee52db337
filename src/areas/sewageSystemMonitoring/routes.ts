/*
 * Declares the parameters of three screens and builds their routes, two of them inside a shared
 * frame; the import functions put off loading a page's code until they are called.
 */
import { at, screen, within } from '@/shell/screen'

declare module '@/shell/screen' {
  interface Screens {
    influentDetection: TakesNothing
    sewageSystemMonitoring: TakesNothing
    /**
     * Each query field is optional, so the detail page can be opened without any of them.
     */
    sewageSystemMonitoringDetail: { query: { sewageName?: string; isPump?: boolean; latestDate?: string } }
  }
}

const sewageFrame = {
  path: '/sewageSystemMonitoring',
  component: () => import('./SewageFrame.vue'),
  meta: { title: '污水系统监测' },
}

export const sewageRoutes = [
  screen('influentDetection', '厂进水检测', () => import('./influent/InfluentDetection.vue')),
  within(sewageFrame, [
    at(
      '',
      screen('sewageSystemMonitoring', '污水系统监测', () => import('./SewageHome.vue')),
    ),
    at(
      'detail',
      screen('sewageSystemMonitoringDetail', '污水系统运行情况', () => import('./SystemDetail.vue')),
    ),
  ]),
]
