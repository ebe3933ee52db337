/*
 * Turns the raw fields of a declaration form into checked particulars. readForm picks a reader by
 * info type, and each reader collects the required texts, looks up ids and codes, and puts the
 * names found beside them. A blank field or an unknown id ends in a refusal, so callers get either
 * complete particulars or none. The first of the people is the one who answers for the place.
 */
import { objectKinds, projectStates } from '../../../src/areas/safeProduction/objectKinds'
import type { DeclareChildType, InfoType } from '../../../src/net/safeProdService'
import { Refusal, type Call } from '../../handler'
import { branches, companyName, userById } from '../safeProduction/companies'
import type { Particulars } from './record'

type Form = Call['params']

export const pumpTypes = ['雨水', '污水', '雨水和污水']

/**
 * Company 203 would get areas 2030, 2031 and 2032, which readArea finds again by number.
 */
export const areas = branches.flatMap(({ id: companyId, name }) =>
  ['一', '二', '三'].map((number, at) => ({
    id: companyId * 10 + at,
    companyId,
    areaName: `${name.slice(0, 2)}第${number}片区`,
  })),
)

/**
 * Refuses just undefined and the empty text, so a zero passes.
 */
export function known<T>(value: T | undefined | '', what: string): T {
  if (value === undefined || value === '') throw new Refusal(`${what}无效`)
  return value
}

/** The named fields, none of which may be blank. */
export function texts<K extends string>(form: Form, ...names: K[]) {
  // A missing field counts as blank, and the values come back trimmed.
  const entries = names.map((name) => [name, known(String(form[name] ?? '').trim(), `参数${name}`)])
  return Object.fromEntries(entries) as Record<K, string>
}

const person = (id: string) => known(userById(id), '所选人员')
const namesOf = (ids: string[]) => ids.map((id) => person(id).name).join()
const companyOf = (id: string) => ({ companyId: Number(id), companyName: known(companyName(id), '所属公司') })

function kindOf({ declareChildType }: Form, infoType: InfoType): DeclareChildType {
  // The kind must belong to the info type asked for, so a project form cannot carry a team's kind.
  const found = objectKinds.find((one) => one.kind === Number(declareChildType) && one.infoType === infoType)
  return known(found, '申报类型').kind
}

function readProject(form: Form): Particulars {
  // Gives six names, from constructUnitName to superviseUnitHeadContact, all of them required
  // below.
  const units = ['construct', 'supervise'].flatMap((unit) =>
    ['Name', 'Head', 'HeadContact'].map((part) => `${unit}Unit${part}`),
  )
  const typed = texts(form, 'projectName', 'projectAddress', 'projectStartTime', 'projectEndTime', 'currentStatus')
  // Compares the dates as text, which is right for year-first, zero-padded dates. Equal dates are
  // allowed.
  if (typed.projectEndTime < typed.projectStartTime) throw new Refusal('结束时间不能早于开始时间')
  const kind = kindOf(form, 1)
  const company = companyOf(form.ownerUnitId)
  const head = person(form.ownerUnitHead)
  const fields = {
    ...typed,
    ...texts(form, 'ownerUnitHeadContact', ...units),
    projectType: objectKinds[kind - 1]!.name,
    currentStatusName: known(projectStates[Number(typed.currentStatus)], '当前状态'),
    ownerUnitId: company.companyId,
    ownerUnitName: company.companyName,
    ownerUnitHead: head.id,
    ownerUnitHeadName: head.name,
  }
  const { projectName: name, projectAddress: address } = typed
  return { kind, companyId: company.companyId, name, address, people: [head.id], fields }
}

function readPump(form: Form): Particulars {
  const typed = texts(form, 'pumpName', 'pumpAddress', 'pumpType', 'pumpHeadPerson', 'pumpHeadPersonTel', 'dutyPerson')
  const onDuty = typed.dutyPerson.split(',')
  const checkTimes = Number(texts(form, 'checkTimes').checkTimes)
  // Text that is no number becomes NaN and fails the integer test, as fractions do.
  if (!Number.isInteger(checkTimes) || checkTimes > 24) throw new Refusal('值班班次无效')
  const fields = {
    ...typed,
    ...companyOf(form.companyId),
    checkTimes,
    pumpTypeName: known(pumpTypes[Number(typed.pumpType)], '泵站类型'),
    pumpHeadPersonName: person(typed.pumpHeadPerson).name,
    dutyPersonName: namesOf(onDuty),
  }
  const { companyId, pumpName: name, pumpAddress: address } = fields
  return { kind: 5, companyId, name, address, people: [typed.pumpHeadPerson, ...onDuty], fields }
}

/** A list of records that came as JSON text. */
export function listIn(text: string, what: string): Form[] {
  try {
    // The map stands inside the try, so valid JSON that is not a list is refused as well.
    return (JSON.parse(text) as Form[]).map((entry) => ({ ...entry }))
  } catch {
    throw new Refusal(`${what}的格式不正确`)
  }
}

function readGate(form: Form): Particulars {
  const typed = texts(form, 'gateStationName', 'gateStationAddr', 'companyHead')
  const gateStationType = Number(form.gateStationType)
  // At an own station the people on duty are accounts and are looked up. Those of an outside unit
  // are typed names: they are stored as custom persons and stay out of people, so only the
  // company's head is left there.
  const isOwn = gateStationType === 1
  const onDuty = listIn(form.dutyPersonList, '值班人员').map((entry) => texts(entry, 'dutyPerson', 'dutyPersonContact'))
  if (!onDuty.length) throw new Refusal('值班人员不能为空')
  const persons = onDuty.map(({ dutyPerson }) => dutyPerson)
  const fields = {
    ...typed,
    ...companyOf(form.companyId),
    gateStationType,
    gateStationTypeName: known(['自营', '外委'][gateStationType - 1], '闸站类型'),
    gateStationOutUnit: isOwn ? (form.gateStationOutUnit ?? '') : texts(form, 'gateStationOutUnit').gateStationOutUnit,
    companyHeadName: person(typed.companyHead).name,
    dutyPersonList: isOwn
      ? onDuty
      : onDuty.map(({ dutyPerson, dutyPersonContact }) => ({ dutyPersonCustom: dutyPerson, dutyPersonContact })),
    dutyPersonName: isOwn ? namesOf(persons) : persons.join(),
  }
  const { companyId, gateStationName: name, gateStationAddr: address } = fields
  return { kind: 6, companyId, name, address, people: [typed.companyHead, ...(isOwn ? persons : [])], fields }
}

function readArea(form: Form) {
  // The area is optional, but once chosen it needs a person and a contact. An update replaces all
  // fields, so a form without an area removes the earlier one.
  if (!form.areaId) return {}
  const area = known(
    areas.find(({ id }) => id === Number(form.areaId)),
    '所属片区',
  )
  const typed = texts(form, 'areaPerson', 'areaContact')
  return { ...typed, areaId: area.id, areaName: area.areaName, areaPersonName: person(typed.areaPerson).name }
}

function readTeam(form: Form): Particulars {
  const typed = texts(form, 'workTeamName', 'workPlace', 'teamLeaderId', 'teamLeaderContact')
  const teamMember = texts(form, 'pipeMaintUser').pipeMaintUser.split(',')
  const fields = {
    ...typed,
    ...companyOf(form.companyId),
    ...readArea(form),
    teamLeaderName: person(typed.teamLeaderId).name,
    teamMember,
    teamMemberName: namesOf(teamMember),
  }
  const { companyId, workTeamName: name, workPlace: address } = fields
  // Info type 4 takes its kind from the form, whereas pumps and gates have a fixed one.
  return { kind: kindOf(form, 4), companyId, name, address, people: [typed.teamLeaderId, ...teamMember], fields }
}

const readers = { 1: readProject, 2: readPump, 3: readGate, 4: readTeam }

export function readForm(infoType: InfoType, form: Form): Particulars {
  const particulars = readers[infoType](form)
  // A head may also be on duty. The set keeps first places, so 5, 7, 5 becomes 5, 7 and the head
  // stays in front.
  return { ...particulars, people: [...new Set(particulars.people)] }
}
