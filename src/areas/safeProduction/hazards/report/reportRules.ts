/*
 * Holds the rules of the report form: which objects may be picked, which field is still missing,
 * and what is sent. `recordOf` asserts that the chosen fields are there, so `firstFault` has to
 * answer undefined before it is called.
 */
import type { DeclareChildType, DictOption, RiskInfo, safeProdService } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'
import { infoTypeOf } from '../../objectKinds'

export type ObjectTree = Awaited<ReturnType<typeof safeProdService.getSysDictInfo>>['infoList']

/** The objects of a kind: a flat list where the user sees one company, else the companies that have any. */
export function objectsOfKind(tree: ObjectTree, kind: DeclareChildType): (DictOption & { option?: DictOption[] })[] {
  // Companies without objects go first, before the kind is looked at, so the number of groups does
  // not change with the kind.
  const groups = tree
    .filter(({ option }) => option?.length)
    .map((group) => ({ ...group, option: group.option.filter((object) => Number(object.declareChildType) === kind) }))
  // A single company gives its objects even if none is of this kind, which is an empty list.
  // Companies emptied by the kind are dropped only from the grouped form.
  return groups.length === 1 ? groups[0]!.option : groups.filter(({ option }) => option.length)
}

/**
 * An optional field is undefined until the user has chosen.
 */
export interface ReportDraft {
  kind: DeclareChildType
  infoId?: Id
  photo?: unknown
  riskType?: Id
  riskGrade?: Id
  riskDescribe?: Id
  reformPerson?: Id
  reformTimeLimit?: Id
  remark: string
}

/**
 * The order decides which message comes first when several fields are missing.
 */
const checks: [keyof ReportDraft, string][] = [
  ['infoId', '请选择项目名'],
  ['photo', '请选择隐患图片'],
  ['riskType', '请选择隐患类型'],
  ['riskGrade', '请选择隐患分级'],
  ['riskDescribe', '请选择隐患描述'],
  ['reformPerson', '请选择整改责任人'],
  ['reformTimeLimit', '请选择整改期限'],
]

/**
 * Only undefined is a fault, so an id of 0 passes.
 */
export const firstFault = (draft: ReportDraft) => checks.find(([field]) => draft[field] === undefined)?.[1]

/** Of a draft without fault. */
export const recordOf = (draft: ReportDraft): RiskInfo => ({
  infoId: draft.infoId!,
  riskType: draft.riskType!,
  riskGrade: draft.riskGrade!,
  riskDescribe: draft.riskDescribe!,
  reformPerson: draft.reformPerson!,
  reformTimeLimit: draft.reformTimeLimit!,
  remark: draft.remark,
  reportType: draft.kind,
  infoType: infoTypeOf(draft.kind),
})
