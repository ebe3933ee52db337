/*
 * Turns a press on one of the editor's buttons into a request to the server, with a handler chosen
 * by page type. The handlers build their requests inside `send`, which stores the photos, writes
 * the tabs into the working order, makes the call and then deletes photos that were taken off. New
 * and edited drafts go through the 'save' step, everything that passes an order on through
 * `handOn`. Both steps carry a lookup that recognises on the server what an earlier try has
 * already achieved.
 */
import { openDialog } from '@/components/overlays/openDialog'
import { storedIds } from '@/components/photos/storedFiles'
import { refuse } from '@/components/workflow/useActions'
import { coverRepairService } from '@/net/coverRepairService'
import type { CoverRepairDictEntry, CoverRepairOrder, CoverRepairStatus } from '@/net/coverRepairService'
import { logService } from '@/net/logService'
import { photoFileService } from '@/net/photoFileService'
import { failureText, isOutdated } from '@/net/requestFailure'
import type { Id } from '@/net/serviceTable'
import { changed, createSteps, tooLate } from '@/net/steps'
import { required, useRequest } from '@/net/useRequest'
import { leaveScreen, useSend } from '@/net/useSend'
import { taskLink } from '@/session/taskLink'
import { alert, confirm } from '@/shell/dialogs'
import { shownScreen } from '@/shell/navigation'
import { coverRepairStore } from '../coverRepairStore'
import { storeCover } from '../covers/storeCover'
import { hasStatus, isOutsourced, type Order } from '../order'
import { contentOf, orderAsShown, orderNow, turnOf } from '../orderNow'
import AduitRemarkDialog from './AduitRemarkDialog.vue'
import { createDraftEdit } from './draftEdit'
import type { Editor, Opening } from './editor'
import { isWriting, type PageType, type TabId } from './pageTypes'
import { bears, changeOf, disposeOrder, draftOf, findSaved, isChanged, type Draft, type Evidence } from './sending'
import { photoIds } from './tab'
import { warrantyRefusal } from './warranty'

interface Surroundings {
  /**
   * Read on the 'edit' page alone, to set up `overDraft`.
   */
  opening: Opening
  /** Steps back to the list. */
  steps: number
  /**
   * `warrantyRefusal` takes `ext1` and `ext2` of these entries as the first and last day of a
   * warranty.
   */
  projects: CoverRepairDictEntry[]
  showTab: (id: TabId) => void
}

/** What the editor's buttons do in each page type. `yes` is "提交" or "通过", as against "保存" or "不通过". */
export function useSubmits(editor: Editor, { opening, steps, projects, showTab }: Surroundings) {
  const { order, originOrder, pageType } = editor
  const { takePictures, acceptance } = editor.tabs
  // A new order has no number, so this is undefined on the 'add' page. `toAll` does not read it;
  // the other handlers work on an order that exists.
  const id = order.id!
  const sendOnce = useSend()
  // Made once for the editor and not for each press, so that a second press meets the steps of the
  // first.
  const taken = createSteps()

  // Reports the fault and turns to the tab that has it, so a caller only has to stop on false.
  function isComplete() {
    const fault = editor.checkAllData()
    if (!fault) return true
    refuse(fault.message, 2500)
    showTab(fault.id)
    return false
  }

  /** `logged` names the step in the system log. */
  async function send(work: () => Promise<unknown>, logged: string, done = '提交成功', failed = '提交失败') {
    // Noted before the first wait: the user may have gone elsewhere by the time the answer comes,
    // and must not be moved from there.
    const screen = shownScreen()
    let isOver = false
    async function withPhotos() {
      // This has to come before the tabs are written, because `photoIds` leaves out photos without
      // an id.
      await storedIds(editor.photos())
      editor.updateAllData()
      // Also when the answer gets lost: the list tells what became of the order.
      coverRepairStore.hadUpdate.list = true
      await work().catch((error: unknown) => {
        isOver = isOutdated(error)
        void logService.saveSystemLog({ msg: `[FE]error(井盖维修)${logged}：${failureText(error, '')}` })
        throw error
      })
      // Photos that were taken off go last. Before, a colleague's step could still have needed them.
      const removed = takePictures.removed().map(({ id }) => id!)
      // Reached only after `work` has succeeded, since its catch throws the error again.
      await photoFileService.deleteRemoved('vrek', removed)
    }
    await sendOnce(withPhotos, { done, failed, back: steps })
    // The list shows what has become of the order. A draft may still be sent back, so what was entered stays.
    if (isOver && !isWriting(pageType) && shownScreen() === screen) await leaveScreen(steps)
  }

  /** Hands the order on to somebody else, which leaves it in one of these states. It happens once. */
  const handOn = (request: Evidence & { id: Id }, run: () => Promise<unknown>, ...leadsTo: CoverRepairStatus[]) =>
    taken.take('handOn', {
      async run() {
        const allowed = orderAsShown(originOrder, pageType === 'editTakePictures' ? turnOf : contentOf)
        // The acceptance closes the order, and its cover with it.
        const binding = takePictures.binding ?? acceptance.binding
        // The request in `run` goes out only after this wait, so a rejection here leaves the order
        // in its state.
        await (binding ? storeCover(order, binding, allowed) : allowed)
        return run()
      },
      find: changed(
        originOrder,
        () => orderNow(originOrder),
        (now) => hasStatus(now, ...leadsTo) && bears(now, request),
      ),
      entered: [request, order.jgWellInfo],
      update: tooLate,
    })

  const history = useRequest(
    async () => (await coverRepairService.getCoverRepairByWell({ wellCuuid: order.wellCuuid ?? '' })) ?? [],
    { when: 'asked', mask: true, toast: true, failed: '查询失败' },
  )

  // A history that could not be loaded is undefined and gives false, which stops the caller. A
  // well without orders gives an empty list and is still checked against the order's own project.
  async function isOutOfWarranty() {
    const orders = await history.load()
    const message = orders && warrantyRefusal(order, orders, projects)
    if (message) await alert({ message })
    return Boolean(orders) && !message
  }

  /** A submitted order counts for the tasks that run, once. */
  const count = ({ cuuid }: CoverRepairOrder) =>
    taken.take('count', async () => {
      // Neither call below is awaited, so the submit does not wait for the tasks.
      const record = { bizType: '井盖维修', bizId: cuuid }
      void taskLink.connectPatrolTask(record)
      void taskLink.connectCleanTask(record)
    })

  const overDraft = pageType === 'edit' ? createDraftEdit(opening) : undefined

  // Only a submit has to be complete, but the warranty holds for a plain save too. The tabs are
  // written before that check, which reads the working order, and again in `send`, once the photos
  // have their ids.
  async function toAll(isSubmit: boolean) {
    if (isSubmit && !isComplete()) return
    editor.updateAllData()
    if (isOutsourced(order) && !(await isOutOfWarranty())) return
    async function save() {
      const draft = draftOf(order, isSubmit)
      let sent: Draft | undefined
      async function store(fields: Pick<Order, 'id'> = {}) {
        sent = (await overDraft?.(draft, editor.photos())) ?? draft
        return required(coverRepairService.saveCoverRepair({ ...sent, ...fields }))
      }
      const saved = await taken.take('save', {
        run: store,
        // Compares with what was really posted, which on the 'edit' page may differ from `draft`.
        // Before anything was posted there is nothing to look for.
        find: async (since) => sent && findSaved(sent, since),
        entered: draft,
        async update(earlier) {
          // An earlier try that got as far as a saved draft is written over under its number;
          // without the number a second order would arise.
          if (hasStatus(earlier, '2')) return store({ id: earlier.id })
          // This one was already submitted and can't be replaced. It is counted here in case the
          // try that sent it never got that far.
          await count(earlier)
          return tooLate()
        },
      })
      if (isSubmit) await count(saved)
    }
    const verb = isSubmit ? '提交' : '保存'
    await send(save, '提交失败', `${verb}成功`, `${verb}失败`)
  }

  async function editTakePicturesSubmit() {
    if (!isComplete()) return
    await send(async () => {
      // Read inside the callback, when `send` has updated the order; earlier, the ids of new
      // photos would be absent.
      const photos = { id, lstUploadId: photoIds(order.constructionPhotos, order.jgjgImgPhotos) }
      await handOn(photos, () => coverRepairService.saveCoverRepairAcceptance(photos), '9')
    }, '上传施工拍照提交失败')
  }

  async function editAcceptanceSubmit() {
    if (!isComplete()) return
    await send(async () => {
      const { checkPass, notPassReason, qrCodeId, checkImgPhotos } = order
      const verdict = { id, checkPass, notPassReason, qrCodeId, lstUploadId: photoIds(checkImgPhotos) }
      const isPassed = checkPass === '是'
      // '是' is expected to end in state '0', any other verdict in '-9'.
      await handOn(verdict, () => coverRepairService.saveCoverRepairAcceptance(verdict), isPassed ? '0' : '-9')
    }, '验收提交失败')
  }

  async function editProcessingOpinionSubmit() {
    if (!isComplete()) return
    if (!isChanged(order, originOrder)) return refuse('未检测到内容有改动')
    await send(() => {
      const request = { id, action: 2, changeData: changeOf(order) } as const
      // This request has neither uploaded photos nor a remark for `bears` to compare, so state '7'
      // alone marks it as done.
      return handOn(request, () => disposeOrder(order)(request), '7')
    }, '处理意见修改失败')
  }

  // Declining the question or leaving the reason dialog without a result ends it before anything
  // is sent.
  async function approve(pass: boolean, logged: string, leadsTo: CoverRepairStatus[], asksReason = false) {
    if (!(await confirm({ message: `是否确认审批${pass ? '通过' : '不通过'}?` }))) return
    const remark = asksReason ? await openDialog(AduitRemarkDialog, {}) : { reason: '' }
    if (!remark) return
    const audit = { id, auditResult: pass ? 1 : 0, auditRemark: remark.reason } as const
    const work = () => handOn(audit, () => coverRepairService.saveCoverRepairOrderAudit(audit), ...leadsTo)
    await send(work, logged, '审批完成', '审批失败')
  }

  // The handlers without a parameter ignore `yes`; the acceptance takes its verdict from
  // `order.checkPass`.
  const submits: Record<PageType, (yes: boolean) => Promise<void>> = {
    add: toAll,
    edit: toAll,
    editTakePictures: editTakePicturesSubmit,
    editAcceptance: editAcceptanceSubmit,
    editProcessingOpinion: editProcessingOpinionSubmit,
    // Only a refusal at this stage asks for a reason. Where two states are listed, reaching either
    // counts as done.
    approvalOrderBeforeSend: (pass) => approve(pass, '转派前审批失败', pass ? ['4', '6'] : ['-3'], !pass),
    approvalProcessingOpinion: (pass) => approve(pass, '审批处理意见失败', pass ? ['6', '8'] : ['-7']),
  }
  return submits[pageType]
}
