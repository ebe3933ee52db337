/*
 * Serves the study pages: the items by type, their videos, the recording of study time, and
 * reports and rank lists made from it. Each saved record becomes one more viewing in a remembered
 * list, and reports sum its seconds by learner, period and company. The ranking itself comes from
 * the helpers shared with the exams.
 */
import type { StudyReport, StudyTimeRecord, StudyTopList } from '../../../src/net/safeProdService'
import { now, timeText } from '../../clock'
import { Raw, Refusal, takes, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { remember } from '../../state'
import { storedFiles } from '../common/files'
import {
  colleagues,
  companyNameOf,
  daysAgo,
  hundredths,
  inPeriod,
  inScope,
  learnerOf,
  placesOf,
  ranked,
  scopeName,
  type Done,
  type Period,
} from './learners'
import { relatedLinks, studyItems } from './studyItems'

export interface Viewing extends Done {
  studyId: number
  seconds: number
}

/**
 * Three viewings per colleague, spread over recent days and months. The second one of the learner
 * at 2 lies 9 + 2 = 11 days and two minutes back and, with eleven items, is of item 1 + 6 = 7.
 */
export const viewings = remember<Viewing[]>(() =>
  colleagues.flatMap((learner, at) =>
    [0, 9, 70].map((days, turn) => ({
      learner,
      studyId: 1 + ((at + turn * 4) % studyItems.value.length),
      seconds: 300 + ((at * 37 + turn * 11) % 50) * 97,
      time: daysAgo(days + (at % 5) * turn) - at * 60_000,
    })),
  ),
)

const seconds = (own: Viewing[]) => own.reduce((sum, viewing) => sum + viewing.seconds, 0)
/**
 * Sums stay in seconds up to here, so rounding cannot change a ranking: 5400 seconds show as 1.5.
 */
const hours = (total: number) => hundredths(total / 3600)

export const studyServices: Handlers = {
  '/safeProduction/onlineStudy/onlineStudyPage': takes.get(({ params }) =>
    pageOf(
      studyItems.value.filter(({ studyType }) => String(studyType) === params.studyType),
      params,
    ),
  ),

  '/safeProduction/onlineStudy/studyVideoPlay': takes.get(({ params }) => {
    // The fileName parameter carries the id of the stored file, and the kind must match as well.
    const file = storedFiles.value.find(({ id, bizType }) => id === params.fileName && bizType === params.bizType)
    if (!file || file.fileExt !== params.videoType) throw new Refusal('视频不存在')
    return new Raw(file.bytes, file.type)
  }),

  '/safeProduction/relateLinks/getAllRelateLinks': takes.get(() => relatedLinks),

  '/safeProduction/olStudyRecord/save': takes.get(({ user, params }) => {
    const studyId = Number(params.studyId)
    if (!studyItems.value.some(({ id }) => id === studyId)) throw new Refusal('学习内容不存在')
    // Tested before Number, so an empty text, a sign or a decimal point is refused and no NaN gets
    // into the sums.
    if (!/^\d+$/.test(params.studyDuration)) throw new Refusal('学习时长应为整数秒')
    viewings.value.push({ learner: learnerOf(user), studyId, seconds: Number(params.studyDuration), time: now() })
  }),

  '/safeProduction/olStudyRecord/getOlStudyRecord': takes.get(({ params }): StudyTimeRecord[] => {
    const ofItem = viewings.value.filter(({ studyId }) => studyId === Number(params.studyId))
    // The figure is the time of the latest viewing, so the most recent viewer comes first; the
    // duration beside it sums all his viewings of this item.
    return ranked(ofItem, (own) => Math.max(...own.map(({ time }) => time))).map(({ learner, figure, own }) => ({
      userName: learner.name,
      studyDuration: seconds(own),
      studyTime: timeText(figure),
    }))
  }),

  '/safeProduction/onlineStudyTimeRecord/getUserReport': takes.get(({ user }): StudyReport => {
    const asker = learnerOf(user)
    const of = (period: Period) => {
      // Places are found by seconds; only the figure shown is turned into hours.
      const { figure, ...places } = placesOf(inPeriod(viewings.value, period), asker, seconds)
      return { studyTime: hours(figure), ...places }
    }
    return {
      companyName: companyNameOf(asker),
      studyWeekRank: of('week'),
      studyMonthRank: of('month'),
      studyYearRank: of('year'),
      studyFullRank: of('all'),
    }
  }),

  '/safeProduction/onlineStudyTimeRecord/getTopRankList': takes.get(
    ({ user, params: { companyScope } }): StudyTopList => {
      const asker = learnerOf(user)
      // Period and scope are applied before ranking, so each list has its own first twenty.
      const of = (period: Period) =>
        ranked(inScope(inPeriod(viewings.value, period), companyScope, asker), seconds)
          .slice(0, 20)
          .map(({ learner, figure }) => ({ userName: learner.name, studyDuration: hours(figure) }))
      return {
        companyName: scopeName(companyScope, asker),
        weekTop: of('week'),
        monthRankTop: of('month'),
        yearRankTop: of('year'),
        fullRankTop: of('all'),
      }
    },
  ),
}
