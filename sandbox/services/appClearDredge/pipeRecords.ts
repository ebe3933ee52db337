/*
 * Keeps two kinds of records in memory, earth risks and pipe washes, and serves their lists,
 * facility look-ups, saving and deleting. Each entry pairs the record sent to the app with the
 * lines and points picked for it, so lists can be sorted by where the facilities lie. Both kinds
 * are seeded from the same runs of pipe and share the helpers for finding, listing and numbering.
 * New numbers for both come from one counter that starts after the seeds.
 */
import type { PipeWashRecord } from '../../../src/net/cleanOrderService'
import type { EarthRiskOrder } from '../../../src/net/earthRiskService'
import type { Account } from '../../accounts'
import { addressText } from '../../city/addresses'
import type { Place } from '../../city/places'
import { day, dayText, now, timeText } from '../../clock'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { companies } from '../../organisation'
import { pageOf } from '../../paging'
import { newId, remember } from '../../state'
import { addDictionary } from '../common/dictionaries'
import { seedPhotos } from '../common/seedPhotos'
import { recordKeeper, zoneLeader } from './accounts'
import {
  extentOfRange,
  isBetween,
  nearestFirst,
  rangeAsked,
  runBetween,
  totalLength,
  whereIs,
  type Range,
} from './facilities'

/* Earth-risk and pipe-wash records: each is a form and the facilities that were picked for it. */

type Kept<R> = Range & { record: R }
type Params = Call['params']

/**
 * Prefix, date without dashes, then the number padded to three digits: 9 becomes 009.
 */
const numbered = (prefix: string, number: number, at = now()) =>
  `${prefix}${dayText(at).replaceAll('-', '')}${String(number).padStart(3, '0')}`
const minuteText = (at = now()) => timeText(at).slice(0, 16)
const centreOf = (range: Range) => extentOfRange(range).center
/**
 * Form values are text, so the tapped coordinates are converted; a missing one becomes NaN.
 */
const tapOf = ({ sx, sy }: Params) => ({ x: Number(sx), y: Number(sy) })

/**
 * Returns the stored entry itself, not a copy, so a caller that assigns to it changes the list's
 * entry in place.
 */
function find<R extends { id?: unknown }>(all: Kept<R>[], id: unknown) {
  const found = all.find(({ record }) => record.id === id)
  if (!found) throw new Refusal('记录不存在')
  return found
}

/**
 * Shared by both kinds: the callers say which time and which texts of a record count. The keyword
 * is looked for in the texts joined by spaces, and a missing one matches everything.
 */
function listed<R>(all: Kept<R>[], params: Params, timeOf: (record: R) => string, textsOf: (record: R) => unknown[]) {
  const found = all.filter(
    ({ record }) =>
      isBetween(timeOf(record), params.startTime, params.endTime) &&
      textsOf(record)
        .join(' ')
        .includes(params.keyword ?? ''),
  )
  // The facilities are needed for sorting by distance, so they are dropped after it, and the page
  // holds bare records.
  return pageOf(
    nearestFirst(found, params, centreOf).map(({ record }) => record),
    params,
  )
}

/**
 * One of the roles is enough.
 */
function allow(user: Account, roles: string[]) {
  if (!roles.some((role) => user.roles.includes(role))) throw new Refusal('您没有编辑权限')
}

/** What was sent of the record itself. */
const formOf = (params: Params, ...apart: string[]) =>
  Object.fromEntries(Object.entries(params).filter(([name]) => !['token', 'r', 'id', ...apart].includes(name)))

/**
 * Two quarters with four streets each give eight runs, the first from SP-S110 to SP-S114.
 */
const runs = ['SP', 'YC'].flatMap((quarter) =>
  ['S1', 'S2', 'R3', 'R4'].map((street) => [`${quarter}-${street}10`, `${quarter}-${street}14`] as const),
)

addDictionary('sunkenDivisionWay', [
  { value: 'divisionWayNew_middle_1', text: '管龄超过二十年，且位于车行道下' },
  { value: 'divisionWayNew_middle_2', text: '检测发现二级结构性缺陷' },
  { value: 'divisionWayNew_hight_1', text: '邻近地铁或深基坑施工，路面已有沉降或开裂' },
  { value: 'divisionWayNew_hight_2', text: '检测发现三级以上破裂、脱节或渗漏' },
  { value: 'divisionWay_1', text: '旧标准划分' },
])

/**
 * The company found for the place must be among the known companies; otherwise reading its id
 * throws.
 */
function riskArea(place: Place) {
  const { district, zone, company } = whereIs(place)
  const departmentId = companies.find(({ name }) => name === company)!.id
  return { districtName: district, department: company, departmentId, area: zone, sewageSystem: '猎德' }
}

export const risks = remember(() =>
  runs.map(([first, last], at): Kept<EarthRiskOrder> => {
    const { lines } = runBetween(first, last)
    // The first risk is one day old and each next one nine days older, up to 64 days for the
    // eighth, so the list starts out newest first.
    const time = now() - (at * 9 + 1) * day
    const reporter = at % 2 ? zoneLeader : recordKeeper
    const riskLevel = at % 3 ? 1 : 2
    // Statuses go round in fours, so the third and seventh records have status 0 and cannot be
    // edited through saving.
    const record: EarthRiskOrder = {
      ...riskArea(extentOfRange({ lines }).center),
      ...{ id: newId(), reportCode: numbered('DX', at + 1, time), reportTime: minuteText(time), remark: '' },
      ...{ reportPerson: reporter.name, reportPersonId: reporter.id, operatePersonId: reporter.id },
      ...{
        roadStart: first.startsWith('SP') ? '石牌东路' : '员村二横路',
        roadEnd: '黄埔大道',
        lineLength: totalLength(lines),
      },
      riskLevel,
      divisionWay: riskLevel === 1 ? 'divisionWayNew_middle_1' : 'divisionWayNew_hight_2',
      status: ([1, 2, 0, 1] as const)[at % 4]!,
      developWay: at % 2 ? '外委' : '自营（二维）',
    }
    // Each line is copied before it is tagged, so the objects that came from the run stay
    // unmarked. The first two lines count as detected, the second as at risk.
    return {
      record,
      lines: lines.map((line, index) => ({ ...line, tagDetect: index < 2, tagRisk: index === 1 })),
      points: [],
    }
  }),
)

/**
 * Names a square of 500 by 500 units: x 1250 and y 700 give 2-1.
 */
function washArea(place: Place) {
  const { district, zone } = whereIs(place)
  return {
    districtName: district,
    region: zone,
    unitName: `切片${Math.floor(place.x / 500)}-${Math.floor(place.y / 500)}`,
  }
}

export const washes = remember(() =>
  runs.map(([first, last], at): Kept<PipeWashRecord> => {
    const range = runBetween(first, last)
    // The id is drawn first because the photos are filed under it. The first of every three
    // records is normal; the other two are abnormal, one with its repair open and one with it
    // done.
    const [id, time, isAbnormal] = [newId(), now() - (at * 4 + 1) * day, at % 3 > 0]
    // Seeds the photos and passes on the id of the first, so at least one has to come back.
    const photo = (bizType: string, from: number) =>
      seedPhotos({ server: 'vrek', bizId: id, bizType, first: from })[0]!.id
    // The anomaly fields hold JSON text and not arrays, so an empty one is '[]'.
    const record: PipeWashRecord = {
      ...washArea(centreOf(range)),
      ...{
        id,
        workOrderNo: numbered('XG', at + 1, time),
        operateTime: minuteText(time),
        workAddress: addressText(centreOf(range)),
      },
      ...{ teamInfo: '中区分公司清疏班', operatePerson: recordKeeper.name, operatePersonId: recordKeeper.id },
      ...{
        workBefore: '管内有沉积',
        workAfter: '冲洗完成',
        remark: '',
        reformMeasures: '',
        structAnomaly: '[]',
        wellAnomaly: '[]',
      },
      ...{ workBeforeImg: photo('workOrderBefore', 2), workAfterImg: photo('workOrderAfter', 0) },
      operationSituation: isAbnormal ? 'abnormal' : 'normal',
      reformStatus: (['', 'incomplete', 'complete'] as const)[at % 3]!,
      facilityType: isAbnormal ? 'line' : '',
      abnormalLevel: isAbnormal ? '2' : '',
      functionAnomaly: JSON.stringify(isAbnormal ? ['沉积(CJ)'] : []),
    }
    return { ...range, record }
  }),
)

/** Numbers are not used twice, whatever is deleted. */
const lastNumber = remember(() => runs.length)

/**
 * Form parameters arrive as text, which is why numbers and lists are converted or parsed before
 * they are stored. The seeds of each kind use 1 to 8; if the next risk takes 9, the wash saved
 * after it takes 10.
 */
export const pipeRecordServices: Handlers = {
  '/vrek/sunkenRisk/sunkenRiskPageList': takes.form(({ params }) =>
    listed(
      risks.value.filter(({ record }) => !params.riskLevel || String(record.riskLevel) === params.riskLevel),
      params,
      ({ reportTime }) => reportTime,
      ({ reportCode, roadStart, roadEnd, remark }) => [reportCode, roadStart, roadEnd, remark],
    ),
  ),
  '/vrek/sunkenRisk/sunkenRiskQueryFacility': takes.form(({ params }) => ({
    lines: rangeAsked(params).lines,
    ...riskArea(tapOf(params)),
  })),
  '/vrek/sunkenRisk/getSunkenLineById': takes.form(({ params }) => ({ lines: find(risks.value, params.id).lines })),

  '/vrek/sunkenRisk/save': takes.form(({ user, params }) => {
    allow(user, ['earthRisk', 'subject-sunken-zy-explore', 'xc-user', 'zoom-leader'])
    // No id means a new record; an id that is not found is refused and does not create one.
    const known = params.id ? find(risks.value, params.id) : undefined
    if (known?.record.status === 0) throw new Refusal('已探测的记录不能修改')
    // Sent lines replace the old ones; without them an edit keeps its own, while a new record is
    // left with none and is refused below.
    const lines: Range['lines'] = params.riskLineList ? JSON.parse(params.riskLineList) : (known?.lines ?? [])
    if (!lines.length) throw new Refusal('请先选择管线')
    // Goes into a new record alone; an edit starts from the stored record instead.
    const reporter = {
      reportPerson: user.name,
      reportPersonId: user.id,
      operatePersonId: user.id,
      reportTime: minuteText(),
    }
    // The order of the parts decides: stored or starting values, then the form over them, then
    // status and level turned into numbers and the length worked out from the lines. The counter
    // moves on for a new record alone, because the right side of ?? is skipped when there is an
    // old one.
    const record = {
      ...(known?.record ?? { id: newId(), reportCode: numbered('DX', ++lastNumber.value), ...reporter }),
      ...formOf(params, 'riskLineList'),
      ...{ status: Number(params.status), riskLevel: Number(params.riskLevel), lineLength: totalLength(lines) },
    } as EarthRiskOrder
    // An edit keeps its place in the list and its points; a new record goes to the front.
    if (known) Object.assign(known, { record, lines })
    else risks.value.unshift({ record, lines, points: [] })
    return record
  }),

  '/vrek/sunkenRisk/delete': takes.form(({ user, params }) => {
    const gone = find(risks.value, params.ids)
    // Reporters may delete their own records without a role; for somebody else's the leader's role
    // is needed.
    if (gone.record.reportPersonId !== user.id) allow(user, ['zoom-leader'])
    risks.value = risks.value.filter((other) => other !== gone)
  }),

  '/vrek/workOrder/workOrderPageList': takes.form(({ params }) =>
    listed(
      washes.value,
      params,
      ({ operateTime }) => operateTime,
      ({ workOrderNo, workAddress, operatePerson }) => [workOrderNo, workAddress, operatePerson],
    ),
  ),
  '/vrek/workOrder/queryMaintFacilityInfo': takes.form(({ params }) => ({
    ...rangeAsked(params),
    ...washArea(tapOf(params)),
  })),

  '/vrek/workOrder/getLinePointById': takes.form(({ params }) => {
    const { lines, points } = find(washes.value, params.orderId)
    return { cleanLineList: lines, cleanPointList: points }
  }),

  '/vrek/workOrder/saveWorkOrder': takes.form(({ user, params }) => {
    allow(user, ['pipe-clean-edit'])
    if (!params.operationSituation) throw new Refusal('请选择运行情况')
    const known = params.id ? find(washes.value, params.id) : undefined
    // Without sent lines this is the stored entry itself, old record included. That is why the new
    // record is written after the spread range below: the other way round, the old one would win.
    const range = params.lines ? { lines: JSON.parse(params.lines), points: JSON.parse(params.points ?? '[]') } : known
    if (!range) throw new Refusal('请先选择设施')
    // The defaults are worked out when there is no old record, so an edit keeps its id and number
    // and does not use up a new one.
    const { id = newId(), workOrderNo = numbered('XG', ++lastNumber.value) } = known?.record ?? {}
    // Unlike a saved risk, this record is built from the form alone, so a field the form leaves
    // out is gone after an edit. Id and number come last so that the form cannot replace them.
    const record = { ...formOf(params, 'lines', 'points'), id, workOrderNo } as PipeWashRecord
    if (known) Object.assign(known, { ...range, record })
    else washes.value.unshift({ ...range, record })
    return record
  }),

  '/vrek/workOrder/delete': takes.form(({ user, params }) => {
    const gone = find(washes.value, params.id)
    // No role opens another user's wash record for deletion, unlike with risks.
    if (gone.record.operatePersonId !== user.id) throw new Refusal('只能删除自己的记录')
    washes.value = washes.value.filter((other) => other !== gone)
  }),
}
