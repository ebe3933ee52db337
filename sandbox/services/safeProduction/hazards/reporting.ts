/*
 * Serves the form for reporting a hazard and takes in what it sends. The read requests offer
 * objects, dictionaries, periods and staff to choose from. Both submitting requests go through
 * `readFinding`, which checks the fields and turns them into a `Finding`. Only then is the flow
 * called, so a form refused there changes no hazard.
 */
import { infoTypeOf } from '../../../../src/areas/safeProduction/objectKinds'
import { now } from '../../../clock'
import { Refusal, takes, type Call, type Handlers } from '../../../handler'
import { branches, staffOf, userById } from '../companies'
import { declaredObjects, findDeclaredObject } from '../declaredObjects'
import { kindOptions } from '../projectDict'
import { findRelations } from '../relations'
import { periods, riskDescriptions, riskGrades, riskTypes } from './dictionary'
import { change, report } from './flow'
import { findHazard, type Finding } from './record'

function objectOf({ infoId, infoType }: Call['params']) {
  const object = findDeclaredObject(infoId)
  // The type follows from the object's kind, so an id sent with another type is refused like an
  // unknown one.
  if (!object || infoTypeOf(object.kind) !== Number(infoType)) throw new Refusal('项目不存在')
  return object
}

function readFinding(params: Call['params']): Finding {
  const object = objectOf(params)
  if (object.kind !== Number(params.reportType)) throw new Refusal('项目与类型不符')
  const [riskType, riskGrade, riskDescribe] = [
    Number(params.riskType),
    Number(params.riskGrade),
    Number(params.riskDescribe),
  ]
  const related = findRelations({ parentRelateId: riskType, dictId: riskGrade, childRelateId: riskDescribe })
  // `findRelations` ignores an id that is 0 or NaN, so a form without a grade would match any row
  // with the same type and description. The three separate checks stop that.
  if (!riskType || !riskGrade || !riskDescribe || !related.length) throw new Refusal('隐患类型、分级与描述不匹配')
  const rectifier = userById(params.reformPerson)
  if (!rectifier) throw new Refusal('整改责任人不存在')
  const reformTimeLimit = Number(params.reformTimeLimit)
  // The form is offered the periods as text, and `Number` has turned the chosen one back for this
  // comparison.
  if (!periods.includes(reformTimeLimit)) throw new Refusal('整改期限无效')
  return { object, riskType, riskGrade, riskDescribe, rectifier, reformTimeLimit, remark: params.remark ?? '' }
}

const folder = '/safeProduction/riskEliminateReport'

export const reportingServices: Handlers = {
  [`${folder}/getSysDictInfo`]: takes.get(() => ({
    infoList: branches.map((branch) => ({
      text: branch.name,
      value: branch.id,
      option: declaredObjects.value
        .filter(({ companyId }) => companyId === branch.id)
        .map(({ id, name, kind }) => ({ text: name, value: id, declareChildType: kind })),
    })),
    rectifyConsum: periods.map((hours) => ({ text: `${hours}小时`, value: String(hours) })),
    reportType: kindOptions,
  })),

  '/safeProduction/riskEliminateReportDict/getDictInfo': takes.get(() =>
    Object.entries({ riskType: riskTypes, riskLevel: riskGrades, riskDescribe: riskDescriptions }).flatMap(
      ([dictGroup, entries]) => entries.map((entry) => ({ ...entry, dictGroup })),
    ),
  ),

  [`${folder}/getProjectAndUser`]: takes.get(({ params }) => {
    // The object's company supplies the staff, and its `headId` the default choice.
    const { companyId, headId } = objectOf(params)
    return { userList: staffOf(companyId).map(({ id, name }) => ({ text: name, value: id })), defaultUserId: headId }
  }),

  [`${folder}/commitRiskInfo`]: takes.form(({ params, user }) => ({
    id: report(readFinding(params), { user, time: now() }).id,
  })),

  [`${folder}/updateRiskInfo`]: takes.form(({ params, user }) => {
    // An unknown id is refused before the rest of the form is read.
    const hazard = findHazard(params.id)
    change(hazard, readFinding(params), { user, time: now() })
    return { id: hazard.id }
  }),
}
