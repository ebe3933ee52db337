/*
 * Turns the answer of a pipe query into facilities that the list, the map and the forms can use.
 * `facilityGroups` drops farm layers that are not reported on, and `listed` flattens each
 * remaining feature, whose values sit in `fieldDetails` under Chinese labels, into named
 * properties. Only the facility that the user settles on goes through `picked`, which reads the
 * measures from the same labels and refines the type. `isWithinReach` is a separate check of the
 * distance between a facility and the phone.
 */
import { coordConvert } from '@/location/coordConvert'
import { read } from '@/map/wkt'
import type { GridPoint, PipeFeature, PipeFeatureGroup } from '@/net/pipeTypes'

type PipeClass = 'dirty' | 'rain' | 'mix' | 'normal'

export interface PickedFacility extends PipeFeature, GridPoint {
  tableName: string
  type: PipeClass
  facilityId: string
  basinOrSewageSystem: string
  /** Every field by its column, and `addr`. A farm facility also has `lane_way`, `district`, `town`, `village`, `flowDistrict`. */
  facilityInfo: Partial<Record<string, string>>
  facilityNumber: string
  facilityName: string
  facilityType: string
  cuuid: string
  /** These two and the measures come with the pick. */
  facilityUsid?: string
  facilityCuuid?: string
}

export interface FacilityGroup {
  type: string
  data: PickedFacility[]
}

const farmGroups = ['农污设施点', '农污处理设施']
const lineTables = ['VILLAGEWU_PIPE', 'VILLAGEWU_CANAL', 'PS_PIPE_ZY', 'PS_CANAL_ZY']

export const isLine = ({ tableName }: PickedFacility) => lineTables.includes(tableName)

/**
 * Where several fields match, the last one in `fieldDetails` wins, whichever of the keys it
 * carries; the order of the keys does not matter.
 */
const lastField = ({ fieldDetails }: PipeFeature, ...keys: string[]) =>
  fieldDetails.filter(({ key }) => keys.includes(key)).at(-1)
/**
 * A missing field and a null value both become '', so callers can chain fallbacks with `||`.
 */
const valueOf = (feature: PipeFeature, key: string) => String(lastField(feature, key)?.value ?? '')

function classOf(feature: PipeFeature): PipeClass {
  const field = lastField(feature, '管线类型', '管类')
  if (!field) return 'normal'
  // 'normal' means that the feature has no such field at all. A field with any other value than
  // these two, even an empty one, counts as 'mix'.
  return field.value === '污水' ? 'dirty' : field.value === '雨水' ? 'rain' : 'mix'
}

/** A point itself; the middle between the first two vertices of a line. */
function placeOf(wkt: string): GridPoint {
  // Flattening brings a point and a line to one list of numbers, two for each vertex. A line from
  // (0, 0) to (10, 20) gives (5, 10); a point has no second pair, so the defaults repeat the first
  // and the middle is the point itself. Where `read` yields nothing, the place is (0, 0).
  const [x = 0, y = 0, nextX = x, nextY = y] = ([read(wkt) ?? []] as unknown[]).flat(3) as number[]
  return { x: (x + nextX) / 2, y: (y + nextY) / 2 }
}

function listed(feature: PipeFeature, { tableName, aliasName }: PipeFeatureGroup): PickedFacility {
  const value = (key: string) => valueOf(feature, key)
  const isFarm = farmGroups.includes(aliasName)
  const columns = Object.fromEntries(feature.fieldDetails.map((field) => [field.fieldName, String(field.value ?? '')]))
  const farmInfo = isFarm && {
    lane_way: columns.road || value('所在道路'),
    district: columns.current_area || value('所在区'),
    town: columns.current_town || value('所在镇/街'),
    village: columns.current_village || value('所在行政村'),
    flowDistrict: '非纳入城镇',
  }
  // The order of the spreads matters: the computed place replaces any x and y of the feature, and
  // the farm's region replaces columns of the same name. For other layers `farmInfo` is false, and
  // spreading that adds nothing.
  return {
    ...feature,
    ...placeOf(feature.wkt),
    tableName,
    type: classOf(feature),
    facilityId: value('图层对象id'),
    basinOrSewageSystem: value('污水系统'),
    facilityInfo: { ...columns, addr: value('设施位置') || value('地址'), ...farmInfo },
    facilityNumber: isFarm ? value('设施编号') : feature.primaryField,
    facilityName: value(isFarm ? '设施名称' : '图层对象id'),
    facilityType: tableName === 'VILLAGEWU_FACILITIES_POINT' ? value('设施类型') : aliasName,
    cuuid: value('cuuid'),
  }
}

/** The farm's points first. Its other layers, such as its pipes, are not reported on. */
export function facilityGroups(answer: PipeFeatureGroup[]): FacilityGroup[] {
  return answer
    .filter(({ aliasName }) => !aliasName.includes('农污') || farmGroups.includes(aliasName))
    .map((group) => ({ type: group.aliasName, data: group.features.map((feature) => listed(feature, group)) }))
    .sort((one, other) => Number(other.type === '农污设施点') - Number(one.type === '农污设施点'))
}

const water: Partial<Record<PipeClass, string>> = { rain: '雨水', dirty: '污水', mix: '合流' }
const nouns: Partial<Record<string, string>> = { PS_WELL_ZY: '井', PS_PIPE_ZY: '管', PS_CANAL_ZY: '渠' }

/**
 * Joins water and noun, so a 'rain' feature of PS_PIPE_ZY becomes 雨水管. Class 'normal' has no water
 * and farm tables have no noun, so both keep the type they were listed with.
 */
function kindOf({ tableName, type, facilityType }: PickedFacility) {
  if (tableName === 'PS_COMB_ZY') return '雨水篦子'
  return water[type] && nouns[tableName] ? water[type] + nouns[tableName] : facilityType
}

const lineMeasures = {
  startUsid: '起点usid',
  eldUsid: '终点usid',
  startPsize: '管径（毫米）',
  endPsize: '管径（毫米）',
  involveLineLength: '管网长度',
  startDeep: '起点埋深',
  endDeep: '终点埋深',
}
const pointMeasures = {
  startUsid: '标识码',
  startGroundHeight: '地面高程',
  startBottomHeight: '井底高程',
  wellType: '窨井类别',
}

/** A listed facility as the forms get it. */
export function picked(facility: PickedFacility): PickedFacility {
  // Without a geometry the facility goes back as it is, so it gets neither measures nor
  // `facilityUsid`.
  if (!facility.wkt) return facility
  const measures = Object.entries(isLine(facility) ? lineMeasures : pointMeasures)
  return {
    ...facility,
    ...Object.fromEntries(measures.map(([name, key]) => [name, valueOf(facility, key)])),
    facilityUsid: facility.primaryField,
    facilityCuuid: facility.cuuid,
    facilityType: kindOf(facility),
  }
}

/** Metres. A little more than the half kilometre that the user is told. */
const reach = 500.87

export const isWithinReach = (facility: GridPoint, phone: GridPoint) =>
  coordConvert.calcLocalDistance(facility.x, facility.y, phone.x, phone.y) < reach
