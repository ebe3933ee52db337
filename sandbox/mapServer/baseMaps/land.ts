/*
 * Holds the city's rivers, parks and lakes and tells where they leave room for houses. The coarse
 * figures in the lists become finer outlines once, when the module loads: `bent` rounds the
 * rivers, `patch` makes wavy ovals. `isBuildable` works on `reserved` and `banks`, which are
 * derived from the same `waters` and `patches` that get drawn, so a river moved in the list moves
 * the gap between the houses with it.
 */
import { Extent, Polygon, type Coordinates, type Path } from '../../../src/map/geometry'
import type { Place } from '../../city/places'
import { distance } from '../../city/shapes'

export interface Water {
  name: string
  /** Metres. */
  width: number
  /**
   * The middle of the water; half the width lies on each side.
   */
  path: Path
}

/** An island of another kind in the city. */
export interface Patch {
  /** Empty around a lake that bears the name. */
  name: string
  kind: 'park' | 'lake'
  centre: Place
  /** Metres. */
  width: number
  /**
   * The last point doesn't repeat the first, so whoever draws it has to close it.
   */
  ring: Path
}

/** Bends a line softly through all its points. */
function bent(points: Path, steps = 8): Path {
  // Beyond either end the end point itself is repeated, so the first and last stretches have
  // neighbours to bend by as well.
  const at = (index: number) => points[Math.min(points.length - 1, Math.max(0, index))]!
  return points
    .slice(1)
    .flatMap((end, index) => {
      // With the first point cut off, `end` is point `index + 1` and `start` the one before it.
      // The outer two only steer the bend.
      const [before, start, after] = [at(index - 1), at(index), at(index + 2)]
      const between = (t: number, axis: 0 | 1) => {
        const [a, b, c, d] = [before, start, end, after].map((point) => point[axis]!) as [
          number,
          number,
          number,
          number,
        ]
        // A Catmull-Rom curve: it gives `b` at 0 and `c` at 1, so the line runs through the listed
        // points. For 0, 0, 10, 10 it gives about 2.03 at a quarter of the way, where a straight
        // line would give 2.5.
        return (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t ** 2 + (3 * b - a - 3 * c + d) * t ** 3) / 2
      }
      // Stops short of the end point, with which the next stretch begins; only the very last is
      // added afterwards. The 13 points of the first river become 12 * 8 + 1 = 97.
      return Array.from({ length: steps }, (_, step): Coordinates => [
        between(step / steps, 0),
        between(step / steps, 1),
      ])
    })
    .concat([points.at(-1)!])
}

const water = (name: string, width: number, points: Path): Water => ({ name, width, path: bent(points) })

/** The rivers part the districts from each other. 猎德涌 and 东濠涌 take the rain of the neighbourhoods beside them. */
export const waters: Water[] = [
  water('珠江', 420, [
    [-150000, 62000],
    [-40000, 30000],
    [8000, 18500],
    [26000, 21900],
    [33000, 20600],
    [38000, 21100],
    [42500, 20550],
    [47300, 21250],
    [53000, 20450],
    [60500, 21100],
    [72000, 14000],
    [95000, -30000],
    [110000, -150000],
  ]),
  water('珠江', 250, [
    [36300, 20800],
    [37600, 22400],
    [37800, 25000],
    [38700, 26850],
    [41500, 27060],
    [43600, 26800],
    [45700, 27130],
    [47050, 26200],
    [47100, 23200],
    [48500, 21100],
  ]),
  water('流溪河', 160, [
    [52000, 75000],
    [49500, 60000],
    [46200, 54500],
    [41000, 52300],
    [37500, 47500],
    [33500, 45500],
    [30500, 40000],
    [27000, 30000],
    [20500, 21000],
  ]),
  water('市桥水道', 130, [
    [24000, 13200],
    [31500, 14300],
    [37000, 13300],
    [43500, 14600],
    [50000, 13100],
    [57000, 14700],
    [70000, 15000],
  ]),
  water('东濠涌', 10, [
    [40750, 33900],
    [40600, 32400],
    [40600, 31400],
    [40600, 30500],
    [40600, 29900],
    [40600, 29000],
    [40640, 28000],
    [40580, 27050],
  ]),
  water('猎德涌', 10, [
    [43420, 34900],
    [43250, 33600],
    [43100, 32400],
    [43100, 31400],
    [43100, 30500],
    [43100, 29900],
    [43100, 29000],
    [43160, 28000],
    [43080, 26900],
  ]),
  water('车陂涌', 24, [
    [46300, 37600],
    [45900, 35200],
    [46180, 33000],
    [45870, 31000],
    [46060, 29000],
    [45900, 27100],
  ]),
  water('乌涌', 30, [
    [52600, 38500],
    [52100, 35000],
    [52600, 31000],
    [52150, 27000],
    [52600, 23500],
    [52300, 20500],
  ]),
]

function patch(kind: Patch['kind'], name: string, x: number, y: number, width: number, height: number): Patch {
  const ring = Array.from({ length: 48 }, (_, index): Coordinates => {
    const angle = (index / 48) * 2 * Math.PI
    // No two shores are alike.
    const reach = 1 + 0.1 * Math.sin(3 * angle + x) + 0.04 * Math.sin(5 * angle + y)
    return [x + (width / 2) * reach * Math.cos(angle), y + (height / 2) * reach * Math.sin(angle)]
  })
  return { kind, name, centre: { x, y }, width, ring }
}

/**
 * A lake without a name lies in a park that bears one, as in 天河公园.
 */
export const patches: Patch[] = [
  patch('park', '白云山', 44300, 40800, 3600, 6800),
  patch('park', '火炉山', 49400, 34300, 2600, 2100),
  patch('park', '帽峰山', 54500, 53500, 6500, 5000),
  patch('park', '大夫山', 34600, 16600, 3000, 2300),
  patch('park', '海珠湿地', 43900, 22900, 2700, 1100),
  patch('park', '越秀公园', 40950, 33300, 820, 760),
  patch('park', '', 39250, 33500, 900, 620),
  patch('lake', '流花湖', 39300, 33480, 480, 300),
  patch('park', '天河公园', 45350, 30950, 800, 640),
  patch('lake', '', 45500, 31000, 200, 130),
  patch('park', '珠江公园', 43950, 28900, 520, 470),
  patch('park', '', 36300, 30700, 620, 480),
  patch('lake', '荔湾湖', 36300, 30700, 330, 200),
  patch('park', '', 36600, 42600, 2100, 1300),
  patch('lake', '白云湖', 36600, 42600, 1650, 900),
  patch('lake', '麓湖', 42650, 36700, 330, 560),
]

/**
 * The extents allow a quick test before the exact one. Only the middle of a lot is held against
 * these rings, without its radius.
 */
const reserved = patches.map(({ ring }) => ({ extent: Extent.of(ring), area: new Polygon({ rings: ring }) }))
const banks = waters.map(({ path, width }) => ({ extent: Extent.of(path), path, width }))

/** Whether there is room for a house. */
export const isBuildable = (place: Place, radius: number) =>
  !reserved.some(({ extent, area }) => extent.contains(place) && area.contains(place)) &&
  !banks.some(({ path, width, extent: { xmin, xmax } }) => {
    // Half the water and the lot's radius together: beside a stream of 10 metres, a lot with a
    // radius of 40 needs more than 45 metres to its middle line.
    const reach = width / 2 + radius
    // Comparing `x` first spares most places the costlier `distance`.
    return place.x > xmin - reach && place.x < xmax + reach && distance(place, path) < reach
  })
