/*
 * Answers from a problem's record alone what kind it is, how far its review has come, where it is
 * corrected and which facts its cards show. familyOf joins the three mixed connections, and both
 * the filter and the cards rely on it. layerFilter writes the condition for the map layer. Nothing
 * here keeps state or changes the problem it is given.
 */
import { numberOf } from '@/components/figures'
import type { ProblemPipe, ProblemPoint } from '@/net/problemPointService'
import { inDistricts, quoted } from '../layers/conditions'

/**
 * Also spread into problemTypes and hasProfile, so a name added here counts in all of these
 * places.
 */
const mixedTypes = ['雨污混接', '雨合混接', '污合混接']
export const problemTypes = ['大管接小管', ...mixedTypes, '逆坡', '断头', '孤立点', '管线错位']
export const owners = ['Sellwyn权属', '区水务权属', '其他权属单位', '非公共管网(红线范围内)']

/** The map layer knows the three mixed connections under one name. */
export const familyOf = (type = '') => (mixedTypes.includes(type) ? '混接点' : type)
export const hasProfile = ({ type = '' }: ProblemPoint) => ['大管接小管', '逆坡', ...mixedTypes].includes(type)
export const isBetweenTwo = ({ remark }: ProblemPoint) => remark === '逆坡2'
export const isFixed = ({ fixStatus }: ProblemPoint) => fixStatus === '已处理'

/**
 * A missing or unreadable state counts as 0, not yet reviewed.
 */
export const statusOf = ({ reviewStatus }: ProblemPoint) => Number(reviewStatus) || 0
/**
 * The state is the position in this list, so the order matters; a state above 2 has no stamp.
 */
export const stampOf = (problem: ProblemPoint) =>
  (
    [
      { state: '待复核', tone: 'danger' },
      { state: '待审核', tone: 'warning' },
      { state: '已复核', tone: 'success' },
    ] as const
  )[statusOf(problem)]

/** Where the network is corrected. Displaced pipes are marked elsewhere than that. */
export function correctionPoint({ type, ...at }: ProblemPoint) {
  // These two lie at the centre, a 断头 at its end point, and everything else, mixed connections
  // included, at its start point.
  if (type === '大管接小管' || type === '逆坡') return { x: at.centerX, y: at.centerY }
  return type === '断头' ? { x: at.ex, y: at.ey } : { x: at.sx, y: at.sy }
}

export type ProblemFilter = Record<'type' | 'manage' | 'status' | 'tabName', string>

/** The condition that narrows the map's picture to what the list shows. */
export function layerFilter(districts: string[], { type, manage, status, tabName }: ProblemFilter) {
  // Parts without a choice are 0 or an empty text and are filtered out, so no empty clause gets
  // into the condition.
  const before = [
    districts.length && `(${inDistricts(districts)})`,
    type && `type =${quoted(familyOf(type))}`,
    manage && `manage =${quoted(manage)}`,
  ].filter(Boolean)
  // A chosen status replaces the tab's states; either can name several, such as '1,2'.
  const [first = '', ...others] = (status || tabName).split(',')
  const isBare = !before.length && !others.length && !status
  const states = [
    `reviewStatus = ${isBare ? first : quoted(first)}`,
    ...others.map((one) => `reviewStatus =${quoted(one)}`),
  ]
  // Every clause after the first is bracketed. With a type and the states '1,2' the end reads
  // (reviewStatus = '1' or reviewStatus ='2'); without brackets the second state would match
  // problems of any type.
  return [...before, states.join(' or ')].map((clause, at) => (at ? `(${clause})` : clause)).join(' and ')
}

export type Fact = [label: string, value: unknown]

/**
 * The factor converts units: 0.3 m with a factor of 1000 gives '300.00'. What is no number gives
 * an empty text.
 */
export const fixed = (value: unknown, digits = 2, factor = 1) => {
  const number = numberOf(value)
  return number === undefined ? '' : (number * factor).toFixed(digits)
}

const sizeFacts = (side: string, pipe?: ProblemPipe): Fact[] =>
  pipe?.layerId === 'ps_canal_zy'
    ? [
        ['管线渠宽(m)', fixed(pipe.ds1)],
        ['管线渠高(m)', fixed(pipe.ds2)],
      ]
    : [[`${side}管线管径(mm)`, fixed(pipe?.ds1, 2, 1000)]]

/** The facilities that a problem is about, a card each. */
export function facilityCards(problem: ProblemPoint): Fact[][] {
  // The first pipe is upstream, the second downstream. Either may be missing; its card then stays,
  // with empty values.
  const [up, down] = problem.pipeLineResult ?? []
  const both = (facts: (side: string, pipe?: ProblemPipe) => Fact[]) =>
    Object.entries({ 上游: up, 下游: down }).map(([side, pipe]): Fact[] => [
      [`${side}管编号`, pipe?.usid],
      ...facts(side, pipe),
    ])
  const end: Fact = ['终点管底高程(m)', up?.endHeight]

  switch (familyOf(problem.type)) {
    case '大管接小管':
      return both(sizeFacts)
    case '混接点':
      return both((_, pipe) => [['设施类别', pipe?.sort]])
    case '逆坡':
      return isBetweenTwo(problem)
        ? both((side) => [side === '上游' ? end : ['起点管底高程(m)', down?.startHeight]])
        : [[['管编号', up?.usid], end, ['起点管底高程(m)', up?.startHeight]]]
    default:
      return [
        [
          ['设施编号', problem.usid],
          ['设施类型', problem.equipmentType],
        ],
      ]
  }
}
