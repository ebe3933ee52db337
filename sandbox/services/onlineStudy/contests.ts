/*
 * Serves the contests: their list with the user's latest result, the rank list, the review and the
 * answering itself. Papers and grading are shared with the exams, but here a group must be of the
 * contest kind. A contest's state is worked out from its opening and closing times at each call,
 * so endContest only has to move the closing time of a running one to stop the answering and open
 * the review.
 */
import type { ContestGroup, ContestRankList, ContestReview } from '../../../src/net/safeProdService'
import { dayText, now } from '../../clock'
import { Refusal, takes, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import {
  attempts,
  attemptsAt,
  attemptsLeft,
  groupOf,
  handIn,
  handOut,
  questionGroups,
  type QuestionGroup,
} from './attempts'
import { inScope, learnerOf, scopeName } from './learners'
import { isRight, subjectTypes } from './questions'

/**
 * 1 is still to come, 2 running, 3 over. The closing moment still counts as running, in step with
 * refuseUnlessOpen.
 */
const statusOf = ({ opens = 0, closes = 0 }: QuestionGroup) => (now() < opens ? 1 : now() <= closes ? 2 : 3)

export const contestServices: Handlers = {
  '/safeProduction/contestAnswerSubjectGroup/userContestAnswerPageList': takes.get(({ user, params }) => {
    const contests = questionGroups.value
      .filter(({ kind }) => kind === 'contest')
      .map((group): ContestGroup => {
        // Without an attempt the list shows 0 seconds and the grade "-"; a real grade of 0 stays
        // 0.
        const own = attemptsAt(group, user).at(-1)
        return {
          id: group.id,
          contestName: group.name,
          contestStatus: statusOf(group),
          openTimeScope: `${dayText(group.opens)} 至 ${dayText(group.closes)}`,
          isAnswer: attemptsLeft(group, user) > 0,
          answerConsum: own?.seconds ?? 0,
          answerGrade: own?.answerGrade ?? '-',
        }
      })
    return pageOf(contests, params)
  }),

  '/safeProduction/contestAnswerResult/getTopRankList': takes.get(({ user, params }): ContestRankList => {
    const asker = learnerOf(user)
    const { id } = groupOf(params.subjectGroupId, 'contest')
    // inScope filters into a new array, so the sort below leaves the stored attempts in their
    // order, on which at(-1) relies.
    const topRank = inScope(attempts.value, params.companyScope, asker)
      .filter(({ group }) => group.id === id)
      // Among equals the quicker one wins.
      .sort((one, other) => other.answerGrade - one.answerGrade || one.seconds - other.seconds)
      .slice(0, 50)
      .map(({ learner, answerGrade }) => ({ answerUser: learner.id, userName: learner.name, answerGrade }))
    return { companyName: scopeName(params.companyScope, asker), topRank }
  }),

  '/safeProduction/contestAnswerResult/getContestAnswer': takes.get(({ user, params }): ContestReview => {
    if (params.userId !== user.id) throw new Refusal('只能查看本人的答题情况')
    const group = groupOf(params.subjectGroupId, 'contest')
    const own = attemptsAt(group, user).at(-1)
    // The review carries the solutions, so until the contest is over there is only a message.
    if (statusOf(group) !== 3) return { success: 'false', msg: '竞赛结束后才能回顾' }
    if (!own) return { success: 'false' }
    // The whole question goes out here, with isCorrect on its options. Chosen options 2 and 3 show
    // as "2,3", an unanswered question as empty text and wrong.
    const contestSubjectList = group.questions.map((question) => ({
      ...question,
      subjectTypeName: subjectTypes[question.subjectType]!.name,
      isCorrect: isRight(question, own.chosen[question.id]),
      answerSelectOption: String(own.chosen[question.id] ?? ''),
    }))
    return { contestSubjectList }
  }),

  '/safeProduction/contestAnswerSubjectGroup/getContestAnswerSubject': takes.get(({ user, params }) =>
    handOut(groupOf(params.subjectGroupId, 'contest'), user),
  ),
  '/safeProduction/contestAnswerResult/saveContestAnswerResult': takes.form(handIn),
}

export const runningContests = () =>
  questionGroups.value.filter((group) => group.kind === 'contest' && statusOf(group) === 2)

/** The back office ends a contest before its time, so that its answers can be reviewed. */
export function endContest(id: unknown) {
  // One millisecond back, because a contest that closes right now would still count as running.
  groupOf(id, 'contest').closes = now() - 1
}
