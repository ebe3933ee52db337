import type { ContestGroup, Question, ReviewQuestion } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'

export const noAttemptsLeft = '答题次数已用完，暂不可答题'
const ended = 3

export const isReviewable = ({ contestStatus, answerGrade }: ContestGroup) =>
  Number(contestStatus) === ended && answerGrade !== '-'

/** Why a contest cannot be answered; nothing when it can. */
export function contestRefusal({ contestStatus, isAnswer }: ContestGroup) {
  if (Number(contestStatus) === ended) return '竞赛已结束，暂不可答题'
  return isAnswer ? undefined : noAttemptsLeft
}

export interface ShownOption {
  id: Id
  text: string
  /** 'chosen' while answering, the other two in a review. */
  mark?: 'chosen' | 'right' | 'wrong'
}

const letterAt = (position: number) => String.fromCharCode(65 + position)
const lettered = (content: string, position: number) => `${letterAt(position)}: ${content ?? ''}`

export function reviewOf({
  optionList,
  answerSelectOption,
}: Pick<ReviewQuestion, 'optionList' | 'answerSelectOption'>) {
  const all = optionList ?? []
  // Whole numbers: 1 was not chosen when 12 was.
  const chosen: string[] = String(answerSelectOption ?? '').match(/\d+/g) ?? []
  const options = all.map(({ id, opttionContent, isCorrect }, at): ShownOption => ({
    id,
    text: lettered(opttionContent, at),
    mark: chosen.includes(String(id)) ? (isCorrect ? 'right' : 'wrong') : undefined,
  }))
  return { options, correct: all.flatMap(({ isCorrect }, at) => (isCorrect ? letterAt(at) : [])).join(',') }
}

/** The ids of the chosen options, by the id of their question. */
export type Answers = Record<string, Id[]>

export const optionsOf = ({ optionList }: Question, chosen: Id[] = []) =>
  optionList.map(({ id, opttionContent }, at): ShownOption => ({
    id,
    text: lettered(opttionContent, at),
    mark: chosen.includes(id) ? 'chosen' : undefined,
  }))

export function afterTap(chosen: Id[] = [], option: Id, multiple: boolean): Id[] {
  if (!multiple) return [option]
  return chosen.includes(option) ? chosen.filter((id) => id !== option) : [...chosen, option]
}

/** Numbers, from 1, of the questions without an answer. */
export const unanswered = (questions: Question[], answers: Answers) =>
  questions.flatMap(({ id }, at) => (answers[id]?.length ? [] : at + 1))

export const answersText = (questions: Question[], answers: Answers) =>
  JSON.stringify(questions.map(({ id }) => ({ subjectId: id, answerSelectOption: (answers[id] ?? []).join(',') })))
