/*
 * Declares the monitoring routes as one array. Pages are given as functions around dynamic
 * imports, so a page's code is fetched only once its function is called. The last entry differs
 * from the flat ones before it: it puts two screens inside a shared frame.
 */
import { at, screen, within } from '@/shell/screen'

const sewageFrame = {
  path: '/sewageSystemMonitoring',
  component: () => import('@/sewageSystemMonitoring/SewageFrame.vue'),
  meta: { title: '污水系统监测' },
}

/**
 * Titles repeat (问题反馈 stands twice), so only the names tell screens apart. `appDeviceInfo` passes
 * no page function.
 */
export const monitorRoutes = [
  screen('onlineMonitor', '设备列表', () => import('./monitor/OnlineMonitor.vue')),
  screen('facilityList', '设施列表', () => import('./monitor/FacilityList.vue')),
  screen('facilityDetail', '设备详情', () => import('./detail/FacilityDetail.vue')),
  screen('deviceProblemCommit', '问题上报', () => import('./detail/DeviceProblemCommit.vue')),
  screen('deviceProblemDistribute', '问题反馈', () => import('./detail/DeviceProblemDistribute.vue')),
  screen('deviceComment', '问题反馈', () => import('./detail/DeviceComment.vue')),
  screen('punchCardLog', '打卡日志', () => import('./punch/PunchCardLog.vue')),
  screen('appDeviceInfo', '设备信息'),
  screen('influentDetection', '厂进水检测', () => import('@/sewageSystemMonitoring/influent/InfluentDetection.vue')),
  within(sewageFrame, [
    at(
      '',
      screen('sewageSystemMonitoring', '污水系统监测', () => import('@/sewageSystemMonitoring/SewageHome.vue')),
    ),
    at(
      'detail',
      screen(
        'sewageSystemMonitoringDetail',
        '污水系统运行情况',
        () => import('@/sewageSystemMonitoring/SystemDetail.vue'),
      ),
    ),
  ]),
]
