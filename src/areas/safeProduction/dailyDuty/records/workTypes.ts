import type { Tone } from '@/components/workflow/tone'
import type { DailyReport } from '@/net/safeProdService'

/** The kinds of safety work in a daily report. */
export const workTypes: { workType: number; caption: string; tag: string; tone: Tone; topics?: string }[] = [
  { workType: 1, caption: '未开展', tag: '未开展', tone: 'danger' },
  { workType: 2, caption: '检查整改', tag: '检查', tone: 'plain' },
  { workType: 3, caption: '培训教育', tag: '培训', tone: 'success', topics: '培训主题' },
  { workType: 4, caption: '应急演练', tag: '演练', tone: 'warning', topics: '演练主题' },
  { workType: 5, caption: '其它', tag: '其它', tone: 'muted', topics: '工作主题' },
]

/** Each once, in the order of the table. */
export const workTypesOf = ({ contentRelateList }: Pick<DailyReport, 'contentRelateList'>) =>
  workTypes.filter(({ workType }) => contentRelateList?.some((section) => Number(section.workType) === workType))
