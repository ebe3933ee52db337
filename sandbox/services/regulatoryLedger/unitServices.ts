/*
 * Serves the year's list of units with its filters and sorting, the wells and flow traces of a
 * unit, and the edits to its entry. Lists are built from supervisedUnits, whose entries are fresh
 * copies, so adding to them or sorting them leaves the store alone. Edits go through `editing`,
 * which checks the role and then changes the stored entry that yearUnit finds. Relating a filing
 * to a unit marks it as up to standard, and cancelling undoes that.
 */
import type { UnitTrace } from '../../../src/areas/appIndex/regulatoryLedger/records'
import type { Account } from '../../accounts'
import { households } from '../../city/households'
import { placeIn } from '../../city/places'
import { downstream, drainsFrom, type EndPoint } from '../../city/trace'
import { sliceAt } from '../../city/units'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { isNearlyOverdue, regulationsOf, supervisedUnits } from './regulations'
import { connectionWells, fileReceipt, verifiedFilings, wellsOf, yearUnit, type YearUnit } from './yearUnits'

type Params = Call['params']

/**
 * Holding 'drainage-unit-view' takes the right away, even from someone who also has
 * 'regulatory-ledger'.
 */
export const mayWrite = ({ roles }: Account) =>
  roles.includes('regulatory-ledger') && !roles.includes('drainage-unit-view')

const asSeenBy = (user: Account) => (unit: YearUnit) => ({ ...unit, isCanDelete: mayWrite(user) })

function matches(unit: YearUnit, params: Params) {
  // A parameter that is missing or empty narrows nothing; the default keyword '' splits into one
  // empty term, which every text includes.
  const { keyword = '', unitCuuid, regulationCuuid, auditStatus } = params
  const records = regulationsOf(unit.unitCuuid)
  const words = [unit.unitName, unit.unitAliasName, unit.address, unit.street, unit.unitType, unit.aeUsid].join(' ')
  const columns = ['standardStatus', 'regulationStstus', 'needRegulationTimes', 'unitLevelType'] as const
  // All conditions must hold, and every keyword term, split at either comma, must occur somewhere
  // in `words`. The two record filters accept a unit if any of its records fits, not just the
  // latest. The auditStatus '13' asks for nearly overdue records instead of being compared with
  // the stored status.
  return (
    columns.every((column) => !params[column] || String(unit[column]) === String(params[column])) &&
    String(keyword)
      .split(/[,，]/)
      .every((term) => words.includes(term.trim())) &&
    (!unitCuuid || String(unitCuuid).split(',').includes(unit.unitCuuid)) &&
    (!regulationCuuid || records.some(({ cuuid }) => cuuid === regulationCuuid)) &&
    (!auditStatus ||
      records.some((one) => (auditStatus === '13' ? isNearlyOverdue(one) : one.auditStatus === auditStatus)))
  )
}

/**
 * Straight-line distance in map units; the parameters arrive as text and are converted first.
 */
const away = (x: number, y: number, from: Params) => Math.hypot(x - Number(from.x), y - Number(from.y))

/** A pump well lifts the water on to the plant, so this service counts it among the stations. */
const endOf = (end: EndPoint) => (end.subtype === '泵井' ? { ...end, layerId: '泵站' } : end)

/** Changes a unit's entry. */
const editing = (change: (unit: YearUnit, params: Params) => void) =>
  takes.form(({ user, params }) => {
    // Narrower than mayWrite: only the view role is turned away, and 'regulatory-ledger' is not
    // required.
    if (user.roles.includes('drainage-unit-view')) throw new Refusal('当前用户没有修改权限')
    change(yearUnit(params.unitCuuid), params)
  })

const taking = (...columns: (keyof YearUnit)[]) =>
  editing((unit, params) => {
    // All columns are checked before anything is assigned, so a refused call changes nothing. An
    // empty text passes the check and clears the column.
    for (const column of columns) {
      if (params[column] === undefined) throw new Refusal(`缺少参数${column}`)
    }
    Object.assign(unit, Object.fromEntries(columns.map((column) => [column, String(params[column])])))
  })

export const unitServices: Handlers = {
  '/vrek/unitRegulationYear/unitReYearList': takes.get(({ user, params }) => {
    if (!params.year) throw new Refusal('请选择年份')
    const found = supervisedUnits().filter((unit) => matches(unit, params))
    const distance = ({ unitCenterX, unitCenterY }: YearUnit) => away(unitCenterX, unitCenterY, params)
    // Any sort other than '1' or '2' keeps the order of the year's list. Sorting comes before
    // paging, so a page is cut from the whole sorted result.
    if (params.sort === '1') {
      if (!params.x || !params.y) throw new Refusal('按距离排序需要当前位置')
      found.sort((one, other) => distance(one) - distance(other))
    }
    if (params.sort === '2') found.sort((one, other) => other.unitArea - one.unitArea)
    return pageOf(found.map(asSeenBy(user)), params)
  }),
  '/vrek/flowDirection/getBlockInfoByXY': takes.get(({ params }) => {
    // On a 市政道路 slice, or outside all slices, no name is given.
    const slice = sliceAt(placeIn(params))
    return { blockName: slice?.road === '市政道路' ? undefined : slice?.name }
  }),

  '/vrek/unitRegulation/getUnitWellRlt': takes.get(({ params }) => wellsOf(yearUnit(params.unitCuuid).unitCuuid)),
  '/vrek/flowDirection/click2AnalysisEs': takes.get(({ params }): UnitTrace => {
    // Going through yearUnit refuses an unknown unit before any tracing starts.
    const { unitCuuid, wkt } = yearUnit(params.unitCuuid)
    const analysis = connectionWells(unitCuuid)
      .filter(({ inUse }) => inUse)
      .map(({ feature }) => {
        // A well without a trace stays in the list with an undefined endPoint, so each well in use
        // has its entry.
        const trace = downstream(drainsFrom(feature))
        return { usid: feature.fields.usid!, mapAnalyzeResult: { ...trace, endPoint: trace?.endPoint.map(endOf) } }
      })
    const pshResult = households.value
      .filter((household) => household.unitCuuid === unitCuuid)
      .map(({ objectId, name, sewageType }) => ({ OBJECTID: objectId, NAME: name, SEWAGETYPE: sewageType }))
    return { result: { analysis, pshResult }, locateWkts: [wkt!] }
  }),

  '/vrek/unitRegulationYear/editAeRltPerson': taking(
    ...(['ownerPerson', 'custodian', 'maintPerson', 'supervisor'] as const).flatMap((who) => [
      who,
      `${who}Tel` as const,
    ]),
    'aeUsid',
  ),
  '/vrek/unitRegulationYear/editUnitAliasName': taking('unitAliasName'),
  '/vrek/unitRegulationYear/editNotManageTag': taking('notManageTag'),
  '/vrek/recipientsRlt/editUnitMark': taking('mark'),

  '/vrek/uploadUnitFileLog/getVerifiedUnit': takes.get(({ params }) =>
    verifiedFilings.value
      .filter(({ x, y }) => away(x, y, params) < 500)
      .sort((one, other) => away(one.x, one.y, params) - away(other.x, other.y, params)),
  ),
  '/vrek/uploadUnitFileLog/relateUnit': editing((unit, { applyNo }) => {
    // The filing must exist and may belong to one unit at a time. Both checks come before
    // fileReceipt, so a refusal leaves no stray receipt in the store.
    if (!verifiedFilings.value.some((filing) => filing.applyNo === applyNo)) throw new Refusal('备案不存在')
    const holder = supervisedUnits().find((other) => other.applyNo === applyNo)
    if (holder) throw new Refusal(`该备案已关联${holder.unitName}`)
    // The unitId is padded to five digits: '7' gives 'DB00007', the same form that the seeded
    // units have.
    const [aeUsid, pdfUploadId] = [`DB${String(unit.unitId).padStart(5, '0')}`, fileReceipt(unit.unitName, applyNo)]
    Object.assign(unit, { standardStatus: '已达标', applyNo, aeUsid, pdfUploadId })
  }),
  '/vrek/uploadUnitFileLog/cancelRelateUnit': editing((unit) => {
    if (!unit.applyNo) throw new Refusal('该单元没有关联备案')
    // With applyNo emptied, no unit holds the filing any more and it can be related again.
    Object.assign(unit, { standardStatus: '未达标', applyNo: '', aeUsid: '', pdfUploadId: '' })
  }),
}
