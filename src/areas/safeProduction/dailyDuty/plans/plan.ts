import { isBlank, type Check } from '@/components/form/formRows'
import { sameCode, toOptions, type Option } from '@/components/form/options'
import type { NextDayPlanInfo, PlanChoice, PlanDict, PlanForm, PlanProject } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'

export type PlanList = keyof PlanDict
export type PlanOptions = Record<PlanList, Option<Id>[]>

const planLists: PlanList[] = ['nextDayMajorJobContent', 'riskPoint', 'hazardousFactors', 'riskControlMeasures']
const eachList = <T>(make: (list: PlanList) => T) =>
  Object.fromEntries(planLists.map((list) => [list, make(list)])) as Record<PlanList, T>

/** The code of 其他, the last option of each list. It goes out with an empty id. */
export const other = 'other'

export const optionsOf = (dictionary: Partial<PlanDict>): PlanOptions =>
  eachList((list) => [...toOptions(dictionary[list], 'id', 'dictName'), { code: other, label: '其他' }])

/** What a plan says about the work. */
export interface Work {
  chosen: Record<PlanList, Id[]>
  /** For 其他; absent until something is typed. */
  typed: Partial<Record<PlanList, string>>
  ownUnitWorkerNum: string
  outerUnitWorkNum: string
  remark: string
}

export const newWork = (): Work => ({
  chosen: eachList((list) => (list === 'riskControlMeasures' ? [other] : [])),
  typed: {},
  ownUnitWorkerNum: '',
  outerUnitWorkNum: '',
  remark: '',
})

export const workOf = (plan: NextDayPlanInfo): Work => ({
  chosen: eachList((list) => (plan[list] ?? []).map(({ id }) => id || other)),
  typed: eachList((list) => plan[list]?.filter(({ id }) => !id).at(-1)?.customOptionText),
  ownUnitWorkerNum: String(plan.ownUnitWorkerNum ?? ''),
  outerUnitWorkNum: String(plan.outerUnitWorkNum ?? ''),
  remark: plan.remark ?? '',
})

/** In the order of the dictionary. */
export const chosenIn = (list: PlanList, { chosen }: Work, options: PlanOptions) =>
  options[list].filter(({ code }) => chosen[list].some((one) => sameCode(one, code)))

/** On a day without work there are no workers and no risks to tell of. */
export const isStopped = (work: Work, options: PlanOptions) =>
  chosenIn('nextDayMajorJobContent', work, options).some(({ label }) => label === '停工')

/** Hazards and measures follow their risk point, also where another chosen one needs them. */
export function followRiskPoint(work: Work, options: PlanOptions, riskPoint: Id, relatedIds: Id[]) {
  const isOn = work.chosen.riskPoint.includes(riskPoint)
  for (const list of ['hazardousFactors', 'riskControlMeasures'] as const) {
    const related = options[list].map(({ code }) => code).filter((code) => relatedIds.some((id) => sameCode(id, code)))
    work.chosen[list] = [...work.chosen[list].filter((code) => !related.includes(code)), ...(isOn ? related : [])]
  }
}

/** A project that is not declared, as the user describes it. */
export const newOwnProject = () => ({
  declareChildType: '' as Id,
  projectName: '',
  projectAddress: '',
  contactPerson: '',
  contactPhone: '',
})
export type OwnProject = ReturnType<typeof newOwnProject>

export const ownProjectChecks: Check<OwnProject>[] = [
  [(project) => isBlank(project.declareChildType), '请选择项目类型'],
  [(project) => isBlank(project.projectName), '请填写项目名称'],
  [(project) => isBlank(project.projectAddress), '请填写项目地址'],
  [(project) => isBlank(project.contactPerson), '请填写联系人'],
  [(project) => isBlank(project.contactPhone), '请填写联系电话'],
]

const hasNone = (list: PlanList) => (work: Work) => !work.chosen[list].length
/** Beside another option, 其他 may stay empty. */
const hasOnlyEmptyOther = (list: PlanList) => (work: Work) =>
  work.chosen[list].join() === other && isBlank(work.typed[list])

const jobChecks: Check<Work>[] = [
  [hasNone('nextDayMajorJobContent'), '请选择次日主要作业内容'],
  [hasOnlyEmptyOther('nextDayMajorJobContent'), '请填写次日主要作业的其他选项的内容'],
]
const riskChecks: Check<Work>[] = [
  [(work) => isBlank(work.ownUnitWorkerNum), '请填写本单位作业人数'],
  [(work) => isBlank(work.outerUnitWorkNum), '请填写外委单位作业人数'],
  [hasNone('riskPoint'), '请选择风险点'],
  [hasOnlyEmptyOther('riskPoint'), '请填写风险点的其他选项的内容'],
  [hasNone('hazardousFactors'), '请选择危害因素'],
  [hasOnlyEmptyOther('hazardousFactors'), '请填写危害因素的其他选项的内容'],
  [hasOnlyEmptyOther('riskControlMeasures'), '请填写风险防控措施'],
]
export const workChecks = (stopped: boolean) => (stopped ? jobChecks : [...jobChecks, ...riskChecks])

export function formOf(work: Work, options: PlanOptions): PlanForm {
  const lists = eachList((list) =>
    JSON.stringify(
      chosenIn(list, work, options).map(({ code, label }) =>
        code === other ? { id: '', customOptionText: work.typed[list] } : { id: String(code), customOptionText: label },
      ),
    ),
  )
  const { ownUnitWorkerNum, outerUnitWorkNum, remark } = work
  if (!isStopped(work, options)) return { ...lists, ownUnitWorkerNum, outerUnitWorkNum, ...(remark && { remark }) }
  const { nextDayMajorJobContent } = lists
  return { ...eachList(() => '[]'), nextDayMajorJobContent, ownUnitWorkerNum: '', outerUnitWorkNum: '' }
}

/** Unlike that of a check-in, a `checkId` of 0 means none. */
export const isPlanned = ({ checkId }: PlanProject) => Boolean(checkId) && checkId !== '0'

const importantJobContentIds = [563, 564, 566, 629, 630, 637, 638]

export const isImportant = (jobs: PlanChoice[]) => jobs.some(({ id }) => importantJobContentIds.includes(Number(id)))

/** Names from the dictionary and typed texts, as they were filed. An id that it lacks adds nothing. */
export const jobTexts = (jobs: PlanChoice[], options: Option[]) =>
  jobs
    .map(({ id, customOptionText }) => (id ? options.find(({ code }) => sameCode(code, id))?.label : customOptionText))
    .filter(Boolean)
