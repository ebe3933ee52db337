/*
 * Asks the patrol service for facilities around a point or by a shape, and flattens the grouped
 * answer into one record per facility. Both questions go through `query`, which hands the groups
 * to `handleQueryFacility` and turns a failure into undefined. The question by point makes an
 * empty list of that, while the one by shape passes it on, so that its caller can tell a failure
 * from no match. The table name decides which groups are kept and how their facilities are worded.
 */
import type { Coordinates, Path } from '@/map/geometry'
import { read } from '@/map/wkt'
import { patrolService } from '@/net/patrolService'
import type { GridPoint, PipeFeatureGroup } from '@/net/pipeTypes'
import { inOwnWords } from '@/net/requestFailure'
import { behindMask } from '@/shell/loadingMask'

export type WaterType = 'rain' | 'dirty' | 'mix' | 'normal'

/** A well, rain inlet, pipe or canal, with its columns side by side. */
export interface FacilityRecord {
  tableName: string
  aliasName: string
  primaryField: string
  schame: string
  wkt: string
  /** Of a line, the middle of its first stretch. Missing when the shape cannot be read. */
  x?: number
  y?: number
  type: WaterType
  facilityType?: string
  wellName: string
  facilityUsid?: string
  startUsid?: string
  endUsid?: string

  /**
   * From here on the names are those of the server's columns, spread in from `fieldDetails`;
   * `startUsid`, `endUsid` and `facilityUsid` above are copies of three of them.
   */
  usid?: string
  cuuid?: string
  sort?: string
  addr?: string
  start_usid?: string
  end_usid?: string
  d_s?: string
  length?: string
  stat_pipetype?: string
}

const waterTypes: Record<string, WaterType> = { 雨水: 'rain', 污水: 'dirty', 雨污合流: 'mix' }
/**
 * A missing or unlisted `sort` gives 'normal'.
 */
export const getFacilityType = ({ sort = '' }: { sort?: string }) => waterTypes[sort] ?? 'normal'

const always = (word: string) => ({ rain: word, dirty: word, mix: word, normal: word })
/**
 * A table without an entry here is left out of the answer. Wells and pipes have no word for
 * 'normal', so their `facilityType` is then undefined; inlets and canals have one word for
 * whatever water.
 */
const tables: Record<string, { wellName: string; words: Partial<Record<WaterType, string>> }> = {
  PS_WELL_ZY: { wellName: '窨井', words: { rain: '雨水井', dirty: '污水井', mix: '合流井' } },
  PS_COMB_ZY: { wellName: '雨水口', words: always('雨水篦子') },
  PS_PIPE_ZY: { wellName: '', words: { rain: '雨水管', dirty: '污水管', mix: '合流管' } },
  PS_CANAL_ZY: { wellName: '', words: always('沟渠/箱涵') },
}

export const isWell = ({ tableName }: FacilityRecord) => tableName === 'PS_WELL_ZY' || tableName === 'PS_COMB_ZY'
export const isLine = ({ tableName }: FacilityRecord) => tableName === 'PS_PIPE_ZY' || tableName === 'PS_CANAL_ZY'

/** The vertices of a point or a line; none for a text that is neither. */
export function readWkt(wkt: string): Path {
  const shape = read<Coordinates | Path | Path[]>(wkt) ?? []
  // Flattening by two levels reaches the numbers of a point, a line and a list of lines alike. A
  // single one that is not finite voids the whole shape.
  if (!shape.flat(2).every(Number.isFinite)) return []
  if (typeof shape[0] === 'number') return [shape as Coordinates]
  // The parts of a list of lines are strung together into one run of vertices.
  return Array.isArray(shape[0]?.[0]) ? (shape as Path[]).flat() : (shape as Path)
}

function placeOf(wkt: string) {
  // A point has one vertex, so `end` falls back to it and the middle is the point itself. A line
  // that starts (0,0), (10,4) gives (5,2), wherever it goes on to.
  const [start, end = start] = readWkt(wkt)
  if (!start || !end) return { x: undefined, y: undefined }
  return { x: (start[0]! + end[0]!) / 2, y: (start[1]! + end[1]!) / 2 }
}

export function handleQueryFacility(groups: PipeFeatureGroup[] | null | undefined): FacilityRecord[] {
  return (groups ?? []).flatMap(({ tableName, aliasName, features }) => {
    const table = tables[tableName]
    if (!table) return []
    return (features ?? []).map(({ primaryField, wkt, schame, fieldDetails }) => {
      const fields = Object.fromEntries((fieldDetails ?? []).map(({ fieldName, value }) => [fieldName, value]))
      const type = getFacilityType(fields)
      // The raw columns come first, so that a column of the same name cannot replace a field set
      // below.
      return {
        ...fields,
        ...{ aliasName, tableName, primaryField, wkt, schame, type },
        ...placeOf(wkt),
        startUsid: fields.start_usid,
        endUsid: fields.end_usid,
        facilityUsid: fields.usid,
        facilityType: table.words[type],
        wellName: table.wellName,
      }
    })
  })
}

/** Never rejects: a failure is told, and answers nothing, as against an empty list. */
async function query(ask: () => Promise<PipeFeatureGroup[]>) {
  try {
    return handleQueryFacility(await behindMask(ask))
  } catch (error) {
    inOwnWords('查询设施失败，请稍后再试')(error)
    return undefined
  }
}

/** A failure finds nothing. */
export const queryPipeByPoint = async ({ x, y }: GridPoint, bufferDistance: number) =>
  (await query(() => patrolService.queryPipeByPoint({ x, y, bufferDistance, connip: 'chart' }))) ?? []

export const queryPipeAndPointByWkt = (wkt: string) =>
  query(() => patrolService.queryPipeAndPointByWkt({ wkt, connip: 'chart' }))

/** Canals are not counted. */
export function getCleanReportFacilityStat(records: FacilityRecord[]) {
  const sent = ({ wkt, tableName, stat_pipetype = '' }: FacilityRecord) => ({
    wkt,
    layerName: tableName,
    statPipeType: stat_pipetype,
  })
  // Rain inlets go with the wells as points. The lines are filtered by table name because `isLine`
  // would let canals through.
  return patrolService.getCleanReportFacilityStat({
    cleanReportPoints: records.filter(isWell).map(sent),
    cleanReportLines: records
      .filter(({ tableName }) => tableName === 'PS_PIPE_ZY')
      .map((pipe) => ({ ...sent(pipe), dsize: pipe.d_s ?? '' })),
  })
}
