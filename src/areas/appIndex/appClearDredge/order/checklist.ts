import type { FacilityProblem } from '../records'

export const otherType = '其他'

const ofLines = { '': ['废弃', '错混接', '淤积', '坍塌', '破损', '错位', '偷排', '水溢出', '违章占压'] }

/** Problems by type of facility and group. */
const problems: Record<string, Record<string, string[]>> = {
  窨井: {
    窨井外部: [
      '废弃',
      '井盖损坏',
      '井盖跳动、异响',
      '插销损坏缺失',
      '井盖缺失',
      '井盖打不开',
      '井盖被压、被埋',
      '标识错误',
      '周边施工',
      '凸起、沉陷',
      '污水冒溢',
    ],
    窨井内部: [
      '淤积',
      '错混接',
      '偷排',
      '浮渣和沉积物',
      '水位高',
      '挂牌缺失、损坏',
      '一井多牌',
      '挂网缺失、损坏',
      '异物入侵',
      '树根',
    ],
  },
  雨水口: {
    雨水口外部: [
      '废弃',
      '雨水篦丢失、破损',
      '雨水口框破损',
      '孔眼堵塞',
      '凸出、凹陷',
      '雨水口框跳动',
      '周边施工',
      '水溢出',
    ],
    雨水口内部: ['铰、链损坏', '裂缝、渗漏', '抹面剥落', '积泥或杂物', '积水', '偷排', '网篮破损'],
  },
  管线: ofLines,
  沟渠: ofLines,
  [otherType]: ofLines,
}

export interface ChecklistType {
  label: string
  /** What is stored: the label, or for "其他" the name that the user types. */
  value: string
  groups: { label: string; problems: string[]; ticked: string[] }[]
}

const typeOf = ({ facitityType }: FacilityProblem) => (Object.hasOwn(problems, facitityType) ? facitityType : otherType)

/** The whole checklist, with the stored problems ticked. */
export const checklistOf = (stored: FacilityProblem[] = []): ChecklistType[] =>
  Object.entries(problems).map(([label, groups]) => {
    const own = stored.filter((problem) => typeOf(problem) === label)
    return {
      label,
      value: label === otherType ? (own.at(-1)?.facitityType ?? '') : label,
      groups: Object.entries(groups).map(([group, details]) => ({
        label: group,
        problems: details,
        ticked: details.filter((one) =>
          own.some(({ problemType, detail }) => (problemType ?? '') === group && detail === one),
        ),
      })),
    }
  })

export const tickedProblems = (checklist: ChecklistType[]): FacilityProblem[] =>
  checklist.flatMap(({ value, groups }) =>
    groups.flatMap(({ label, problems: details, ticked }) =>
      details
        .filter((detail) => ticked.includes(detail))
        .map((detail) => ({ facitityType: value.trim(), problemType: label, detail })),
    ),
  )

export const isTypeUnnamed = (checklist: ChecklistType[]) => tickedProblems(checklist).some((one) => !one.facitityType)
