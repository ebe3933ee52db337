import type { Coordinates, Path } from '@/map/geometry'
import { read } from '@/map/wkt'
import type { GridPoint, PipeFeature, PipeFeatureGroup } from '@/net/pipeTypes'
import type { Id } from '@/net/serviceTable'
import { gateFormOf, pumpFormOf, type WorksForm } from './worksForms'

export const tables = {
  pipe: 'PS_PIPE_ZY',
  canal: 'PS_CANAL_ZY',
  waterMain: 'GS_FNORTNLN_ZY',
  well: 'PS_WELL_ZY',
  inlet: 'PS_COMB_ZY',
  pipePoint: 'PS_DIR_POINT_ZY',
  tee: 'PS_T_POINT_ZY',
  outlet: 'PS_SPOUT_ZY',
  gate: 'PS_P_DRAINGATE_ZY',
  flapGate: 'PS_PM_ZY',
  /** No table of its own: the server decides where a hidden connection is stored. */
  hidden: '其他',
}

/** Pipes and canals: the lines that the company drains through. */
export const isDrain = (tableName: string) => [tables.pipe, tables.canal].includes(tableName)
export const isLine = (tableName: string) => isDrain(tableName) || tableName === tables.waterMain

/** The category of a point through which a drainage unit reaches the network. */
export const connectionWell = '接驳井'

/** What flows in a feature. `normal`: its table does not say. */
export type SortCode = 'rain' | 'dirty' | 'mix' | 'normal'
export const sortNames = { rain: '雨水', dirty: '污水', mix: '雨污合流' } as const
export const sorts: string[] = Object.values(sortNames)

export const sortCodeOf = (name?: string): SortCode => (name === '污水' ? 'dirty' : name === '雨水' ? 'rain' : 'mix')
export const sortTextOf = (code: SortCode) => (code === 'normal' ? '' : sortNames[code])

/** A feature with the attributes that lists show and edits send. An attribute that is not stored is missing here too. */
export interface FacilityEntry extends PipeFeature {
  aliasName: string
  /** While the type is being edited, the table that was chosen. */
  tableName: string
  /** The table that the server keeps it in. */
  originTableName: string
  isPoint: boolean
  /** One vertex for a point; none when the answer had no position. */
  path: Path
  type: SortCode
  /** A well's category; of rain inlets and pipe points, whether they are a connection. */
  pipeType?: string
  owner?: string
  workId?: string
  objectId?: string
  usid?: string
  cuuid?: string
  groundHeight: Id
  underHeight: Id
  error_mixed?: string
  /** A pipe's diameter in millimetres stands in both; a canal is measured in metres. */
  width?: Id
  height?: Id
  /** "倒虹管", "涌边管", or "涌边倒虹管" for both. */
  pipeLineType?: string
  grade?: string
  beg_h?: Id
  end_h?: Id
  runState?: string
  /** Only gates and pump wells have one. */
  form?: WorksForm
  /** Set by the problem-point screens: the problem that the feature is edited for, and the metres it is about. */
  problem?: unknown
  length?: Id
}

/** The value under the last of these captions. Unlike `fieldOf` it tells a missing attribute from an empty one. */
export const stored = ({ fieldDetails }: PipeFeature, ...captions: string[]): string | undefined =>
  fieldDetails.filter(({ key }) => captions.includes(key)).at(-1)?.value

function typeOf(feature: PipeFeature): SortCode {
  const sort = stored(feature, '类别', '管类')
  return sort === undefined ? 'normal' : sortCodeOf(sort)
}

/** The category as the server has it, whatever has been chosen since. */
export function storedCategory(feature: PipeFeature, tableName: string, aliasName: string) {
  if (tableName === tables.tee) return aliasName
  return stored(feature, [tables.inlet, tables.pipePoint].includes(tableName) ? '混接类型' : '窨井类别')
}

/** The vertices of a point, a line, or the first path of several. */
export function pathOf(wkt?: string): Path {
  const shape = read<Coordinates | Path | Path[]>(wkt) ?? []
  const depth = Array.isArray(shape[0]) ? (Array.isArray(shape[0][0]) ? 3 : 2) : 1
  const path = (depth === 3 ? shape[0] : depth === 2 ? shape : [shape]) as Path
  return path.every(([x, y]) => Number.isFinite(x) && Number.isFinite(y)) ? path : []
}

type Table = Pick<PipeFeatureGroup, 'tableName' | 'aliasName'>

export function entryOf(feature: PipeFeature, { tableName, aliasName }: Table): FacilityEntry {
  const value = (caption: string) => stored(feature, caption)
  const pipeType = storedCategory(feature, tableName, aliasName)
  const isWell = tableName === tables.well
  return {
    ...feature,
    aliasName,
    tableName,
    originTableName: tableName,
    isPoint: !isLine(tableName),
    path: pathOf(feature.wkt),
    type: typeOf(feature),
    pipeType,
    owner: value('管理单位'),
    workId: value('作业编号'),
    objectId: value('图层对象id'),
    usid: value('标识码'),
    groundHeight: value('地面高程') || 0,
    underHeight: value('井底高程') || 0,
    ...(isWell && { cuuid: value('cuuid') }),
    ...(isWell && pipeType === connectionWell && { error_mixed: value('是否错混接') }),
    ...(isWell && pipeType === '泵井' && { form: pumpFormOf(value) }),
    ...(tableName === tables.gate && { form: gateFormOf(value) }),
    ...(tableName === tables.outlet && { runState: value('是否封堵') }),
    ...(tableName === tables.pipe && { width: value('管径（毫米）'), height: value('管径（毫米）') }),
    ...(tableName === tables.canal && { width: value('管径宽（米）'), height: value('管径高（米）') }),
    ...(isDrain(tableName) && {
      pipeLineType: value('截污管类型'),
      grade: value('管线等级'),
      beg_h: value('起点管底高程'),
      end_h: value('终点管底高程'),
    }),
  }
}

export const entriesOf = (groups: PipeFeatureGroup[]) =>
  groups.flatMap((group) => group.features.map((feature) => entryOf(feature, group)))

/** What is typed into a copy does not reach the list. */
export const copyOf = (entry: FacilityEntry): FacilityEntry => ({ ...entry, form: entry.form && { ...entry.form } })

/** The point, or the first vertex of a line. */
export function placeOf({ path: [first] }: Pick<FacilityEntry, 'path'>): GridPoint | undefined {
  return first && { x: first[0]!, y: first[1]! }
}

/** A work number of one character is a placeholder. */
export const codeOf = ({ workId, primaryField }: { workId?: string; primaryField: string }) =>
  workId && workId.length > 1 ? workId : primaryField

export const titleOf = (entry: FacilityEntry) => entry.cuuid || codeOf(entry)

// The tabs of the list

const tabAliases = {
  管线: ['排水管道'],
  沟渠: ['沟渠'],
  窨井: ['窨井', '三通'],
  其他: ['管线点', '闸门点', '雨水口', '排放口', '拍门', '自来水给水管'],
}
export type Tab = keyof typeof tabAliases
const allTabs = Object.keys(tabAliases) as Tab[]

/** All four, those of the answer first. For the order a tee counts as 其他, although it is listed under 窨井. */
export function tabsOf(groups: PipeFeatureGroup[]): Tab[] {
  const found = groups.map(({ aliasName }) => allTabs.find((tab) => tabAliases[tab][0] === aliasName) ?? '其他')
  return [...new Set([...found, ...allTabs])]
}

export const entriesOfTab = (entries: FacilityEntry[], tab: Tab) =>
  entries.filter(({ aliasName }) => tabAliases[tab].join('').includes(aliasName))

type Identity = Pick<FacilityEntry, 'usid' | 'objectId'>

/** Features without a number are known by their ids, which repeat across tables. */
export const isSameFeature = (one?: Identity) => (other: Identity) =>
  one?.usid ? other.usid === one.usid : !other.usid && other.objectId === one?.objectId

/** The points at which a new line from `start` may end. */
export function endPointsOf(groups: PipeFeatureGroup[], start?: Identity) {
  const isStart = isSameFeature(start)
  const eligible = groups.filter(({ aliasName }) => ['窨井', '管线点', '雨水口', '排放口', '拍门'].includes(aliasName))
  return entriesOf(eligible).filter((entry) => !isStart(entry))
}
