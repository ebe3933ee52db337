/*
 * Answers two searches by text. The first joins stations, network features and addresses, in that
 * order, into one list of equally shaped hits and hands it to the pager with a page size of 50.
 * The second looks only through unit names and returns a plain list with the outline of each
 * match.
 */
import type { FacilityHit, UnitHit } from '../../../src/net/commonService'
import type { Paged } from '../../../src/net/serviceTable'
import { addressText, findAddress } from '../../city/addresses'
import { tables } from '../../city/features'
import { featuresOf } from '../../city/network'
import { districtAt } from '../../city/places'
import { areaWkt, wktOf } from '../../city/shapes'
import { stations, stationTypes } from '../../city/stations'
import { units } from '../../city/units'
import { takes, type Handlers } from '../../handler'
import { pageOf } from '../../paging'

const max = 50

/**
 * The details are spread last and so win over the defaults: an address hit passes its own
 * regionText to blank the district looked up here.
 */
const hit = (oid: string, value1: string, path: number[][], details: Partial<FacilityHit> = {}): FacilityHit => {
  // An empty path falls back to the point 0, 0 instead of throwing.
  const [[x = 0, y = 0] = []] = path
  return {
    oid,
    value1,
    value2: '',
    value3: '',
    belong1: '',
    regionText: districtAt({ x, y })?.name ?? '',
    type: path.length > 1 ? '线' : '点',
    wkt: wktOf(path),
    ...details,
  }
}

/** Stations by a part of their name, features of the network by their number, and addresses. */
function facilitiesCalled(text: string): FacilityHit[] {
  const wanted = text.trim().toLowerCase()
  // Blank text has to stop here, because every station name includes the empty string and all
  // stations would match.
  if (!wanted) return []
  return [
    ...stations
      .filter(({ name }) => name.includes(wanted))
      .map(({ imei, name, type, x, y }) => hit(imei, name, [[x, y]], { belong1: stationTypes[type] })),
    ...featuresOf()
      .filter(({ fields }) => fields.usid?.toLowerCase() === wanted)
      .map(({ table, path, fields }) =>
        hit(fields.objectid!, fields.usid!, path, { belong1: tables[table], value2: fields.addr, value3: fields.sort }),
      ),
    ...findAddress(text).map(({ x, y }) =>
      hit(`${x},${y}`, addressText({ x, y }), [[x, y]], { belong1: '地址', regionText: '' }),
    ),
  ]
}

/** Finds places by what they are called. */
export const searchServices: Handlers = {
  '/vrek/position/getFuzzyNames': takes.get(({ params }): Paged<FacilityHit> =>
    pageOf(facilitiesCalled(String(params.fuzzyName ?? '')), { pageSize: max }),
  ),
  '/vrek/unitRegulationYear/findUnitByKeyword': takes.get(({ params }): UnitHit[] =>
    units
      .filter(({ name }) => name.includes(String(params.keyword).trim()))
      .map(({ name, ring }) => ({ name, aliasName: '', rings: areaWkt(ring) })),
  ),
}
