/*
 * Converts a stored review into form values and a form into what a save sends, and also checks the
 * form and describes its rows. formOf and findingsOf mirror each other: the free text of the other
 * cause travels within the list of reasons, behind a prefix. The conditions under which a row is
 * shown repeat those in faultOf, so the two must change together, or a hidden field could block
 * the save.
 */
import { firstFault, isBlank, type FormRow } from '@/components/form/formRows'
import type { ProblemReview } from '@/net/problemPointService'

const other = '其他'
const keepAsIs = '保留现状'
const formationList = ['设计方案及施工造成', '地面沉降', '该区域未雨污分流', '该区域正在拆迁', other]
const adviceList = ['工程性修复', '拆除设施', keepAsIs]

export interface ReviewForm {
  /** 1: the problem is there. 0: the map is wrong. */
  isSceneSame: number
  formationReson: string[]
  oterReason: string
  advice: string
  keepNowReason: string
}

/** What only makes sense together. */
export const formGroups: (keyof ReviewForm)[][] = [
  ['formationReson', 'oterReason'],
  ['advice', 'keepNowReason'],
]

/**
 * The highest id counts as the newest. Sorting works on a copy, because sort would reorder the
 * caller's list; an empty list gives undefined.
 */
export const newestOf = (reviews: ProblemReview[] = []): ProblemReview | undefined =>
  [...reviews].sort((one, next) => Number(next.id) - Number(one.id))[0]

export function formOf(review?: Partial<ProblemReview>): ReviewForm {
  // Cuts off the prefix of three characters, the two of 其他 and the colon: '其他:比例 1:2' becomes 其他
  // and '比例 1:2'.
  const causes = (review?.reason ?? []).map((text) => (text.startsWith(`${other}:`) ? [other, text.slice(3)] : [text]))
  // Without a review the problem counts as present and the rest is empty. Causes that the list
  // does not offer are dropped.
  return {
    isSceneSame: String(review?.sameAsReal) === '0' ? 0 : 1,
    formationReson: formationList.filter((cause) => causes.some(([name]) => name === cause)),
    oterReason: causes.find(([name]) => name === other)?.[1] ?? '',
    advice: review?.opinion ?? '',
    keepNowReason: review?.suggestion ?? '',
  }
}

export const faultOf = (form: ReviewForm) =>
  firstFault<ReviewForm>(
    [
      [({ formationReson }) => !formationReson.length, '请选择问题点形成原因'],
      [({ advice }) => !advice, '请选择问题点整改建议'],
      [({ advice, keepNowReason }) => advice === keepAsIs && isBlank(keepNowReason), '请填写保持现状的理由'],
      [
        ({ formationReson, oterReason }) => formationReson.includes(other) && isBlank(oterReason),
        '请填写问题形成的其他原因',
      ],
    ],
    form,
  )

/** What a save says of the place. */
export interface Findings {
  sameAsReal: number
  reason: string
  opinion: string
  suggestion?: string
}
export function findingsOf(form: ReviewForm): Findings {
  const { isSceneSame, formationReson, oterReason, advice, keepNowReason } = form
  // Going through the fixed list gives the causes the same order whatever order they were chosen
  // in. 其他 without a text is sent bare.
  const causes = formationList
    .filter((cause) => formationReson.includes(cause))
    .map((cause) => (cause === other && oterReason ? `${other}:${oterReason}` : cause))
  // The reason leaves as JSON text, although formOf reads it as a list. The suggestion is left out
  // altogether unless the advice is to keep things as they are.
  return {
    sameAsReal: isSceneSame,
    reason: isSceneSame ? JSON.stringify(causes) : '',
    opinion: isSceneSame ? advice : '',
    ...(advice === keepAsIs && { suggestion: keepNowReason }),
  }
}

const isSceneSameList = [
  { code: 1, label: '存在' },
  { code: 0, label: '不存在(修改)' },
]
export const sceneRow: FormRow<ReviewForm> = {
  label: '现场是否存在该问题',
  as: 'chips',
  field: 'isSceneSame',
  options: isSceneSameList,
  columns: 2,
}

export const findingRows: FormRow<ReviewForm>[] = [
  {
    label: '问题点形成原因',
    as: 'chips',
    multiple: true,
    field: 'formationReson',
    options: formationList,
    required: true,
  },
  {
    label: '其他原因',
    as: 'text',
    field: 'oterReason',
    placeholder: '请输入其他原因',
    required: true,
    // A text that stays behind after 其他 is deselected is not sent, since findingsOf attaches it to
    // that cause only.
    shown: ({ formationReson }) => formationReson.includes(other),
  },
  { label: '问题点整改建议', as: 'chips', field: 'advice', options: adviceList, columns: 3, required: true },
  {
    label: '保持现状的理由',
    as: 'text',
    field: 'keepNowReason',
    placeholder: '请输入建议保持现状的理由',
    required: true,
    shown: ({ advice }) => advice === keepAsIs,
  },
]
