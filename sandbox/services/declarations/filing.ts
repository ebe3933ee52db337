/*
 * Answers the requests for filing, correcting and auditing declarations of four info types.
 * Details, saving and updating are built by one factory each, which the handler table applies to
 * every info type. Forms are read and checked first, then the flow functions change the record,
 * its steps and its messages. The task list and the audit both rest on who holds the open step.
 */
import type { InfoType } from '../../../src/net/safeProdService'
import type { Account } from '../../accounts'
import { now } from '../../clock'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { companyIdOf, companyName, isOfHeadOffice, ownCompanies, userGroupsOf } from '../safeProduction/companies'
import { change, file, pass, reject, sendToAudit } from './flow'
import { areas, pumpTypes, readForm } from './forms'
import { declarations, findDeclaration, recordOf, taskOf, waitingFor, type Declaration } from './record'

/**
 * The info type must fit as well as the id, so a gate's id asked for as a pump station is refused.
 * The record comes wrapped in a list of one.
 */
const load =
  (infoType: InfoType, idName = 'id') =>
  ({ params }: Call) => [recordOf(findDeclaration(params[idName], infoType))]

const save = (infoType: InfoType) =>
  takes.form(({ params, user }) => {
    const particulars = readForm(infoType, params)
    // This holds for the head office too: whoever files does so for his own company.
    if (particulars.companyId !== companyIdOf(user)) throw new Refusal('只能为本公司申报')
    // Names are compared across all companies and states, but only within a kind. A duplicate is
    // answered with a message instead of a refusal, and nothing is filed.
    const isTaken = declarations.value.some(({ name, kind }) => name === particulars.name && kind === particulars.kind)
    return isTaken ? { msg: '该名称已经申报，请勿重复申报' } : { id: file(particulars, { user, time: now() }).id }
  })

const mayChange = ({ companyId, holders }: Declaration, user: Account) =>
  isOfHeadOffice(user) || companyIdOf(user) === companyId || holders.includes(user.id)

const update = (infoType: InfoType) =>
  takes.form(({ params, user }) => {
    const declaration = findDeclaration(params.id, infoType)
    if (!mayChange(declaration, user)) throw new Refusal('您无权修改其他公司的申报')
    const completes = Number(params.isCompleteType) === 1
    // Checked before anything is changed, so a refused completion leaves the declaration as it
    // was.
    if (completes && !waitingFor(user, 'returned').includes(declaration)) throw new Refusal('该申报无需您完善')
    const act = { user, time: now() }
    // The stored kind replaces whatever the form says, so an update cannot turn a declaration into
    // another kind.
    const particulars = readForm(infoType, { ...params, declareChildType: declaration.kind })
    // The corrections must go in before the audit is asked for: sendToAudit picks the auditor by
    // company and its message carries the name.
    change(declaration, particulars, params.updateContent ?? '', act)
    if (completes) sendToAudit(declaration, act)
  })

/** The declaration that the call names, if its audit waits for this user. */
function toAudit({ params, user }: Call) {
  const declaration = findDeclaration(params.infoId, params.infoType)
  const isOpen = waitingFor(user, 'pending').includes(declaration)
  // A task kept from an earlier step no longer matches the open one and yields undefined. An
  // unknown id is refused by findDeclaration instead.
  return isOpen && taskOf(declaration).processName === params.processName ? declaration : undefined
}

const projects = '/safeProduction/projectInfo'
const pumps = '/safeProduction/pumpStationInfo'
const gates = '/safeProduction/gateStationInfo'
const teams = '/safeProduction/pipeMaintInfo'
const audits = '/safeProduction/projectPumpAudit'

export const filingServices: Handlers = {
  [`${pumps}/getAllBranchCompany`]: takes.get(() =>
    ownCompanies.map(({ id, name }) => ({ companyId: id, orgName: name })),
  ),
  [`${pumps}/getPumpStationTypeDict`]: takes.get(() => ({
    pumpType: pumpTypes.map((text, code) => ({ text, value: String(code) })),
  })),
  [`${projects}/getProjectUserAndCompanyInfo`]: takes.get(({ user }) => {
    const companyId = companyIdOf(user)
    return { companyId, companyName: companyName(companyId), branchOrg: userGroupsOf(companyId) }
  }),
  [`${teams}/getPipeRelateInfo`]: takes.form(({ params }) => ({
    areaInfoList: areas.filter(({ companyId }) => companyId === Number(params.companyId)),
    teamInfoList: [],
  })),

  [`${projects}/getOneInfo`]: takes.get(load(1)),
  [`${projects}/saveProject`]: save(1),
  [`${projects}/updateProject`]: update(1),
  [`${pumps}/getOneInfo`]: takes.get(load(2, 'pumpStationId')),
  [`${pumps}/commitPumpStationInfo`]: save(2),
  [`${pumps}/updatePumpStationInfo`]: update(2),
  [`${gates}/getOneGateById`]: takes.get(load(3)),
  [`${gates}/addGateSationInfo`]: save(3),
  [`${gates}/updateGateSationInfo`]: update(3),
  [`${teams}/getOnePipeMain`]: takes.form(load(4)),
  [`${teams}/addPipeMainInfo`]: save(4),
  [`${teams}/updatePipeMainInfo`]: update(4),

  [`${audits}/declareDisposeList`]: takes.get(({ params, user }) => {
    const [returned, pending] = [waitingFor(user, 'returned'), waitingFor(user, 'pending')]
    // Declarations are stored in the order of filing, so reversing puts the latest first. Any
    // status but 1 lists the returned ones, while both counts are given either way.
    const tasks = (Number(params.status) === 1 ? pending : returned).map(taskOf).reverse()
    return { ...pageOf(tasks, params), waitingUpdateNum: returned.length, waitingAuditNum: pending.length }
  }),
  [`${audits}/getProjectProcess`]: takes.get(({ params }) => findDeclaration(params.infoId, params.infoType).steps),
  [`${audits}/checkInfoAudit`]: takes.get((call) => ({ success: Boolean(toAudit(call)) })),
  [`${audits}/infoDeclareAudit`]: takes.get((call) => {
    const declaration = toAudit(call)
    if (!declaration) return { success: false }
    const { auditResult, auditOpinion = '' } = call.params
    // Anything but 1 is a rejection, and a rejection needs an opinion that is not blank.
    const passes = Number(auditResult) === 1
    if (!passes && !auditOpinion.trim()) throw new Refusal('请输入审核意见')
    const decide = passes ? pass : reject
    decide(declaration, auditOpinion, { user: call.user, time: now() })
    return { success: true }
  }),
}
