/*
 * Keeps the state of the problem report screen and offers what can be done there: save, audit,
 * recheck and remove. `start` fills the state from the visit's query, and for a new report asks
 * for the phone's position. The rules are computed from the record, the viewer and reEditState, so
 * they follow when the record is replaced. An action gathers its input first and then goes through
 * `finish`, which hands the work to useSend with a failure text and a way to read the report anew.
 * The steps carry a `find` that looks up whether a change is stored already.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { firstFault, openDialog } from '@/components/form'
import { storedIds, type FileRecord } from '@/components/photos/storedFiles'
import { getCurrentLocation, inGrid } from '@/location/locateHelper'
import { tellUnlocated } from '@/location/tellUnlocated'
import type { GridPoint } from '@/net/pipeTypes'
import { asShown, createEdit, readNow } from '@/net/presentRecord'
import { isOutdated, showFailure } from '@/net/requestFailure'
import { sewerageService, type SewageUser, type SuProblemReport } from '@/net/sewerageService'
import { changed, createSteps, repeatable, takeStep } from '@/net/steps'
import { useRequest } from '@/net/useRequest'
import { useSend } from '@/net/useSend'
import { userStore } from '@/session/userStore'
import { confirm } from '@/shell/dialogs'
import { goBack, shownScreen, type Visit } from '@/shell/navigation'
import { placeIn } from '../form/householdForm'
import { tellDone, tellFault, useFreshen, withUrls } from '../householdScreens'
import { sewerageState } from '../sewerageState'
import AduitDialog from './AduitDialog.vue'
import * as report from './reportRules'

type SaveState = typeof report.saved | typeof report.submitted

/** One problem report, and all that can be done to it. */
export function useProblemReport() {
  // Only replaced as a whole, since a shallowRef does not notice a change inside the object.
  // readAnew also relies on its identity to see whether another report was opened meanwhile.
  const record = shallowRef<SuProblemReport>()
  const baseInfo = ref(report.baseInfoOf({}))
  const draft = ref(report.draftOf())
  const photos = reactive({ problem: [] as FileRecord[], reform: [] as FileRecord[], recheck: [] as FileRecord[] })
  const reEditState = ref(false)
  const starts = ref(0)
  /** Halves of a save that the server has already. Their fields are locked, and they are not sent again. */
  const storedAs = ref<SaveState>()
  /** What the report has of it, which is no news to the user. */
  let ownSave: Partial<SuProblemReport> = {}
  const isRecheckStored = ref(false)
  const steps = createSteps()
  // The place fields go in as one group because placeIn replaces all six of them together.
  const baseEdit = createEdit<report.BaseInfo>({ together: [report.placeFields] })
  let household: Partial<SewageUser> = {}
  // Set only by a position handed over through sewerageState. The phone's own position goes into
  // the draft instead.
  let pickedPosition: GridPoint | undefined
  let opinion = ''

  // A report without a record has the id 0, and is sent with it.
  const id = computed(() => record.value?.id ?? 0)
  const rules = computed(() =>
    report.rulesOf(record.value, {
      id: userStore.getUserInfo()?.id,
      isLeader: userStore.hasPermission(report.zoneLeader),
      isInspector: userStore.hasPermission(report.inspector),
      reEditState: reEditState.value,
    }),
  )

  const unitAt = useRequest((point: GridPoint) => sewerageService.getPolygonByPoint(point), {
    when: 'asked',
    mask: true,
    // An answer without a cuuid leaves the household's place as it was.
    loaded: (unit) => void (unit?.cuuid && Object.assign(baseInfo.value, placeIn(unit))),
  })

  function show(known?: SuProblemReport) {
    draft.value = report.draftOf(known)
    photos.problem = withUrls(known?.lstProblemImg)
    photos.reform = withUrls(known?.lstReformImg)
    photos.recheck = withUrls(known?.lstRecheckImg)
  }

  function start({ type, detail, problemDetail }: Visit<'problemReport'>['query']) {
    // Any other type starts a new report, even if a problemDetail came along.
    const known = type === 'edit' ? problemDetail : undefined
    starts.value++
    record.value = known
    household = detail
    baseInfo.value = report.baseInfoOf(detail)
    // Has to begin with the values as loaded, before the user or a picked position changes them.
    baseEdit.begin(baseInfo.value)
    show(known)
    reEditState.value = isRecheckStored.value = false
    // A storedAs left over from the report before would make saveReport return without sending
    // anything.
    storedAs.value = pickedPosition = undefined
    ownSave = {}
    opinion = ''
    steps.reset()
    unitAt.clear()
    if (!known) void locate(draft.value)
  }

  async function locate(own: report.Draft) {
    // The user may have left or started another report while the position was awaited. Then
    // neither the message nor the step back may hit what is shown now. Success needs no such test,
    // because it writes into `own`, the draft it was started for.
    const isShown = () => draft.value === own && shownScreen()?.name === 'problemReport'
    try {
      const fix = await getCurrentLocation()
      // A position that cannot be put into the grid leaves the fields empty and the form open.
      // Only a failed getCurrentLocation leads back.
      const point = await inGrid(fix).catch(() => undefined)
      if (point) Object.assign(own, { reportX: point.x, reportY: point.y, reportLocation: fix.address })
    } catch (error) {
      if (!isShown()) return
      tellUnlocated(error, 'problemReport')
      await tellFault('定位失败,无法进行上报')
      if (isShown()) goBack()
    }
  }

  useFreshen('problemReport', start, () => {
    const picked = sewerageState.getResetProblemFormInfo()
    if (!picked) return
    // Taken out at once, so that the next return to this screen does not load the same position
    // again.
    sewerageState.setResetProblemFormInfo()
    void unitAt.load((pickedPosition = picked))
  })

  const send = useSend()

  async function findReport(isWanted = (one: SuProblemReport) => one.id === id.value) {
    const reports = await sewerageService.getProblemBySewageCuuid({ sewageCuuid: baseInfo.value.cuuid })
    return reports?.find(isWanted)
  }

  /** What may be done about it now. The input stays; what was only looked at is shown as it is by now. */
  async function readAnew(error: unknown) {
    const { value: known } = record
    const found = known && (await findReport())
    // The report may be gone, or another one may have been opened during the request. In both
    // cases the screen stays as it is.
    if (!found || record.value !== known) return
    record.value = found
    ownSave = {}
    photos.reform = withUrls(found.lstReformImg)
    // The rules are asked after the record was replaced, so they speak of the report as it is now.
    // `show` replaces the whole input, and would wipe out a recheck that this user is filling in.
    if (isOutdated(error) && rules.value.isReCheckMsgView) show(found)
  }
  /** Before a decision: rejects when others have made the report another than on the screen. */
  const asSeen = (shown: SuProblemReport) =>
    asShown({ ...shown, ...ownSave }, () => findReport(), report.judgedBy(rules.value), '上报')
  /** `work` may name another failure, as it gets on. */
  function finish(done: string, failure: string, work: (failing: (text: string) => void) => Promise<unknown>) {
    const all = async () => {
      await work((text) => (failure = text))
      await tellDone(done)
    }
    // `failure` is read when the sending fails, so the text that `work` set last is the one shown.
    return send(all, { failed: (error) => showFailure(error, failure), back: 2, readAnew })
  }

  function isComplete(checks: typeof report.reportChecks, files: FileRecord[]) {
    const fault = firstFault(checks, { ...draft.value, photos: files })
    if (fault) void tellFault(fault)
    return !fault
  }

  async function saveReport(auditStatus: SaveState) {
    // An earlier try got the report through and failed at the household, so only that half is left
    // to do.
    if (storedAs.value) return
    const { reportX, reportY, reportLocation, isVillages, problemType, description, rectificationAdvice } = draft.value
    // The body names the photos by their ids, so the uploads have to be through first.
    const photoIds = await storedIds(photos.problem)
    const body = {
      ...{ reportX, reportY, reportLocation, isVillages, description, rectificationAdvice, auditStatus },
      id: id.value,
      sewageCuuid: baseInfo.value.cuuid,
      problemType: problemType.join(','),
      suProblemImg: photoIds.join(','),
    }
    // No other report has these photos.
    const isStored = (one: SuProblemReport) =>
      String(one.auditStatus) === String(auditStatus) &&
      one.description === description &&
      photoIds.every((photo) => one.lstProblemImg?.some(({ id }) => id === photo))
    await steps.take<SuProblemReport | undefined>('report', {
      entered: body,
      run: () => sewerageService.saveSuProblemReport(body).then(() => undefined),
      find: record.value ? changed(record.value, findReport, isStored) : () => findReport(isStored),
      // A report found from an earlier try is saved under its own id, because the body of a new
      // report has only 0.
      update: (stored) => sewerageService.saveSuProblemReport({ ...body, id: stored?.id ?? body.id }),
    })
    storedAs.value = auditStatus
    ownSave = body
  }

  async function save(state: SaveState) {
    if (!isComplete(report.reportChecks, photos.problem)) return
    await finish(state === report.saved ? '保存成功' : '上报成功', '上报失败', async (failing) => {
      async function saveBase() {
        const { cuuid } = baseInfo.value
        const read = () => sewerageService.getPshInfoByCuuid({ cuuid })
        // The fresh reading wins over the household that came with the visit, key by key, and
        // baseInfoOf cuts the result down to the base fields.
        const now = async () => report.baseInfoOf({ ...household, ...(await readNow(read, '排水户')) })
        const merged = await baseEdit.over(baseInfo.value, now)
        return sewerageService.saveOrUpdateSewageUser({ ...merged, isSyncSwj: 1, ...pickedPosition })
      }
      const base = takeStep(repeatable(saveBase))
      const own = saveReport(state)
      // Both must have ended before the user can try again.
      await Promise.allSettled([base, own])
      // Both have ended by now, and the awaits only bring up their errors. The report comes first:
      // if it failed, the text stays 上报失败, and 保存基本信息失败 is told only when the household alone
      // failed.
      await own
      failing('保存基本信息失败')
      await base
    })
  }

  // Keeps the last opinion and offers it again as `earlier`. A dialog that gives nothing leaves it
  // unchanged.
  async function askOpinion() {
    const given = await openDialog(AduitDialog, { earlier: opinion })
    if (given) opinion = given
    return given
  }
  // `before` is the report against which a stored audit is recognised. The results are compared as
  // text, so that '0' and 0 count alike.
  const sendAudit = (auditResult: 0 | 1, auditRemark: string, before = record.value) =>
    takeStep<unknown>({
      run: () => sewerageService.problemReportAudit({ id: id.value, auditResult, auditRemark }),
      find: changed(before, findReport, (now) => String(now.auditResult) === String(auditResult)),
    })

  async function audit(result: 0 | 1) {
    // Taken before the dialog opens, because asSeen has to compare with what the user saw while
    // deciding.
    const shown = record.value!
    const remark = await askOpinion()
    // Without a remark nothing is sent. asSeen is awaited before sendAudit is called, so a report
    // that others have changed stops the audit.
    if (remark) await finish('审核成功', '审核失败', async () => sendAudit(result, remark, await asSeen(shown)))
  }

  /** A zone leader's recheck carries its own audit; an inspector's is only stored. */
  async function recheck(result?: 0 | 1) {
    const shown = record.value!
    // Only the result 0 asks for an opinion. Here undefined means that none was given and ends the
    // recheck, while '' lets the other results pass.
    const remark = result === 0 ? await askOpinion() : ''
    if (remark === undefined || !isComplete(report.recheckChecks, photos.recheck)) return
    await finish(result === 0 ? '审核成功' : '上报成功', '上报失败', async (failing) => {
      if (!isRecheckStored.value) {
        // Belongs to the first try only: once the recheck is stored, the report differs from
        // `shown` by the user's own entry.
        await asSeen(shown)
        const { reformCorrect, reCheckDetail } = draft.value
        // Only waits for the uploads. The ids are not used, as the call below names no photos.
        await storedIds(photos.recheck)
        await takeStep<unknown>({
          run: () => sewerageService.recheckSave({ id: id.value, reformCorrect, reCheckDetail }),
          find: changed(
            record.value,
            findReport,
            (now) => now.reformCorrect === reformCorrect && now.reCheckDetail === reCheckDetail,
          ),
        })
        isRecheckStored.value = true
      }
      if (result === undefined) return
      if (result === 0) failing('审核失败')
      // The recheck has taken back the result of the audit before.
      await sendAudit(result, remark, await findReport().catch(() => undefined))
    })
  }

  async function remove() {
    const shown = record.value!
    if (!(await confirm({ message: '是否删除该上报', danger: true }))) return
    await finish('删除成功', '删除失败', async () => {
      await asSeen(shown)
      // Success is the absence of the report here: `find` gives true when it is gone, and
      // undefined while it is still listed.
      await takeStep<unknown>({
        run: () => sewerageService.deleteSuProblemReport({ ids: id.value }),
        find: async () => !(await findReport()) || undefined,
      })
    })
  }

  const state = { id, record, baseInfo, draft, photos, rules, reEditState, starts, storedAs, isRecheckStored }
  return { ...state, save, audit, recheck, remove }
}
