/*
 * Makes the screens of this area known to the shell. The declaration adds their names, and what
 * each takes when opened, to the shell's `Screens` type, while `monitorRoutes` ties the same names
 * to a title and a component. A new screen needs an entry in both.
 */
import { screen } from '@/shell/screen'
import type { FacilityRow } from '@/net/deviceIotService'
import type { Id } from '@/net/serviceTable'
import type { Handed } from './detail/presentDevice'

declare module '@/shell/screen' {
  interface Screens {
    onlineMonitor: TakesNothing
    facilityList: { query: { type: string; facilityStore: FacilityRow[]; goindex?: boolean } }
    facilityDetail: { query: Handed }
    /**
     * Here `params` must be given, whereas the next two screens can be opened without them.
     */
    deviceProblemCommit: { params: { facility: { facilityId?: Id; name?: string } } }
    deviceProblemDistribute: { params?: { data?: object } }
    deviceComment: { params?: { data?: object } }
    punchCardLog: TakesNothing
    appDeviceInfo: TakesNothing
  }
}

/**
 * Each import stands inside a function, so building this list loads none of the components. Two
 * screens share the title 问题反馈, so only the name tells them apart.
 */
export const monitorRoutes = [
  screen('onlineMonitor', '设备列表', () => import('./monitor/OnlineMonitor.vue')),
  screen('facilityList', '设施列表', () => import('./monitor/FacilityList.vue')),
  screen('facilityDetail', '设备详情', () => import('./detail/FacilityDetail.vue')),
  screen('deviceProblemCommit', '问题上报', () => import('./detail/DeviceProblemCommit.vue')),
  screen('deviceProblemDistribute', '问题反馈', () => import('./detail/DeviceProblemDistribute.vue')),
  screen('deviceComment', '问题反馈', () => import('./detail/DeviceComment.vue')),
  screen('punchCardLog', '打卡日志', () => import('./punch/PunchCardLog.vue')),
  screen('appDeviceInfo', '设备信息', () => import('./AppDeviceInfo.vue')),
]
