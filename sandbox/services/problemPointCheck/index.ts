/*
 * Serves the review of drainage problem points: finding them by filter or distance, showing one in
 * detail, saving and removing reviews, and counting by type, area or cause. Importing the module
 * also registers two accounts for this work. A problem's status is not stored on the problem but
 * derived from the shared list of reviews, so saving or removing a review changes what the
 * searches and counts return next.
 */
import { addAccounts, type Account } from '../../accounts'
import type { Area } from '../../area'
import { districts } from '../../city/places'
import { timeText } from '../../clock'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { unitName } from '../../organisation'
import { among, pageOf } from '../../paging'
import { withRight } from '../facility/rights'
import { detailOf, layerTypeOf, problems, reviewOf, reviews, type Problem } from './problems'

addAccounts('问题点复核', [
  {
    id: '1901',
    loginName: 'fuheyuan',
    name: '许文',
    department: 202,
    position: '分公司/巡查员',
    menus: ['problemReviewPression', 'reportCenter'],
  },
  {
    id: '1902',
    loginName: 'fuhepz',
    name: '邓超群',
    department: 201,
    position: '分公司/片区负责人',
    menus: ['problemPointCheck/*'],
  },
])

type Params = Call['params']
const reviewers = ['problemReviewPression', 'problemPointCheck-PZ']
const auditors = ['problemPointCheck-PZ']

/**
 * Straight-line distance in map units. The parameters may arrive as text, hence the conversion.
 */
const away = ({ sx, sy }: Problem, { x, y }: Params) => Math.hypot(sx - Number(x), sy - Number(y))
/**
 * Without a position the list keeps its order. `toSorted` returns a copy, so the caller's list is
 * not rearranged.
 */
const nearestFirst = (list: Problem[], at: Params) => (at.x ? list.toSorted((a, b) => away(a, at) - away(b, at)) : list)
const reviewed = (list: Problem[]) => list.filter(({ reviewStatus }) => reviewStatus !== '0')

/**
 * Takes the id as text or number. One that matches no problem is refused here, so callers can use
 * the result without a check.
 */
function problemOf(id: unknown) {
  const problem = problems().find((other) => other.id === Number(id))
  if (!problem) throw new Refusal('问题点不存在')
  return problem
}

/** A branch is responsible for its zone, the head office for the whole city. */
function districtsOf({ department }: Account) {
  // A department whose name starts with no zone's branch name matches nothing, and that empty
  // result is what stands for the whole city.
  const own = districts.filter(({ zone }) => unitName(department).startsWith(`${zone}区分公司`))
  return own.length ? own : districts
}

/**
 * `district` and `region` are both tested against the problem's district, so when both are sent a
 * problem has to pass both.
 */
const inScope = (params: Params) =>
  problems().filter(
    ({ district, company, manage }) =>
      among(params.district, district) &&
      among(params.region, district) &&
      among(params.company, company) &&
      among(params.manage, manage),
  )

/**
 * Maps the field names of the reply to the types as `layerTypeOf` gives them. That function folds
 * the two kinds ending in 混接 into 混接点, so `mixed` counts both.
 */
const typeFields = {
  bigPipeToSmallPipe: '大管接小管',
  uphill: '逆坡',
  mixed: '混接点',
  brokenTube: '断头',
  isolatedPoint: '孤立点',
  misalignment: '管线错位',
}
const byType = (list: Problem[]) =>
  Object.fromEntries(
    Object.entries(typeFields).map(([field, type]) => [field, list.filter((one) => layerTypeOf(one) === type).length]),
  )
const totals = (list: Problem[]) => ({ total: list.length, totalHasReview: reviewed(list).length })
/**
 * Keeps the part before the colon, so '其他:顶管偏差' counts as '其他'. A problem without a review has no
 * causes.
 */
const causesOf = ({ id }: Problem) => (reviewOf(id)?.reason ?? []).map((reason) => reason.split(':')[0]!)

function save({ user, params }: Call) {
  const { id: problemId } = problemOf(params.problemId)
  // A missing or zero id means a new review, numbered one above the highest in the list. The 0
  // makes the first id 1 when the list is empty.
  const id = Number(params.id) || Math.max(0, ...reviews.value.map((review) => Number(review.id))) + 1
  const reviewStatus = Number(params.reviewStatus) as 0 | 1 | 2
  const before = reviews.value.find((review) => review.id === id)
  // A given id has to belong to a review of this very problem. This also catches ids that don't
  // exist, since `before` is then undefined.
  if (Number(params.id) && before?.problemId !== problemId) throw new Refusal('复核记录不存在')
  const { opinion, suggestion, sameAsReal, reason } = params
  const findings = { opinion, suggestion, sameAsReal: Number(sameAsReal), reason: JSON.parse(reason || '[]') }
  // An edited review is taken out and added again at the end. `reviewOf` reads the last one of a
  // problem, so the edit becomes the one that sets the status. For a new review nothing is
  // removed.
  reviews.value = reviews.value.filter((review) => review !== before)
  reviews.value.push({ id, problemId, reviewStatus, ...findings, checkPerson: user.name, checkTime: timeText() })
  return { id }
}

const handlers: Handlers = {
  '/vrek/problemReview/getUserDistrict': takes.get(({ user }) => districtsOf(user).map(({ name }) => name)),
  '/vrek/problemReview/getProblem': takes.get(({ params }) => {
    const all = inScope(params).filter(
      ({ type, uniqueNumber }) => among(params.type, type) && uniqueNumber.includes(params.uniqueNumber ?? ''),
    )
    // The status filter comes after `all` is fixed, so the totals below cover reviewed and
    // unreviewed problems whichever status is selected.
    const listed = nearestFirst(all, params).filter(({ reviewStatus }) => among(params.reviewStatus, reviewStatus))
    return {
      records: pageOf(listed, params).records,
      ...totals(all),
      totalNotReview: all.length - reviewed(all).length,
    }
  }),
  '/vrek/problemDetail/getListByPointAndBuffer': takes.get(({ params }) =>
    nearestFirst(problems(), params).filter((problem) => away(problem, params) <= Number(params.buffer)),
  ),
  '/vrek/problemDetail/getProblemData': takes.get(({ params }) => detailOf(problemOf(params.id))),
  '/vrek/problemReview/getReview': takes.get(({ params }) =>
    reviews.value.filter(({ problemId }) => problemId === Number(params.problemId)),
  ),
  '/vrek/problemReview/save': takes.form((call) =>
    withRight(call.params.reviewStatus === '2' ? auditors : reviewers, save)(call),
  ),
  '/vrek/problemReview/removeByProblemId': takes.get(
    withRight(auditors, ({ params }) => {
      // With its reviews gone, the problem falls back to status '0'.
      reviews.value = reviews.value.filter(({ problemId }) => problemId !== Number(params.problemId))
    }),
  ),

  '/gateway/vrek/problemReview/getUserCompany': takes.get(({ user }) =>
    districtsOf(user).map(({ zone }) => `${zone}区分公司`),
  ),
  '/gateway/vrek/problemReview/getUserRegion': takes.get(({ user }) => districtsOf(user).map(({ name }) => name)),
  '/gateway/vrek/problemReview/statTypeByArea': takes.get(({ params }) => {
    const all = inScope(params)
    const areaOf = (problem: Problem) => (params.condition === 'company' ? problem.company : problem.district)
    const areaStat = [...new Set(all.map(areaOf))].map((area) => {
      const own = all.filter((problem) => areaOf(problem) === area)
      return { area, ...byType(own), ...totals(own) }
    })
    return { ...totals(all), typeStat: byType(all), typeStatHasReview: byType(reviewed(all)), areaStat }
  }),
  '/gateway/vrek/problemReview/statTypeByReason': takes.get(({ params }) => {
    const all = inScope(params)
    // A problem with two causes is counted in the row of each, so the rows can add up to more than
    // the number of problems.
    return [...new Set(all.flatMap(causesOf))].map((reason) => ({
      reason,
      ...byType(all.filter((problem) => causesOf(problem).includes(reason))),
    }))
  }),
}

export const problemPointCheck: Area = { handlers: [handlers] }
