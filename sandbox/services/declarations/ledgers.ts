/*
 * Lists and counts declarations for the ledgers and for a user's own list. A request's filters
 * become a predicate through matches, which the lists and the statistics share. The lists then
 * sort, cut a page and add to each row the tags worked out from hazards and check-ins. The
 * statistics override some filters first and count by code.
 */
import { declareTypeOf, projectStates } from '../../../src/areas/safeProduction/objectKinds'
import type { DeclarationFilters } from '../../../src/net/safeProdService'
import { day, now } from '../../clock'
import { takes, type Call, type Handlers } from '../../handler'
import { among, pageOf } from '../../paging'
import { checks, isAtWork } from '../dailyDuty/record'
import { ownCompanies } from '../safeProduction/companies'
import { hazards } from '../safeProduction/hazards/record'
import { pumpTypes } from './forms'
import { declarations, passedDeclarations, recordOf, type Declaration } from './record'

/** Many hazards: four or more. Few check-ins: on less than half of the last week's days. */
function tagsOf(declaration: Declaration) {
  const { id, createdAt } = declaration
  const weekAgo = now() - 7 * day
  const hazardCount = hazards.value.filter(({ object }) => object.id === id).length
  const checkCount = checks.value.filter((check) => check.declaration === declaration && check.time > weekAgo).length
  // Every person should check in daily, so two people make the limit 7 check-ins. Declarations
  // younger than a week are spared, since they could not have filled it.
  const isSlack = isAtWork(declaration) && createdAt < weekAgo && checkCount < 3.5 * declaration.people.length
  return { riskReportNumTag: Number(hazardCount >= 4), checkRateTag: Number(isSlack) }
}

function hasLabel(declaration: Declaration, labels: string) {
  const { riskReportNumTag, checkRateTag } = tagsOf(declaration)
  // The position is the label's code: 0 for neither tag, 1 for many hazards, 2 for few check-ins.
  // One held label among those asked for is enough.
  const held = [!riskReportNumTag && !checkRateTag, riskReportNumTag, checkRateTag]
  return held.some((isHeld, label) => isHeld && among(labels, label))
}

/** Only the fields of a declaration's own kind count: a request may carry those of other kinds too. */
const matches = (filters: DeclarationFilters) => (declaration: Declaration) => {
  const { kind, fields, companyId } = declaration
  // A pump station has no currentStatus among its fields, so a status filter leaves it in.
  const codes = (['currentStatus', 'pumpType', 'gateStationType'] as const).filter((name) => name in fields)
  const names = (['projectName', 'pumpName', 'gateStationName', 'workTeamName'] as const).filter(
    (name) => name in fields,
  )
  return (
    among(filters.declareType, declareTypeOf(kind)) &&
    among(filters.declareChildType, kind) &&
    among(filters.companyId, companyId) &&
    codes.every((name) => among(filters[name], fields[name])) &&
    names.every((name) => declaration.name.includes(filters[name]?.trim() ?? '')) &&
    (!filters.labelSelect || hasLabel(declaration, filters.labelSelect))
  )
}

function listed(found: Declaration[], params: Call['params']) {
  // The filter makes a new list, so sorting leaves the stored filing order alone.
  const newest = found.filter(matches(params)).sort((one, other) => other.createdAt - one.createdAt)
  const page = pageOf(newest, params)
  return { ...page, records: page.records.map((declaration) => ({ ...recordOf(declaration), ...tagsOf(declaration) })) }
}

/**
 * The codes are positions in names and are compared as text, which is how the forms store them.
 * Statuses 0, 2, 2 give counts 1, 0, 2: names without a match stay in the result.
 */
const countsBy = (found: Declaration[], field: string, names: readonly string[]) =>
  names.map((text, code) => ({
    text,
    [field]: String(code),
    count: found.filter(({ fields }) => fields[field] === String(code)).length,
  }))

export const ledgerServices: Handlers = {
  '/safeProduction/infoDeclare/getMyDeclareList': takes.get(({ params, user }) =>
    listed(
      declarations.value.filter(({ author }) => author.id === user.id),
      params,
    ),
  ),
  // The ledgers name states and types by their codes.
  '/safeProduction/infoDeclare/getInfoPageList': takes.get(({ params }) => {
    const page = listed(passedDeclarations(), params)
    // The undefined values come after the spread and so hide the names that the details show.
    const records = page.records.map((row) => ({ ...row, currentStatusName: undefined, pumpTypeName: undefined }))
    return { ...page, records }
  }),

  // The counts are those of the chips, so the chips do not narrow them.
  '/safeProduction/projectInfo/projectStatistic': takes.get(({ params }) => {
    // The overrides follow the request's own filters and win over them. The blank status lifts
    // that filter, so all states are counted.
    const found = passedDeclarations().filter(matches({ ...params, declareType: 1, currentStatus: '' }))
    return { staticResult: countsBy(found, 'currentStatus', projectStates) }
  }),

  '/safeProduction/pumpStationInfo/pumpStationStatistic': takes.get(({ params }) => {
    const found = passedDeclarations().filter(matches({ ...params, declareChildType: 5, pumpType: '' }))
    const staticResult = ownCompanies.flatMap(({ id: companyId, name: companyName }) => {
      const own = found.filter((station) => station.companyId === companyId)
      // Companies without a matching station are left out, while the totals below cover all that
      // were found.
      return own.length ? countsBy(own, 'pumpType', pumpTypes).map((row) => ({ ...row, companyId, companyName })) : []
    })
    return { allStaticResult: countsBy(found, 'pumpType', pumpTypes), staticResult }
  }),
}
