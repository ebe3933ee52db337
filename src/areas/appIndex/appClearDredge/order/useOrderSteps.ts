/*
 * Gives the open order its buttons, chosen by page state, and runs the step behind each. A step
 * checks the form, asks for confirmation where needed and sends its request through `step`, which
 * can tell from the fresh order whether an earlier try with a lost answer went through. Most steps
 * end in `handOn`, which leaves the page, since the order is then in other hands; saving a stored
 * draft and starting the work keep it open. The list of team leaders is loaded here too, because
 * assigning needs an entry of it.
 */
import { computed, watch } from 'vue'
import { openDialog, sameCode } from '@/components/form'
import { refuse } from '@/components/workflow/useActions'
import { withReason } from '@/net/requestFailure'
import { changed, createSteps, tooLate } from '@/net/steps'
import { useRequest } from '@/net/useRequest'
import { confirm, prompt, toast } from '@/shell/dialogs'
import { clearDredgeService, type StatusChange } from '../clearDredgeService'
import { clearDredgeStore } from '../clearDredgeStore'
import ClearDredgeCompletionDialog from './ClearDredgeCompletionDialog.vue'
import type { ClearDredgeOrder } from '../records'
import { assignmentFault, assignmentOf, draftFault, progressFault, progressOf, typeUnnamed } from './requests'
import { createDraftStore } from './storeDraft'
import { approvedStatus, submittedStatus, type PageState } from './status'
import { viewer } from './viewer'

interface Step {
  label: string
  kind?: 'main' | 'refusal'
  run: () => unknown
}

/**
 * Tells from a freshly read order whether the step has already taken effect.
 */
type IsDone = (order: ClearDredgeOrder) => boolean

/**
 * Asks again until there is a reason or the user cancels. Undefined means cancelled, and callers
 * then send nothing.
 */
async function askReason(): Promise<string | undefined> {
  const reason = await prompt({ title: '请输入不同意理由', message: '' })
  if (reason === undefined || reason.trim()) return reason
  refuse('理由不能为空')
  return askReason()
}

/** The buttons of the open order, and what runs behind them. `askForTypeName` leads to that field of the checklist. */
export function useOrderSteps(askForTypeName: () => void) {
  const home = clearDredgeStore.getClearDredgeHome()
  const order = clearDredgeStore.getOrderDetail()
  const { info, send, pageState } = order
  // Undefined for an order that is still to be created. The steps that use it run on stored
  // orders; `create` goes by `order.id` instead.
  const id = order.id!

  // Asks for nothing without a team. Once a list has come, a leader who is not on it is cleared
  // from the form, so the leader of the former team cannot be sent with the new one.
  const leaders = useRequest(
    async (team: string) => {
      const mountPlanId = info.basic.mountPlanId ?? ''
      return (team && (await clearDredgeService.getLeaders({ mountPlanId, team }))?.teamLeader) || []
    },
    { when: 'asked', loaded: () => void (chosenLeader() || (info.basic.teamLeaderId = '')) },
  )
  // `sameCode` bridges ids that are a number on one side and a text on the other.
  const chosenLeader = (): { id: string | number; name: string } | undefined =>
    leaders.data?.find((leader) => sameCode(leader.id, info.basic.teamLeaderId))
  // Runs when the team changes, not at the start, and only where a leader can be chosen.
  watch(
    () => info.basic.team,
    (team = '') => void (pageState.value === 'assign' && leaders.load(team)),
  )

  const taken = createSteps()
  // Reads the detail straight from the service, since the loaded one cannot show whether a lost
  // request took effect.
  const orderNow = () => clearDredgeService.getOrderDetailAction({ id })

  /**
   * The server takes one step in each stage. `isDone` tells from the order that it was this one. When its answer was
   * lost, what has been decided or typed since comes too late.
   */
  async function step(request: object, run: () => Promise<unknown>, isDone: IsDone) {
    // Comes first because `progressOf` below leaves out photos that have no id yet.
    await order.storePhotos()
    // The page state is the key, so a step sent again in the same stage is taken for the same one.
    return taken.take(pageState.value, {
      run,
      find: changed(order.detail.data, orderNow, isDone),
      entered: [request, progressOf(info)],
      update: tooLate,
    })
  }

  /** A step after which the order is somebody else's. */
  async function handOn(request: object, run: () => Promise<unknown>, isDone: IsDone, failed = '提交失败') {
    const sent = await send(() => step(request, run, isDone), { done: '提交成功', failed: withReason(failed) })
    // After a failure the page stays open with what was typed.
    if (sent) home.goBack()
  }

  /** Where an order goes that was refused or given up is the server's to say, but it bears the reason. */
  function isLeftWith(reason: string): IsDone {
    // The stage is noted when the step begins. With stage 4 and the reason '重做', a fresh order at
    // 3 with that remark is done, and one still at 4 is not.
    const { statue: stage } = info.basic
    return ({ statue, auditResultRemark }) => !sameCode(statue, stage) && auditResultRemark?.trim() === reason.trim()
  }

  function changeStatus(
    given: Pick<StatusChange, 'statue'> & Partial<StatusChange>,
    failed?: string,
    /** Runs first, but not when an earlier try has gone through after all. */
    prepare: () => Promise<unknown> = order.confirmShown,
  ) {
    // An approval without a remark unless `given` says otherwise.
    const change: StatusChange = { id, auditResult: 1, remark: '', ...given }
    // With a remark the server picks the next stage, so the status sent proves nothing and the
    // reason is looked for. Without one the order has to stand at exactly the status asked for.
    const isDone: IsDone = change.remark ? isLeftWith(change.remark) : ({ statue }) => sameCode(statue, change.statue)
    async function run() {
      await prepare()
      await clearDredgeService.changOrderTypeAction(change)
    }
    return handOn(change, run, isDone, failed)
  }

  const storeDraft = createDraftStore(order)

  async function create(submits: boolean) {
    // A save may be incomplete, so only a submit is checked.
    const fault = submits && draftFault(info)
    // Leads to the field and still refuses below with the message.
    if (fault === typeUnnamed) askForTypeName()
    if (fault) return refuse(fault)
    const sent = await send(() => storeDraft(submits), {
      done: submits ? '提交成功' : '保存成功',
      failed: '创建工单失败',
    })
    if (!sent) return
    // A new order has no id on this page even after it was saved, so the page is left, as after a
    // submit. A stored draft stays open and shows what was saved.
    if (submits || order.id === undefined) home.goBack()
    else sent.result.show()
  }

  function assign() {
    const leader = chosenLeader()
    const fault = assignmentFault(info)
    // The id in the form is not enough, since the request needs the leader's name as well. Without
    // a loaded list there is no entry to take it from, and that gets its own message.
    if (fault || !leader) return refuse(fault ?? '班长名单没有加载成功，请重新加载后再选择')
    // This one describes what the user entered; the request itself is built again from the order
    // as `store` hands it over.
    const assignment = assignmentOf(info, leader)
    return handOn(
      assignment,
      () => order.store((present) => clearDredgeService.qsProblemDispatch(assignmentOf(present, leader))),
      ({ statue, teamLeaderId }) => !sameCode(statue, 1) && sameCode(teamLeaderId, leader.id),
      '开始处理失败',
    )
  }

  // Does not use `handOn`: the work goes on in the same hands, so the page stays and reloads.
  async function start() {
    async function run() {
      await order.confirmShown()
      await clearDredgeService.updateProcessAction({ id })
    }
    // Nothing is entered for this step, hence the empty request. Status 3 shows that the work has
    // begun.
    const work = () => step({}, run, ({ statue }) => sameCode(statue, 3))
    if (!(await send(work, { failed: withReason('开始处理失败') }))) return
    // The server has him down as its worker now. He stays one of the crew.
    home.orderDetail.row = { ...order.detail.data!, actualHandleUser: viewer().name }
    // Comes after the row was changed: where row and fresh order name the same crew, `readOrder`
    // keeps `qsEdit` without asking the lists.
    await order.detail.reload()
  }

  async function submit() {
    const isDredging = pageState.value === 'edit'
    // What is missing may have been filled in by a colleague.
    if (progressFault(info) && !(await order.follow())) return
    // Checked anew, because `follow` may have brought in the figures that were missing.
    const fault = progressFault(info)
    if (fault) return refuse(fault)
    if (!(await confirm({ message: isDredging ? '是否确认提交工单?' : '是否确认提交工单验收?' }))) return
    const { isQsCandidate } = clearDredgeStore.getOrderList()
    const statue = submittedStatus(info.basic, viewer(), pageState.value, isQsCandidate.value)
    // The progress is stored as the preparation of the status change, so the figures are with the
    // server before the order moves on. If an earlier try went through, neither is sent again.
    await changeStatus({ statue }, isDredging ? '工单提交失败' : '工单验收失败', async () => {
      await order.storeProgress()
      void toast('保存成功', { icon: 'success' })
    })
  }

  async function askForTransfer() {
    const isWanted = await confirm({
      title: '申请转单提示',
      message: '是否提交目前进度并申请转单，有维护管理部再次转派工单',
      icon: 'warning',
      confirmText: '确定操作',
      cancelText: '暂不',
    })
    // The fixed remark makes this a step that is recognised by its reason, not by status 10. The
    // progress is stored first here too.
    if (isWanted) await changeStatus({ statue: 10, remark: '重新转单' }, '工单提交失败', order.storeProgress)
  }

  /** The manager says which stage has to be done again. */
  async function rescind() {
    const answer = await openDialog(ClearDredgeCompletionDialog, {})
    if (!answer) return
    // '待处理' sends the order back to 3, to be dredged again; the other answer sends it to 6, to be
    // accepted again.
    const request = { id, status: answer.status === '待处理' ? '3' : '6', remark: answer.reason } as const
    async function run() {
      await order.confirmShown()
      await clearDredgeService.qsProblemRescind(request)
    }
    await handOn(request, run, isLeftWith(request.remark))
  }

  async function decide(agrees: boolean) {
    // Status 8 is the last review. A refusal there needs a chosen stage as well as a reason, so it
    // has a dialog and a request of its own.
    if (!agrees && info.basic.statue === 8) return rescind()
    const statue = approvedStatus(info.basic, agrees)
    // Stages that no approval leaves have no `next`.
    if (statue === undefined) return refuse('找不到对应的处理事件！')
    if (agrees) return (await confirm({ message: '是否确认同意该工单?' })) && changeStatus({ statue })
    const remark = await askReason()
    // A refusal carries the same status as an approval would, and `auditResult` 0 marks it as one.
    // At 4 both send 6.
    if (remark) await changeStatus({ statue, auditResult: 0, remark })
  }

  // Dredging and acceptance share these buttons; a transfer can be asked for at status 3 alone,
  // not during acceptance.
  const working = (): Step[] => [
    { label: '保存', run: () => order.saveOrder() },
    ...(info.basic.statue === 3 ? [{ label: '申请转单', run: askForTransfer }] : []),
    { label: '提交', kind: 'main', run: submit },
  ]
  // Typed by `PageState`, so a new state does not compile until it has its buttons, if only an
  // empty list.
  const stepsIn: Record<PageState, () => Step[]> = {
    create: () => [
      { label: '保存', run: () => create(false) },
      { label: '提交', kind: 'main', run: () => create(true) },
    ],
    assign: () => [{ label: '转派', kind: 'main', run: assign }],
    start: () => [{ label: '开始处理', kind: 'main', run: start }],
    edit: working,
    audit: working,
    check: () => [
      { label: '不同意', kind: 'refusal', run: () => decide(false) },
      { label: '同意', kind: 'main', run: () => decide(true) },
    ],
    view: () => [],
  }

  // No buttons before the order has loaded, as the steps rely on its detail. They are worked out
  // anew when the page state or the status changes.
  return { leaders, steps: computed(() => (order.isLoaded.value ? stepsIn[pageState.value]() : [])) }
}
