/*
 * Serves the weekly and special exams: papers, a user's own grades, and rank lists by points or by
 * grade. Points are summed over the exam attempts of a period, while the grade lists take a single
 * special group and rank the best or the mean grade. Both rely on ranked, which gathers the
 * attempts of each learner and lets a function turn them into one figure. No results are stored
 * here, so a paper handed in counts from the next call on.
 */
import type {
  ExamScoreReport,
  ExamScoreTopList,
  SpecialExamGroup,
  SpecialRankList,
  WeeklyExamInfo,
} from '../../../src/net/safeProdService'
import { takes, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { attempts, attemptsAt, attemptsLeft, groupOf, handIn, handOut, questionGroups, type Attempt } from './attempts'
import {
  companyNameOf,
  hundredths,
  inPeriod,
  inScope,
  learnerOf,
  placesOf,
  ranked,
  scopeName,
  type Period,
} from './learners'
import { subjectTypes } from './questions'

/** A point for every right answer in an exam. */
const points = (own: Attempt[]) => own.reduce((sum, { correctNum }) => sum + correctNum, 0)
/**
 * Contests have a rank list of their own, so right answers there earn no points.
 */
const examsIn = (period: Period) => inPeriod(attempts.value, period).filter(({ group }) => group.kind !== 'contest')

/**
 * The 0 stands in when there are no attempts, where Math.max alone would give -Infinity.
 */
const highest = (own: Attempt[]) => Math.max(0, ...own.map(({ answerGrade }) => answerGrade))
/**
 * Dividing by 1 when there are no attempts gives 0 instead of NaN. The mean is left unrounded, so
 * that close means still rank apart.
 */
const average = (own: Attempt[]) => own.reduce((sum, { answerGrade }) => sum + answerGrade, 0) / (own.length || 1)
/**
 * Grades of 60 and then 75 give a recent grade of 75 and a mean of 67.5; without attempts both are
 * 0.
 */
const grades = (own: Attempt[]) => ({ recentGrade: own.at(-1)?.answerGrade ?? 0, avgGrade: hundredths(average(own)) })

/**
 * Counts on the one weekly group being there; the callers read its id without a check.
 */
const weekly = () => questionGroups.value.find(({ kind }) => kind === 'weekly')!

export const examServices: Handlers = {
  '/safeProduction/onlineExamFullScore/getUserScoreInfo': takes.get(({ user }): ExamScoreReport => {
    const asker = learnerOf(user)
    const of = (period: Period) => {
      // The figure is renamed to score and both ranks pass through. Without an attempt in the
      // period the score is 0 and the ranks are "-".
      const { figure, ...places } = placesOf(examsIn(period), asker, points)
      return { score: figure, ...places }
    }
    return {
      companyName: companyNameOf(asker),
      weekScoreRank: of('week'),
      monthScoreRank: of('month'),
      yearScoreRank: of('year'),
      fullScoreRank: of('all'),
    }
  }),

  '/safeProduction/onlineExamFullScore/getScoreTopRankInfo': takes.get(
    ({ user, params: { companyScope } }): ExamScoreTopList => {
      const asker = learnerOf(user)
      // The scope is applied before ranking, so a company's list holds its own first twenty and
      // not its share of the overall twenty.
      const of = (period: Period) =>
        ranked(inScope(examsIn(period), companyScope, asker), points)
          .slice(0, 20)
          .map(({ learner, figure }) => ({ userName: learner.name, answerScore: figure }))
      return {
        companyName: scopeName(companyScope, asker),
        monthTop: of('month'),
        yearTop: of('year'),
        fullTop: of('all'),
      }
    },
  ),

  '/safeProduction/onlineExamSubjectGroup/getWeekGroupAndUserGrade': takes.get(({ user }): WeeklyExamInfo => ({
    ...grades(attemptsAt(weekly(), user)),
    surplusAnswerTime: attemptsLeft(weekly(), user),
  })),

  '/safeProduction/onlineExamSubjectGroup/getSubjectGroupByType': takes.get(({ params }) =>
    params.groupType === '0' ? { id: weekly().id } : null,
  ),

  '/safeProduction/onlineExamSubjectGroup/getSpecialGroupAndUserGrade': takes.get(({ user, params }) => {
    const groups = questionGroups.value
      .filter(({ kind }) => kind === 'special')
      .map((group): SpecialExamGroup => {
        const own = attemptsAt(group, user)
        return {
          groupId: group.id,
          specialGroupName: group.name,
          highestGrade: highest(own),
          ...grades(own),
          isAnswer: attemptsLeft(group, user) > 0,
        }
      })
    return pageOf(groups, params)
  }),

  '/safeProduction/onlineExamAnswerResult/getSpecailTopRankList': takes.get(({ user, params }): SpecialRankList => {
    const asker = learnerOf(user)
    const { id } = groupOf(params.groupId, 'special')
    // Several tries of one learner are still separate here; ranked folds them into one entry.
    const counted = inScope(attempts.value, params.companyScope, asker).filter(({ group }) => group.id === id)
    const by = (figureOf: (own: Attempt[]) => number) => {
      const list = ranked(counted, figureOf)
      // Searched in the uncut list, so a user beyond the fiftieth place still learns his rank.
      const at = list.findIndex(({ learner }) => learner.id === asker.id)
      const top = params.rankUserNum === '1' ? list : list.slice(0, 50)
      // Without an attempt the index is -1, which gives rank 0 and grade 0.
      return {
        top: top.map(({ learner, figure }) => ({ userName: learner.name, answerGrade: hundredths(figure) })),
        own: { userRank: at + 1, answerGrade: list[at]?.figure ?? 0 },
      }
    }
    // The same attempts ranked twice: a learner with 100 and 50 counts as 100 in the first list
    // and as 75 in the second.
    const [once, mean] = [by(highest), by(average)]
    return {
      companyName: scopeName(params.companyScope, asker),
      userName: user.name,
      oneceTopRank: once.top,
      avgTopRank: mean.top,
      selfOnceRank: once.own,
      selfAvgRank: mean.own,
    }
  }),

  '/safeProduction/onlineExamSubject/getSubjectDict': takes.get(() => ({ subjectType: subjectTypes })),
  '/safeProduction/onlineExamSubjectGroup/getExamGroupAnwserData': takes.get(({ user, params }) =>
    handOut(groupOf(params.groupId, 'weekly', 'special'), user),
  ),
  '/safeProduction/onlineExamAnswerResult/saveExamAnswerResult': takes.form(handIn),
}
