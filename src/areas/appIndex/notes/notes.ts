import type { MapNote } from '@/net/gridCoordService'
import { inletProblems, lineProblems, wellProblems } from '../facility/problemLists'

export type { MapNote }

/** What is wrong outside a facility and inside it. */
const parted: Record<string, { 外部: string[]; 内部: string[] }> = {
  窨井: { ...wellProblems, 内部: [...wellProblems.内部, '有网', '有牌'] },
  雨水口: inletProblems,
}

export const urgencies = ['一般', '较紧急', '紧急']
/** For the last one, the user has a word of their own. */
export const facilityTypes = ['窨井', '雨水口', '管线', '沟渠', '其他']

/** The issues to tick, in groups of which some have a title. */
export const issueGroups = (type: string): { title?: string; issues: string[] }[] =>
  parted[type]
    ? Object.entries(parted[type]).map(([part, issues]) => ({ title: `— ${type}${part} —`, issues }))
    : [{ issues: lineProblems }]

/** A note while it is filled in. */
export interface NoteForm {
  checkAddress: string
  urgentGrade: string
  facilityType: string
  otherType: string
  /** In the order in which they were ticked. */
  issues: string[]
  otherIssue: string
}

export const emptyForm = (): NoteForm => ({
  checkAddress: '',
  urgentGrade: '一般',
  facilityType: '窨井',
  otherType: '',
  issues: [],
  otherIssue: '',
})

/** What the user has ticked, without the words that were added to it. */
function tickedPart(mark: string, problem: string) {
  if (!problem) return mark
  if (mark === problem) return ''
  return mark.endsWith(`;${problem}`) ? mark.slice(0, -problem.length - 1) : mark
}

export function readNote(note: MapNote): NoteForm {
  // The server has nothing where a text is empty.
  const [mark, problem] = [note.mark ?? '', note.problem ?? '']
  const { problemtype, address, spot } = note
  const form = { ...emptyForm(), checkAddress: address ?? '', urgentGrade: spot || '一般' }
  if (!problemtype) return { ...form, otherIssue: mark }

  const isKnown = problemtype !== '其他' && facilityTypes.includes(problemtype)
  const facilityType = isKnown ? problemtype : '其他'
  const parts = tickedPart(mark, problem).split(';').filter(Boolean)
  const issues = issueGroups(facilityType)
    // What is inside comes first.
    .reverse()
    .flatMap((group) => group.issues)
    .filter((issue) => parts.some((part) => issue.includes(part)))
  return {
    ...form,
    facilityType,
    otherType: isKnown ? '' : problemtype,
    issues,
    otherIssue: issues.length ? problem : mark,
  }
}

/** As the server takes it. */
export function writeNote(form: NoteForm) {
  const problem = form.otherIssue.trim()
  return {
    mark: [...form.issues, problem].filter(Boolean).join(';'),
    problem,
    spot: form.urgentGrade,
    address: form.checkAddress,
    type: form.facilityType === '其他' ? form.otherType.trim() : form.facilityType,
  }
}

/** What the user has to fill in yet. */
export function missingIn(form: NoteForm): string | undefined {
  const { mark, type } = writeNote(form)
  if (!mark) return '请选择至少一个问题类型或在【其他】栏目填写'
  return type ? undefined : '请填写其他设施的类型'
}
