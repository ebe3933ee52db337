import { inletProblems, lineProblems, wellProblems } from '../../facility/problemLists'
import type { FacilityProblem } from '../records'

export const otherType = '其他'

const ofLines = { '': lineProblems }

/** Problems by type of facility and group. */
const problems: Record<string, Record<string, string[]>> = {
  窨井: { 窨井外部: wellProblems.外部, 窨井内部: wellProblems.内部 },
  雨水口: { 雨水口外部: inletProblems.外部, 雨水口内部: inletProblems.内部 },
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

const otherOf = (checklist: ChecklistType[]) => checklist.find(({ label }) => label === otherType)!

/** Hands on the name of a type that has no problem yet: the server does not keep it. */
export function keepTypeName(from: ChecklistType[], to: ChecklistType[]) {
  const entered = otherOf(from)
  if (!tickedProblems([entered]).length) otherOf(to).value ||= entered.value
}

export const isTypeUnnamed = (checklist: ChecklistType[]) => tickedProblems(checklist).some((one) => !one.facitityType)
