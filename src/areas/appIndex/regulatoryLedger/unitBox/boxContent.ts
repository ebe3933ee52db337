import type { ScreenPoint } from '@/map/contract'
import type { Id } from '@/net/serviceTable'
import type { HouseholdCluster, UnitsAtPoint } from '@/net/sewerageService'
import { groupBy } from '@/shell/groupBy'
import type { UnitJump } from '../panels'

/** What the household list is opened with. */
export interface HouseholdJump {
  type: 'detail' | 'list'
  /** Object ids, joined by commas. */
  ids: Id
}

export type Jump = { households: HouseholdJump } | { units: UnitJump }

export interface BoxContent {
  title: string
  /** The kind of unit. */
  tag?: string
  rows: { label: string; count: number; jump?: Jump }[]
  /** Where a tap beside the rows leads. */
  jump?: Jump
}

/** A tap shows the box, leads on at once, or finds nothing. */
export type Outcome = { box: BoxContent; jump?: undefined } | { box?: undefined; jump?: Jump }

/** At this scale and nearer, single wells and households can be told apart. */
const closeScale = 2500

const householdRow = (label: string, ids: Id[]): BoxContent['rows'][number] => ({
  label,
  count: ids.length,
  jump: ids.length ? { households: { type: 'list', ids: ids.join(',') } } : undefined,
})

const openHousehold = (id?: Id): Outcome =>
  id === undefined ? {} : { jump: { households: { type: 'detail', ids: id } } }

function wellBox({ unitResult, pshResult }: NonNullable<UnitsAtPoint['well']>): BoxContent {
  const cuuids = (unitResult ?? []).map(({ CUUID }) => CUUID)
  const jump = cuuids.length ? { units: { type: 'list', unitCuuid: cuuids.join(',') } } : undefined
  const households = (pshResult ?? []).map(({ OBJECTID }) => OBJECTID)
  return {
    title: '挂接情况',
    rows: [{ label: '排水单元', count: cuuids.length, jump }, householdRow('排水户', households)],
  }
}

function unitBox({ NAME, CUUID, ADDFIELD5, pshResult }: NonNullable<UnitsAtPoint['psdy']>): BoxContent {
  const byType = groupBy(pshResult ?? [], ({ SEWAGETYPE }) => SEWAGETYPE)
  return {
    title: NAME ? `${NAME}(排水单元)` : '挂接情况',
    tag: ADDFIELD5,
    rows: [...byType].map(([type, alike]) =>
      householdRow(
        type || '-',
        alike.map(({ OBJECTID }) => OBJECTID),
      ),
    ),
    jump: { units: { type: 'detail', unitCuuid: CUUID } },
  }
}

export function outcomeOfTap({ psdy, well }: UnitsAtPoint, scale: number): Outcome {
  if (scale <= closeScale) {
    if (well?.layer) return { box: wellBox(well) }
    if (psdy?.findPsh?.length) return openHousehold(psdy.findPsh[0]!.OBJECTID)
  }
  return psdy?.ADDFIELD5 ? { box: unitBox(psdy) } : {}
}

export function outcomeOfCluster({
  countNum,
  sewageTypeStat,
  objectId,
  recordDatas,
}: Partial<HouseholdCluster>): Outcome {
  if (!(Number(countNum) > 1)) return openHousehold(objectId ?? recordDatas?.[0]?.objectId)
  const rows = Object.entries(sewageTypeStat ?? {}).map(([type, ids]) => householdRow(type, ids))
  return { box: { title: '排水户', rows } }
}

type Size = { width: number; height: number }

/** Pixels that the search box takes at the top of the map. */
const headroom = 80
/** Above a tall panel the map is low. The anchor then has this many pixels to stand in; the box shrinks to leave them. */
const leeway = 24

/** The box stands above its anchor. It hides while the anchor is nearer to an edge than the box needs. */
export function calcPosition(anchor: ScreenPoint, box: Size, map: Size) {
  const x = Math.max(box.width / 2, Math.min(anchor.x, map.width - box.width / 2))
  const highest = box.height + headroom
  const lowest = Math.max(highest + leeway, map.height - box.height / 2)
  const y = Math.max(highest, Math.min(anchor.y, lowest))
  return { x, y, fits: x === anchor.x && y === anchor.y }
}
