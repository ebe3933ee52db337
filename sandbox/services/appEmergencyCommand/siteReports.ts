/*
 * Serves the duty points on the map and takes in what crews tell of them. A report passes the
 * checks on crew, state, photos and place, is stored by `addReport`, and may then change the
 * crew's own task. Crews and places are the shared objects of the other modules, changed in place,
 * so the next request sees the new state. A point added during a warning carries its `startId`,
 * which hides it once that warning is over.
 */
import type { DutyPoint, ReportState, WaterPoint } from '../../../src/net/emergencyService'
import { placeIn } from '../../city/places'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { storedFiles } from '../common/files'
import { addReport } from './crews'
import { closeArrivalNotices } from './notices'
import { addPlace, findPlace, located, places, regionOf } from './places'
import {
  crewLedBy,
  crewWithMember,
  log,
  needCrew,
  pointState,
  runningWarning,
  waterReports,
  type Report,
} from './records'

const states: ReportState[] = ['有积水', '无积水', '已处理', '在路上', '任务交办', '已到位']

/** Points that were added in an earlier warning are not shown again. */
const currentPlaces = () => places.value.filter(({ startId }) => !startId || startId === runningWarning()?.startId)

/** From the first report of standing water to the one that ends it. */
function wetSpan(told: Report[]): string {
  // `told` must not be empty and runs from old to new. The cuts count on times written as
  // "YYYY-MM-DD HH:mm:ss": the start keeps month, day, hour and minute, the end only hour and
  // minute. Without any report of standing water the span is empty.
  const began = told.find(({ state }) => state === '有积水')?.reportTime
  const last = told.at(-1)!
  return began ? `${began.slice(5, 16)} 至 ${last.state === '有积水' ? '今' : last.reportTime.slice(11, 16)}` : ''
}

/** A point that is known already is taken as it is. */
const pointOf = ({ params }: Call) => findPlace(params.oid) ?? addPlace(params, runningWarning()?.startId)

export const siteReportServices: Handlers = {
  '/emg/problemReport/getAllDefenceAndWaterPoint': takes.form((): DutyPoint[] =>
    currentPlaces().map(({ oid, type, name, wkt, x, y, unit, district }) => ({
      ...{ oid, type, name, unit, district, state: pointState(oid) },
      ...(type === '历史风险点' ? { x, y } : { wkt }),
    })),
  ),

  '/emg/problemReport/getRegionAndUnitByPoint': takes.form(({ params }) => regionOf(placeIn(params))),

  '/emg/problemReport/summitProblemReport': takes.form(({ user, params }) => {
    const userId = Number(user.id)
    // A member who reports for his crew sends `affiliate` 1. If he rides with none, or did not
    // send it, he must lead a crew himself, or `needCrew` refuses.
    const crew = (Number(params.affiliate) === 1 && crewWithMember(userId)) || needCrew(userId)
    if (!states.includes(params.state)) throw new Refusal('上报状态不正确')
    const ids: string[] = JSON.parse(params.uploadFileIds || '[]')
    // Ids that match no file stored for this server are dropped silently; one photo that matches
    // is enough.
    const photos = storedFiles.value.filter(({ id, server }) => server === 'emg' && ids.includes(id))
    if (!photos.length) throw new Refusal('请上传现场照片')
    // Only standing water has measurements; for the other states they stay blank, whatever was
    // sent.
    const measured = (name: string) => (params.state === '有积水' ? Number(params[name]) : '')
    const { state, reason = '', handle = '', traff = '', roadName = '', remark = '' } = params
    const isOnTheWay = state === '在路上'
    if (!isOnTheWay && !crew.pointId && !params.locationWkt) throw new Refusal('请选择上报地点')
    // A patrol on its roads names a road, or the point at which it has found water. That becomes its task.
    const place = isOnTheWay ? undefined : places.value.find(({ wkt }) => wkt === params.locationWkt)
    if (state === '有积水' && !crew.pointId && place) crew.pointId = place.oid
    // The crew's task point comes before the place picked on the map. With neither, the report
    // stands under 0, which is no place's `oid`, and so it colours no point.
    const report = addReport(crew, {
      ...{ userId, state, reason, handle, traff, roadName, remark, pointId: crew.pointId || (place?.oid ?? 0) },
      ...{
        waterHeight: measured('waterHeight'),
        waterLength: measured('waterLength'),
        waterWidth: measured('waterWidth'),
      },
    })
    // The photos can be tied to the report only now that it has its id.
    for (const photo of photos) photo.bizId = report.id
    if (state === '已到位') closeArrivalNotices(userId)
    // A patrol that is done with a point goes back to its roads.
    if (crew.teamType === '巡防组' && (state === '已处理' || state === '任务交办')) {
      // The report already holds the point's number, so clearing the task here does not detach it.
      Object.assign(crew, { pointId: 0, state: '已出勤未到位', isNear: false })
    }
  }),

  // The point becomes the task of a patrol that finds it.
  '/emg/waterpoint/addWaterPoint': takes.form((call) => {
    const crew = crewLedBy(Number(call.user.id)) ?? crewWithMember(Number(call.user.id))
    // Refused before `pointOf` runs, since that may add a place which would otherwise stay behind.
    if (!crew) throw new Refusal('出勤后才能新增风险点')
    const place = pointOf(call)
    if (crew.teamType === '巡防组') Object.assign(crew, { pointId: place.oid, state: '已到位', isNear: true })
    // Crews other than patrols keep their own task, so the copy puts the line under the added
    // point and not under theirs.
    log({ ...crew, pointId: place.oid }, `${call.user.name}新增风险点${place.name}`)
    return place.oid
  }),
  '/emg/waterpoint/leadAddWaterPoint': takes.form((call) => pointOf(call).oid),

  '/emg/turnOutInfo/updateExtraTurnOutPoint': takes.form(({ user, params }) => {
    const crew = needCrew(Number(user.id))
    if (crew.turnOutType !== 'extra') throw new Refusal('当前不是额外出勤')
    if (!findPlace(params.oid)) throw new Refusal('风险点不存在')
    crew.pointId = Number(params.oid)
  }),

  '/emg/waterpoint/updateWaterPointXAndY': takes.form(({ user, params }) => {
    const crew = needCrew(Number(user.id))
    // A missing `oid` or 0 means the point that the crew is on now.
    const place = findPlace(Number(params.oid) || crew.pointId)
    // A point of this type keeps its position and name; the request only makes it the crew's task.
    if (place?.type === '历史风险点') return void (crew.pointId = place.oid)
    if (place?.type !== '新增风险点') throw new Refusal('只能修改新增的风险点')
    // `located` throws before anything is assigned, so a refused request leaves the place as it
    // was. `oid`, `type` and `startId` are kept.
    Object.assign(place, located(params))
    log(crew, `${user.name}将任务点改为${place.name}`)
  }),

  '/emg/waterpoint/getWaterPointList': takes.get(() => ({
    listDetail: currentPlaces().flatMap(({ oid, name, type }): WaterPoint[] => {
      const told = waterReports(oid)
      // The newest report decides the state. Points without a water report are left out, except
      // added ones.
      if (told.length) return [{ oid, name, layerName: type, state: told.at(-1)!.state, time: wetSpan(told) }]
      // A point is added because water stands there.
      return type === '新增风险点' ? [{ oid, name, layerName: type, state: '有积水', time: '待上报' }] : []
    }),
  })),
}
