/*
 * Builds the problem points from a fixed list of faults in the pipe network, with their reviews,
 * details and map layer. The fixed part of each problem is worked out once, when the module loads,
 * together with the facilities as they were then. Status and reviewer are joined on at each call
 * from the review list, which other code may replace. Details compare the facilities kept at load
 * with the present network to tell whether the fault has been dealt with.
 */
import type { Coordinates } from '../../../src/map/geometry'
import type { ProblemPipe, ProblemPoint, ProblemReview } from '../../../src/net/problemPointService'
import { addressText } from '../../city/addresses'
import { isLine, tables, type Feature } from '../../city/features'
import { endOf, featuresOf, lookup } from '../../city/network'
import { districtAt } from '../../city/places'
import { quarters } from '../../city/quarters'
import { lengthOf, wktOf } from '../../city/shapes'
import { now, timeText } from '../../clock'
import type { MapService } from '../../mapServer/service'
import { marks } from '../../mapServer/styles'
import { remember } from '../../state'

/** Real faults of the seeded network: the type, and the facilities that it is about, upstream first. */
const faults: [type: string, ...usids: string[]][] = [
  ...['', 'YX-'].flatMap((street): [string, ...string[]][] => [
    ['大管接小管', `${street}s8`, `${street}d1`],
    ['污合混接', `${street}m7`, `${street}s5`],
    ['断头', `${street}D2`],
    ['孤立点', `${street}I1`],
    ['管线错位', `${street}m7`, `${street}r4`],
  ]),
  ['雨污混接', 'yc-jr2b', 'yc-js2b'],
  ['断头', 'YC-D1'],
  ['孤立点', 'YC-JS9'],
  ...quarters.flatMap(({ code }): [string, ...string[]][] => {
    const quarter = code.toLowerCase()
    return [
      ['逆坡', `${quarter}-r204`],
      ['大管接小管', `${quarter}-s107`, `${quarter}-s108b`],
      ['逆坡', `${quarter}-s303`, `${quarter}-s304`],
      ['大管接小管', `${quarter}-s407`, `${quarter}-s408b`],
    ]
  }),
]

const owners = [
  'Sellwyn权属',
  'Sellwyn权属',
  '区水务权属',
  'Sellwyn权属',
  '其他权属单位',
  'Sellwyn权属',
  '非公共管网(红线范围内)',
]
/**
 * Searches the network as it is at the time of the call, so a facility that has since been removed
 * gives undefined.
 */
const called = (usid?: string) => featuresOf().find(({ fields }) => fields.usid === usid)
const leaving = ({ fields }: Feature) =>
  lookup()
    .linesFrom(fields.usid)
    .filter(({ schame }) => schame === 'default')

/**
 * A misalignment takes x from the start of the first pipe and y from the start of the second. For
 * two facilities otherwise, the point is the downstream end of the first. A lone pipe with two
 * vertices gets its midpoint: (0, 0) and (10, 4) give (5, 2). Any other path gets its middle
 * vertex, which for a single point is index 0, the point itself.
 */
function placeOf(type: string, [first, second]: Feature[]): Coordinates {
  const { path } = first!
  if (type === '管线错位') return [path[0]![0]!, second!.path[0]![1]!]
  if (second) return path.at(-1)!
  return path.length === 2 ? [0, 1].map((axis) => (path[0]![axis]! + path[1]![axis]!) / 2) : path[path.length >> 1]!
}

/**
 * Runs at load, so the first facility of a fault has to exist in the network by then and the place
 * has to lie in a district; otherwise loading fails. The id is the position plus one, and
 * `detailOf` relies on that to get back here.
 */
const found = faults.map(([type, ...usids], at) => {
  const features = usids.map((usid) => called(usid)!)
  const [x = 0, y = 0] = placeOf(type, features)
  const { name, zone } = districtAt({ x, y })!
  const record = {
    id: at + 1,
    uniqueNumber: `WT${1001 + at}`,
    type,
    usid: usids[0],
    remark: type === '逆坡' && usids.length > 1 ? '逆坡2' : '',
    district: name as string,
    company: zone as string,
    manage: owners[at % owners.length]!,
    sort: features[0]!.fields.sort,
    startAndEndSort: type.endsWith('混接') ? features.map(({ fields }) => fields.sort).join('-') : '',
    equipmentType: tables[features[0]!.table],
    laneWay: addressText({ x, y }),
    ...{ sx: x, sy: y, ex: x, ey: y, centerX: x, centerY: y, finalX: x, finalY: y },
  }
  return { record, features }
})

export type StoredReview = ProblemReview & { checkPerson: string; checkTime: string }

/** Every third problem of the quarters has been looked at. */
export const reviews = remember(() =>
  found.slice(13).flatMap(({ record }, at): StoredReview[] => {
    // The slice skips the 13 faults listed before those of the quarters: five for each of two
    // prefixes, and three single ones. From there positions 1, 4, 7 and so on get a review, so
    // adding a fault ahead of the quarters means changing the 13.
    if (at % 3 !== 1) return []
    // Positions 1, 4 and 7 give 0, 1 and 2 after the division is cut to a whole number, and
    // position 10 starts again at 0.
    const reason = [['地面沉降'], ['设计方案及施工造成', '其他:顶管偏差'], ['该区域正在拆迁']][((at % 9) / 3) | 0]!
    // 36e5 is an hour in milliseconds, so reviews lie seven hours apart per position: position 4
    // was checked 28 hours ago.
    const checked = { checkPerson: '许文', checkTime: timeText(now() - at * 36e5 * 7) }
    return [
      {
        id: at,
        problemId: record.id,
        reviewStatus: at % 2 ? 2 : 1,
        sameAsReal: 1,
        reason,
        opinion: '工程性修复',
        ...checked,
      },
    ]
  }),
)

/**
 * The last match wins, so the order of the list decides which review counts when a problem has
 * several.
 */
export const reviewOf = (problemId: unknown) =>
  reviews.value.findLast((review) => review.problemId === Number(problemId))

/** All problem points, in the state that their reviews give them. */
export const problems = () =>
  found.map(({ record }) => {
    // No review means status 0. The status goes out as text, and callers compare it with '0' in
    // that form.
    const { reviewStatus = 0, checkPerson, checkTime } = reviewOf(record.id) ?? {}
    return { ...record, reviewStatus: String(reviewStatus), checkPerson, checkTime }
  })
export type Problem = ReturnType<typeof problems>[number]

function pipeOf(line: Feature): ProblemPipe {
  const { usid, material, sort, d_s, width, height, beg_h, end_h } = line.fields
  const end = endOf(line, 'end_usid')
  // A diameter is divided by 1000, so 300 becomes 0.3. Pipes without one, or with 0, report width
  // and height instead.
  return {
    ...{ layerId: line.table.toLowerCase(), aliasName: tables[line.table], usid, material, sort },
    ...(d_s ? { ds1: Number(d_s) / 1000 } : { ds1: width, ds2: height }),
    ...{ startHeight: Number(beg_h), endHeight: Number(end_h), length: lengthOf(line.path) },
    endLayerId: end && tables[end.table],
  }
}

/** With its pipes as they are now. It counts as corrected once one of its facilities is changed, gone or connected. */
export function detailOf(problem: Problem): ProblemPoint {
  const { features } = found[problem.id - 1]!
  const current = features.map(({ fields }) => called(fields.usid))
  // Compares by object identity: a change shows when the network holds another object under the
  // same usid, and a removed facility shows as undefined. For a point, one line leaving it in the
  // default scheme is enough.
  const isCorrected = features.some(
    (feature, at) => feature !== current[at] || (!isLine(feature) && leaving(feature).length),
  )
  // Drops points and facilities that are gone, so the pipe list can be empty.
  const lines = current.filter((feature) => feature && isLine(feature)) as Feature[]
  return {
    ...problem,
    fixStatus: isCorrected ? '已处理' : '未处理',
    pipeLineResult: lines.map(pipeOf),
    lstReturnWkt: lines.map(({ path }) => wktOf(path)),
  }
}

export const layerTypeOf = ({ type }: Problem) => (type.endsWith('混接') ? '混接点' : type)

/**
 * The position of a sublayer is the review status that it shows, 0 to 2, so the order must not
 * change.
 */
export const problemLayer: MapService = [
  { title: '待复核', style: marks('#cc251d', '问', 'type') },
  { title: '待审核', style: marks('#b25c00', '审', 'type') },
  { title: '已复核', style: marks('#17804a', '核', 'type') },
].map((sublayer, status) => ({
  ...sublayer,
  // A function rather than a list, so that a new review moves its problem to another sublayer on
  // the next call.
  features: () =>
    problems()
      .filter(({ reviewStatus }) => Number(reviewStatus) === status)
      .map((problem) => {
        const { sx, sy, district, manage, reviewStatus } = problem
        return { path: [[sx, sy]], fields: { district, manage, reviewStatus, type: layerTypeOf(problem) } }
      }),
}))
