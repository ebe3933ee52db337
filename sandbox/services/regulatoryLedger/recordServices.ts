/*
 * Serves the supervision records: reading, saving, auditing and deleting them. The handlers share
 * the `regulations` list, while photos stay in `storedFiles` and belong to a record through their
 * `bizId`. A save with reportStstus 3 starts the audit at level '3'; each pass moves it on through
 * nextLevel until auditPassed, and a refusal sets it to '-1'. Whatever is read or saved goes out
 * through readBack, which turns the stored form into the one the app reads.
 */
import type { FilesByType, RecordBody, UnitWellRlt } from '../../../src/areas/appIndex/regulatoryLedger/records'
import { auditPassed, isOpenForEdits, waitsFor } from '../../../src/areas/appIndex/regulatoryLedger/rules/audit'
import { now, timeText } from '../../clock'
import { Refusal, takes, type Handlers } from '../../handler'
import { companyOfUnit } from '../../organisation'
import { newId } from '../../state'
import { storedFiles } from '../common/files'
import { dictionary, photoItems } from './dictionary'
import { isAtFirstLevel, isInAudit, regulations, regulationsOf, type Regulation } from './regulations'
import { mayWrite } from './unitServices'
import { yearUnit } from './yearUnits'

/**
 * Ids are compared as text, so a number and its text find the same record. An unknown id is
 * refused here, which spares the callers a check.
 */
function regulation(id: unknown) {
  const record = regulations.value.find((other) => other.id === String(id))
  if (!record) throw new Refusal('监管信息不存在或已被删除')
  return record
}

/** Of these ids, the files that are tied to the record. */
function filesOf(record: Regulation, ids: unknown): FilesByType {
  // Ids that are unknown, or whose file is tied to another record, are skipped silently. Missing
  // ids give an empty object.
  const files: FilesByType = {}
  for (const id of String(ids ?? '').split(',')) {
    const file = storedFiles.value.find((other) => other.id === id && other.bizId === record.id)
    if (file) (files[file.bizType] ??= []).push({ id, bizType: file.bizType })
  }
  return files
}

/** The server keeps flags and answers as texts, and adds the files that they name. */
function readBack(record: Regulation) {
  // These two fields are the server's own bookkeeping, so they are blanked in the answer.
  const told = { ...record, pushed: undefined, waitsSince: undefined }
  const wells = (list?: UnitWellRlt[] | null) =>
    list?.map((well) => ({
      ...Object.fromEntries(
        Object.entries(well).map(([name, is]) => [name, typeof is === 'boolean' ? String(is) : is]),
      ),
      uploadFile: filesOf(record, well.uploadFileIds),
    }))
  return {
    ...told,
    ysWellRlt: wells(record.ysWellRlt),
    wsWellRlt: wells(record.wsWellRlt),
    hsWellRlt: wells(record.hsWellRlt),
    dictRlt: record.dictRlt?.map(({ dictId, result, groupCode }) => ({
      dictId,
      result: String(result),
      groupCode: groupCode === undefined ? null : String(groupCode),
      ...(photoItems.has(Number(dictId)) && { uploadFile: filesOf(record, result) }),
    })),
  }
}

/** The record has the files that it names, and no others but its scene photos. */
function tieFiles({ id, lstFileUpload = '' }: Regulation) {
  const named = lstFileUpload.split(',')
  // Files of other servers or other kinds are never touched, even if the record names them.
  for (const file of storedFiles.value.filter(
    ({ server, bizType }) => server === 'vrek' && bizType.startsWith('reg'),
  )) {
    // A named file moves to this record from wherever it was tied. One that the record held but
    // names no longer falls back to '0', so filesOf stops finding it.
    if (named.includes(file.id)) file.bizId = String(id)
    else if (file.bizId === id && file.bizType !== 'regulationScene') file.bizId = '0'
  }
}

/** After the area head comes dispatch; for units of the first class the testing centre and then operations. */
function nextLevel({ auditStatus, unitCuuid }: Regulation) {
  // A unit of 一类 goes from '3' or '7' to '4', then '5', then passed; the others go to '6', then
  // passed.
  if (auditStatus === '3' || auditStatus === '7') return yearUnit(unitCuuid).unitLevelType === '一类' ? '4' : '6'
  return auditStatus === '4' ? '5' : auditPassed
}

export const recordServices: Handlers = {
  '/vrek/unitRegulation/unitRegulatoryDict': takes.get(() => dictionary),
  '/vrek/unitRegulation/unitReDtailsList': takes.get(({ params }) => regulationsOf(params.unitCuuid).map(readBack)),
  '/vrek/regProblemRiver/getByRegulationCuuid': takes.get(
    ({ params }) => regulations.value.find(({ cuuid }) => cuuid === params.regulationCuuid)?.pushed,
  ),

  '/vrek/unitRegulation/save': takes.json(({ user, params }) => {
    const body = params as RecordBody
    if (!mayWrite(user)) throw new Refusal('当前用户没有监管权限')
    if (yearUnit(body.unitCuuid).id !== body.regulationYearId) throw new Refusal('年度监管计划不存在')
    if (![2, 3].includes(body.reportStstus) || !Array.isArray(body.dictRlt)) throw new Refusal('监管信息不完整')
    // The id 0 asks for a new record; any other id must exist already.
    const stored = String(body.id) === '0' ? undefined : regulation(body.id)
    if (stored && !isOpenForEdits(stored)) throw new Refusal('该监管信息已提交，不能修改')
    if (stored && stored.version !== body.version) throw new Refusal('监管信息的版本不能修改')

    // The body is spread first so that the server's values win: id, cuuid, first time and reporter
    // cannot be set from outside. Problems already pushed survive a new save.
    const record: Regulation = {
      ...body,
      id: stored?.id ?? newId(),
      cuuid: stored?.cuuid ?? newId(),
      regulationTime: stored?.regulationTime ?? timeText(),
      reportPerson: user.name,
      reportPersonId: user.id,
      pushed: stored?.pushed ?? [],
      ...(body.reportStstus === 3 && { auditStatus: '3', waitsSince: now() }),
    }
    // Replacing in place keeps the list in the order of making, which regulationsOf relies on.
    if (stored) regulations.value[regulations.value.indexOf(stored)] = record
    else regulations.value.push(record)
    // Tying comes before reading back, because filesOf finds only files whose bizId is already
    // this record's.
    tieFiles(record)
    return readBack(record)
  }),

  '/vrek/unitRegulation/regulationAudit': takes.form(({ user, params }) => {
    const record = regulation(params.regulationId)
    if (!waitsFor(record, (role) => user.roles.includes(role))) throw new Refusal('该监管信息不在您的审核环节')
    // Whatever is not '1' counts as a refusal, and it needs a remark.
    if (String(params.auditResult) !== '1') {
      if (!params.auditRemark) throw new Refusal('请填写审批意见')
      const auditor = { auditName: user.name, auditOrg: companyOfUnit(user.department) }
      Object.assign(record, { reportStstus: -1, auditStatus: '-1', auditRemark: params.auditRemark, ...auditor })
      return
    }
    // The first pass sends the problems on to be mended.
    if (isAtFirstLevel(record)) {
      // This has to run before auditStatus moves on, or the record would no longer be at the first
      // level. The pushed problems are copies, so the record's own keep their syncStatus.
      const problems = record.regulationProblems ?? []
      record.pushed.push(...problems.map((problem) => ({ ...problem, syncStatus: 1, pushPerson: user.name })))
    }
    Object.assign(record, { auditStatus: nextLevel(record), waitsSince: now() })
    const unit = yearUnit(record.unitCuuid)
    // Only the pass that ends the audit takes a visit off the unit's count, which stops at 0.
    if (!isInAudit(record)) unit.needRegulationTimes = Math.max(0, unit.needRegulationTimes - 1)
  }),

  '/vrek/unitRegulation/delete': takes.form(({ user, params }) => {
    const record = regulation(params.id)
    if (!mayWrite(user)) throw new Refusal('当前用户没有删除权限')
    if (record.auditStatus === auditPassed) throw new Refusal('已通过审核的监管信息不能删除')
    regulations.value = regulations.value.filter((other) => other !== record)
  }),
}
