import { districtAt, districts, type Place } from './places'

/**
 * Streets run through the whole city, every 250 m one eastward (路) and one northward (道). Every fourth is a main
 * street. So each point has an address, and a map has streets to draw wherever one looks.
 */
export interface Street {
  name: string
  eastward: boolean
  /** Where its middle lies: y of an eastward street, x of a northward one. */
  at: number
  /** Metres. */
  width: number
}

const spacing = 250
const first = '翠云锦瑞荣泰和安永兴康福景汇明珠'
const second = '城岭绣祥华平宁乐隆远民园通德林湖'

/** A name for every number from 0 to 255, the same on every morning. */
const stem = (number: number) => first[Math.floor(number / 16)]! + second[number % 16]!

const eastward: Street[] = Array.from({ length: 200 }, (_, number) => ({
  name: `${stem(number)}路`,
  eastward: true,
  at: 10192 + number * spacing,
  width: number % 4 ? 16 : 32,
}))
const northward: Street[] = Array.from({ length: 120 }, (_, number) => ({
  name: `${stem(number)}道`,
  eastward: false,
  at: 30070 + number * spacing,
  width: number % 4 ? 16 : 32,
}))
export const streets = [...eastward, ...northward]

const nearest = (list: Street[], to: number) =>
  list[Math.min(list.length - 1, Math.max(0, Math.ceil((to - list[0]!.at) / spacing - 0.5)))]!

export interface Address {
  province: string
  city: string
  district: string
  township: string
  street: string
  streetNumber: string
}

/** Ten metres of a street make one house on each side: odd numbers stand in the north and in the east. */
const frontage = 10

/** The address of a point; outside the city there is none. */
export function addressAt({ x, y }: Place): Address | undefined {
  const district = districtAt({ x, y })
  if (!district) return
  const road = nearest(eastward, y)
  const lane = nearest(northward, x)
  const street = Math.abs(road.at - y) <= Math.abs(lane.at - x) ? road : lane
  const { xmin, ymin } = district.extent
  const along = street.eastward ? x - xmin : y - ymin
  const oddSide = street.eastward ? y >= street.at : x >= street.at
  return {
    province: '广东省',
    city: '广州市',
    district: district.name,
    // One for every kilometre from south to north.
    township: `${stem(Math.floor((street.eastward ? street.at : y) / 1000) * 4)}街道`,
    street: street.name,
    streetNumber: `${Math.floor(along / frontage) * 2 + (oddSide ? 1 : 2)}号`,
  }
}

/** In one text, as people write it; empty outside the city. */
export const addressText = (point: Place) => Object.values(addressAt(point) ?? {}).join('')

/**
 * Where an address lies: a street with or without a house number and a district. A street without a district is
 * found in each that it runs through, without a number in the middle of its way through the district.
 */
export function findAddress(text: string): Place[] {
  const street = streets.find(({ name }) => text.includes(name))
  if (!street) return []
  const named = districts.filter(({ name }) => text.includes(name))
  const number = Number(text.split(street.name).at(-1)!.match(/^\d+/)?.[0] ?? 0)
  return (named.length ? named : districts).flatMap(({ extent: { xmin, ymin, xmax, ymax } }) => {
    const [low, high, from, to] = street.eastward ? [ymin, ymax, xmin, xmax] : [xmin, xmax, ymin, ymax]
    const along = number ? from + Math.floor((number - 1) / 2) * frontage + frontage / 2 : (from + to) / 2
    if (street.at < low || street.at > high || along > to) return []
    // A step to the side on which the house stands.
    const across = street.at + (number % 2 ? 1 : -1)
    return [street.eastward ? { x: along, y: across } : { x: across, y: along }]
  })
}
