import { at, bareFrame, screen, within } from '@/shell/screen'

export const monitorRoutes = [
  screen('onlineMonitor', '设备列表'),
  screen('facilityList', '设施列表'),
  screen('facilityDetail', '设备详情'),
  screen('deviceProblemCommit', '问题上报'),
  screen('deviceProblemDistribute', '问题反馈'),
  screen('deviceComment', '问题反馈'),
  screen('punchCardLog', '打卡日志'),
  screen('appDeviceInfo', '设备信息'),
  screen('influentDetection', '厂进水检测'),
  within({ path: '/sewageSystemMonitoring', component: bareFrame, meta: { title: '污水系统监测' } }, [
    at('', screen('sewageSystemMonitoring', '污水系统监测')),
    at('detail', screen('sewageSystemMonitoringDetail', '污水系统运行情况')),
  ]),
]
