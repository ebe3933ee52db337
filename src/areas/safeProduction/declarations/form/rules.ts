/*
 * Holds the form's knowledge of the four classes of object: what a draft must contain, which
 * record it becomes, and how an edit is described. The tables are keyed by class number 1 to 4, so
 * a change to one class often touches several of them. A draft goes through `records` to become
 * what is sent, and `updateContent` then compares that record, not the draft, with the stored
 * declaration. Field names in `changeNames` are therefore those of the sent record.
 */
import { isBlank, type Check } from '@/components/form/formRows'
import type { Option } from '@/components/form/options'
import { isSame } from '@/net/ownChanges'
import type { DeclarationInfo, InfoType } from '@/net/safeProdService'
import { idsIn, noArea, offered, storedDutyPersons, type Draft } from './draft'

/**
 * A check pairs a test with its message, and the test is true when the draft fails. Later checks
 * in a list can lean on earlier ones: the two project dates are compared by their first ten
 * characters as text, which puts 2024-05-02 before 2024-05-10 and lets the same day pass.
 */
const needs = (field: keyof Draft, message: string): Check<Draft> => [(draft) => isBlank(draft[field]), message]

/** By class of object, in the order in which they are made. */
export const checks: Record<InfoType, Check<Draft>[]> = {
  1: [
    needs('projectName', '请填写工程名称'),
    needs('projectAddress', '请填写项目地址'),
    needs('ownerUnitHead', '请选择业主单位负责人'),
    needs('ownerUnitHeadContact', '请填写业主方负责人联系方式'),
    needs('constructUnitName', '请填写施工单位名称'),
    needs('constructUnitHead', '请填写施工单位负责人'),
    needs('constructUnitHeadContact', '请填写施工单位负责人联系方式'),
    needs('superviseUnitName', '请填写监理单位名称'),
    needs('superviseUnitHead', '请填写监理单位负责人'),
    needs('superviseUnitHeadContact', '请填写监理单位负责人联系方式'),
    needs('currentStatus', '请选择当前状态'),
    needs('projectStartTime', '请选择工期计划开始时间'),
    needs('projectEndTime', '请选择工期计划结束时间'),
    [(draft) => draft.projectEndTime.slice(0, 10) < draft.projectStartTime.slice(0, 10), '结束时间不能早于开始时间'],
  ],
  2: [
    needs('pumpName', '请填写泵站名称'),
    needs('checkTimes', '请填写值班班次'),
    [({ checkTimes }) => checkTimes.includes('.'), '值班班次为整数'],
    [({ checkTimes }) => Number(checkTimes) > 24, '值班班次不能大于24'],
    needs('pumpAddress', '请填写泵站地址'),
    needs('pumpType', '请选择泵站类型'),
    needs('pumpHeadPerson', '请选择泵站站长'),
    needs('pumpHeadPersonTel', '请填写泵站站长联系方式'),
    [({ dutyPerson }) => !dutyPerson.length, '请选择值班人员'],
  ],
  3: [
    needs('gateStationName', '请填写闸站名称'),
    needs('gateStationAddr', '请填写闸站地址'),
    needs('ownerUnitHead', '请选择分公司负责人'),
    [(draft) => draft.gateStationType === 2 && isBlank(draft.gateStationOutUnit), '请填写闸站外委运营单位'],
    [({ dutyPersonList }) => !dutyPersonList.length, '请选择值班人员'],
  ],
  4: [
    needs('workTeamName', '请填写作业班组名'),
    needs('workPlace', '请填写作业地点'),
    needs('areaId', '请选择所属片区'),
    [(draft) => draft.areaId !== noArea && isBlank(draft.areaPerson), '请选择片长'],
    [(draft) => draft.areaId !== noArea && isBlank(draft.areaContact), '请填写片长联系方式'],
    needs('teamLeaderId', '请选择班组长'),
    needs('teamLeaderContact', '请填写班组长联系方式'),
    [({ pipeMaintUser }) => !pipeMaintUser.length, '请选择值班人员'],
  ],
}

/**
 * Copies just the named fields, so nothing else in a draft slips into a request. A field that the
 * record lacks still becomes a key, with the value undefined.
 */
const pick = <R, K extends keyof R>(record: R, ...fields: K[]) =>
  Object.fromEntries(fields.map((field) => [field, record[field]])) as Pick<R, K>

/** What a project's form and the change of its state both send as it stands. */
export const projectFields = <R extends Pick<DeclarationInfo, (typeof projectFieldNames)[number]>>(record: R) =>
  pick(record, ...projectFieldNames)

/**
 * `as const` keeps the literal names, from which `projectFields` takes both its parameter type and
 * its result type. A name added here enters the form's record and the merge with a colleague's
 * changes alike.
 */
const projectFieldNames = [
  'projectName',
  'projectAddress',
  'ownerUnitHead',
  'ownerUnitHeadContact',
  'constructUnitName',
  'constructUnitHead',
  'constructUnitHeadContact',
  'superviseUnitName',
  'superviseUnitHead',
  'superviseUnitHeadContact',
  'currentStatus',
  'projectStartTime',
  'projectEndTime',
] as const

/** What each class sends. Several users go in the order of `users`. */
export const records = {
  // A project sends its company as `ownerUnitId`, while the other three classes send it as
  // `companyId`.
  1: (draft: Draft) => ({ ...projectFields(draft), ownerUnitId: draft.companyId }),
  // The duty persons go as one text of ids with commas: 3 and 7 become "3,7", and an empty choice
  // becomes an empty text.
  2: (draft: Draft, users: readonly Option[]) => ({
    ...pick(
      draft,
      'companyId',
      'pumpType',
      'pumpName',
      'pumpAddress',
      'pumpHeadPerson',
      'pumpHeadPersonTel',
      'checkTimes',
    ),
    dutyPerson: offered(users, draft.dutyPerson).join(),
  }),
  // The draft shares `ownerUnitHead` with projects, but here it is sent as `companyHead`. The duty
  // persons go as JSON text with two fields each, which `updateContent` parses again before it
  // compares them.
  3: (draft: Draft) => ({
    ...pick(draft, 'companyId', 'gateStationName', 'gateStationAddr', 'gateStationType', 'gateStationOutUnit'),
    companyHead: draft.ownerUnitHead,
    dutyPersonList: JSON.stringify(draft.dutyPersonList.map((one) => pick(one, 'dutyPerson', 'dutyPersonContact'))),
  }),
  // `noArea` exists for the picker, where it tells "none" from "not chosen yet". It is not sent:
  // the area goes as undefined instead.
  4: (draft: Draft, users: readonly Option[]) => ({
    ...pick(
      draft,
      'companyId',
      'workTeamName',
      'workPlace',
      'areaPerson',
      'areaContact',
      'teamLeaderId',
      'teamLeaderContact',
    ),
    areaId: draft.areaId === noArea ? undefined : draft.areaId,
    pipeMaintUser: offered(users, draft.pipeMaintUser).join(),
  }),
}

/** What a changed field is called in the notice that the server sends round. */
const changeNames: Record<InfoType, Record<string, string>> = {
  1: {
    projectName: '工程名称',
    projectAddress: '项目地址',
    ownerUnitHead: '业主单位负责人',
    ownerUnitHeadContact: '业主方负责人联系方式',
    constructUnitName: '施工单位名称',
    constructUnitHead: '施工单位负责人',
    constructUnitHeadContact: '施工单位负责人联系方式',
    superviseUnitName: '监理单位名称',
    superviseUnitHead: '监理单位负责人',
    superviseUnitHeadContact: '监理单位负责人联系方式',
    currentStatus: '当前状态',
    projectStartTime: '工期计划开始时间',
    projectEndTime: '工期计划结束时间',
  },
  2: {
    pumpName: '泵站名称',
    pumpAddress: '泵站地址',
    companyId: '所属分公司',
    pumpType: '泵站类型',
    pumpHeadPerson: '泵站站长',
    pumpHeadPersonTel: '站长联系方式',
    dutyPerson: '值班人员',
  },
  3: {
    gateStationName: '闸站名称',
    gateStationAddr: '闸站地址',
    companyId: '所属分公司',
    companyHead: '分公司负责人',
    gateStationOutUnit: '外委运营单位',
    dutyPersonList: '值班人员',
  },
  4: {
    workTeamName: '作业班组名',
    workPlace: '作业地点',
    companyId: '所属分公司',
    areaId: '所属片区',
    areaPerson: '片长',
    areaContact: '片长联系方式',
    teamLeaderId: '班组长',
    teamLeaderContact: '班组长联系方式',
    pipeMaintUser: '值班人员',
  },
}

/**
 * The names of the changed fields. That persons are stored in another shape than they are sent in is no change, nor that
 * the server gives a number for a text.
 */
export function updateContent(infoType: InfoType, sent: Record<string, unknown>, stored: DeclarationInfo) {
  // Brings a list of ids into one order, so that "7,3" and "3,7" count as equal. The sort is by
  // text, which puts 10 before 9; that does no harm, as both sides are sorted alike.
  const sorted = (ids: unknown) =>
    idsIn(ids as string)
      .sort()
      .join()
  // The three person fields are normalised whatever the class. Where a record has no
  // `dutyPersonList`, the '[]' keeps the parse from failing, and the field is not looked at unless
  // the class's table names it.
  const now: typeof sent = {
    ...sent,
    dutyPerson: sorted(sent.dutyPerson),
    pipeMaintUser: sorted(sent.pipeMaintUser),
    dutyPersonList: JSON.parse(String(sent.dutyPersonList ?? '[]')),
  }
  // Gives the stored declaration the field names of the sent record: the members of a team are
  // stored as `teamMember` but sent as `pipeMaintUser`.
  const before: typeof sent = {
    ...stored,
    dutyPerson: sorted(stored.dutyPerson),
    pipeMaintUser: sorted(stored.teamMember),
    dutyPersonList: storedDutyPersons(stored),
  }
  // The class's table decides which fields are compared, and its order is the order of the names.
  // A new pump name and type give "泵站名称,泵站类型". No difference gives undefined rather than an empty
  // text, and the saver relies on that to tell whether anything is still unsaved.
  const changed = Object.entries(changeNames[infoType]).filter(([field]) => !isSame(now[field], before[field]))
  return changed.map(([, name]) => name).join() || undefined
}

/** Only from these openers does an edit complete a returned declaration, and send it back to the audit. */
export const isCompleteType = (from?: string) =>
  from === 'projectDeclareHandle' || from === 'messagePushModal' ? 1 : 0
