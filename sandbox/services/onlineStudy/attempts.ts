/*
 * Holds the question groups and the attempts at them, and carries a paper from handing out to
 * grading. handOut checks that the group is open and notes under a new paper id who got which
 * group; handIn finds that note, grades the answers and appends the attempt. The number of tries
 * left, the grades and the rank lists are all worked out from this one list of attempts. New
 * attempts go to its end, so callers read a user's latest with at(-1).
 */
import type { ExamPaper, ExamResult } from '../../../src/net/safeProdService'
import type { Account } from '../../accounts'
import { now } from '../../clock'
import { Refusal, type Call } from '../../handler'
import { newId, remember } from '../../state'
import { colleagues, daysAgo, hundredths, inPeriod, learnerOf, type Done } from './learners'
import { correctIds, isRight, questionBank, type BankQuestion } from './questions'

export interface QuestionGroup {
  id: number
  name: string
  kind: 'weekly' | 'special' | 'contest'
  questions: BankQuestion[]
  /** How often each user may answer it; the weekly group so often every week. */
  attempts: number
  /** Of a contest, in ms. */
  opens?: number
  /**
   * The closing moment itself still counts as open.
   */
  closes?: number
}

const labelled = (...labels: string[]) => questionBank.filter(({ label }) => labels.includes(label))
/**
 * Both times are days before now, so negative ones lie ahead: 2 and -5 make a contest that began
 * two days ago and ends in five days.
 */
const contest = (id: number, name: string, opens: number, closes: number): QuestionGroup => ({
  id,
  name,
  kind: 'contest',
  questions: questionBank.slice(0, 4),
  attempts: 1,
  opens: daysAgo(opens),
  closes: daysAgo(closes),
})

/**
 * The three contests start out as running, still to come and over, in this order.
 */
export const questionGroups = remember<QuestionGroup[]>(() => [
  { id: 1, name: '每周答题', kind: 'weekly', questions: questionBank.slice(0, 5), attempts: 2 },
  { id: 2, name: '有限空间作业专项', kind: 'special', questions: labelled('有限空间'), attempts: 3 },
  { id: 3, name: '防汛与用电安全专项', kind: 'special', questions: labelled('防汛', '用电安全'), attempts: 1 },
  { id: 4, name: '安全生产综合测试', kind: 'special', questions: questionBank, attempts: 2 },
  contest(11, '安全生产月知识竞赛', 2, -5),
  contest(12, '汛期应急知识竞赛', -10, -17),
  contest(13, '有限空间知识竞赛', 40, 33),
])

export interface Attempt extends Done, ExamResult {
  group: QuestionGroup
  /**
   * Missing on seeded attempts; handIn uses it to recognise a paper that was graded before.
   */
  paperId?: string
  /** The chosen options by question. */
  chosen: Record<number, number[]>
  seconds: number
}

/**
 * Goes through the group's questions, so answers to other questions are ignored and an unanswered
 * one counts as wrong. Two right out of three give 66.67. The group needs at least one question,
 * or the grade is NaN.
 */
function graded(attempt: Omit<Attempt, keyof ExamResult>): Attempt {
  const { questions } = attempt.group
  const correctNum = questions.filter((question) => isRight(question, attempt.chosen[question.id])).length
  return { ...attempt, correctNum, answerGrade: hundredths((100 * correctNum) / questions.length) }
}

/** 方晴 has taken part in the contest that is over, so that there is something to review. */
const student = { id: '2401', name: '方晴', companyId: 300 }

/**
 * Groups that have not opened yet get no attempts; those without an opening time count as open.
 */
export const attempts = remember<Attempt[]>(() =>
  questionGroups.value
    .filter(({ opens = 0 }) => opens < now())
    .flatMap((group) =>
      [...colleagues, ...(group.id === 13 ? [student] : [])].map((learner, at) => {
        // A remainder of 0 picks the first wrong option, any other the right ones. In group 1, the
        // learner at 1 gets 7 + 1 + 1 = 9 for question 1, which is right, and 10 for question 2,
        // which is wrong.
        const choose = (question: BankQuestion) =>
          (at * 7 + question.id * (at % 4) + group.id) % 5
            ? correctIds(question)
            : [question.optionList.find(({ isCorrect }) => !isCorrect)!.id]
        const chosen = Object.fromEntries(group.questions.map((question) => [question.id, choose(question)]))
        // In a contest the learners follow the opening a minute apart. Elsewhere the learner at 2
        // in group 3 lies 2 * 3 * 3 = 18 days and two minutes back.
        const time = group.opens ? group.opens + at * 60_000 : daysAgo((at % 4) * group.id * 3) - at * 60_000
        return graded({ learner, group, chosen, seconds: 40 + ((at * 13) % 90), time })
      }),
    ),
)

export const attemptsAt = (group: QuestionGroup, { id }: Pick<Account, 'id'>) =>
  attempts.value.filter((attempt) => attempt.group.id === group.id && attempt.learner.id === id)

/**
 * Tries in the weekly group count from Monday on, those in other groups for good.
 */
export const attemptsLeft = (group: QuestionGroup, user: Account) =>
  group.attempts - inPeriod(attemptsAt(group, user), group.kind === 'weekly' ? 'week' : 'all').length

/**
 * An id of a kind that is not listed is refused like an unknown one, so an exam call cannot reach
 * a contest.
 */
export function groupOf(id: unknown, ...kinds: QuestionGroup['kind'][]): QuestionGroup {
  const group = questionGroups.value.find((other) => other.id === Number(id) && kinds.includes(other.kind))
  if (!group) throw new Refusal('题组不存在')
  return group
}

/**
 * Runs when a paper goes out and again when it first comes back, so a contest that closed in
 * between, or tries used up on another paper, still lead to a refusal.
 */
function refuseUnlessOpen(group: QuestionGroup, user: Account) {
  if (group.opens && group.opens > now()) throw new Refusal('竞赛尚未开始')
  if (group.closes && group.closes < now()) throw new Refusal('竞赛已结束')
  if (attemptsLeft(group, user) < 1) throw new Refusal('答题次数已用完')
}

/**
 * Entries stay after handing in, so that a paper sent twice is still found.
 */
const papers = remember(() => new Map<string, { group: QuestionGroup; userId: string }>())

/** The questions go out without their solutions. */
export function handOut(group: QuestionGroup, user: Account): ExamPaper {
  refuseUnlessOpen(group, user)
  const paperId = newId()
  papers.value.set(paperId, { group, userId: user.id })
  // Fields are picked one by one; spreading an option would send its isCorrect along.
  const subjectList = group.questions.map(({ id, subjectType, subjectContent, optionList }) => ({
    id,
    subjectType,
    subjectContent,
    optionList: optionList.map(({ id, opttionContent }) => ({ id, opttionContent })),
  }))
  return { paperId, groupName: group.name, subjectList }
}

/** A paper that comes a second time gets the grade of the first. */
export function handIn({ user, params: { paperId, answers, answerConsum } }: Call): ExamResult {
  // The empty object lets an unknown paper end in the same refusal as somebody else's.
  const { group, userId } = papers.value.get(paperId) ?? {}
  if (!group || userId !== user.id) throw new Refusal('试卷不存在，请重新答题')
  let attempt = attempts.value.find((other) => other.paperId === paperId)
  // A graded paper skips the checks; otherwise a repeat would be refused once the first had used
  // the last try.
  if (!attempt) {
    refuseUnlessOpen(group, user)
    // Options come as text: "3,1" becomes [3, 1]. Without the filter an empty text would become
    // [0] instead of an empty list.
    const given = JSON.parse(answers) as { subjectId: number; answerSelectOption: string }[]
    const chosen = Object.fromEntries(
      given.map(({ subjectId, answerSelectOption }) => [
        subjectId,
        answerSelectOption.split(',').filter(Boolean).map(Number),
      ]),
    )
    attempt = graded({ learner: learnerOf(user), group, paperId, chosen, seconds: Number(answerConsum), time: now() })
    attempts.value.push(attempt)
  }
  return { answerGrade: attempt.answerGrade, correctNum: attempt.correctNum }
}
