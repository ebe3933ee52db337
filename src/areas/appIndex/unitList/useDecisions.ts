import { reactive } from 'vue'
import { isBlank, openDialog, toOptions, type FormRow } from '@/components/form'
import { pipeService, type ConnectPointRecord, type UnitFilingRecord } from '@/net/pipeService'
import { asShown, createEdit } from '@/net/presentRecord'
import { RequestFailure } from '@/net/requestFailure'
import { changed, takeStep } from '@/net/steps'
import { ask, confirm, prompt } from '@/shell/dialogs'
import { behindMask, holdMask } from '@/shell/loadingMask'
import { wait } from '@/shell/wait'
import * as decisions from './decisions'
import { infoRows } from './filingRows'
import { interimTypes, Role } from './filings'
import FormDialog from './FormDialog.vue'
import PersonsDialog from './PersonsDialog.vue'
import RejectDialog from './RejectDialog.vue'
import { failedWith, showErrorToast, showToast, useSave } from './useSave'

type Filing = UnitFilingRecord

/** The server answers a filing without connections with a success that has no data. */
export const connectionsOf = ({ applyNo }: Filing): Promise<ConnectPointRecord[]> =>
  pipeService.getConnectPointRecord({ applyNo }).catch((error: unknown) => {
    if (error instanceof RequestFailure && error.reply?.success) return []
    throw error
  })

/** Each person with his number. */
const contacts: (keyof Filing)[][] = [
  ['ownerUser', 'ownerPhone'],
  ['manager', 'managerPhone'],
  ['maintainer', 'maintainerPhone'],
  ['monitor', 'monitorPhone'],
  ['linkman', 'phone'],
]

interface Panel {
  role: () => Role
  /** Loads the list and the open filing again, whatever became of a change. */
  reload: () => Promise<unknown>
  /** The open filing as the server has it. Nothing when it cannot be read, which the user hears. */
  current: () => Promise<Filing | undefined>
  /** The server has stored the filing like this. */
  stored: (record: Filing) => void
  startConnectPoint: () => void
}

/** A filing as it is now. What the answer leaves out is as it was. */
export async function readFiling(known: Filing): Promise<Filing | undefined> {
  const now = await pipeService.getUploadUnitFileLogDetailById({ id: known.id })
  return now ? { ...known, ...now } : undefined
}

/** Rejects when a filing is no longer as the user has seen it. */
const asSeen = (shown: Filing) => asShown(shown, () => readFiling(shown), decisions.judgedOf, '备案')

/** The server takes each decision once. Whoever had to repeat one after a lost answer would be refused. */
async function verify(shown: Filing, decision: decisions.Decision) {
  const before = await asSeen(shown)
  return takeStep<unknown>({
    run: () => pipeService.verifyUnit({ id: before.id, ...decision }),
    find: changed(
      before,
      () => readFiling(before),
      (now) => decisions.isDecided(now, decision),
    ),
  })
}

const undecided = '备案状态修改失败，请联系管理员'

/** What the buttons of a filing do. */
export function useDecisions({ role, reload, current, stored, startConnectPoint }: Panel) {
  const save = useSave()

  /** Whatever came of it, the panel then shows what the server has. */
  async function change(...given: Parameters<typeof save>) {
    const outcome = await save(...given)
    await reload()
    return outcome
  }
  const decide = (record: Filing, decision: decisions.Decision) =>
    change(() => verify(record, decision), '备案状态修改成功', undecided)

  async function askForMarks() {
    const message = '请点击“接驳标记”按钮标记单元接驳位置'
    await ask({ title: '暂无接驳记录', message, confirmText: '接驳标记', closable: true })
    startConnectPoint()
  }

  /** A unit is recognised only where it is known how it meets the network, or why it does not. */
  async function isMarked(record: Filing) {
    try {
      if (record.unitRltMark || (await behindMask(() => connectionsOf(record))).length) return true
      void askForMarks()
    } catch (error) {
      failedWith('获取接驳记录失败，请稍后再试')(error)
    }
    return false
  }

  async function checkPass(record: Filing) {
    if (!decisions.hasFourPersons(record)) return showToast('请核对排水单元基本信息，填写达标单位编号')
    if (await isMarked(record)) await decide(record, decisions.recognition(role()))
    else await reload()
  }

  async function preCheckPass(record: Filing) {
    if (!decisions.hasFourPersons(record)) return showToast('请核对排水单元基本信息以及补充“四人”信息。')
    if (!(await isMarked(record))) return
    const { id } = record
    const form = reactive({ isRead: String(record.isRead ?? '') })
    const outcome = await openDialog(FormDialog, {
      title: '排水单元达标审查要点',
      lines: [
        '请确认是否完成以下内容的审查：',
        '1.市政公共排水设施接驳情况；',
        '2.雨污分类改造情况；',
        '3.运行图备案情况。',
      ],
      rows: [
        { label: `4.${decisions.signedQuestion}`, as: 'radio', field: 'isRead', options: decisions.signedAnswers },
      ],
      form,
      isIncomplete: () => !['0', '1'].includes(form.isRead),
      submit: () => save(() => verify(record, decisions.acceptance), '', undecided),
    })
    if (outcome === 'overtaken') await reload()
    if (outcome !== 'stored') return

    const release = holdMask()
    if (form.isRead !== '1') showToast('《排水单元达标认定表》的签名状态可在”备案信息”修改')
    const signing = pipeService.saveIsRead({ id, isRead: form.isRead }).catch(failedWith('保存失败，请联系管理员'))
    // The server needs a moment between its two steps.
    await Promise.all([signing, wait(1000)])
    await checkPass({ ...record, auditStatus: decisions.acceptance.state }).finally(release)
  }

  async function agree(record: Filing) {
    const isSure = await confirm({ title: '同意审核意见', message: '是否同意该备案的审核意见', icon: 'warning' })
    if (isSure) await decide(record, decisions.confirmation(record))
  }

  /** A reason that could not be sent is offered again. */
  let unsent: { record: Filing; message: string } | undefined
  const unsentFor = ({ id, auditStatus }: Filing) =>
    unsent?.record.id === id && unsent.record.auditStatus === auditStatus ? unsent.message : undefined
  async function refuse(record: Filing, decision: decisions.Decision) {
    const outcome = await decide(record, decision)
    unsent = outcome === 'stored' ? undefined : { record, message: decision.message }
    return outcome
  }

  async function disagree(record: Filing): Promise<void> {
    const value = unsentFor(record)
    const message = await prompt({ title: '备案意见不通过', message: '请输入不同意处理人处理意见的原因', value })
    if (message === undefined) return
    if (isBlank(message)) {
      showToast('请输入处理意见')
      await wait(1000)
      return disagree(record)
    }
    await refuse(record, { state: 2, message })
  }

  const showRejectDialog = (record: Filing) =>
    openDialog(RejectDialog, {
      forwardsOnly: role() === Role.transfer,
      earlier: unsentFor(record),
      reject: (opinion) => refuse(record, decisions.refusal(role(), opinion)),
    })

  /** Stays for the next filing: reviewers write the same for a whole street. */
  const interim = reactive({ auditOpinion: '', auditType: 'wfa' })
  const interimRows: FormRow<typeof interim>[] = [
    { label: '暂存意见', as: 'area', field: 'auditOpinion', placeholder: '请输入暂存意见', required: true },
    { label: '暂存类型', as: 'radio', field: 'auditType', options: interimTypes },
  ]
  function suspendCheck(record: Filing) {
    async function submit() {
      if (isBlank(interim.auditOpinion)) return void showErrorToast('暂存意见不能为空')
      async function work() {
        await asSeen(record)
        await pipeService.saveAuditOption({ uploadUnitId: record.id, ...interim })
      }
      return change(work, '暂存成功', '暂存成功失败，请联系管理员')
    }
    return openDialog(FormDialog, { title: '请输入暂存意见', rows: interimRows, form: interim, submit })
  }

  /** Answers whether the filings have been handed over. */
  async function assign(batch: Filing[]) {
    const [first] = batch
    if (!first) {
      showToast('请选择其中一条备案记录进行转派')
      return false
    }
    const found = await behindMask(() => pipeService.getAssignList(decisions.assigneeQuery(first, role()))).then(
      (assignees) => assignees ?? [],
      failedWith('获取指派人错误，请稍后再试'),
    )
    if (!found) return false

    const form = reactive({ loginName: first.defalutLoginName ?? '', userName: first.defalutUserName ?? '' })
    const isListed = !form.loginName || found.some(({ loginName }) => loginName === form.loginName)
    const options = toOptions(isListed ? found : [{ ...form }, ...found], 'loginName', 'userName')
    const handler = { field: 'loginName', labelField: 'userName', disabled: role() === Role.transfer }
    const reportStr = () => JSON.stringify(batch.map(({ id }) => ({ ...form, id })))
    // A colleague may have handed over one of them.
    const judged = ({ auditStatus, handler }: Filing) => [auditStatus, handler]
    /** Whom the user has chosen so far. After a lost answer the filings may be theirs already. */
    const tried: Filing['handler'][] = []
    async function readPresent(one: Filing) {
      const now = await readFiling(one)
      return now && tried.includes(now.handler) ? { ...now, handler: one.handler } : now
    }
    async function work() {
      // A phone sends a server some six requests at once. Of a hundred, the last would time out before its turn comes.
      for (let at = 0; at < batch.length; at += 6)
        await Promise.all(batch.slice(at, at + 6).map((one) => asShown(one, () => readPresent(one), judged, '备案')))
      tried.push(form.loginName)
      await pipeService.batchAssignCase({ reportStr: reportStr() })
    }
    const outcome = await openDialog(FormDialog, {
      title: '任务转派',
      confirmText: '确认转派',
      rows: [{ ...handler, label: '处置人', as: 'select', options, placeholder: '请选择' }],
      form,
      isIncomplete: () => !form.loginName,
      submit: () => change(work, '备案转派成功', '备案转派错误，请稍后再试'),
    })
    return outcome === 'stored'
  }

  /** For a dialog that edits the filing: stores what it has changed over what colleagues have changed since. */
  function editing(record: Filing) {
    const edit = createEdit<Filing>({ together: contacts })
    edit.begin(record)
    return (entered: Filing) => {
      async function work() {
        let now: Filing | undefined
        const own = await edit.over(entered, async () => (now = await readFiling(record)), '备案')
        const edited = { ...now, ...own }
        // A form cannot carry the lists of files and opinions, which are the server's own.
        const fields = { ...edited, uploadUnitPdfList: undefined, tauditOpinionList: undefined }
        await pipeService.submitUnitDetail(fields)
        stored(edited)
      }
      return change(work, '信息修改成功', '信息修改失败，请联系管理员')
    }
  }

  async function openDialogForm() {
    const record = await current()
    if (record) await openDialog(PersonsDialog, { record, submit: editing(record) })
  }
  async function showInfoForm() {
    const record = await current()
    if (!record) return
    const form = reactive({ ...record })
    const submit = editing(record)
    await openDialog(FormDialog, {
      title: '修改基础信息',
      confirmText: '提 交',
      rows: infoRows,
      form,
      submit: () => submit(form),
    })
  }

  return {
    preCheckPass,
    checkPass,
    agree,
    disagree,
    showRejectDialog,
    suspendCheck,
    assign,
    openDialogForm,
    showInfoForm,
  }
}
export type Decisions = ReturnType<typeof useDecisions>
