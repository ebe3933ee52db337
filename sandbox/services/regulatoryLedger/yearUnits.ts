/*
 * Builds the year's entries for the drainage units, the filings that can be related to them, and
 * the view of their wells. `firstMorning` is worked out once from the city's units and serves as
 * the pattern for both remembered lists; later edits touch the copies in `yearUnits` alone. Wells
 * are not stored on the entries: connectionWells reads them from the network at each call, and
 * wellsOf sorts them into the three groups a record uses.
 */
import type {
  DrainageUnit,
  NearbyApplication,
  UnitWellRlt,
  WellGroup,
} from '../../../src/areas/appIndex/regulatoryLedger/records'
import { Extent } from '../../../src/map/geometry'
import { addressAt, addressText } from '../../city/addresses'
import type { Feature } from '../../city/features'
import { lookup } from '../../city/network'
import { areaWkt } from '../../city/shapes'
import { connections, units } from '../../city/units'
import { Refusal } from '../../handler'
import { newId, remember } from '../../state'
import { makePdf } from '../../widgets/samplePdf'
import { storedFiles } from '../common/files'

/** A unit's entry in this year's list. Its state of supervision follows from its records. */
export type YearUnit = DrainageUnit & {
  /**
   * Visits still due this year; each record that passes its audit takes one off.
   */
  needRegulationTimes: number
  unitArea: number
  unitCenterX: number
  unitCenterY: number
}

/**
 * The order sets the number of visits: 4 minus the place gives 一类 four and 四类 one. Kinds of unit
 * that classOfKind does not list fall to 四类.
 */
const classes = ['一类', '二类', '三类', '四类']
const classOfKind: Record<string, string> = { 工业企业: '一类', 商业企业: '二类', 居民住宅: '三类' }
const surnames = '赵钱孙周吴郑王冯陈卫蒋沈韩杨朱秦'
const givenNames = ['志强', '丽华', '建国', '秀英', '伟明', '桂芳', '海涛']

/**
 * Besides the two named units, those at places 20, 25, 30 and so on are below standard.
 */
const belowStandard = (cuuid: string, at: number) => ['unit2', 'YX-unit2'].includes(cuuid) || (at > 16 && at % 5 === 0)

const firstMorning = units.map(({ cuuid, name, road, ring }, at): YearUnit => {
  const extent = Extent.of(ring)
  const { x, y } = extent.center
  const unitLevelType = classOfKind[road] ?? '四类'
  // The 16 and the 7 are the lengths of the two name lists. For the unit at place 0, role 1 takes
  // surname 5 and given name 1, both counted from 0.
  const someone = (role: number) => surnames[(at + role * 5) % 16]! + givenNames[(at + role) % 7]
  const phone = (role: number) => `139000${role}${String(at + 1).padStart(4, '0')}`
  const isStandard = !belowStandard(cuuid, at)
  // Everything derives from the unit and its place in the list, so the same city gives the same
  // entries. Units below standard get an empty aeUsid and applyNo, which later code reads as not
  // related.
  return {
    id: String(5001 + at),
    unitId: String(at + 1),
    unitCuuid: cuuid,
    unitName: name,
    unitAliasName: at % 3 ? '' : `${name}管理处`,
    unitArea: extent.width * extent.height + at * 37.125,
    unitLevelType,
    needRegulationTimes: 4 - classes.indexOf(unitLevelType),
    district: addressAt({ x, y })?.district,
    street: addressAt({ x, y })?.township,
    unitType: road,
    address: addressText({ x, y }),
    notManageTag: '否',
    standardStatus: isStandard ? '已达标' : '未达标',
    aeUsid: isStandard ? `DB${String(at + 1).padStart(5, '0')}` : '',
    applyNo: isStandard ? `BA${2400 + at}` : '',
    ownerPerson: someone(1),
    ownerPersonTel: phone(1),
    custodian: someone(2),
    custodianTel: phone(2),
    maintPerson: someone(3),
    maintPersonTel: phone(3),
    supervisor: '许文',
    supervisorTel: '13800001701',
    pzName: '邓国华',
    pzPhone: '13800001702',
    mark: cuuid === 'YX-unit2' ? '污水外运,雨水散排' : '',
    wkt: areaWkt(ring),
    unitCenterX: x,
    unitCenterY: y,
  }
})

/** Stores the receipt of a filing and answers its id. */
export function fileReceipt(unitName: string, applyNo: string) {
  const bytes = new TextEncoder().encode(makePdf([`${unitName}备案回执`]))
  const file = { id: newId(), bizType: 'unitFiling', bizId: applyNo, sourceFileName: applyNo, fileExt: 'pdf' }
  // The filing's number serves as the bizId, so the receipt hangs on the filing and not on the
  // unit.
  storedFiles.value.push({ ...file, server: 'vrek', type: 'application/pdf', bytes, seeded: true })
  return file.id
}

export const yearUnits = remember(() =>
  firstMorning.map((unit): YearUnit => ({
    ...unit,
    pdfUploadId: unit.applyNo && fileReceipt(unit.unitName, unit.applyNo),
  })),
)

/**
 * Returns the stored entry itself, not a copy: whoever assigns to it changes the year's list.
 */
export function yearUnit(unitCuuid: string) {
  const unit = yearUnits.value.find((other) => other.unitCuuid === unitCuuid)
  if (!unit) throw new Refusal('排水单元不存在')
  return unit
}

/** Filings that have been recognised. Each unit has one, though those below the standard are not related to it yet. */
export const verifiedFilings = remember(() =>
  firstMorning.map(({ unitName, wkt, unitCenterX: x, unitCenterY: y }, at): NearbyApplication => {
    // The number must be formed as in firstMorning, since applyNo is what links the two: place 0
    // has BA2400 in both.
    return { id: `F${at + 1}`, applyNo: `BA${2400 + at}`, unitName: `${unitName}（达标创建）`, wkt, x, y }
  }),
)

/**
 * Any sort other than 雨水 or 污水, including a missing one, lands in hsWellRlt.
 */
const groupOf = ({ fields }: Feature): WellGroup =>
  fields.sort === '雨水' ? 'ysWellRlt' : fields.sort === '污水' ? 'wsWellRlt' : 'hsWellRlt'

/** The wells of a unit as they stand in the network now. One that was cancelled and hooked up again is in use. */
export function connectionWells(unitCuuid: string) {
  const own = connections.value.filter(({ unit }) => unit === unitCuuid)
  // Several connections may name one well, so the Set keeps it from appearing twice. A well that
  // has no point outside the 'standard' schame is dropped.
  return [...new Set(own.map(({ well }) => well))].flatMap((usid) => {
    const feature = lookup()
      .pointsCalled(usid)
      .find(({ schame }) => schame !== 'standard')
    return feature ? [{ feature, inUse: own.some(({ well, cancelled }) => well === usid && !cancelled) }] : []
  })
}

export function wellsOf(unitCuuid: string) {
  // All three groups are always there, if only as empty lists, so callers can map over them
  // unchecked.
  const wells: Record<WellGroup, UnitWellRlt[]> = { ysWellRlt: [], wsWellRlt: [], hsWellRlt: [] }
  for (const { feature, inUse } of connectionWells(unitCuuid)) {
    const { usid = '', cuuid, objectid: objectId, sort } = feature.fields
    const [x, y] = feature.path[0]!
    const unmeasured = { nh: '', waterContent: '', mixedErrorInfo: '' }
    // isCancel is 1 for a well in use and 0 for one whose connections to this unit are all
    // cancelled. The readings start empty, for a visit to fill in.
    wells[groupOf(feature)].push({ usid, cuuid, objectId, sort, x, y, isCancel: inUse ? 1 : 0, ...unmeasured })
  }
  return wells
}
