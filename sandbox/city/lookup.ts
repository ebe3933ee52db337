import { Extent } from '../../src/map/geometry'
import { isLine, type Feature } from './features'

type Box = Pick<Extent, 'xmin' | 'ymin' | 'xmax' | 'ymax'>

/** Metres along a side of a square of the grid. */
const cell = 100

function cellsOf({ xmin, ymin, xmax, ymax }: Box): string[] {
  const cells: string[] = []
  for (let x = Math.floor(xmin / cell); x <= xmax / cell; x++) {
    for (let y = Math.floor(ymin / cell); y <= ymax / cell; y++) cells.push(`${x} ${y}`)
  }
  return cells
}

const isHuge = ({ xmin, ymin, xmax, ymax }: Box) => !((xmax - xmin + cell) * (ymax - ymin + cell) < 1000 * cell ** 2)

/** Features by keys, sorted into their places when the first one is asked for. */
function filed(features: readonly Feature[], keysOf: (feature: Feature) => (string | undefined)[]) {
  let places: Map<string, Feature[]> | undefined
  function file() {
    const filled = new Map<string, Feature[]>()
    for (const feature of features) {
      for (const key of keysOf(feature)) {
        if (key && !filled.get(key)?.push(feature)) filled.set(key, [feature])
      }
    }
    return filled
  }
  return (key = '') => (places ??= file()).get(key) ?? []
}

/** Finds features of one state of the network without going through all of them. */
export function lookupOf(features: readonly Feature[]) {
  const everywhere = 'everywhere'
  const inCell = filed(features, ({ path }) => {
    const extent = Extent.of(path)
    return isHuge(extent) ? [everywhere] : cellsOf(extent)
  })
  let rank: Map<Feature, number> | undefined
  return {
    inChart: filed(features, ({ schame }) => [schame]),
    pointsCalled: filed(features, (feature) => (isLine(feature) ? [] : [feature.fields.usid])),
    linesFrom: filed(features, ({ fields }) => [fields.start_usid]),
    linesTo: filed(features, ({ fields }) => [fields.start_usid && fields.end_usid]),
    /** All that may reach into a box, and some beside it, in the order of the network. */
    around(box: Box): readonly Feature[] {
      if (isHuge(box)) return features
      const order = (rank ??= new Map(features.map((feature, at) => [feature, at])))
      const found = new Set([everywhere, ...cellsOf(box)].flatMap((key) => inCell(key)))
      return [...found].sort((one, other) => order.get(one)! - order.get(other)!)
    },
  }
}
