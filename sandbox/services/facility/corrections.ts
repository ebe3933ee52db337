/*
 * Takes in the corrections that users make to the pipe network, and undoes deletions. The handlers
 * read the request, find the feature by table and id, and leave the change itself to the editing
 * functions of the city, to which they pass the user. Changes to the working chart need an editing
 * right, except for adding a point; the queries need none. Connections between wells and units are
 * kept apart from the features, so a correction of a well's type has to bring them up to date.
 */
import { deletedBetween } from '../../city/editLog'
import { addLine, addPoint, changeFeature, moveFeature, removeFeature, restoreFeature } from '../../city/edits'
import { isLine, tables, type Chart, type Feature, type Table } from '../../city/features'
import { recordOf } from '../../city/fields'
import { featureOf, featuresOf } from '../../city/network'
import { placeIn } from '../../city/places'
import { readArea } from '../../city/shapes'
import { connections } from '../../city/units'
import { Refusal, takes, type Call, type Handler, type Handlers } from '../../handler'
import { withRight } from './rights'

type Params = Call['params']

/** Whoever reviews problem points puts the network right there too. */
const byEditor = (handler: Handler) => takes.get(withRight(['edit-execution-map', 'problemReviewPression'], handler))

/** Leaves out the numbers that say what is stored in other digits: 4.8 is no correction of "4.80". */
const newValues = (params: Params, { fields }: Feature) =>
  Object.fromEntries(
    Object.entries(params).filter(
      ([column, value]) => !/_h$/.test(column) || value === '' || Number(value) !== Number(fields[column] || 0),
    ),
  )

/**
 * Change '1' moves the feature to the table in newLayer and takes the new values along, '2'
 * changes values where it is, and '3' deletes it. Any other is refused before anything is touched.
 */
const correct: Handler = ({ user, params }) => {
  const feature = featureOf(params.tableName, params.objectId)
  if (params.change === '3') return removeFeature(user, feature)
  if (params.change !== '1' && params.change !== '2') throw new Refusal('不支持该修改类型')
  const tableName = params.change === '1' ? params.newLayer : undefined
  // Of a pump well, `flow` is how much it lifts.
  const turned = isLine(feature) && params.flow === '1'
  // The heights of a line that is turned stay with its ends.
  const values = { ...newValues(params, feature), ...(turned && { beg_h: undefined, end_h: undefined }) }
  // The result is kept apart from `feature`, which still has the values from before; the
  // comparison below needs both.
  const { fields } = changeFeature(user, feature, values, { tableName, turned })
  if (feature.fields.subtype === '接驳井' && fields.subtype !== '接驳井') {
    // They are marked, not removed, and ||= leaves those that were cancelled earlier as they are.
    // Without this a well that has become an inspection well would still be listed with its units.
    for (const connection of connections.value) connection.cancelled ||= connection.well === fields.usid
  }
}

/**
 * Makes one handler per chart, so that lines in the working chart and in the temporary one are
 * added by the same steps.
 */
const connect =
  (schame: Chart): Handler =>
  ({ user, params }) => {
    // Some requests name the managing department `manage`; it is used where managedept is missing
    // or empty.
    const request = { ...params, managedept: params.managedept || params.manage }
    addLine(user, { tableName: params.tableName, schame, request }, { from: params.startUsid, to: params.endUsid })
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
  // The defaults let an empty path through: its coordinates are then undefined and end as empty
  // texts below.
  const [[sx, sy] = [], [ex, ey] = []] = [feature.path[0], feature.path.at(-1)]
  // A point gets no coordinates of ends, so these four captions stay with empty values.
  const record: Record<string, unknown> = { ...feature.fields, ...(isLine(feature) && { sx, sy, ex, ey }) }
  // Each entry holds its value under the column's own name beside the caption, such as ex: 42880
  // beside 终点坐标x.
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

/** Corrections of the working chart, and their undoing. */
export const correctionServices: Handlers = {
  '/vrek/pipe2Update/editPointAttribute': byEditor(correct),
  '/vrek/pipe2Update/editLineAttribute': byEditor(correct),
  '/vrek/pipe2Update/movePoint': byEditor(({ user, params }) => {
    moveFeature(user, featureOf(params.tableName, params.objectid), placeIn(params), params.addr)
  }),
  // Without the right too: whoever records a household may add its connection well.
  '/vrek/pipe2Update/increatePoint': takes.get(({ user, params }) => {
    // Only the text '1' chooses the temporary chart; anything else, or nothing, means the working
    // one.
    const schame = params.isTempChart === '1' ? 'gzgxchartTemp' : 'default'
    const { fields } = addPoint(user, { tableName: params.tableName, schame, request: params }, placeIn(params))
    return { usid: fields.usid, objectId: fields.objectid }
  }),
  '/vrek/pipe2Update/increateLine': byEditor(connect('default')),
  '/vrek/uploadUnitFileLog/pointConnect': byEditor(connect('gzgxchartTemp')),
  '/vrek/pipeUpdateFieldValue/setPipeLineGradeById': byEditor(({ user, params }) => {
    changeFeature(user, featureOf(params.layerName, params.objectId), { grade: params.grade })
  }),

  /** What the standard library says of a feature, whatever it is taken for there. */
  '/vrek/pipe2Update/getInfoByUsid': takes.get(({ params: { usid, layerName } }) => {
    const known = featuresOf('standard').filter(({ fields }) => fields.usid === usid)
    // Every table gets a key, with an empty list where the standard library has nothing under this
    // usid.
    const records = (Object.keys(tables) as Table[]).map((table) => [
      table,
      known.filter((feature) => feature.table === table).map(recordOf),
    ])
    // Looked up in the working chart, and only in the layer asked for. If the feature is not
    // there, chartObjId is undefined while the records are still returned.
    const inChart = featuresOf().find(({ table, fields }) => table === layerName && fields.usid === usid)
    return { ...Object.fromEntries(records), chartLayer: layerName, chartObjId: inChart?.fields.objectid }
  }),

  '/vrek/pipe3Update/batchDeleteData': byEditor(({ user, params }) => {
    // The ids come as a JSON list in a text, so a request without canals has to send '[]'.
    const all = (table: Table, ids: string) => (JSON.parse(ids) as number[]).map((id) => featureOf(table, id))
    // All of them are looked up before the first one goes.
    const lines = [...all('PS_PIPE_ZY', params.pipeIds), ...all('PS_CANAL_ZY', params.canalIds)]
    for (const line of lines) removeFeature(user, line)
  }),
  '/vrek/pipe2Update/getDeleteFetureInfos': takes.get(({ params }) => {
    const deleted = deletedBetween(params.startDate, params.endDate)
    // One group for each table in which something was deleted in that time, in the order in which
    // the tables turn up. No deletions give an empty list.
    return [...new Set(deleted.map(({ table }) => table))].map((table) => ({
      layerName: table,
      layer: tables[table],
      details: deleted.filter((feature) => feature.table === table).map(deletedOf),
    }))
  }),
  '/vrek/pipe2Update/renewFeture': byEditor(({ user, params }) => {
    // Table and object id, as getDeleteFetureInfos lists them, are enough to find the deleted
    // feature.
    restoreFeature(user, params.layerName, params.objectid)
  }),

  '/vrek/problemDetail/updatePipeProblemPoint': takes.postQuery(({ params }) => {
    if (!readArea(String(params.wkt))) throw new Refusal('复核范围无效')
  }),
}
