import type {
  DrainageSlice,
  GridPoint,
  PipeFeatureGroup,
  PipeTraceResult,
  PipeUsage,
  StandardVersion,
} from '../pipeTypes'
import { getPath, postJson, postJsonForData, type RequestOptions } from '../requestLayer'
import { by, service, type Id } from '../serviceTable'
import { workingModule } from './workingModule'

/** A point, and metres around it. */
export type Nearby = GridPoint & { bufferDistance: number }

const working = 'chart'
const withUnits = 'chart,gzgxchartTemp'

/** The charts that are searched depend on the work that the user is doing, as it is when the request is sent. */
export const chartFor = (charts: Record<string, string>) => charts[workingModule.id]

/** Water mains, which concern nobody here. */
const withoutMains = (groups: PipeFeatureGroup[]) => groups.filter(({ tableName }) => tableName !== 'GS_FNORTNLN_ZY')

const table = service({
  queryPipeLineNearby: by.change<Nearby & { layerId: string; connip?: string }, PipeFeatureGroup[] | undefined>(
    'queryPipeByGeometry',
  ),
  queryFacilityByUsid: by.change<{ layerName: string; usid: string }, StandardVersion | undefined>(),
  /** Nothing where no slice lies. */
  getPolygonByPoint: by.postQuery<GridPoint, DrainageSlice | undefined>(),
  /** What the water does from a point on. "1" follows it up or down. */
  getPipeAnalyze: by.change<
    GridPoint & { pointBufferDistance: number; connectUp: '0' | '1'; connectDown: '0' | '1' },
    { mapAnalyzeResult?: PipeTraceResult } | undefined
  >(),
  getCommonsDict: by.getJson<{ groupDirt: string }, { text: string; value: string }[]>(),

  // The slices that drain into a well. `layer` is the well's table.
  queryPipeUsage: by.postQuery<{ wellId: Id; layer: string }, PipeUsage[] | undefined>(),
  removePipeUsage: by.postQuery<{ wellId: Id; layer: string; unitCuuid: string }>(),
  savePipeUsage: by.postJsonForData<{ wellId: Id; layer: string; unitCuuid: string }>(),
})

/** What lies where. */
export const queries = {
  ...table,

  /** All around a point. `nature` "农污" asks for farm facilities too. */
  async queryPipeByPoint({ x, y, bufferDistance, nature }: Nearby & { nature?: '农污' }, options?: RequestOptions) {
    const connip = chartFor({ unitJudge: withUnits }) ?? working
    const query = { x, y, bufferDistance, connip, nature }
    return withoutMains(await postJsonForData<PipeFeatureGroup[]>(getPath('queryPipeByGeometry'), query, options))
  },

  /** All in an area. */
  async queryFacilityByWKT(wkt: string, options?: RequestOptions) {
    const connip = chartFor({ gwyxt: working, problemPointCheck: working, unitJudge: withUnits })
    const groups = await postJson<PipeFeatureGroup[] | null>(getPath('queryPipeByWkt'), { wkt, connip }, options)
    return withoutMains(groups ?? [])
  },

  /** Only lines, water mains among them. */
  queryPipeLineNearby({ x, y, bufferDistance }: Nearby, options?: RequestOptions) {
    const connip = chartFor({ gwyxt: working, unitJudge: withUnits })
    return table.queryPipeLineNearby({ x, y, bufferDistance, layerId: 'allPipeLineLayer', connip }, options)
  },

  /** Following the water through the whole city can take a while. */
  getPipeAnalyze: (query: Parameters<typeof table.getPipeAnalyze>[0], options?: RequestOptions) =>
    table.getPipeAnalyze(query, { timeout: 20 * 60_000, ...options }),

  savePipeUsage: (
    { wellId, unitCuuid, tableName }: { wellId: Id; unitCuuid: string; tableName: string },
    options?: RequestOptions,
  ) => table.savePipeUsage({ wellId, unitCuuid, layer: tableName }, options),
}
