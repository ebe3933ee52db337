import { sumOf } from '@/components/figures'
import type { Path } from '@/map/geometry'
import type { ReceptionLine } from '@/net/pipeService'
import type { Id } from '@/net/serviceTable'
import { codeOf, sortCodeOf, tables } from '../entries'

export const isReceived = (line: ReceptionLine) => String(line.isReceived) !== '0'

const isPipe = (line: ReceptionLine) => line.originalLayerName === tables.pipe || line.facilityType === '管线'

/** How a list shows the line. */
export const cardOf = (line: ReceptionLine) => ({
  feature: { tableName: isPipe(line) ? tables.pipe : tables.canal, type: sortCodeOf(line.sort) },
  title: codeOf({ workId: line.workId, primaryField: line.usid }),
  facts: [`管径：${line.ds || '-'}`, `长度：${line.length ?? '-'}米`],
})

/** What a box adds to the picks, the last of the answer first, and how many lines in it wait to be received. */
export function boxPicks(records: ReceptionLine[], selected: ReceptionLine[]) {
  const waiting = records.filter((line) => !isReceived(line))
  const known = new Set(selected.map(({ usid }) => usid))
  const added = waiting.filter(({ usid }) => !known.has(usid) && known.add(usid)).reverse()
  return { added, found: waiting.length }
}

export const totalLength = (lines: ReceptionLine[]) => sumOf(lines.map(({ length }) => length)).toFixed(2)

export const kilometres = (metres?: Id) => (Number(metres) ? (Number(metres) / 1000).toFixed(2) : 0)

/** The metres in the label of a drawn line: "9.50米", "1.25千米". */
export function metresIn(label: string): string {
  const number = label.replace(/千?米$/, '')
  return label.endsWith('千米') ? String(Math.round(Number(number) * 1000)) : number
}

/** A received line, which is only read, or one that the user has drawn. */
export interface PipeDetail {
  disabled: boolean
  /** "1" a pipe, "2" a canal. */
  type: string
  length: Id
  ds: string
  usid?: string
  rings?: Path
}

export const detailOf = (line: ReceptionLine): PipeDetail => ({
  disabled: true,
  type: isPipe(line) ? '1' : '2',
  length: line.length,
  ds: line.ds,
  usid: line.usid,
})
