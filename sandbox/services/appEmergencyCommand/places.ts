import type { DutyPointType } from '../../../src/net/emergencyService'
import { addressAt } from '../../city/addresses'
import { branchAt, districtAt, placeIn, type Place } from '../../city/places'
import { Refusal } from '../../handler'
import { remember } from '../../state'
import { bd09ToGz, gzToBd09 } from '../common/coordinates'

/** A place that crews guard or report on. `x` and `y` are BD-09; of a road they are its first vertex. */
export interface DutyPlace extends Place {
  oid: number
  type: DutyPointType
  name: string
  wkt: string
  district: string
  /** The branch that looks after it. */
  unit: string
  /** Of a point that somebody added: the warning in which he did. */
  startId?: number
}

export const pointWkt = ({ x, y }: Place) => `POINT(${x} ${y})`

/** District and branch of a place in BD-09; nothing outside the city. */
export function regionOf(place: Place) {
  const point = bd09ToGz(place)
  const district = districtAt(point)?.name
  return district && { district, unit: branchAt(point) }
}

/** Seeds stand on crossings of the city's streets, which are counted from the one beside the sandbox's phone. */
export const crossing = (east: number, north: number): Place => ({ x: 42820 + east * 250, y: 30192 + north * 250 })

function point(type: DutyPointType, name: string, at: Place) {
  const place = gzToBd09(at)
  return { type, name, ...place, wkt: pointWkt(place), district: districtAt(at)!.name, unit: branchAt(at) }
}

function road(east: number, north: number, blocks: number) {
  const path = Array.from({ length: blocks + 1 }, (_, block) => crossing(east + block, north))
  const vertices = path.map(gzToBd09).map(({ x, y }) => `${x} ${y}`)
  return { ...point('重点保障道路', addressAt(path[0]!)!.street, path[0]!), wkt: `LINESTRING(${vertices.join(',')})` }
}

const seeds: DutyPlace[] = [
  point('重点保障点', '东涌立交桥底', crossing(3, 3)),
  point('重点保障点', '滨江隧道口', crossing(-2, -5)),
  point('重点保障点', '体育中心南门', crossing(2, 7)),
  point('重点保障点', '安隆市场', crossing(4, -3)),
  point('重点保障点', '北岸涵洞', crossing(-5, 4)),
  point('重点保障点', '南洲地铁口', crossing(1, -17)),
  point('大型保障点', '猎德泵站驻点', crossing(1, -7)),
  point('大型保障点', '天河北驻点', crossing(-1, 9)),
  point('大型保障点', '越秀东驻点', crossing(-5, -2)),
  point('历史风险点', '泰城路下穿通道', crossing(1, 0)),
  point('历史风险点', '东涌小学门前', crossing(-2, 2)),
  point('历史风险点', '西关骑楼街', crossing(-24, 1)),
  point('历史风险点', '白云货场', crossing(-6, 28)),
  point('历史风险点', '大沙地路口', crossing(22, -2)),
  ...[road(-3, 1, 5), road(-2, -2, 6), road(0, 4, 5), road(-3, -8, 6), road(-2, 8, 6), road(-3, -4, 3)],
].map((place, at) => ({ oid: 101 + at, ...place }))

export const places = remember(() => structuredClone(seeds))

export const findPlace = (oid: unknown) => places.value.find((place) => place.oid === Number(oid))
export const placeNamed = (name: string) => places.value.find((place) => place.name === name)!
export const placesOf = (type: DutyPointType) => places.value.filter((place) => place.type === type)

/** Where a request puts a point, as a place keeps it. */
export function located(params: Record<string, unknown>) {
  const place = placeIn(params)
  const region = place.x && place.y ? regionOf(place) : undefined
  if (!region) throw new Refusal('该位置不在服务范围内')
  const name = String(params.name ?? '').trim()
  if (!name) throw new Refusal('风险点名称不能为空')
  return { ...place, ...region, name, wkt: pointWkt(place) }
}

export function addPlace(params: Record<string, unknown>, startId?: number): DutyPlace {
  const place: DutyPlace = { oid: places.value.at(-1)!.oid + 1, type: '新增风险点', ...located(params), startId }
  places.value.push(place)
  return place
}
