import { isBlank, type Check } from '@/components/form/formRows'
import type { Tone } from '@/components/workflow/tone'
import type { Id } from '@/net/serviceTable'
import type { SewageUser, SuProblemReport } from '@/net/sewerageService'

export const zoneLeader = 'zoom-leader'
export const inspector = 'xc-user'

/** The states that the app sets. All others are the server's. */
export const saved = 2
export const submitted = 3

export const hasFailed = ({ auditResult }: SuProblemReport) => String(auditResult) === '0'
export const toneOf = (report: SuProblemReport): Tone =>
  hasFailed(report) ? 'danger' : String(report.auditResult) === '1' ? 'success' : 'plain'

export interface Viewer {
  id?: Id
  isLeader: boolean
  isInspector: boolean
  /** Has pressed "编辑". */
  reEditState: boolean
}

/** What the screen shows and allows. A new report has no record. */
export function rulesOf(report: SuProblemReport | undefined, { id, isLeader, isInspector, reEditState }: Viewer) {
  const state = String(report?.auditStatus ?? '1')
  const isReporter = id !== undefined && String(report?.reportPersonId) === String(id)
  const failed = Boolean(report && hasFailed(report))
  const isEditable = ['1', '2'].includes(state)
  const isRectified = ['0', '7', '8', '9'].includes(state)
  const canAudit = Number(report?.canAudit) === 1

  const reEditShow = !reEditState && failed && isReporter && !isRectified && state !== '5'
  const isOpenToReporter = isReporter && ((state === '2' && !failed) || (reEditState && isEditable))
  const isAppShowMsg = isRectified || (state === '5' && failed)
  const isReCheckPzSubmitShow = isLeader && state === '7' && isReporter
  const isReCheckXcySubmitShow = isInspector && state === '7' && isReporter
  return {
    reEditShow,
    /** The report's own fields are read-only. */
    isRectifyBeforeView: Boolean(report) && !isOpenToReporter,
    isRectifyBeforeSave: !report || (isReporter && isEditable && !reEditShow),
    /** The rectification shows. */
    isAppShowMsg,
    isReCheckPzSubmitShow,
    isReCheckXcySubmitShow,
    isReCheckMsgShow: (isRectified && isReporter) || Boolean(report?.reCheckDetail),
    isReCheckMsgView: !isReCheckPzSubmitShow && !isReCheckXcySubmitShow,
    canProblemAudit: canAudit && !isAppShowMsg,
    canReCheckAudit: canAudit && isAppShowMsg && state === '8',
    canDelete: Number(report?.canDelete) === 1,
  }
}

const advice: Record<string, string> = {
  A204004: '督促责任排水户安装预处理设施，并定期清疏养护。',
  A204012: '督促责任排水户原状恢复排水管道，并加强巡检监督力度。',
  A213001: '督促责任排水户清理雨水篦子内垃圾，对其宣传教育，并加强巡检监督力度。',
  A213002: '督促责任排水户清理检查井及排水管内渣土，对其宣传教育，并加强巡检监督力度。',
  A213003: '督促责任排水户清理路面污水，对其宣传教育，并加强巡检监督力度。',
  A213004: '督促责任排水户清理雨水篦子，对其宣传教育，并加强巡检监督力度。',
}

/** A code without a known advice adds no line. */
export function adviceFor(codes: string[]) {
  const lines = codes.flatMap((code) => advice[code] ?? [])
  return lines.map((line, at) => `${lines.length > 1 ? `${at + 1}、` : ''}${line}\n`).join('')
}

/** What the user can fill in, or the phone does for them. */
export const draftOf = (report?: SuProblemReport) => ({
  reportX: report?.reportX ?? '',
  reportY: report?.reportY ?? '',
  reportLocation: report?.reportLocation ?? '',
  isVillages: report?.isVillages || '否',
  problemType: (report?.problemType ?? '').split(',').filter(Boolean),
  description: report?.description ?? '',
  rectificationAdvice: report?.rectificationAdvice ?? '',
  reformCorrect: report?.reformCorrect || '否',
  reCheckDetail: report?.reCheckDetail ?? '',
})
export type Draft = ReturnType<typeof draftOf>

/**
 * What somebody looks at who decides about a report. The report has his own new photos as soon as they are taken, so
 * that those count which only others can change.
 */
export const judgedBy =
  ({ isRectifyBeforeView, isReCheckMsgView }: ReturnType<typeof rulesOf>) =>
  (report: SuProblemReport) => {
    const { lstProblemImg, lstReformImg, lstRecheckImg } = report
    const photos = [isRectifyBeforeView && lstProblemImg, lstReformImg, isReCheckMsgView && lstRecheckImg]
    const judged = Number(report.canAudit) === 1 && photos.map((list) => list && list.map(({ id }) => id))
    return [report.auditStatus, draftOf(report), report.reformDescribe, judged]
  }

const baseFields = [
  ...(['name', 'cuuid', 'village', 'sewagetype', 'sewagelevel', 'districtlead'] as const),
  ...(['district', 'street', 'address', 'unitname', 'unitcuuid'] as const),
]
export type BaseInfo = Record<(typeof baseFields)[number], string>
/** They come with the household's place, and change with it. */
export const placeFields: (keyof BaseInfo)[] = [
  ...(['unitname', 'unitcuuid', 'districtlead', 'district', 'street', 'address'] as const),
]

/** The part of the household that is saved with each report. */
export const baseInfoOf = (household: Partial<SewageUser>) =>
  Object.fromEntries(
    baseFields.map((field) => [field, String(household[field.toUpperCase() as Uppercase<string>] ?? '')]),
  ) as BaseInfo

type WithPhotos = Draft & { photos: unknown[] }

export const reportChecks: Check<WithPhotos>[] = [
  [({ problemType }) => !problemType.length, '请选择问题类型'],
  [({ description }) => isBlank(description), '请填写问题详情'],
  [({ rectificationAdvice }) => isBlank(rectificationAdvice), '请填写整改意见'],
  [({ photos }) => !photos.length, '请上传问题图片'],
]

export const recheckChecks: Check<WithPhotos>[] = [
  [({ reformCorrect }) => isBlank(reformCorrect), '请填写是否整改到位'],
  [({ reCheckDetail }) => isBlank(reCheckDetail), '请填写复核完成情况'],
  [({ photos }) => !photos.length, '请上传整改后照片'],
]
