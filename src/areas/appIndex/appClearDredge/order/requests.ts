/*
 * Checks an order's form before each step and builds the request for it. The fault functions
 * return the message to show, or undefined when the step may go on. `draftOf`, `assignmentOf` and
 * `progressOf` serve creation, assignment and work on the order; the first two share `planOf`.
 * `pictureOf` puts everything together under the record's field names, so that two states of an
 * order can be compared by `hasSamePlan` or merged by `pictureRules`.
 */
import { numberOf } from '@/components/figures'
import { firstFault, isBlank, type Check } from '@/components/form/formRows'
import { isSame, type FieldRules } from '@/net/ownChanges'
import type { Assignment, OrderDraft, Progress } from '../clearDredgeService'
import type { Person } from '../records'
import { isTypeUnnamed, tickedProblems } from './checklist'
import { quantitiesOf, type Basic, type ClearDredgeOrderInfo, type Feedback } from './orderInfo'

/* What each step of an order checks, and what it sends. */

export const typeUnnamed = '[设施类型-其他]类型不能为空'

/**
 * The order of the checks follows the form, and `firstFault` names one message at a time. Chosen
 * lists are tested by length, typed texts by `isBlank`.
 */
const draftChecks: Check<Basic>[] = [
  [({ partionWkt }) => !partionWkt, '切片wkt不能为空'],
  [({ dsize }) => !dsize.length, '管径不能为空'],
  [({ sort }) => !sort.length, '管道属性不能为空'],
  [({ roadName }) => isBlank(roadName), '路段名称不能为空'],
  [({ roadStartName }) => isBlank(roadStartName), '道路起点不能为空'],
  [({ roadEndName }) => isBlank(roadEndName), '道路终点不能为空'],
  [({ siltationDegree }) => !siltationDegree, '淤积程度不能为空'],
]
/**
 * The checklist is looked at once the basic fields pass. `typeUnnamed` is returned as the very
 * same constant, because the caller compares against it to lead the user to that field.
 */
export const draftFault = ({ basic, facilitfiesDetailsStructure }: ClearDredgeOrderInfo) =>
  firstFault(draftChecks, basic) ?? (isTypeUnnamed(facilitfiesDetailsStructure) ? typeUnnamed : undefined)

/**
 * Both dates may stay empty; they are compared when both are there, and an end on the day of the
 * start passes.
 */
const assignmentChecks: Check<Basic>[] = [
  [({ desiltWay }) => !desiltWay, '工单类型不能为空'],
  [({ team }) => !team, '清疏队伍不能为空'],
  [({ teamLeaderId }) => isBlank(teamLeaderId), '负责班长不能为空'],
  [({ dredgingWay }) => !dredgingWay.length, '清疏方式不能为空'],
  [
    ({ planStartTime: start, planEndTime: end }) => Boolean(start && end && end < start),
    '预计完成时间不能早于开始时间',
  ],
]
export const assignmentFault = ({ basic }: ClearDredgeOrderInfo) => firstFault(assignmentChecks, basic)

/** An acceptance is checked by the dredged quantities too: its own may stay empty. */
export function progressFault({ formData }: ClearDredgeOrderInfo) {
  // Finds the first row without a readable dredged figure. The test is against undefined, so a 0
  // counts as filled in.
  const empty = formData.find(({ actual }) => numberOf(actual) === undefined)
  return empty && `${empty.label}不能为空`
}

/** An order that was sent back has its ends in its name already. */
function withEnds({ roadName = '', roadStartName, roadEndName }: Basic) {
  // '滨江东路' from 桥头 to 泵站 becomes '滨江东路(桥头~泵站)'. Passed through again it already ends that way and
  // stays as it is, so a second submit does not double the ends.
  const ends = `(${roadStartName}~${roadEndName})`
  return roadName.endsWith(ends) ? roadName : roadName + ends
}

/** The server keeps the old remark when it is sent an empty one. */
const remarkOf = ({ remark }: Feedback) => remark || ' '
/**
 * Undefined as long as the photos have not been loaded, '' when there are none. Files without an
 * id are skipped, so photos have to be stored before this runs: ids 'a', none and 'b' give 'a,b'.
 */
const photoIdsOf = ({ imgs }: Feedback) => imgs?.flatMap(({ id }) => id ?? []).join()

/**
 * The part of the request that creation and assignment have in common. The arrays go back to
 * comma-joined text, and a missing remark or date is sent as ''.
 */
const planOf = ({ basic, facilitfiesDetailsStructure }: ClearDredgeOrderInfo) => ({
  dsize: basic.dsize.join(),
  sort: basic.sort.join(),
  dredgingWay: basic.dredgingWay.join(),
  remark: basic.remark ?? '',
  planStartTime: basic.planStartTime ?? '',
  planEndTime: basic.planEndTime ?? '',
  desiltWay: basic.desiltWay,
  maintainType: basic.maintainType,
  districtName: basic.districtName,
  siltationDegree: basic.siltationDegree,
  isQsCarInto: basic.isQsCarInto,
  otherProblem: basic.otherProblem,
  qsProblemRltList: tickedProblems(facilitfiesDetailsStructure),
})

/**
 * Saving sends status '-11' and the road name as typed; submitting sends '-1' and adds the ends to
 * the name. Of the planned quantities only length, wells and inlets go along, the first three
 * rows.
 */
export function draftOf(info: ClearDredgeOrderInfo, submits: boolean): OrderDraft {
  const { id, mountPlanId, planCode, department, region, roadStartName, roadEndName, lines, points } = info.basic
  return {
    ...{ id, mountPlanId, planCode, department, region, roadStartName, roadEndName, lines, points },
    ...planOf(info),
    ...quantitiesOf(info.formData.slice(0, 3), 'plan'),
    roadName: submits ? withEnds(info.basic) : info.basic.roadName,
    befortRemark: remarkOf(info.beforeFeekback),
    beforeDesilt: photoIdsOf(info.beforeFeekback),
    qsPartionWkt: info.basic.partionWkt ?? '',
    roadObjectId: '',
    addType: 1,
    status: submits ? '-1' : '-11',
  }
}

/**
 * The leader comes as the chosen entry of the list and not from the form, so id and name belong
 * together; he is named as the handler too. Rows 1 to 3 are sent: wells, inlets and the number of
 * people, but not the length. The order must have an id.
 */
export const assignmentOf = (info: ClearDredgeOrderInfo, { id, name }: Person): Assignment => ({
  ...planOf(info),
  ...quantitiesOf(info.formData.slice(1, 4), 'plan'),
  problemId: info.basic.id!,
  team: info.basic.team,
  teamLeaderId: id,
  teamLeader: name,
  handId: id,
  handlePerson: name,
})

/**
 * Both columns are sent at each stage, so while dredging the accepted figures go back as the order
 * had them, '' where there were none. The order must have an id.
 */
export const progressOf = ({ basic, formData, beforeFeekback, afterFeekback }: ClearDredgeOrderInfo): Progress => ({
  id: basic.id!,
  ...quantitiesOf(formData, 'actual'),
  ...quantitiesOf(formData, 'audit'),
  befortRemark: remarkOf(beforeFeekback),
  afterRemark: remarkOf(afterFeekback),
  beforeDesilt: photoIdsOf(beforeFeekback),
  afterDesilt: photoIdsOf(afterFeekback),
})

/** All that is seen and filled in of an order, under the names that the server knows. */
export function pictureOf(info: ClearDredgeOrderInfo) {
  // The names have to stay those of the record, since `withPicture` spreads a picture over a
  // stored order.
  const { statue, auditResultRemark, team, teamLeaderId, teamLeader, mountPlanId, planCode } = info.basic
  const { department, region, partionWkt, lines, points, roadName, roadStartName, roadEndName } = info.basic
  return {
    ...{ statue, auditResultRemark, team, teamLeaderId, teamLeader, mountPlanId, planCode },
    ...{ department, region, partionWkt, lines, points, roadName, roadStartName, roadEndName },
    ...planOf(info),
    ...quantitiesOf(info.formData, 'plan'),
    ...progressOf(info),
  }
}
export type Picture = ReturnType<typeof pictureOf>

/** What the server has found out about the range. */
const rangePlan = [
  ...(['partionWkt', 'mountPlanId', 'planCode', 'districtName', 'department', 'region'] as const),
  ...(['planclLength', 'planclWellNum', 'planclCombNum'] as const),
]
/**
 * Leaves out `lines` and `points`, which `pictureRules` moves together with these fields.
 */
export const hasSamePlan = (one: Picture, other: Picture) =>
  rangePlan.every((field) => isSame(one[field], other[field]))

/** The range and its plan come from one colleague. */
export const pictureRules: FieldRules<Picture> = {
  lists: ['beforeDesilt', 'afterDesilt'],
  together: [
    [...rangePlan, 'lines', 'points'],
    ['team', 'teamLeaderId', 'teamLeader'],
  ],
}
