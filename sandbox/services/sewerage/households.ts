/*
 * Serves the households, their wells and the units around a point from city data kept in memory.
 * Households and hook-ups are shared lists that the saving and removing requests change directly,
 * while reads join them with files, reports and the network. A household's `cuuid` is the key that
 * ties all these together.
 */
import { Extent } from '../../../src/map/geometry'
import type { NearbyUnit, SewageUser, SewageUserWellRlt } from '../../../src/net/sewerageService'
import { hookUps, households, placeOf, type CityHousehold } from '../../city/households'
import { featuresOf } from '../../city/network'
import { placeIn } from '../../city/places'
import { distance } from '../../city/shapes'
import { downstream, drainsFrom } from '../../city/trace'
import { sliceAt, units } from '../../city/units'
import { Refusal, takes, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { newId, remember } from '../../state'
import { seedPhotos } from '../common/seedPhotos'
import { attach, filesOf } from './files'
import { reportsOf, supervisionOf } from './reports'

remember(() => {
  for (const [first, { cuuid: bizId }] of households.value.entries()) {
    seedPhotos({ server: 'vrek', bizId, bizType: 'suScenePicture', first })
  }
})
/**
 * The first new household gets 90001 and so the cuuid PSH90001.
 */
const lastId = remember(() => 90_000)

function householdOf(cuuid: string) {
  const household = households.value.find((other) => other.cuuid === cuuid)
  if (!household) throw new Refusal('排水户不存在')
  return household
}

/**
 * Field names go out in upper case, so `objectId` becomes OBJECTID. `own` is spread after `fields`
 * and wins where both have the same name.
 */
function asRead({ fields, sewageType, sewageLevel, ...own }: CityHousehold) {
  const all = { ...fields, ...own, sewageType, sewageLevel, regulationStatus: supervisionOf(own.cuuid) }
  const named = Object.entries(all).map(([name, value]): [string, unknown] => [name.toUpperCase(), value])
  return Object.fromEntries(named) as SewageUser
}

const wellOf = (wellCuuid: string) =>
  featuresOf('default', 'gzgxchartTemp').find(
    ({ table, fields }) => table === 'PS_WELL_ZY' && fields.cuuid === wellCuuid,
  )

const wellsOf = (cuuid: string) =>
  hookUps.value
    .filter(({ sewageCuuid }) => sewageCuuid === cuuid)
    .flatMap((hookUp) => {
      // A hook-up whose well is not in the network is left out, as its empty array vanishes in
      // `flatMap`.
      const well = wellOf(hookUp.wellCuuid)
      const [x = 0, y = 0] = well?.path[0] ?? []
      return well
        ? [{ well, listed: { ...hookUp, wellLayer: well.table, wellSort: well.fields.subtype ?? '', x, y } }]
        : []
    })

export const householdServices: Handlers = {
  '/vrek/sewageUser/findPshList': takes.get(({ params }) => {
    // A filter that is missing or empty lets every household through. `serialNumber` is searched
    // for in the name, and `auditStatus` fits if at least one of the household's reports has it.
    const { sewagelevel, sewagetype, regulationstatus, auditStatus, serialNumber = '', ids } = params
    const found = households.value.filter(
      ({ cuuid, objectId, name, sewageLevel, sewageType }) =>
        name.includes(serialNumber) &&
        (!ids || ids.split(',').includes(String(objectId))) &&
        (!sewagelevel || sewageLevel === sewagelevel) &&
        (!sewagetype || sewageType === sewagetype) &&
        (!regulationstatus || supervisionOf(cuuid) === regulationstatus) &&
        (!auditStatus || reportsOf(cuuid).some((report) => report.auditStatus === auditStatus)),
    )
    const page = pageOf(found, params)
    return { ...page, records: page.records.map(asRead) }
  }),
  '/vrek/sewageUser/getPshInfoByCuuid': takes.get(({ params }) => asRead(householdOf(params.cuuid))),
  '/vrek/sewageUser/getBySewageCuuid': takes.get(({ params: { cuuid } }) => ({
    ...asRead(householdOf(cuuid)),
    lstUploadFileId: filesOf(cuuid),
  })),

  /** What is not sent stays as it is. */
  '/vrek/sewageUser/saveOrUpdateSewageUser': takes.json(({ params }) => {
    // Whatever is not named here lands in `fields` and is merged over the earlier ones.
    const { cuuid, name, sewagetype, sewagelevel, unitcuuid, x, y, lstUploadFileId, ...fields } = params
    const before = cuuid ? householdOf(cuuid) : undefined
    // The number is taken before the checks below, so a refused new household leaves a gap.
    const objectId = before?.objectId ?? ++lastId.value
    // The cuuid is rebuilt from the number. An existing household must already have one of this
    // form, or its files and hook-ups would no longer be found.
    const household: CityHousehold = {
      cuuid: `PSH${objectId}`,
      objectId,
      name: name ?? before?.name,
      sewageType: sewagetype ?? before?.sewageType,
      sewageLevel: sewagelevel ?? before?.sewageLevel,
      unitCuuid: unitcuuid ?? before?.unitCuuid ?? '',
      x: Number(x ?? before?.x),
      y: Number(y ?? before?.y),
      fields: { ...before?.fields, ...fields },
    }
    if (!household.name) throw new Refusal('排水户名称不能为空')
    // A missing coordinate has become NaN, which is caught here along with 0, before the list is
    // touched.
    if (!household.x || !household.y) throw new Refusal('排水户位置不能为空')
    if (before) households.value[households.value.indexOf(before)] = household
    else households.value.unshift(household)
    // Files of a new household can only be linked now that it has a cuuid.
    if (lstUploadFileId !== undefined) attach(household.cuuid, lstUploadFileId)
    return [asRead(household)]
  }),
  '/vrek/sewageUser/pshIsNotShow': takes.form(({ params }) => {
    // `householdOf` refuses an unknown cuuid first; otherwise `indexOf` would give -1 and `splice`
    // would remove the last household.
    households.value.splice(households.value.indexOf(householdOf(params.cuuid)), 1)
  }),

  '/vrek/pipeDailyStats/findUnitByXYBuffer': takes.get(({ params }): NearbyUnit[] => {
    const point = placeIn(params)
    // The unit that `sliceAt` finds counts as 0 away, the others by their distance to the ring.
    // With a buffer of 50, units at 0, 30 and 80 give the first two, nearest first. The one at 0
    // is placed at the point itself, the one at 30 at the centre of its extent.
    return units
      .map((unit) => ({ unit, away: unit === sliceAt(point) ? 0 : distance(point, unit.ring) }))
      .filter(({ away }) => away <= Number(params.buffer))
      .sort((one, other) => one.away - other.away)
      .map(({ unit: { name, cuuid, ring }, away }) => ({
        name,
        cuuid,
        isInUnit: away ? 0 : 1,
        ...placeOf(away ? Extent.of(ring).center : point),
      }))
  }),
  '/vrek/flowDirection/click2AnalysisPsh': takes.get(({ params }) => {
    // The analysis starts from the drains of all the household's wells together.
    const wells = wellsOf(params.cuuid)
    return {
      wells: wells.map(({ listed }) => listed),
      mapAnalyzeResult: downstream(wells.flatMap(({ well }) => drainsFrom(well))),
    }
  }),

  '/vrek/sewageUserWellRlt/listBySewage': takes.get(({ params }) =>
    wellsOf(params.sewageCuuid).map(({ listed }) => listed),
  ),
  '/vrek/sewageUserWellRlt/saveRlt': takes.json(({ params }) => {
    // One unknown well or household refuses the whole request, since nothing is stored until all
    // have been checked.
    const wanted = (params.sewageRlts as SewageUserWellRlt[]).map(({ sewageCuuid = '', wellCuuid }) => {
      if (!wellOf(wellCuuid)) throw new Refusal('接驳井不存在')
      return { objectId: newId(), sewageCuuid: householdOf(sewageCuuid).cuuid, wellCuuid }
    })
    const isKnown = ({ sewageCuuid, wellCuuid }: (typeof wanted)[number]) =>
      hookUps.value.some((other) => other.sewageCuuid === sewageCuuid && other.wellCuuid === wellCuuid)
    // Sending a stored pair again adds nothing, as the filter drops it before the push.
    hookUps.value.push(...wanted.filter((hookUp) => !isKnown(hookUp)))
  }),
  '/vrek/sewageUserWellRlt/deleteRlt': takes.json(({ params }) => {
    // Hook-ups are removed by `objectId` alone, and an id that is not found is passed over.
    const gone = (params.sewageRlts as SewageUserWellRlt[]).map(({ objectId }) => objectId)
    hookUps.value = hookUps.value.filter(({ objectId }) => !gone.includes(objectId))
  }),
}
