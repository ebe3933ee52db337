import { Extent } from '../../src/map/geometry'

/** The districts lie side by side as rectangles. Each belongs to a zone, and each zone has its own branch. */
export const districts = [
  { name: '白云区', zone: '北', extent: box(30000, 36000, 60000, 60000) },
  { name: '荔湾区', zone: '西', extent: box(30000, 21000, 38000, 36000) },
  { name: '越秀区', zone: '西', extent: box(38000, 27000, 42000, 36000) },
  { name: '天河区', zone: '中', extent: box(42000, 27000, 47000, 36000) },
  { name: '黄埔区', zone: '东', extent: box(47000, 21000, 60000, 36000) },
  { name: '海珠区', zone: '南', extent: box(38000, 21000, 47000, 27000) },
  { name: '番禺区', zone: '南', extent: box(30000, 10000, 60000, 21000) },
] as const

export type Place = { x: number; y: number }

/** The place that a request names. */
export const placeIn = ({ x, y }: Record<string, unknown>): Place => ({ x: Number(x), y: Number(y) })

function box(xmin: number, ymin: number, xmax: number, ymax: number) {
  return new Extent({ xmin, ymin, xmax, ymax })
}

/** Every zone is divided into 片区1 to 片区4: bands of its districts, from south to north. */
export const subZones = districts.flatMap(({ name: district, zone, extent }) => {
  const sharing = districts.filter((other) => other.zone === zone)
  const bands = 4 / sharing.length
  const before = sharing.findIndex((other) => other.name === district) * bands
  const height = extent.height / bands
  return Array.from({ length: bands }, (_, band) => ({
    zone,
    district,
    name: `片区${before + band + 1}`,
    /** Tells it from those of other zones. */
    fullName: `${zone}区片区${before + band + 1}`,
    extent: box(extent.xmin, extent.ymin + band * height, extent.xmax, extent.ymin + (band + 1) * height),
  }))
})

/** Where a point belongs; outside the city to nobody. */
export const subZoneAt = (point: Place) => subZones.find(({ extent }) => extent.contains(point))
export const districtAt = (point: Place) => districts.find(({ extent }) => extent.contains(point))

/** The branch that looks after a point. */
export const branchAt = (point: Place) => `${districtAt(point)?.zone ?? '中'}区分公司`
