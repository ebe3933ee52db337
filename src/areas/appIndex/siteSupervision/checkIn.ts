/*
 * Holds the rules of a site check-in, from opening the form to sending it. A form starts from
 * `newCheckIn` or `editedCheckIn`, is tested by `checkData`, and becomes the request in `saveOf`.
 * Two marks steer the photos on that path: an `id` of 0 means that the check-in is not stored yet,
 * and `isNotDelete` means that the file belongs to a stored report. Together they decide whether a
 * photo is sent as a copy or as the check-in's own. `droppedPhotos` compares the form with the
 * earlier report to find files that are no longer held.
 */
import { firstFault, isBlank, type Check } from '@/components/form/formRows'
import type { FileRecord } from '@/components/photos/storedFiles'
import { photoTypes } from './siteService'
import type { Answers, CheckInSave, DictionaryEntry, Findings, PhotoType, SitePatrolReport } from './siteService'

/** The two kinds of illegal drainage that ask for more. */
export const otherType = '其他'
export const slurry = '偷排泥浆'

/**
 * Switch answers are held as the numbers 0 and 1, so the rules below can test them directly; as
 * text, '0' would count as true. Findings are held as text, blank when not given.
 */
export interface CheckInForm extends Answers, Findings {
  id: SitePatrolReport['id']
  /** Texts of the dictionary, in the order in which they were ticked. */
  types: string[]
  /**
   * Each photo type has a list, if only an empty one, so callers may push or read the length
   * without a check.
   */
  photos: Record<PhotoType, FileRecord[]>
  /**
   * Makes the district's progress a required text. A new check-in takes it from `isPushSwjMacc` of
   * the latest report, an edited one from whether a text is already stored.
   */
  asksProgress: boolean
  /** How many wells the site is hooked up to. */
  wells: number
}

const noAnswers: Answers = {
  isWsDischarge: 0,
  isPolicyExtraPs: 0,
  isTellContractor: 0,
  permissionState: 1,
  isillegallyPs: 0,
  isReform: 0,
}
const noFindings: Findings = {
  wsNh: '',
  nh: '',
  waterYield: '',
  tellTime: '',
  checkSituation: '',
  measure: '',
  permitValidityDay: '',
  wsWaterYield: '',
  districtProgress: '',
  illegalTypeOther: '',
}

/** Photos of papers, which stay the same from visit to visit. */
export const documents: PhotoType[] = ['siteWorkIllegalPsLetter', 'siteWorkPermission', 'siteWorkPatrolNotification']

/**
 * Brings stored values into the form's shape. A field named in `noAnswers` becomes 1 for 1 or '1'
 * and 0 for everything else, a missing value included. Other fields become text, with null and
 * undefined as ''.
 */
const taken = (from: SitePatrolReport, fields: string[]) =>
  Object.fromEntries(
    fields.map((field) => {
      const value = from[field as keyof (Answers & Findings)]
      return [field, field in noAnswers ? Number(Number(value) === 1) : String(value ?? '')]
    }),
  )

const photosBy = (listOf: (type: PhotoType) => FileRecord[] | undefined) =>
  Object.fromEntries(photoTypes.map((type) => [type, listOf(type) ?? []])) as CheckInForm['photos']

/** A new check-in begins with what lasts of the latest one. */
export function newCheckIn(wells: number, latest?: SitePatrolReport): CheckInForm {
  // Answers and findings that are not named here start from their defaults, even when the latest
  // report has them.
  const lasting = ['checkSituation', 'measure', 'isTellContractor', 'tellTime', 'permissionState', 'permitValidityDay']
  // Only the id is carried over. The mark `isNotDelete`, on a form whose id is 0, makes `saveOf`
  // list the file under `lstCopyFileId`.
  const copies = (type: PhotoType) =>
    latest?.[type]?.map(({ id }): FileRecord => ({ id, status: 'success', isNotDelete: true }))
  // Later entries win: the defaults come first, the lasting values replace them, and the id, types
  // and photos below are set afresh.
  return {
    ...noAnswers,
    ...noFindings,
    ...(latest && taken(latest, lasting)),
    id: 0,
    types: [],
    photos: photosBy((type) => (documents.includes(type) ? copies(type) : [])),
    asksProgress: Number(latest?.isPushSwjMacc) === 1,
    wells,
  }
}

/** Its photos keep their files when they are taken away, so that "取消" loses nothing: see `droppedPhotos`. */
export function editedCheckIn(wells: number, report: SitePatrolReport): CheckInForm {
  // 其他 is added whenever its text is filled in, since the stored list may lack it. '覆盖井盖,其他' with
  // the text 油污 gives 其他 twice; the `Set` below leaves one, and the `flatMap` drops the blank that
  // splitting '' yields.
  const types = [...(report.illegalTypeStr ?? '').split(','), report.illegalTypeOther && otherType]
  return {
    ...newCheckIn(wells),
    ...taken(report, Object.keys({ ...noAnswers, ...noFindings })),
    id: report.id,
    types: Number(report.isillegallyPs) === 1 ? [...new Set(types)].flatMap((type) => type || []) : [],
    photos: photosBy((type) => report[type]?.map(({ id }) => ({ id, status: 'success', isNotDelete: true }))),
    asksProgress: Boolean(report.districtProgress),
  }
}

const namedTypes = ({ types }: CheckInForm) => types.filter((type) => type !== otherType).join()
/**
 * The text stays in the form when 其他 is unticked, so it is read through this function and not from
 * the field.
 */
const otherText = (form: CheckInForm) => (form.types.includes(otherType) ? form.illegalTypeOther : '')

export function getProblemPicLabel(form: CheckInForm) {
  // Blank parts are dropped before joining, so no stray comma appears: 偷排泥浆 with the other text 油污
  // gives '偷排泥浆,其他: 油污', and without illegal drainage only the hint of two photos remains.
  const found = form.isillegallyPs ? [namedTypes(form), otherText(form) && `其他: ${otherText(form)}`] : []
  const kinds = found.filter(Boolean).join()
  return `存在问题照片（${kinds && `${kinds}, `}至少两张）`
}

export const getWaterMarkStr = (form: CheckInForm) =>
  form.isillegallyPs
    ? `存在问题照片：${namedTypes(form)}${otherText(form) && `,其他(${otherText(form)})`}`
    : '存在问题照片'

type When = (form: CheckInForm) => unknown
const always = () => true
/**
 * With 3 wells the photos are required and the limit is 3. With none they are optional, and the
 * limit falls back to 1 instead of 0.
 */
const perWell = { required: ({ wells }: CheckInForm) => wells > 0, limit: ({ wells }: CheckInForm) => wells || 1 }

/**
 * One kind of photo as the form asks for it. Without `required` the kind is optional, as with the
 * reminder letter.
 */
export interface PhotoGroup {
  type: PhotoType
  /** Stands in messages and in the watermark, and is the label unless there is one. */
  name: string
  label?: string
  required?: When
  limit?: (form: CheckInForm) => number
}

/** In the order of the screens. */
export const photoGroups: PhotoGroup[] = [
  { type: 'siteWorkPatrolNotification', name: '排水设施巡检告知书', required: always },
  { type: 'siteWorkPermission', name: '建筑类排水许可证', required: (form) => form.permissionState },
  { type: 'siteWorkIllegalPsLetter', name: '违法排水设施提醒函' },
  {
    type: 'siteWorkAppearance',
    name: '工地整体外观照片',
    label: '工地整体外观照片（监管人员入镜）',
    required: always,
    limit: () => 1,
  },
  { type: 'siteWorkInside', name: '工地内部照片', required: always, limit: () => 1 },
  { type: 'siteWorkWellRltOutside', name: '接驳井外部照片', ...perWell },
  { type: 'siteWorkWellRltInside', name: '接驳井内部照片', ...perWell },
  { type: 'siteWorkProblem', name: '存在问题照片', required: (form) => form.isillegallyPs, limit: () => 2 },
]

/**
 * Builds a pair of a test that is true when there is a fault, and its message. The label is put in
 * brackets here, which is why '违法类型] [其他' is passed half open: it comes out as '[违法类型] [其他] 不能为空'.
 */
const filled = (field: keyof Findings, label: string, when: When = always): Check<CheckInForm> => [
  (form) => Boolean(when(form)) && isBlank(form[field]),
  `[${label}] 不能为空`,
]
/**
 * The blank test is needed as well, because `Number('')` is 0 and would pass as an amount. The
 * second test is written as "not at least 0" so that text which is no number is caught too: 'abc'
 * gives NaN, which fails every comparison.
 */
const measured = (field: keyof Findings, label: string, when: When): Check<CheckInForm>[] => [
  filled(field, label, when),
  [(form) => Boolean(when(form)) && !(Number(form[field]) >= 0), `[${label}] 必须是大于等于0的数字`],
]
/**
 * Asks for the switch as well as the tick, because ticked types stay in the form when the switch
 * is turned off.
 */
const found = (type: string) => (form: CheckInForm) => form.isillegallyPs && form.types.includes(type)

/**
 * The order decides which message the user sees when several things are wrong, so a new check
 * belongs at its place in the form.
 */
const checks: Check<CheckInForm>[] = [
  ...measured('wsNh', '[在建工地有无污水排放] [氨氮]', (form) => form.isWsDischarge),
  ...measured('nh', '氨氮', (form) => form.isPolicyExtraPs),
  ...measured('waterYield', '政策性外水水量', (form) => form.isPolicyExtraPs),
  filled('tellTime', '告知时间', (form) => form.isTellContractor),
  filled('permitValidityDay', '排水许可证有效期', (form) => form.permissionState),
  filled('checkSituation', '排查基本情况'),
  filled('measure', '采取措施'),
  filled('districtProgress', '区进展情况', (form) => form.asksProgress),
  [(form) => Boolean(form.isillegallyPs) && !form.types.length, '[违法类型] 不能为空'],
  filled('illegalTypeOther', '违法类型] [其他', found(otherType)),
  filled('wsWaterYield', '违法类型] [偷排流量', found(slurry)),
  ...photoTypes
    .filter((type) => type !== 'siteWorkProblem')
    .map((type): Check<CheckInForm> => {
      // This runs while the module loads. A photo type without an entry in `photoGroups` would
      // throw here, before any form is opened, so both lists have to grow together.
      const { name, required } = photoGroups.find((group) => group.type === type)!
      return [(form) => Boolean(required?.(form)) && !form.photos[type].length, `[${name}] 不能为空`]
    }),
  [
    (form) => Boolean(form.isillegallyPs) && form.photos.siteWorkProblem.length < 2,
    '[存在问题照片] 不能为空，且至少上传两张',
  ],
]

export const checkData = (form: CheckInForm) => firstFault(checks, form)

/**
 * Goes by the order of `photoTypes`, which is therefore also the order of the ids that are sent.
 */
export const allPhotos = ({ photos }: CheckInForm) => photoTypes.flatMap((type) => photos[type])

/** The ids of an edited check-in's photos that the form no longer holds. Their files may go once it is saved. */
export function droppedPhotos(form: CheckInForm, before?: SitePatrolReport) {
  const kept = allPhotos(form).map(({ id }) => id)
  // Without an earlier report the answer is empty, so a new check-in never lists the files of
  // papers it copied. An edited one that lost the photo 'old' answers ['old'].
  return photoTypes.flatMap((type) => before?.[type] ?? []).flatMap(({ id }) => (kept.includes(id) ? [] : id))
}

/** Whether a stored check-in has a photo that was taken for the one that was sent. */
export function holdsPhotosOf({ lstFileUpload }: CheckInSave, report: SitePatrolReport) {
  // Copied ids are left out on purpose: the same papers hang on earlier check-ins too, and would
  // make one of those look like the one that was sent.
  const taken = lstFileUpload.split(',')
  return photoTypes.some((type) => report[type]?.some(({ id }) => taken.includes(id)))
}

/**
 * Findings that hang on a switch are sent blank while it is off, though the form keeps what was
 * typed, so turning the switch on again brings it back.
 */
export function saveOf(form: CheckInForm, orderCuuid: string, dictionary: DictionaryEntry[]): CheckInSave {
  const { id, isWsDischarge, isPolicyExtraPs, isTellContractor, permissionState, isillegallyPs } = form
  // Only a new check-in holds photos of another one.
  const isCopy = ({ isNotDelete }: FileRecord) => Boolean(isNotDelete && !id)
  // Splits the photos into two lists without overlap: a photo goes either with the copies or with
  // the own ones. One that has no id yet is in neither.
  const ids = (copies: boolean) =>
    allPhotos(form)
      .flatMap((photo) => (isCopy(photo) === copies ? (photo.id ?? []) : []))
      .join()
  // Filtering the dictionary, not the ticked types, gives its order and turns texts into values. A
  // ticked text that the dictionary lacks is not sent.
  const typeValues = dictionary.filter(({ text }) => form.types.includes(text)).map(({ value }) => value)
  return {
    id,
    orderCuuid,
    isWsDischarge,
    wsNh: isWsDischarge ? form.wsNh : '',
    isPolicyExtraPs,
    nh: isPolicyExtraPs ? form.nh : '',
    waterYield: isPolicyExtraPs ? form.waterYield : '',
    isTellContractor,
    tellTime: isTellContractor ? form.tellTime : '',
    checkSituation: form.checkSituation,
    measure: form.measure,
    permissionState,
    permitValidityDay: permissionState ? form.permitValidityDay : '',
    isillegallyPs,
    illegalType: isillegallyPs ? typeValues.join() : '',
    // It is asked for, and sent, whatever the switch says.
    wsWaterYield: form.types.includes(slurry) ? form.wsWaterYield : '',
    isReform: isillegallyPs ? form.isReform : '',
    districtProgress: form.districtProgress,
    lstFileUpload: ids(false),
    lstCopyFileId: ids(true),
    illegalTypeOther: isillegallyPs ? otherText(form) : '',
  }
}
