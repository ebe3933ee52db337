import type { Coordinates, Path } from '../../src/map/geometry'
import type { Feature, Sort, Table } from './features'
import { boxRing } from './shapes'

/** A part of the city with a network of its own. Its south-west corner is a crossing of two streets. */
export interface Quarter {
  /** Stands before the number of each of its features. */
  code: string
  name: string
  west: number
  south: number
}

/** Two for each branch. The first two lie left and right of the project's centre. */
export const quarters: Quarter[] = [
  { code: 'SP', name: '石牌', west: 42070, south: 29692 },
  { code: 'YC', name: '员村', west: 43320, south: 29692 },
  { code: 'DS', name: '东山', west: 39320, south: 29692 },
  { code: 'XG', name: '西关', west: 35070, south: 28192 },
  { code: 'SY', name: '三元里', west: 41070, south: 37192 },
  { code: 'TH', name: '同和', west: 47070, south: 38192 },
  { code: 'YZ', name: '鱼珠', west: 48070, south: 30192 },
  { code: 'WC', name: '文冲', west: 50070, south: 27192 },
  { code: 'CG', name: '赤岗', west: 41070, south: 24192 },
  { code: 'SQ', name: '市桥', west: 42070, south: 17192 },
]

const block = 250
const streets = 4
const wellsPerStreet = 16
const wellsPerBlock = 8
const step = block / wellsPerBlock

const materials = ['钢筋混凝土', '钢筋混凝土', 'HDPE', '球墨铸铁', 'PVC', '混凝土']
const premises = [
  { suffix: '花园', road: '居民住宅' },
  { suffix: '商业广场', road: '商业企业' },
  { suffix: '小学', road: '机关事业单位' },
  { suffix: '工业园', road: '工业企业' },
]

/** The same numbers between 0 and 1 for the same seed. */
function randomFrom(seed: number) {
  let state = seed
  return () => (state = (state * 48271) % 2147483647) / 2147483647
}

const range = (length: number) => Array.from({ length }, (_, index) => index)

/** The faults that supervision meets are in 员村: these two wells, and the dead end YC-D1. */
export const cancelledWell = 'YC-JS8'
const isolatedWell = 'YC-JS9'

/** One drainage unit on the north side of each street, with the wells that join it to the sewers. */
export const unitsOf = ({ code, name, west, south }: Quarter) =>
  premises.map(({ suffix, road }, street) => {
    const [x, y] = [west + 40 + (street % 2) * block + street * step, south + street * block]
    const wells: { usid: string; sort: Sort; at: Coordinates }[] = [
      { usid: `${code}-JS${street + 1}`, sort: '污水', at: [x + 20, y + 24] },
      { usid: `${code}-JR${street + 1}`, sort: '雨水', at: [x + 45, y + 24] },
    ]
    if (street === 1) wells.push({ usid: `${code}-JH2`, sort: '雨污合流', at: [x + 65, y + 24] })
    if (code === 'YC' && street === 1) wells.push({ usid: cancelledWell, sort: '污水', at: [x + 8, y + 24] })
    if (code === 'YC' && street === 2) wells.push({ usid: isolatedWell, sort: '污水', at: [x + 8, y + 24] })
    const ring = boxRing(x, y + 20, x + 80, y + 90)
    return { cuuid: `${code}-unit${street + 1}`, name: name + suffix, road, ring, street, wells }
  })

/**
 * A sewer and a storm drain under each of four streets run east into two mains, and those south to a pump well and
 * an outlet. Some pipes are bent, and a relief pipe beside each sewer makes a loop.
 */
export function featuresIn(quarter: Quarter): Feature[] {
  const { code, name, west, south } = quarter
  const random = randomFrom(west + south)
  const points = new Map<string, Feature>()
  const lines: Feature[] = []
  const east = west + wellsPerStreet * step

  function point(table: Table, usid: string, [x = 0, y = 0]: Coordinates, sort: Sort, fields: Feature['fields']) {
    // The ground is flat, so pipes lie the deeper the nearer they are to the quarter's outlet.
    const bottom = (sort === '雨水' ? 4.6 : 3.4) + (east - x + y - south) / 700
    const own = { usid, sort, sur_h: (8 + random() * 0.3).toFixed(2), bottom_h: bottom.toFixed(2), ...fields }
    points.set(usid, { table, schame: 'default', path: [[x, y].map((value) => +value.toFixed(2))], fields: own })
    return usid
  }
  const well = (usid: string, at: Coordinates, sort: Sort, subtype = '检查井') =>
    point('PS_WELL_ZY', usid, at, sort, { subtype })

  function pipe(from: string, to: string, d_s: number, grade: string, { usid = from.toLowerCase(), bend = 0 } = {}) {
    const [start, end] = [points.get(from)!, points.get(to)!]
    const [[x1 = 0, y1 = 0], [x2 = 0, y2 = 0]] = [start.path[0]!, end.path[0]!]
    const path: Path = [[x1, y1], ...(bend ? [[(x1 + x2) / 2, (y1 + y2) / 2 + bend]] : []), [x2, y2]]
    const { sort = '', bottom_h: beg_h = '' } = start.fields
    const material = materials[Math.floor(random() * materials.length)]!
    const ends = { start_usid: from, end_usid: to, beg_h, end_h: end.fields.bottom_h ?? '' }
    const fields = { usid, sort, ...ends, material, grade, pipeType: '', d_s: String(d_s) }
    lines.push({ table: 'PS_PIPE_ZY', schame: 'default', path, fields })
  }

  /** Lays a main with its four branches, and answers the wells of each branch from west to east. */
  function system(letter: string, sort: Sort, aside: number, outlet: string): string[][] {
    const main = range((streets - 1) * wellsPerBlock + 1).map((at) =>
      well(`${code}-${letter}${at + 1}`, [east + aside, south + aside + at * step], sort),
    )
    main.forEach((usid, at) => pipe(usid, main[at - 1] ?? outlet, at < 8 ? 1200 : 1000, '主干管'))
    return range(streets).map((street) => {
      const wells = range(wellsPerStreet).map((at) => {
        const place = [west + 10 + at * step + random() * 4, south + street * block + aside]
        return well(`${code}-${letter}${(street + 1) * 100 + at + 1}`, place, sort)
      })
      wells.forEach((usid, at) => {
        const size = at < 6 ? 400 : at < 12 ? 500 : 800
        const next = wells[at + 1] ?? main[street * wellsPerBlock]!
        pipe(usid, next, size, size < 800 ? '支管' : '干管', { bend: random() < 0.12 ? 2 : 0 })
      })
      return wells
    })
  }

  const pump = point('PS_WELL_ZY', `${code}-P1`, [east - 4, south - 40], '污水', {
    subtype: '泵井',
    name: `${name}泵井`,
    state: '按预警启闭',
    pump_purpost: '提升',
    flow: '0.6',
  })
  const outlet = point('PS_SPOUT_ZY', `${code}-O1`, [east + 4, south - 60], '雨水', { runState: '畅通' })
  const sewers = system('S', '污水', -4, pump)
  const drains = system('R', '雨水', 4, outlet)

  for (const wells of sewers) pipe(wells[7]!, wells[9]!, 400, '支管', { usid: `${wells[7]!.toLowerCase()}b`, bend: -6 })
  for (const usid of drains.flat().filter((_, at) => at % 2)) {
    const [x = 0, y = 0] = points.get(usid)!.path[0]!
    const inlet = point('PS_COMB_ZY', usid.replace('-R', '-C'), [x, y + 6], '雨水', { subtype: '', bottom_h: '7.20' })
    pipe(inlet, usid, 300, '收集管')
  }
  for (const { street, wells } of unitsOf(quarter)) {
    for (const { usid, sort, at } of wells) {
      const fields = { subtype: '接驳井', bottom_h: '6.60', error_mixed: sort === '雨污合流' ? '是' : '否' }
      const branch = (sort === '雨水' ? drains : sewers)[street]!
      const joint = branch.find((other) => points.get(other)!.path[0]![0]! > at[0]!) ?? branch.at(-1)!
      point('PS_WELL_ZY', usid, at, sort, fields)
      if (usid !== isolatedWell) pipe(usid, joint, 300, '收集管')
    }
  }
  if (code === 'YC') {
    const [x = 0, y = 0] = points.get('YC-JS2')!.path[0]!
    const deadEnd = well('YC-D1', [x + 12, y + 25], '污水')
    for (const from of ['YC-JS2', 'YC-JR2']) pipe(from, deadEnd, 200, '收集管', { usid: `${from.toLowerCase()}b` })
  }
  // Two reverse slopes for the review of problem points: along one pipe, and from one pipe into the next.
  for (const [usid, end] of Object.entries({ r204: 'end_h', s304: 'beg_h' })) {
    const { fields } = lines.find((line) => line.fields.usid === `${code.toLowerCase()}-${usid}`)!
    fields[end] = (Number(fields[end]) + 0.35).toFixed(2)
  }
  return [...points.values(), ...lines]
}
