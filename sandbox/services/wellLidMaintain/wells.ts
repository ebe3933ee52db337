/*
 * Turns a feature of the city's network into the well point that a repair order refers to, and
 * finds the areas in which a point lies, refusing points outside them.
 */
import type { CoverWellArea, CoverWellPoint } from '../../../src/net/coverRepairService'
import { tables, type Feature } from '../../city/features'
import { branchAt, subZoneAt, type Place } from '../../city/places'
import { systems } from '../../city/stations'
import { Refusal } from '../../handler'

export const hasCover = ({ table }: Feature) => table === 'PS_WELL_ZY' || table === 'PS_COMB_ZY'

export function wellOf({ table, path, fields: { cuuid = '', usid = '', sort = '' } }: Feature): CoverWellPoint {
  const [x = 0, y = 0] = path[0]!
  return { cuuid, usid, x, y, sort, facilityType: tables[table], layerName: tables[table] }
}

export function areaAt(point: Place): CoverWellArea {
  const part = subZoneAt(point)
  if (!part) throw new Refusal('该位置不在管理范围内')
  const away = ({ x, y }: Place) => Math.hypot(x - point.x, y - point.y)
  // The nearest system by straight line wins, and on a tie the earlier in the list: distances of
  // 500, 300 and 300 give the second.
  const system = systems.reduce((nearest, other) => (away(other) < away(nearest) ? other : nearest))
  return { sewageSystem: system.name, zone: part.name, district: part.district, company: branchAt(point) }
}
