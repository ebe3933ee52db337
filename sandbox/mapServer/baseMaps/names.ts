import { Extent } from '../../../src/map/geometry'
import { addressAt, streets, type Street } from '../../city/addresses'
import { districts, type Place } from '../../city/places'
import type { Frame } from '../frame'
import { word, words } from '../svg'
import { blocksIn } from './blocks'
import { isBuildable, patches, waters } from './land'
import type { Palette } from './palettes'
import { city, isMain } from './roads'

/** Pixels between the letters' middles. */
const letter = 14

/** Pixels between two places where the same name stands. */
const apart = 330

/** A name stands between two crossings: several times on a long way, or once every few of them. */
function streetNames(frame: Frame, street: Street): string[] {
  const { extent, resolution } = frame
  const block = 250 / resolution
  const every = Math.max(1, Math.ceil(apart / block))
  const step = every > 1 ? 250 * every : 250 / Math.max(1, Math.floor(block / apart))
  const crossing = streets.find(({ eastward }) => eastward !== street.eastward)!.at
  // Names of neighbouring streets stand in turn: side by side they would read as one list.
  const first = crossing + (every > 1 ? 125 + 250 * (Math.floor(street.at / 250) % every) : step / 2)
  const spans = [
    [extent.xmin, extent.xmax],
    [extent.ymin, extent.ymax],
  ] as const
  const [[from, to], [low, high]] = street.eastward ? spans : [spans[1], spans[0]]
  const reach = 60 * resolution
  // In a wide street the middle belongs to the pipes.
  const across = street.at - (street.width / resolution > 24 ? street.width * 0.37 : 0)
  if (across < low - reach || across > high + reach) return []

  const found: string[] = []
  for (let turn = Math.ceil((from - reach - first) / step); first + turn * step < to + reach; turn++) {
    const along = first + turn * step
    const place = street.eastward ? { x: along, y: across } : { x: across, y: along }
    // Where a park or a river interrupts the street there is nothing to name.
    if (!city.contains(place) || !isBuildable(place, 0)) continue
    const [x, y] = [frame.x(place.x), frame.y(place.y)]
    const steps = [...street.name].map((_, index) => (index - (street.name.length - 1) / 2) * letter)
    const xs = steps.map((step) => (street.eastward ? x + step : x))
    const ys = steps.map((step) => (street.eastward ? y : y + step))
    found.push(word(xs, ys, street.name))
  }
  return found
}

function patchNames(frame: Frame, kind: string): string[] {
  const large = patches.filter((patch) => {
    const width = patch.width / frame.resolution
    return patch.kind === kind && patch.name && width > patch.name.length * 15 && frame.isNear(patch.centre)
  })
  return large.map(({ name, centre }) => word(frame.x(centre.x), frame.y(centre.y), name))
}

const riverNames = (frame: Frame) =>
  waters.flatMap(({ name, width, path }) => {
    const pixels = width / frame.resolution
    if (pixels < 5) return []
    const every = Math.ceil(frame.resolution) * 2
    // In a brook there is no room for letters: they stand beside it.
    const aside = width < 60 ? pixels / 2 + name.length * 8 : 0
    return path
      .filter((_, index) => index % every === 3 % every)
      .map(([x = 0, y = 0]): Place => ({ x, y }))
      .filter((place) => frame.isNear(place))
      .map(({ x, y }) => word(frame.x(x) + aside, frame.y(y), name))
  })

/** Houses that face a street bear its number, where there is room for it. */
function houseNumbers(frame: Frame): string[] {
  if (frame.resolution > 0.2) return []
  return blocksIn(frame.extent).flatMap(({ houses, extent: { xmin, ymin, xmax, ymax } }) =>
    houses.flatMap((ring) => {
      const house = Extent.of(ring)
      const yard = Math.min(house.xmin - xmin, xmax - house.xmax, house.ymin - ymin, ymax - house.ymax)
      // Close to its southern wall: yards may lie behind it.
      const place = { x: house.center.x, y: house.ymin + 5 }
      const number = yard < 20 && frame.isNear(place) && addressAt(place)?.streetNumber
      return number ? [word(frame.x(place.x), frame.y(place.y), number)] : []
    }),
  )
}

export function names(frame: Frame, { name, waterName, parkName, halo }: Palette): string {
  const { resolution } = frame
  const named = streets.filter((street) => resolution < (isMain(street) ? 10 : 1.5))
  const places = districts
    .map(({ name, extent: { center } }) => ({ name, center }))
    .filter(({ center }) => resolution > 4 && resolution < 160 && frame.isNear(center))
  return [
    words(houseNumbers(frame), { colour: name, halo, size: 11 }),
    words(
      named.flatMap((street) => streetNames(frame, street)),
      { colour: name, halo },
    ),
    words(patchNames(frame, 'park'), { colour: parkName, halo }),
    words([...patchNames(frame, 'lake'), ...riverNames(frame)], {
      colour: waterName,
      halo,
      more: 'font-style="italic"',
    }),
    words(
      places.map((place) => word(frame.x(place.center.x), frame.y(place.center.y), place.name)),
      { colour: name, halo, size: resolution > 50 ? 12 : 16, more: 'letter-spacing="3" font-weight="600"' },
    ),
  ].join('')
}
