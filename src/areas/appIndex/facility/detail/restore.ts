import type { StandardVersion } from '@/net/pipeTypes'
import { attributeEdit, endHeightsOf, moveOf, type Edit } from '../editRequests'
import { isLine, stored, tables, type FacilityEntry } from '../entries'

type Attributes = Record<string, string | undefined>

/** The tables in which the standard library knows a feature, each with its records merged into one. */
export function standardRecords(answer: StandardVersion): { table: string; record: Attributes }[] {
  return Object.entries(answer).flatMap(([table, records]) =>
    !['chartLayer', 'chartObjId'].includes(table) && Array.isArray(records) && records.length
      ? { table, record: Object.assign({}, ...records) as Attributes }
      : [],
  )
}

/** What brings a feature back to its standard version, in the order in which it has to be sent. */
export function restorationOf(entry: FacilityEntry, table: string, record: Attributes): Edit[] {
  const toTable = table !== entry.originTableName && { change: 1 as const, newLayer: table }
  if (isLine(table)) {
    const [width, height] = table === tables.canal ? [record.width, record.height] : [record.d_s, record.d_s]
    // A start that one of them does not know says nothing about the direction.
    const [start, startNow] = [record.start_usid, stored(entry, '起点usid')]
    const flow = start && startNow && String(start) !== startNow ? 1 : 0
    const fields = { flow, pipeType: '', sort: record.sort, width, height, ...endHeightsOf(entry), ...toTable }
    return [attributeEdit(entry, fields)]
  }

  const { subtype, sort, sur_h, bottom_h } = record
  const attributes = attributeEdit(entry, { subtype, sort, sur_h, bottom_h, ...toTable })
  const [x, y] = [Number.parseFloat(record.x ?? ''), Number.parseFloat(record.y ?? '')]
  const [nowX, nowY] = entry.path[0] ?? []
  const hasMoved = Number.isFinite(x + y) && (x !== nowX || y !== nowY)
  // The move names the present table, so it goes before the table changes.
  return hasMoved ? [moveOf(entry, { x, y }), attributes] : [attributes]
}
