/*
 * Keeps the dredging orders in memory and decides who may act on them at each status. At seeding,
 * each seed row becomes an order whose record is filled in as far as its status has got, so the
 * app finds work at many stages. Lookups go through one reader that first carries out moves that
 * have fallen due. Callers look an order up, check the turn against the status table, and then
 * change the status through the one function that also resets its clock.
 */
import type {
  ClearDredgeFacility,
  ClearDredgeLedgerLog,
  ClearDredgeOrder,
  QsAreaEditLog,
} from '../../../src/areas/appIndex/appClearDredge/records'
import type { Account } from '../../accounts'
import { day, dayText, now, timeText } from '../../clock'
import { Refusal } from '../../handler'
import { newId, remember } from '../../state'
import { seedPhotos } from '../common/seedPhotos'
import { contractor, crewLeader, inspector, zoneLeader } from './accounts'
import { extentOfRange, runBetween, sliceAround, totalLength, whereIs } from './facilities'

export interface Order {
  /** What the app is told. */
  record: ClearDredgeOrder & { id: string; reportType: string }
  lines: ClearDredgeFacility[]
  points: ClearDredgeFacility[]
  /** The crew member to whom the leader has handed it. */
  workerId?: string
  /** When it got its status. */
  since: number
  /**
   * Saving a log replaces the one with the same statusText, so there is at most one for each text.
   */
  areaLogs: QsAreaEditLog[]
  ledger: ClearDredgeLedgerLog[]
}

const count = (points: ClearDredgeFacility[], table: string) =>
  points.filter(({ layerName }) => layerName === table).length

/** The plan for some facilities. People and silt are left empty: a 0 would forbid a contractor any entry. */
export function planFor(range: Pick<Order, 'lines' | 'points'>) {
  // The place is judged from the centre of the extent alone, so a range that crosses a zone border
  // is booked to one zone.
  const where = whereIs(extentOfRange(range).center)
  // The plan code joins the first four characters of today's date text with the last character of
  // the zone; an empty zone gives 0 there.
  return {
    ...where,
    wkt: sliceAround(range),
    mountPlanId: `${where.company}${where.zone}`,
    planCode: `JH${dayText().slice(0, 4)}-0${where.zone.at(-1) ?? 0}`,
    planclLength: totalLength(range.lines),
    planclWellNum: count(range.points, 'PS_WELL_ZY'),
    planclCombNum: count(range.points, 'PS_COMB_ZY'),
  }
}

/**
 * Gives a bare order at status -11 and does not put it in the list; the caller has to do that. The
 * number is padded to three digits, so 7 ends the code in 007, while 1000 simply makes it longer.
 */
export function newOrder(number: number, at = now()): Order {
  const reportCode = `QS${dayText(at).replaceAll('-', '')}${String(number).padStart(3, '0')}`
  const zone = { pzUserId: zoneLeader.id, pzUserName: zoneLeader.name }
  const record = { id: newId(), reportCode, statue: -11, addType: 1, reportType: '临时工单', ...zone }
  return { record, lines: [], points: [], since: at, areaLogs: [], ledger: [] }
}

/** The zone leader's deputy. */
export const candidate = remember<{ id: string; name: string } | undefined>(() => undefined)

/**
 * Ids and names are joined in the same order, so the first id belongs to the first name. The zone
 * leader comes first, and a deputy is added when one is set. Ids must hold no comma, because the
 * check for a verifier splits them at commas.
 */
export function verifiers() {
  const people = [zoneLeader, ...(candidate.value ? [candidate.value] : [])]
  return { verfyPersonId: people.map(({ id }) => id).join(), verfyPerson: people.map(({ name }) => name).join() }
}

/**
 * The two middle names are the ends of the run of facilities; the last item is present when a
 * contractor does the work.
 */
type Seed = [statue: number, road: string, first: string, last: string, team?: '外包']
const seeds: Seed[] = [
  [-11, '石牌西路', 'SP-S101', 'SP-S105'],
  [1, '石牌东路', 'SP-S201', 'SP-S214'],
  [1, '龙口西路', 'SP-R101', 'SP-R106'],
  [2, '体育东路', 'M1', 'M5'],
  [2, '员村一横路', 'YC-S101', 'YC-S107'],
  [3, '员村二横路', 'YC-S201', 'YC-S206'],
  [3, '天寿路', 'SP-S301', 'SP-S315', '外包'],
  [31, '员村三横路', 'YC-S301', 'YC-S305'],
  [4, '员村四横路', 'YC-S401', 'YC-S408'],
  [6, '猎德大道', 'R7', 'R11'],
  [61, '天润路', 'SP-R201', 'SP-R207'],
  [7, '华穗路', 'SP-R301', 'SP-R305'],
  [8, '冼村路', 'SP-S401', 'SP-S409'],
  [9, '海安路', 'YC-R101', 'YC-R108'],
  [9, '马场路', 'YC-R201', 'YC-R215', '外包'],
]
/**
 * The order in which an order passes its statuses. It is not numeric: 31 comes between 3 and 4,
 * and 61 between 6 and 7, so progress has to be compared by position here and not by value.
 */
const life = [-11, 1, 2, 3, 31, 4, 6, 61, 7, 8, 9]

function seeded([statue, road, first, last, team]: Seed, at: number): Order {
  // Each later seed began one day earlier: the first a day ago, the fifteenth fifteen days ago.
  const began = now() - (at + 1) * day
  // The run is spread last so that its lines and points replace the empty lists of the new order.
  // The record stays the same object, so changes to it below show in the order.
  const order = { ...newOrder(at + 1, began), ...runBetween(first, last) }
  const { record, lines, points } = order
  // The place fields are split off because the record holds them under other names; what is left
  // in the plan can be copied as it is.
  const { wkt, district, zone, company, ...plan } = planFor(order)
  // For a seed at 31 (position 4), asking for 3 (position 3) gives true and asking for 4 (position
  // 5) gives false.
  const hasReached = (status: number) => life.indexOf(statue) >= life.indexOf(status)
  const leader = team ? contractor : crewLeader
  // Length, wells, combs, people and silt, read by position both for the crew's figures and for
  // the audited ones. A change of order here has to be made in both places.
  const quantities = [plan.planclLength, plan.planclWellNum, 0, 6, 3.5]

  // Spreading false adds nothing, so the conditional parts leave the values of the new order
  // standing. The run must hold at least one line, since the first one gives the sort.
  Object.assign(record, plan, {
    ...{ statue, partionWkt: wkt, districtName: district, region: zone, department: company },
    ...(at % 3 === 1 && { addType: 0, reportType: '计划工单' }),
    ...{ roadName: statue === -11 ? road : `${road}(路口~桥底)`, roadStartName: '路口', roadEndName: '桥底' },
    ...{ dsize: 'DN500', sort: lines[0]!.sort, maintainType: '主管', dredgingWay: '高压水冲车,吸污车' },
    ...{
      siltationDegree: '大于1/2',
      isQsCarInto: '1',
      planStartTime: dayText(began),
      planEndTime: dayText(began + 14 * day),
    },
    desiltWay: ['常规按频率清疏', '摸查积淤超标', '应急单'][(at + 2) % 3],
    qsProblemRltList: [{ facitityType: '窨井', problemType: '窨井内部', detail: '淤积' }],
  })
  if (hasReached(2)) Object.assign(record, { team: team ?? '自营', teamLeaderId: leader.id, teamLeader: leader.name })
  if (hasReached(3)) record.startTime = timeText(began)
  if (hasReached(31)) {
    const [actualclLength, actualclWellNum, actualclCombNum, actualPersonNum, actualDesiltNum] = quantities
    Object.assign(record, { actualclLength, actualclWellNum, actualclCombNum, actualPersonNum, actualDesiltNum })
    Object.assign(record, { befortRemark: '管内淤泥过半', afterRemark: '已冲洗，水流通畅' })
    // The log lists the order's own arrays as added, not copies, so a change made in place to one
    // shows in the other.
    const added = { addLength: plan.planclLength, lstAddLine: lines, lstAddPoint: points, addReason: '按计划清疏' }
    order.areaLogs.push({ id: newId(), reportId: record.id, statusText: '清疏过程', ...added })
    // The ledger entry hangs on the first point of the run, so a run without points would throw
    // here.
    const thing = [{ ...points[0], layercode: points[0]!.workId! }]
    const entry = {
      id: newId(),
      cltime: timeText(began),
      cltype: '建筑废料',
      clresult: `已清除，并告知巡查员${inspector.name}`,
      thing,
    }
    order.ledger.push(entry)
    // Photos are found by the id of what they belong to: these by the ledger entry, the two sets
    // below by the order.
    seedPhotos({ server: 'vrek', bizId: entry.id, bizType: 'clearDredgeProblemBoot' })
    seedPhotos({ server: 'vrek', bizId: record.id, bizType: 'clearDredgeOrderBefore', first: 2 })
    seedPhotos({ server: 'vrek', bizId: record.id, bizType: 'clearDredgeOrderAfter' })
  }
  if (hasReached(6)) Object.assign(record, verifiers())
  if (hasReached(61)) {
    const [auditLength, auditWellNum, auditCombNum, auditPersonNum, auditDesiltNum] = quantities
    Object.assign(record, { auditLength, auditWellNum, auditCombNum, auditPersonNum, auditDesiltNum })
  }
  if (hasReached(9)) record.endTime = timeText(began + 5 * day)
  return order
}

const orders = remember(() => seeds.map(seeded))

/**
 * Change the status through here: the waiting time for the office is counted from this moment, and
 * a status set directly would keep the old one.
 */
export function moveTo(order: Order, statue: number) {
  order.record.statue = statue
  order.since = now()
}

/** The office passes a submitted plan, and takes back an order that a crew gives up, within seconds. */
export function allOrders() {
  for (const order of orders.value) {
    // No timer runs; a due move happens at the next read. An order put at 10 is still there when
    // read after 2999 ms and goes to 1 when read after 3000 ms.
    if (![-1, 10].includes(order.record.statue) || now() < order.since + 3000) continue
    moveTo(order, 1)
    // The worker is cleared on the order and on the record together, so the former worker no
    // longer counts as working on it.
    order.workerId = order.record.actualHandleUser = undefined
  }
  return orders.value
}

/**
 * Searches through the reader that applies due moves, so the status seen by a caller is up to
 * date.
 */
export function orderOf(id: unknown) {
  const order = allOrders().find(({ record }) => record.id === id)
  if (!order) throw new Refusal('工单不存在')
  return order
}

export const worksOn = ({ record, workerId }: Order, user: Account) =>
  user.id === record.teamLeaderId || user.id === workerId
/**
 * Compares whole ids, so one id that is part of another does not match. Without verifiers the
 * answer is false.
 */
export const verifies = ({ record }: Order, user: Account) =>
  Boolean(record.verfyPersonId?.split(',').includes(user.id))

const holds = (role: string) => (_: Order, user: Account) => user.roles.includes(role)
const leadsZone = ({ record }: Order, user: Account) => record.pzUserId === user.id

/**
 * Whose turn it is at each status. A status without an entry, such as -1, 9 or 10, is nobody's
 * turn.
 */
const turns: Record<number, (order: Order, user: Account) => boolean> = {
  [-11]: (order, user) =>
    user.roles.some((role) => ['cleanup-inspector', 'zoom-leader'].includes(role)) || leadsZone(order, user),
  1: holds('cleanup-handle'),
  2: worksOn,
  3: worksOn,
  // Here the leader acts alone; the worker who could act at 2 and 3 is turned away.
  31: ({ record }, user) => record.teamLeaderId === user.id,
  4: holds('cleanup-handle-officer'),
  6: verifies,
  61: leadsZone,
  7: holds('cleanup-transfer-officer'),
  8: holds('cleanup-manager'),
}

/** Refuses unless the order stands at one of these statuses and it is this user's turn. */
export function checkTurn(order: Order, user: Account, ...statuses: number[]) {
  const { statue } = order.record
  // The status is checked before the right, so a user with an outdated page is told to refresh and
  // not that he lacks permission.
  if (!statuses.includes(statue)) throw new Refusal('工单状态已变化，请返回列表刷新')
  if (!turns[statue]?.(order, user)) throw new Refusal('您无权处理该工单')
  return order
}
