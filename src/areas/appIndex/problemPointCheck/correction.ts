/*
 * Turns a problem and the features found for it into correction forms, and a filled form into an
 * edit request. correctionsOf pairs each facility with its rows and starting values; the kind of
 * problem and the side of the pipe decide which fields can be edited. faultOf and editOf look only
 * at rows that have a field. editOf derives the earlier values from the entry again, so the entry
 * must stay unchanged while its form is being filled in.
 */
import { numberOf } from '@/components/figures'
import type { FormRow } from '@/components/form/formRows'
import type { PipeFeatureGroup } from '@/net/pipeTypes'
import type { ProblemPoint } from '@/net/problemPointService'
import { attributeEdit, type Edit } from '../facility/editRequests'
import { entriesOf, sorts, sortTextOf, tables, type FacilityEntry } from '../facility/entries'
import { familyOf, isBetweenTwo } from './problems'

type Values = Record<'width' | 'height' | 'beg_h' | 'end_h' | 'sort', string>

/** A facility of the problem, and what can be corrected of it. */
export interface Correction {
  entry: FacilityEntry
  rows: FormRow<Values>[]
  form: Values
}

/**
 * Only null and undefined become an empty text; a height of 0 stays '0'.
 */
const valuesOf = (entry: FacilityEntry): Values => ({
  width: String(entry.width ?? ''),
  height: String(entry.height ?? ''),
  beg_h: String(entry.beg_h ?? ''),
  end_h: String(entry.end_h ?? ''),
  sort: sortTextOf(entry.type),
})

const number = (label: string, field: keyof Values, unit = 'm', placeholder = `请输入${label}`): FormRow<Values> => ({
  ...{ label, as: 'number', field, unit, placeholder },
})

/**
 * isFirst means the upstream side. Rows made by named only show a text and have no field, so they
 * are neither checked nor sent.
 */
function rowsOf(problem: ProblemPoint, entry: FacilityEntry, isFirst: boolean): FormRow<Values>[] {
  const side = isFirst ? '上游' : '下游'
  const named = (label: string, name = entry.usid) => ({ label, text: () => name })
  const [start, end] = [number('起点管底高程', 'beg_h'), number('终点管底高程', 'end_h')]
  const kind = named('设施类型', entry.pipeType || entry.aliasName)

  switch (familyOf(problem.type)) {
    case '大管接小管':
      // A canal has a width and a height of its own; anything else has a single diameter, kept in
      // width and labelled in mm.
      return entry.tableName === tables.canal
        ? [
            named(`${side}渠编号`),
            number(`${side}管径宽`, 'width', 'm', isFirst ? '请输入上上游管径宽' : undefined),
            number(`${side}管径高`, 'height'),
          ]
        : [named(`${side}管编号`), number(`${side}管线管径`, 'width', 'mm')]
    case '混接点':
      return [named(`${side}管(渠)编号`), { label: '设施类型', as: 'chips', field: 'sort', options: sorts, columns: 3 }]
    case '逆坡':
      // Between two pipes the fault lies at their joint: the upper pipe offers only its end
      // height, the lower one only its start height. A single pipe offers both.
      if (!isFirst) return [named('下游管(渠)编号'), start]
      return isBetweenTwo(problem) ? [named('上游管编号'), end] : [named('管编号'), start, end]
    case '管线错位':
      return [named('设施编号'), kind, named('设施类别', sortTextOf(entry.type))]
    default:
      return [named('设施编号', entry.primaryField), kind]
  }
}

/**
 * These two kinds concern one facility, so correctionsOf looks for the problem's own usid and
 * leaves its pipe list aside.
 */
export const isLoose = ({ type }: ProblemPoint) => type === '断头' || type === '孤立点'

/** Only facilities that the problem names are offered: a neighbour must never be changed in their place. */
export function correctionsOf(problem: ProblemPoint, groups: PipeFeatureGroup[]): Correction[] {
  const pipes = isLoose(problem) ? [] : (problem.pipeLineResult ?? [])
  const entries = entriesOf(groups)
  // The first pipe is upstream, the second downstream. The position is taken before unmatched
  // pipes drop out, so if only the second is found it still gets the downstream rows.
  return (pipes.length ? pipes.slice(0, 2) : [problem]).flatMap(({ usid }, at) => {
    // Without the check for an empty usid, an entry that has neither id would match a pipe that
    // has none.
    const entry = entries.find((found) => usid && (found.usid ?? found.primaryField) === usid)
    return entry ? [{ entry, rows: rowsOf(problem, entry, !at), form: valuesOf(entry) }] : []
  })
}

const fieldsOf = ({ rows }: Correction) =>
  rows.flatMap((row) => ('field' in row ? [{ ...row, field: row.field as keyof Values }] : []))

/**
 * Gives the message for the first faulty row, or undefined when the form can be sent.
 */
export function faultOf(correction: Correction) {
  for (const { as, label, field } of fieldsOf(correction)) {
    const value = numberOf(correction.form[field])
    if (as !== 'number') continue
    if (value === undefined) return `请输入${label}`
    // Heights may be zero or negative, since ground can lie below the reference level; a width of
    // 0 is refused.
    if (value <= 0 && !field.endsWith('_h')) return `${label}必须大于0`
  }
}

/** Sends what was changed and no more. Nothing when all is as it was. */
export function editOf(correction: Correction): Edit | undefined {
  const { entry, form } = correction
  const before = valuesOf(entry)
  // Text that reads as a number is compared and sent as a number, so writing 1.5 as 1.50 is no
  // change. Other text, such as the sort, is compared as it stands.
  const plain = (text: string) => numberOf(text) ?? text
  const changed = fieldsOf(correction).filter(({ field }) => plain(form[field]) !== plain(before[field]))
  if (!changed.length) return undefined
  const fields = Object.fromEntries(changed.map(({ field }) => [field, plain(form[field])]))
  // A pipe's diameter is sent as its width and its height.
  return attributeEdit(entry, { flow: 0, ...fields, ...(entry.tableName === tables.pipe && { height: fields.width }) })
}
