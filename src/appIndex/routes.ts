/*
 * Builds the route records of the map page and of the screens around it. `withHouseholds` copies a
 * record and adds a flag to its meta, keeping the title, and `within` nests the marked groups
 * under the map page.
 */
import { at, bareFrame, screen, within, type ScreenRecord } from '@/shell/screen'

/** The map page shows its household view while such a screen is open. */
const withHouseholds = (record: ScreenRecord): ScreenRecord => ({
  ...record,
  meta: { ...record.meta, sewageListActive: true },
})

/**
 * The flag is put on the parent and on each child, so either record tells by itself.
 */
const households = within(
  withHouseholds({ path: 'sewerage', component: bareFrame, meta: { title: '排水户' } }),
  [
    screen('sewerageList', '排水户列表'),
    screen('sewerageDetail', '排水户详情'),
    screen('newSewerage', '新增排水户'),
    screen('sewerageForm', '排水户信息'),
    screen('hookUp', '设施挂接'),
    screen('connection', '接驳管理'),
    screen('problemReport', '排水问题上报'),
  ].map(withHouseholds),
)

/**
 * Here the parent alone bears the flag. `detail` occurs twice, but on different levels and with
 * different screen names.
 */
const coverMaintenance = within(withHouseholds(screen('wellLidMaintain', '井盖维修', bareFrame)), [
  at('list', screen('wellLidMaintainList', '已派工单')),
  at('listByWell', screen('wellLidMaintainListByWell', '本井工单')),
  at('detail', screen('wellLidMaintainDetail', '工单详情')),
  within(at('execution', screen('wellLidMaintainExecution', '新增工单', bareFrame)), [
    at('facilitySelect', screen('wellLidMaintainExecution_facilitySelect', '选择井盖')),
    at('detail', screen('wellLidMaintainExecution_detail', '井盖维修工单')),
  ]),
  at('receiveOrder', screen('wellLidMaintain_receiveOrder', '甲供井盖接收单')),
  at('receiveList', screen('wellLidMaintain_receiveList', '甲供井盖接收列表')),
  at('scan', screen('wellLidMaintain_scan', '甲供井盖扫一扫')),
])

/**
 * The two marked groups are children of the map page; the other three screens stand beside it.
 */
export const mapRoutes = [
  within(
    screen('appIndex', '管网地图', () => import('./AppIndex.vue')),
    [households, coverMaintenance],
  ),
  screen('appReviewLog', '核查日志', () => import('./dataCheck/AppReviewLog.vue')),
  screen('problemStatistical', '问题点统计'),
  screen('siteSupervisionStat', '工地监管统计'),
]
