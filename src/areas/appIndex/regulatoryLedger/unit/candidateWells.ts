import { Extent, type Path } from '@/map/geometry'
import { polygonToWKT, read } from '@/map/wkt'
import { fieldOf } from '@/net/pipe/fieldOf'
import type { PipeFeatureGroup } from '@/net/pipeTypes'
import type { DrainageUnit, UnitWells } from '../records'
import { isActive, wellGroups } from '../rules/wells'

export const wellTable = 'PS_WELL_ZY'

/** Metres around a unit in which its wells may lie: they stand in the street as often as on its ground. */
const reach = 40

export function searchArea({ wkt, unitCenterX = 0, unitCenterY = 0 }: DrainageUnit) {
  const { xmin, ymin, xmax, ymax } = Extent.of(read<Path[]>(wkt)?.flat() ?? [[unitCenterX, unitCenterY]])
  const [west, south, east, north] = [xmin - reach, ymin - reach, xmax + reach, ymax + reach]
  const ring = [
    [west, south],
    [east, south],
    [east, north],
    [west, north],
    [west, south],
  ]
  return polygonToWKT({ rings: [ring] })
}

/** Whether the wells of a unit have one of this number among them. */
export const isHooked = (name: string, wells: UnitWells = {}) =>
  wellGroups.some((group) => wells[group]?.some((well) => isActive(well) && well.usid === name))

/** The wells that a unit is not hooked up to yet, the nearest first. */
export function candidateWells(groups: PipeFeatureGroup[], unit: DrainageUnit, wells?: UnitWells) {
  const away = ({ x, y }: { x: number; y: number }) =>
    Math.hypot(x - (unit.unitCenterX ?? 0), y - (unit.unitCenterY ?? 0))
  return (groups.find(({ tableName }) => tableName === wellTable)?.features ?? [])
    .map((feature) => {
      const [x = 0, y = 0] = read(feature.wkt) ?? []
      const field = (caption: string) => fieldOf(feature, caption)
      return { name: field('标识码'), wellId: field('图层对象id'), sort: field('管类'), type: field('窨井类别'), x, y }
    })
    .filter(({ name }) => !isHooked(name, wells))
    .sort((one, other) => away(one) - away(other))
}
