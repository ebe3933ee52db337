/*
 * Answers the calls that list, read, edit, check and hand on unit filings, and those that tie
 * connect points to an application. Filings and connect points sit in shared stored lists, and the
 * handlers change the found record in place, so the next call sees the result. Checking is a small
 * state machine: the caller's role decides which step from the filing's present state is open.
 * Reaching state 6 also passes a copy on to the ledger's verified filings.
 */
import type { ConnectPointRecord } from '../../../src/net/pipe/unitFilings'
import { findAccount, type Account } from '../../accounts'
import type { Area } from '../../area'
import { timeText } from '../../clock'
import { Refusal, takes, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { verifiedFilings } from '../regulatoryLedger/yearUnits'
import { manager, reviewer, secondReviewer } from './accounts'
import { connectPoints, filings, receiptNumber } from './filings'

/**
 * Ids are compared as text. A missing filing is refused here, so callers go on without a check of
 * their own.
 */
function filingOf(id: unknown) {
  const filing = filings.value.find((other) => other.id === String(id))
  if (!filing) throw new Refusal('备案记录不存在')
  return filing
}

/** The steps from state to state that each role may take. */
const steps: [role: string, allowed: string][] = [
  ['unit-manager', '2>4 2>-2 4>6 3>4 3>2 5>6 5>2 -1>-2 -1>2'],
  ['unit-transfer', '2>-2'],
  ['unit-admin', ''],
]
/**
 * The first row whose role the account holds wins, so the order of the rows counts. Accounts in
 * none of them get the fallback steps, and the empty text of unit-admin matches no step.
 */
const stepsOf = ({ roles }: Account) => (steps.find(([role]) => roles.includes(role))?.[1] ?? '2>4 2>-1 4>5').split(' ')

/**
 * The fields that a save may write. auditStatus is left out, so a save cannot go round the check
 * of steps.
 */
const editable = [
  ...['unitName', 'unitType', 'district', 'road', 'address', 'linkman', 'phone', 'unitNo', 'isRead'],
  ...['ownerUser', 'ownerPhone', 'manager', 'managerPhone', 'maintainer', 'maintainerPhone', 'monitor', 'monitorPhone'],
]

const filingServices: Handlers = {
  '/vrek/uploadUnitFileLog/uncheckPageList': takes.get(({ params }) => {
    const { checkStatus, searchDetail = '' } = params
    const found = filings.value.filter(
      ({ auditStatus, unitName, address }) =>
        (!checkStatus || checkStatus.split(',').includes(auditStatus)) &&
        `${unitName} ${address}`.includes(searchDetail),
    )
    // Turned round in a copy, which leaves the stored order alone and puts the filings added last
    // first.
    return pageOf(found.toReversed(), params)
  }),
  '/vrek/uploadUnitFileLog/uploadUnitFileLogDetail': takes.get(({ params }) => filingOf(params.id)),

  '/vrek/uploadUnitFileLog/verifyDownload': takes.form(({ user, params: { id, state, message } }) => {
    const filing = filingOf(id)
    // From state 2 to 4 the key is "2>4". It must be built before the assignment below overwrites
    // the old state.
    if (!stepsOf(user).includes(`${filing.auditStatus}>${state}`)) throw new Refusal('当前状态下没有该操作的权限')
    Object.assign(filing, { auditStatus: String(state), auditOpinion: message })
    if (filing.auditStatus === '4') filing.backUpCode = receiptNumber(filing)
    // No role has a step out of 6, so a filing passes here once.
    if (filing.auditStatus === '6') {
      const { applyNo, unitName, wkt, x, y } = filing
      verifiedFilings.value.push({ id, applyNo, unitName: unitName ?? '', wkt: wkt ?? '', x, y })
    }
    return filing.id
  }),
  '/vrek/uploadUnitFileLog/save': takes.form(({ params }) => {
    // Fields outside the list are dropped without a refusal.
    const sent = Object.entries(params).filter(([field]) => editable.includes(field))
    return Object.assign(filingOf(params.id), Object.fromEntries(sent)).id
  }),
  '/vrek/uploadUnitFileLog/setIsRead': takes.form(
    ({ params: { id, isRead } }) => Object.assign(filingOf(id), { isRead }).id,
  ),
  '/vrek/tauditOpinion/save': takes.form(({ params: { uploadUnitId, auditOpinion, auditType } }) => {
    const filing = filingOf(uploadUnitId)
    filing.tauditOpinionList?.unshift({ auditOpinion, auditType, createDate: timeText() })
    return filing.id
  }),

  '/vrek/uploadUnitFileLog/getPqUserList': takes.get(() =>
    [manager, reviewer, secondReviewer].map(({ id, name, loginName }) => ({ userId: id, userName: name, loginName })),
  ),
  '/vrek/uploadUnitFileLog/saveDispatchReport': takes.form(({ user, params }) => {
    if (!user.roles.some((role) => ['unit-manager', 'unit-transfer'].includes(role)))
      throw new Refusal('没有转派权限', 403)
    const entries = JSON.parse(params.reportStr) as { id: string; loginName: string; userName: string }[]
    // One unknown handler refuses the list before the first filing is changed.
    if (!entries.every(({ loginName }) => findAccount(loginName))) throw new Refusal('处置人不存在')
    for (const { id, loginName, userName } of entries)
      Object.assign(filingOf(id), { handler: loginName, handlerName: userName })
    return entries.length
  }),

  '/vrek/conPointRlt/getConPointRlt': takes.form(({ params }) =>
    connectPoints.value.filter(({ applyNo }) => applyNo === params.applyNo),
  ),
  '/vrek/conPointRlt/save': takes.form(({ params: { applyNo, sort, layerName, usid, cuuid, remark } }) => {
    if (!applyNo || !usid) throw new Refusal('申请编号和标识码不能为空')
    const record: ConnectPointRecord = { applyNo, sort, layerName, usid, cuuid, remark }
    connectPoints.value.push(record)
    return record
  }),
  '/vrek/conPointRlt/editAeUnitMark': takes.get(({ params }) => {
    filingOf(params.id).unitRltMark = params.unitRltMark ?? ''
  }),
}

export const unitList = { handlers: [filingServices] } satisfies Area
