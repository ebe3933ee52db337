/*
 * Fills the declarations with a first stock when it is loaded. Each story becomes a form, goes
 * through the reader for its kind, is filed by its company's user and is then passed, returned or
 * left pending. The objects that are declared already come first, then invented works and pump
 * stations, and the open cases last. Addresses, dates and statuses derive from how many
 * declarations there are so far, so a story that is added or moved changes those after it.
 */
import { infoTypeOf } from '../../../src/areas/safeProduction/objectKinds'
import type { DeclareChildType } from '../../../src/net/safeProdService'
import { streets } from '../../city/addresses'
import { day, dayText, now } from '../../clock'
import { remember } from '../../state'
import { branches, userById } from '../safeProduction/companies'
import { declaredObjects } from '../safeProduction/declaredObjects'
// The hazards' seeds count on the objects as they are at first.
import '../safeProduction/hazards/seeds'
import { auditorOf } from './accounts'
import { file, pass, reject } from './flow'
import { readForm } from './forms'
import { declarations, type Declaration } from './record'

/**
 * By company id, the user who files its declarations, and who is the head where a story names
 * nobody. A company that is seeded needs an entry, as the author is looked up without a check.
 */
const heads: Record<number, string> = { 100: '1', 200: '2001', 300: '1510', 400: '1512', 500: '2004', 600: '2005' }
const builders = ['安渠市政工程有限公司', '城建第三工程公司', '汇通管道工程公司']

interface Story {
  name: string
  kind: DeclareChildType
  companyId?: number
  /** The head first. */
  people?: string[]
  state?: Declaration['state']
  daysAgo?: number
  /** Of a project; by default they take turns. */
  currentStatus?: number
  id?: number
}

/** One record with the fields of all four forms. */
function formOf({ name, kind, companyId = 200, people = [heads[companyId]!], currentStatus }: Story) {
  // The count picks what varies, so it is read before the new one is filed. At 9 the house number
  // is 18 + 9 * 6 = 72, and a story without a status gets entry 9 % 7 = 2 of the list below.
  const number = declarations.value.length
  const address = `${streets[number % streets.length]!.name}${18 + (number % 40) * 6}号`
  const [head, ...others] = people.map((id) => userById(id)!)
  const crew = others.length ? others : [head!]
  const isOutsourced = companyId !== 200
  const onDuty = crew.map(({ id, phone }) => ({ dutyPerson: isOutsourced ? '罗建军' : id, dutyPersonContact: phone }))
  const each = (value: unknown, ...fields: string[]) => Object.fromEntries(fields.map((field) => [field, value]))
  return {
    ...each(name, 'projectName', 'pumpName', 'gateStationName', 'workTeamName'),
    ...each(address, 'projectAddress', 'pumpAddress', 'gateStationAddr', 'workPlace'),
    ...each(companyId, 'ownerUnitId', 'companyId'),
    ...each(head!.id, 'ownerUnitHead', 'pumpHeadPerson', 'companyHead', 'teamLeaderId', 'areaPerson'),
    ...each(head!.phone, 'ownerUnitHeadContact', 'pumpHeadPersonTel', 'teamLeaderContact', 'areaContact'),
    ...each(crew.map(({ id }) => id).join(), 'dutyPerson', 'pipeMaintUser'),
    declareChildType: kind,
    currentStatus: currentStatus ?? [2, 0, 2, 1, 2, 3, 2][number % 7],
    projectStartTime: dayText(now() - 60 * day),
    projectEndTime: dayText(now() + (30 + number) * day),
    constructUnitName: builders[number % builders.length],
    constructUnitHead: '周强',
    constructUnitHeadContact: '13800000003',
    superviseUnitName: '正衡工程监理公司',
    superviseUnitHead: '吴刚',
    superviseUnitHeadContact: '13800000007',
    pumpType: number % 3,
    checkTimes: 3,
    gateStationType: isOutsourced ? 2 : 1,
    gateStationOutUnit: isOutsourced ? '清源水务运营公司' : '',
    dutyPersonList: JSON.stringify(onDuty),
    areaId: kind === 7 ? companyId * 10 : '',
  }
}

/** Adds a declaration that has come as far as its story says. */
export function seedDeclaration(story: Story): Declaration {
  // Without a date it was filed 70 to 159 days ago: with 13 before it, 70 + 91 % 90 = 71.
  const { kind, state = 'passed', daysAgo = 70 + ((declarations.value.length * 7) % 90), id } = story
  const particulars = readForm(infoTypeOf(kind), formOf(story))
  const time = now() - daysAgo * day
  const author = userById(heads[particulars.companyId]!)!
  // Of an open case just the last step is not silent: the filing if it is pending, the audit if it
  // was returned. The audit follows an eighth of a day after the filing.
  const declaration = file(particulars, { user: author, time, silent: state !== 'pending' }, id)
  const audit = { user: auditorOf(particulars.companyId), time: time + day / 8, silent: state === 'passed' }
  if (state === 'passed') pass(declaration, '', audit)
  if (state === 'returned') reject(declaration, '负责人电话有误，请核实后重新提交。', audit)
  return declaration
}

/** Who works at the objects of the central branch beside their head. */
const crews: Record<string, string[]> = { 东濠涌泵站: ['2001', '2'], 沙基涌水闸: ['2001'], 中区巡查一班: ['2', '1501'] }
const works = ['污水管修复工程', '泵站前池清淤工程', '排涝设备改造工程', '检查井整治工程']

const open: Story[] = [
  { name: '海珠路排水管改造工程', kind: 1, state: 'returned', currentStatus: 0 },
  { name: '石井河泵站', kind: 5, state: 'returned' },
  { name: '驷马涌水闸', kind: 6, state: 'returned' },
  { name: '中区清疏三班', kind: 8, state: 'returned' },
  { name: '环市路截污管修复工程', kind: 1, state: 'pending', currentStatus: 0 },
  { name: '景泰涌泵站', kind: 5, state: 'pending' },
  { name: '澳口涌水闸', kind: 6, state: 'pending' },
  { name: '中区巡查二班', kind: 7, state: 'pending' },
]

remember(() => {
  // The loop runs over a copy, so nothing that seeding does to the list can lengthen it.
  for (const { id, name, kind, companyId, headId } of [...declaredObjects.value]) {
    const people = [headId, ...(crews[name] ?? [])]
    seedDeclaration({ id: Number(id), name, kind, companyId, people, currentStatus: 1 })
  }
  seedDeclaration({ name: '解放路管网修复工程', kind: 1, currentStatus: 1 })
  seedDeclaration({ name: '总调度中心机房改造工程', kind: 3, companyId: 100, currentStatus: 1 })
  // Work and kind move together while the branch changes by fives: 5 gives the second work, kind 2
  // and the first branch.
  for (let at = 0; at < 28; at++) {
    const name = `${streets[at % streets.length]!.name}${works[at % 4]}（${at + 1}标段）`
    seedDeclaration({ name, kind: ((at % 4) + 1) as DeclareChildType, companyId: branches[at % 5]!.id })
  }
  // The first branch is left out. The number rises after each round of four, so the last station,
  // at 12, is number 4 of the second branch.
  for (let at = 0; at < 13; at++) {
    const { id: companyId, name } = branches[1 + (at % 4)]!
    seedDeclaration({ name: `${name.slice(0, 2)}${Math.floor(at / 4) + 1}号泵站`, kind: 5, companyId })
  }
  // From 3 days ago for the first to 1.25 for the last, so they are newer than all the seeds
  // above.
  open.forEach((story, at) => seedDeclaration({ ...story, daysAgo: 3 - at / 4 }))
})
