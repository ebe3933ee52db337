/*
 * Shows one hazard in detail and carries out the steps that users take on it. Each step request
 * goes through `step`, which finds the hazard, adds the user and the present time as `act`, and
 * leaves the change itself to the flow module. The handlers here only check and translate the
 * request's fields, and a step returns nothing.
 */
import type { RiskDetail } from '../../../../src/net/safeProdService'
import type { Account } from '../../../accounts'
import { now } from '../../../clock'
import { Refusal, takes, type Call, type Handlers } from '../../../handler'
import type { Office } from '../accounts'
import * as flow from './flow'
import { deadlineOf, findHazard, openTask, photoIds, recordOf, type Hazard } from './record'

/** The page types that the app cannot work out by itself, by the name of the user's task. */
const pageTypes = { [flow.branchNotice]: '1', [flow.headNotice]: '2', [flow.auditName('总公司安全部领导')]: '7' }

/**
 * An open audit is looked at before an open notice. If neither is there with a name listed in
 * `pageTypes`, the answer is '0'.
 */
const pageTypeFor = (hazard: Hazard, user: Account) =>
  pageTypes[openTask(hazard, user, 'audit')?.name ?? ''] ??
  pageTypes[openTask(hazard, user, 'notice')?.name ?? ''] ??
  '0'

function hoursOf(text: unknown): number {
  const hours = Number(text)
  // Written as a negation so that NaN, from missing or unreadable text, is refused too; `hours <=
  // 0` would let it through.
  if (!(hours > 0)) throw new Refusal('延期时长须大于0')
  return hours
}

/**
 * Blank text counts as missing, but the text returned keeps its outer spaces.
 */
function required(text: string | undefined, refusal: string): string {
  if (!text?.trim()) throw new Refusal(refusal)
  return text
}

/** A step on the hazard whose id stands in the field `idField`. */
const step = (idField: string, take: (hazard: Hazard, params: Call['params'], act: flow.Act) => void) =>
  takes.get(({ params, user }) => void take(findHazard(params[idField]), params, { user, time: now() }))

/** `told` lists whom each value of `isReport` stands for. */
const leaderDecision = (notice: string, told: Office[][]) =>
  step('reportId', (hazard, { isReport }, act) => {
    // `isReport` serves as an index: in `headSendToLeader`, 3 stands for both leaders. Index 0
    // holds an empty list, which is a valid choice of nobody, while an index outside the list is
    // refused.
    const offices = told[Number(isReport)]
    if (!offices) throw new Refusal('上报对象无效')
    flow.passOnNotice(hazard, notice, offices, act)
  })

const folder = '/safeProduction/riskEliminateReport'

export const hazardStepServices: Handlers = {
  [`${folder}/getOneById`]: takes.get(({ params, user }): RiskDetail => {
    const hazard = findHazard(params.reportId)
    return {
      riskEliminateReport: recordOf(hazard),
      nowTime: now(),
      endTime: deadlineOf(hazard),
      reportPicIds: photoIds(hazard, 'riskEliminateReport'),
      disposePicIds: photoIds(hazard, 'riskEliminateDispose'),
      ExtensionRequest: hazard.extension ?? null,
      readAndDispatchType: pageTypeFor(hazard, user),
    }
  }),

  '/safeProduction/riskEliminateOperation/getReportOperation': takes.get(({ params }) => {
    const { steps, extensionSteps } = findHazard(params.reportId)
    return { resultDisposeList: steps, resultExtentionList: extensionSteps }
  }),

  [`${folder}/commitRiskEliminateDispose`]: step('id', (hazard, _, act) => flow.rectify(hazard, act)),

  '/safeProduction/extensionRequest/extension': step('reportId', (hazard, params, act) =>
    flow.askForExtension(
      hazard,
      hoursOf(params.extensionTime),
      required(params.extensionExplain, '请填写延期原因'),
      act,
    ),
  ),

  '/safeProduction/extensionRequestAudit/extensionAudit': step('id', (hazard, params, act) =>
    flow.auditExtension(
      hazard,
      params.auditResult === '1'
        ? { hours: hoursOf(params.extensionTime) }
        : { opinion: required(params.auditOpinion, '请填写审核意见') },
      act,
    ),
  ),

  '/safeProduction/riskEliminateDisposeAudit/riskReportAudit': step('id', (hazard, params, act) => {
    const { id, name } = flow.heldTask(hazard, act.user, 'audit')
    // Name and id are optional, but one that is sent must match the task the user holds now. An
    // answer meant for an earlier task is thus refused and not applied to the next one.
    const isNamed = (!params.taskName || params.taskName === name) && (!params.taskId || params.taskId === String(id))
    if (!isNamed) throw new Refusal('该审核任务已被处理')
    // Only a rejection needs an opinion here; another result goes on to `passAudit` as it came.
    if (params.auditResult === '0') flow.rejectAudit(hazard, required(params.auditOpinion, '请填写审核意见'), act)
    else flow.passAudit(hazard, params.auditResult, act)
  }),

  [`${folder}/branchSendToLeader`]: leaderDecision(flow.branchNotice, [[], ['分公司主要领导']]),
  [`${folder}/headSendToLeader`]: leaderDecision(flow.headNotice, [
    [],
    ['总公司分管领导'],
    ['总公司主要领导'],
    ['总公司分管领导', '总公司主要领导'],
  ]),
}
