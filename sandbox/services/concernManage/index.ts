/*
 * Keeps the focus points in memory and answers the calls that list, read, create and change them
 * and their samples. The seeds come from tracing the drains upstream of three fixed places, and
 * the extent of each trace decides which units belong to the point. Changes to an existing point,
 * and saves of its samples, first pass a lookup that refuses unknown and closed points. Lists and
 * details are built from the same records, so a change shows in the next call.
 */
import { storedUnit } from '../../../src/areas/appIndex/concernManage/records'
import type { FlowAreaUnit, FocusPoint, StoredSample, StoredUnit } from '../../../src/net/pipe/concernPoints'
import type { GridPoint, PipeTraceResult } from '../../../src/net/pipeTypes'
import { addAccounts } from '../../accounts'
import type { Area } from '../../area'
import { areaWkt, reaches, readArea } from '../../city/shapes'
import { stations } from '../../city/stations'
import { drainsNear, upstream } from '../../city/trace'
import { connections, units } from '../../city/units'
import { day, now, timeText } from '../../clock'
import { Refusal, takes, type Handlers } from '../../handler'
import { among, pageOf } from '../../paging'
import { newId, remember } from '../../state'
import { withRight } from '../facility/rights'

// Two accounts of one department that differ only in the add menu, which is the right that `add`
// below asks for.
addAccounts('关注点', [
  {
    id: '1921',
    loginName: 'guanzhudian',
    name: '唐宁',
    department: 103,
    menus: ['app-concern-manage-view', 'app-concern-manage-add'],
  },
  { id: '1922', loginName: 'guanzhukan', name: '宋佳', department: 103, menus: ['app-concern-manage-view'] },
])

type Point = FocusPoint & { trace?: PipeTraceResult; units: StoredUnit[]; samples: StoredSample[] }

/** The units that touch an area. */
function unitsIn(wkt = ''): FlowAreaUnit[] {
  // When `readArea` yields nothing for the text, the filter lets no unit through and the answer is
  // an empty list.
  const area = readArea(wkt)
  return units
    .filter(({ ring }) => area && reaches(area, ring))
    .map(({ cuuid, name, road, ring }) => ({
      blockid: cuuid,
      subtype: name,
      addfield5: road,
      inHouseWellNum: connections.value.filter(({ unit, cancelled }) => unit === cuuid && !cancelled).length,
      wkt: { value: areaWkt(ring) },
    }))
}

/** The level gauges that the server links to a point: the nearest three within a kilometre. */
const gaugesNear = ({ x, y }: GridPoint) =>
  stations
    .filter(({ type, unregistered, dataRole }) => type === 'WD' && !unregistered && !dataRole)
    .map((station) => ({ facilityId: station.facilityId, away: Math.hypot(station.x - x, station.y - y) }))
    .filter(({ away }) => away < 1000)
    .sort((one, other) => one.away - other.away)
    .slice(0, 3)

/**
 * Traced once, when the module loads; the factory of `focusPoints` reuses these traces whenever it
 * runs.
 */
const traced = [
  { fpName: '泰城路合流管接入点', stateText: '问题', x: 42835, y: 30184 },
  { fpName: '泰城路雨水排口', stateText: '可疑', x: 43060, y: 30196 },
  { fpName: '泰城路西段污水管', stateText: '关闭', x: 40335, y: 30184 },
].map((point) => {
  // A seed needs a drain near it: with an empty result `pipe` is undefined, and reading its
  // `fields` throws while the module loads.
  const [pipe] = drainsNear(point, 1)
  return { ...point, flPointUsid: pipe!.fields.usid, trace: upstream([pipe!])! }
})

export const focusPoints = remember((): Point[] =>
  traced.map((point, at) => {
    // `west` moves the sample and raises its COD as well: 75 beside the point at x 42835 gives x
    // 42760 and a COD of "255", while 0 gives "180" at the point itself.
    const sample = (codeNo: string, analysisName: string, west: number, days: number): StoredSample => ({
      ...{ id: newId(), codeNo, analysisName, analysisTime: timeText(now() - days * day) },
      itemInfo: JSON.stringify({
        x: point.x - west,
        y: point.y,
        COD: String(180 + west),
        ammoniaNitrogen: '24.5',
        waterYield: '36',
      }),
    })
    return {
      ...point,
      id: at + 1,
      workInfo: JSON.stringify({ remark: '晴天水量偏大，已安排取样' }),
      units: unitsIn(point.trace.allBFExtent).map(storedUnit),
      samples: [sample('+', point.fpName, 0, 3), sample('A', '上游检查井', 75, 2)],
    }
  }),
)

function pointOf(id: unknown) {
  // `Number` lets the text "2" find point 2; a missing id becomes NaN, which equals nothing and is
  // refused.
  const point = focusPoints.value.find((other) => other.id === Number(id))
  if (!point) throw new Refusal('关注点不存在')
  return point
}

/**
 * Every change of state goes through here too, so a closed point cannot be opened again.
 */
function openPointOf(id: unknown) {
  if (pointOf(id).stateText === '关闭') throw new Refusal('关注点已关闭，不能修改')
  return pointOf(id)
}

/**
 * Leaves out the trace, units and samples, which only `getFocusPointById` hands over, so the list
 * stays light.
 */
const headOf = ({ id, fpName, stateText, x, y, workInfo, flPointUsid }: Point) => ({
  id,
  fpName,
  stateText,
  x,
  y,
  workInfo,
  flPointUsid,
})
/**
 * Lists arrive as JSON text in a form field; a missing or empty one counts as no entries.
 */
const listIn = (text?: string) => JSON.parse(text || '[]')

const add = withRight(['app-concern-manage-add'], ({ params }) => {
  const { fpName, stateText, workInfo, flPointUsid, bfWkt } = params
  // The newest comes first. The id is worked out before the point goes in, so after the three
  // seeds the next one gets 4. This stays unique only as long as no point is ever removed.
  focusPoints.value.unshift({
    ...{
      id: focusPoints.value.length + 1,
      fpName,
      stateText,
      workInfo,
      flPointUsid,
      x: Number(params.x),
      y: Number(params.y),
    },
    trace: {
      allBFExtent: bfWkt,
      pipeLineResult: listIn(params.pipeLineResult),
      showRecords: listIn(params.showRecords),
    },
    units: listIn(params.flowAreaList),
    samples: listIn(params.analaysisPointList).map((sample: StoredSample) => ({ ...sample, id: newId() })),
  })
})

const handlers: Handlers = {
  '/vrek/focusPoint/list': takes.get(({ params }) => pageOf(focusPoints.value.map(headOf), params)),
  '/vrek/focusPoint/getFocusPointById': takes.get(({ params }) => {
    const point = pointOf(params.focusId)
    return {
      focusPoint: headOf(point),
      flowConnectAnalysisBF: { mapAnalyzeResult: point.trace },
      flowAreaList: point.units,
      analaysisPointList: point.samples,
      facilityRltList: gaugesNear(point).map(({ facilityId }) => ({ facilityId })),
    }
  }),
  '/vrek/focusPoint/getWaterUserByAnalysis': takes.form(({ params }) => ({
    flowAreaList: unitsIn(params.allBFExtent),
  })),
  '/vrek/focusPoint/save': takes.form((call) => {
    const { id, fpName, stateText, workInfo } = call.params
    if (!fpName || !stateText) throw new Refusal('名称和状态不能为空')
    // With an id only the state and the work info change; the name, place and trace stay as they
    // were. A missing, empty or zero id is falsy as a number and creates a point instead.
    if (Number(id)) Object.assign(openPointOf(id), { stateText, workInfo })
    else add(call)
  }),
  '/vrek/analaysisPoint/save': takes.form(
    ({ params: { id, focusId, codeNo, analysisName, analysisTime, itemInfo } }) => {
      const { samples } = openPointOf(focusId)
      const sample = { id: id || newId(), codeNo, analysisName, analysisTime, itemInfo }
      // A known id is replaced where it stands. Without one the index is the length, so the
      // assignment below appends: beside two samples the new one lands at index 2. An unknown id
      // gives -1 and is refused.
      const at = id ? samples.findIndex((other) => other.id === id) : samples.length
      if (at < 0) throw new Refusal('分析点不存在')
      samples[at] = sample
      return { id: sample.id }
    },
  ),
  '/vrek/analaysisPoint/delAnalysisPoint': takes.get(({ params }) => {
    // Only the sample's id is read, so all points are gone through; an id that none of them holds
    // changes nothing.
    for (const point of focusPoints.value) point.samples = point.samples.filter(({ id }) => id !== params.id)
  }),
  '/iot/facility/getFacilityMap': takes.get(({ params }) =>
    stations
      .filter(({ facilityId }) => among(params.ids || '-', facilityId))
      .map(({ facilityId, imei, name }) => ({ facilityId, imei, name })),
  ),
}

export const concernManage: Area = { handlers: [handlers] }
