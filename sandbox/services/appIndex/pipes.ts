import type { DrainageSlice, OwnEdit, PipeTraceResult } from '../../../src/net/pipeTypes'
import { deletedBetween, ownEdits } from '../../city/editLog'
import {
  addLine,
  addPoint,
  changeFeature,
  moveFeature,
  removeFeature,
  restoreFeature,
  takeBack,
} from '../../city/edits'
import { isLine, tables, type Chart, type Feature, type Table } from '../../city/features'
import { groupsOf, recordOf } from '../../city/fields'
import { featureOf, featuresOf } from '../../city/network'
import { inside, near } from '../../city/queries'
import { areaWkt, wktOf } from '../../city/shapes'
import { downstream, drainsNear, upstream } from '../../city/trace'
import { connections, sliceAt, slices } from '../../city/units'
import type { Call, Handler, Handlers } from '../../handler'

type Params = Call['params']

const pointOf = ({ x, y }: Params) => ({ x: Number(x), y: Number(y) })

const correct: Handler = ({ user, params }) => {
  const feature = featureOf(params.tableName, params.objectId)
  if (params.change === '3') return removeFeature(user, feature)
  const tableName = params.change === '1' ? params.newLayer : undefined
  // Of a pump well, `flow` is how much it lifts.
  changeFeature(user, feature, params, { tableName, turned: isLine(feature) && params.flow === '1' })
}

const connect =
  (schame: Chart): Handler =>
  ({ user, params }) => {
    const ends = { from: params.startUsid, to: params.endUsid }
    addLine(user, { tableName: params.tableName, schame, request: params }, ends)
  }

/** Deleted features have captions of their own. */
const deletedColumns = {
  usid: '标识码',
  work_id: '作业编号',
  sort: '类别',
  managedept: '管理单位',
  sx: '起点坐标x',
  sy: '起点坐标y',
  ex: '终点坐标x',
  ey: '终点坐标y',
}

function deletedOf(feature: Feature) {
  const [[sx, sy] = [], [ex, ey] = []] = [feature.path[0], feature.path.at(-1)]
  const record: Record<string, unknown> = { ...feature.fields, ...(isLine(feature) && { sx, sy, ex, ey }) }
  return {
    guid: feature.fields.cuuid,
    objectid: feature.fields.objectid,
    // Misspelt by the server.
    detalls: Object.entries(deletedColumns).map(([column, aliasName]) => ({
      aliasName,
      [column]: record[column] ?? '',
    })),
  }
}

/** Where the slices that drain into a well are kept. */
const usageOf = ({ wellId, layer }: Params) => {
  const { usid = '' } = featureOf(layer, wellId).fields
  return connections.value.filter(({ well, cancelled }) => well === usid && !cancelled)
}

/** The pipe network: asked, followed and corrected. */
export const pipeServices: Handlers = {
  '/vrek/pipeQuery/queryPipeLayerFeatureByPoint': ({ params }) => {
    const found = near(pointOf(params), Number(params.bufferDistance), params)
    return groupsOf(params.layerId === 'allPipeLineLayer' ? found.filter(isLine) : found)
  },
  '/vrek/pipeQuery/simpleQueryPipeLayerFeatureByWkt': ({ params }) => groupsOf(inside(params.wkt, params)),

  /** What the standard library says of a feature, whatever it is taken for there. */
  '/vrek/pipe2Update/getInfoByUsid': ({ params: { usid, layerName } }) => {
    const known = featuresOf('standard').filter(({ fields }) => fields.usid === usid)
    const records = (Object.keys(tables) as Table[]).map((table) => [
      table,
      known.filter((feature) => feature.table === table).map(recordOf),
    ])
    const inChart = featuresOf().find(({ table, fields }) => table === layerName && fields.usid === usid)
    return { ...Object.fromEntries(records), chartLayer: layerName, chartObjId: inChart?.fields.objectid }
  },

  '/vrek/pipeAnalyze/flowConnectAnalysis': ({ params }): { mapAnalyzeResult?: PipeTraceResult } => {
    const starts = drainsNear(pointOf(params), Number(params.pointBufferDistance))
    return { mapAnalyzeResult: params.connectUp === '1' ? upstream(starts) : downstream(starts) }
  },
  '/vrek/focusPoint/flowConnectAnalysisBF': ({ params }) => {
    const starts = drainsNear(pointOf(params), Number(params.pointBufferDistance))
    const mapAnalyzeResult = upstream(starts, Number(params.addLineBufferdistance))
    if (!mapAnalyzeResult) return { success: false, msg: '该点附近没有管线' }
    return { success: true, msg: '', mapAnalyzeResult, pipeLineClick: recordOf(starts[0]!) }
  },

  // Slices and wells

  '/vrek/pipeDailyStats/getPolygonByPoint': ({ params }): DrainageSlice | undefined => {
    const { ring, ...slice } = sliceAt(pointOf(params)) ?? {}
    return ring && { ...slice, rings: areaWkt(ring) }
  },
  '/vrek/recipientsRlt/queryBothRlt': ({ params }) =>
    usageOf(params).flatMap(({ unit }) =>
      slices
        .filter(({ cuuid }) => cuuid === unit)
        .map(({ cuuid, name, ring }) => ({ unitCuuid: cuuid, name, wkt: areaWkt(ring) })),
    ),
  '/vrek/recipientsRlt/saveBothRlt': ({ params }) => {
    const { usid = '' } = featureOf(params.layer, params.wellId).fields
    const known = usageOf(params).find(({ unit }) => unit === params.unitCuuid)
    if (!known) connections.value.push({ unit: params.unitCuuid, well: usid, cancelled: false })
    return { wellId: params.wellId, unitCuuid: params.unitCuuid }
  },
  '/vrek/recipientsRlt/deleteBothRlt': ({ params }) => {
    for (const connection of usageOf(params)) connection.cancelled ||= connection.unit === params.unitCuuid
  },

  // Corrections

  '/vrek/pipe2Update/editPointAttribute': correct,
  '/vrek/pipe2Update/editLineAttribute': correct,
  '/vrek/pipe2Update/movePoint': ({ user, params }) => {
    moveFeature(user, featureOf(params.tableName, params.objectid), pointOf(params), params.addr)
  },
  '/vrek/pipe2Update/increatePoint': ({ user, params }) => {
    const schame = params.isTempChart === '1' ? 'gzgxchartTemp' : 'default'
    const { fields } = addPoint(user, { tableName: params.tableName, schame, request: params }, pointOf(params))
    return { usid: fields.usid, objectId: fields.objectid }
  },
  '/vrek/pipe2Update/increateLine': connect('default'),
  '/vrek/uploadUnitFileLog/pointConnect': connect('gzgxchartTemp'),
  '/vrek/pipeUpdateFieldValue/setPipeLineGradeById': ({ user, params }) => {
    changeFeature(user, featureOf(params.layerName, params.objectId), { grade: params.grade })
  },
  '/vrek/pipe3Update/batchDeleteData': ({ user, params }) => {
    const all = (table: Table, ids: string) => (JSON.parse(ids) as number[]).map((id) => featureOf(table, id))
    // All of them are looked up before the first one goes.
    const lines = [...all('PS_PIPE_ZY', params.pipeIds), ...all('PS_CANAL_ZY', params.canalIds)]
    for (const line of lines) removeFeature(user, line)
  },
  '/vrek/pipe2Update/getDeleteFetureInfos': ({ params }) => {
    const deleted = deletedBetween(params.startDate, params.endDate)
    return [...new Set(deleted.map(({ table }) => table))].map((table) => ({
      layerName: table,
      layer: tables[table],
      details: deleted.filter((feature) => feature.table === table).map(deletedOf),
    }))
  },
  '/vrek/pipe2Update/renewFeture': ({ user, params }) => {
    restoreFeature(user, params.layerName, params.objectid)
  },
  '/vrek/operateNo/reBackFeture': ({ user }) => wktOf(takeBack(user).path),
  '/vrek/pipe2Update/toComformityInChart': () => {},
  '/vrek/pipeEditLog/getOwnerOperateLogsInfo': ({ user }): OwnEdit[] => ownEdits(user),
}
