import type { HomeMenuEntry, ModuleId } from '@/session/menu'

/** What a problem reported from the map is called among a patrol's records. */
export const problemBizType = '其他问题'

const onMainMap = (text: string, id: ModuleId): HomeMenuEntry => ({
  text,
  id,
  link: 'appIndex',
  query: { isFromPatrol: true },
})
const covers = onMainMap('井盖维修', 'wellLidMaintain')
const units = onMainMap('排水管理', 'unitJudge')
const sites = onMainMap('工地监管', 'siteSupervision')

/** A cleaning crew opens many covers, and reports those that are broken. */
export const coversFromCleaning: HomeMenuEntry = { ...covers, query: { isFromClean: true } }

/** Those with an entry are reported in another area of the app. */
export const reportMenu: { label: string; icon: string; entry?: HomeMenuEntry }[] = [
  { label: '清疏养护', icon: 'qingshu', entry: { text: '清疏养护', id: 'in-cleanSubject', link: 'in-cleanSubject' } },
  { label: '井盖维修', icon: 'jinggaiweixiu', entry: covers },
  { label: '结构性缺陷', icon: 'guanwangwenti', entry: onMainMap('结构性缺陷', 'structuralDefects') },
  { label: '单元监管', icon: 'paishuihujianguan', entry: units },
  { label: '工地监管', icon: 'zaijiangongdianjian', entry: sites },
  { label: '其他问题', icon: 'wentishangbao' },
]

const listed = { 井盖: covers, 工地: sites, 单元: units }

/** The entry whose list can show one record of this type. */
export function moduleOfRecord(bizType: string): HomeMenuEntry | undefined {
  const [, entry] = Object.entries(listed).find(([word]) => bizType.includes(word)) ?? []
  return entry && { ...entry, query: { ...entry.query, isFromPatrolRecord: true } }
}
