/*
 * Answers questions about the pipe network around a point or within an area, follows the flow from
 * there, and keeps the links between slices and wells. Places and distances come as call
 * parameters and go to the city modules, whose features are turned into records for the app. Links
 * live in `connections`: adding and deleting both go through `usageOf`, which sees only those not
 * cancelled.
 */
import type { DrainageSlice, OwnEdit, PipeTraceResult } from '../../../src/net/pipeTypes'
import { placeOf } from '../../city/households'
import { ownEdits } from '../../city/editLog'
import { takeBack } from '../../city/edits'
import { isLine } from '../../city/features'
import { groupsOf, recordOf } from '../../city/fields'
import { featureOf } from '../../city/network'
import { placeIn } from '../../city/places'
import { inside, near } from '../../city/queries'
import { areaWkt, wktOf } from '../../city/shapes'
import { downstream, drainsNear, upstream } from '../../city/trace'
import { connections, sliceAt, slices } from '../../city/units'
import { takes, type Call, type Handlers } from '../../handler'

type Params = Call['params']

/** Where the slices that drain into a well are kept. */
const usageOf = ({ wellId, layer }: Params) => {
  // A link is kept under the well's `usid`, not under the `wellId` of the call.
  const { usid = '' } = featureOf(layer, wellId).fields
  return connections.value.filter(({ well, cancelled }) => well === usid && !cancelled)
}

/** The pipe network: asked and followed. */
export const pipeServices: Handlers = {
  '/vrek/pipeQuery/queryPipeLayerFeatureByPoint': takes.getOrForm(({ params }) => {
    const found = near(placeIn(params), Number(params.bufferDistance), params)
    return groupsOf(params.layerId === 'allPipeLineLayer' ? found.filter(isLine) : found)
  }),
  '/vrek/pipeQuery/simpleQueryPipeLayerFeatureByWkt': takes.form(({ params }) => groupsOf(inside(params.wkt, params))),

  '/vrek/pipeAnalyze/flowConnectAnalysis': takes.get(({ params }): { mapAnalyzeResult?: PipeTraceResult } => {
    const starts = drainsNear(placeIn(params), Number(params.pointBufferDistance))
    // Only '1' asks for the upstream side; any other value goes downstream.
    return { mapAnalyzeResult: params.connectUp === '1' ? upstream(starts) : downstream(starts) }
  }),
  '/vrek/focusPoint/flowConnectAnalysisBF': takes.get(({ params }) => {
    const starts = drainsNear(placeIn(params), Number(params.pointBufferDistance))
    const mapAnalyzeResult = upstream(starts, Number(params.addLineBufferdistance))
    if (!mapAnalyzeResult) return { success: false, msg: '该点附近没有管线' }
    return { success: true, msg: '', mapAnalyzeResult, pipeLineClick: recordOf(starts[0]!) }
  }),

  // Slices and wells

  '/vrek/pipeDailyStats/getPolygonByPoint': takes.postQuery(({ params }): DrainageSlice | undefined => {
    // The empty object keeps the destructuring from failing where there is no slice. `ring` is
    // then undefined, and so is the answer.
    const { ring, ...slice } = sliceAt(placeIn(params)) ?? {}
    return ring && { ...slice, ...placeOf(placeIn(params)), rings: areaWkt(ring) }
  }),
  '/vrek/recipientsRlt/queryBothRlt': takes.postQuery(({ params }) =>
    usageOf(params).flatMap(({ unit }) =>
      slices
        .filter(({ cuuid }) => cuuid === unit)
        .map(({ cuuid, name, ring }) => ({ unitCuuid: cuuid, name, wkt: areaWkt(ring) })),
    ),
  ),
  '/vrek/recipientsRlt/saveBothRlt': takes.form(({ params }) => {
    const { usid = '' } = featureOf(params.layer, params.wellId).fields
    const known = usageOf(params).find(({ unit }) => unit === params.unitCuuid)
    // A live link isn't added twice. A cancelled one doesn't count as known, so linking again adds
    // a new entry beside it.
    if (!known) connections.value.push({ unit: params.unitCuuid, well: usid, cancelled: false })
    return { wellId: params.wellId, unitCuuid: params.unitCuuid }
  }),
  '/vrek/recipientsRlt/deleteBothRlt': takes.postQuery(({ params }) => {
    // `usageOf` gives the stored objects themselves, so the mark stays in `connections`. Links of
    // the same well to other slices keep their value.
    for (const connection of usageOf(params)) connection.cancelled ||= connection.unit === params.unitCuuid
  }),

  // The user's own corrections

  '/vrek/operateNo/reBackFeture': takes.get(({ user }) => wktOf(takeBack(user).path)),
  '/vrek/pipe2Update/toComformityInChart': takes.get(() => {}),
  '/vrek/pipeEditLog/getOwnerOperateLogsInfo': takes.get(({ user }): OwnEdit[] => ownEdits(user)),
}
