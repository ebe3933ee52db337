import { numberOf } from '@/components/figures'
import { twoDecimals } from '../figures'
import type { ClearDredgeQuantities } from '../order/orderInfo'
import type { ClearDredgeFacility, Facilities, MarkedFacility, Process, QsAreaEditLog } from '../records'

/* The range of an order while it is edited. Entries are never changed in place. */

const isLine = ({ layerName }: ClearDredgeFacility) => layerName === 'PS_PIPE_ZY' || layerName === 'PS_CANAL_ZY'
const isPoint = ({ layerName }: ClearDredgeFacility) => layerName === 'PS_WELL_ZY' || layerName === 'PS_COMB_ZY'

export const marked = ({ lines, points }: Facilities = {}, _type: MarkedFacility['_type'], _selected = true) =>
  [...(lines ?? []), ...(points ?? [])].map((facility): MarkedFacility => ({
    ...facility,
    workId: facility.workId?.trim() ?? '',
    _type,
    _selected,
  }))

/** The order's own range with what a log has added and cancelled. */
export function rangeOf(own?: Facilities, log?: QsAreaEditLog): MarkedFacility[] {
  const list = marked(own, 'origin')
  const changes = [
    ...marked({ lines: log?.lstAddLine, points: log?.lstAddPoint }, 'add'),
    ...marked({ lines: log?.lstDeleteLine, points: log?.lstDeletePoint }, 'origin', false),
  ]
  for (const change of changes) {
    const at = change.usid ? list.findIndex(({ usid }) => usid === change.usid) : -1
    if (at < 0) list.unshift(change)
    else list[at] = change
  }
  return list
}

/** The list after a tap on one of the options. A line takes along those of its points that no other line needs. */
export function toggled(list: MarkedFacility[], option: MarkedFacility, options: MarkedFacility[]): MarkedFacility[] {
  const listed = new Set(list.map(({ usid }) => usid))
  const related = new Set(isLine(option) ? option.rltQsPoints?.map(({ usid }) => usid) : [])
  if (!listed.has(option.usid)) {
    return [option, ...options.filter(({ usid }) => related.has(usid) && !listed.has(usid)), ...list]
  }

  const needed = new Set(
    list.flatMap(({ usid, startUsid, endUsid }) => (usid === option.usid ? [] : [startUsid, endUsid])),
  )
  return list.flatMap((entry) => {
    if (entry.usid !== option.usid && (!related.has(entry.usid) || needed.has(entry.usid))) return entry
    return entry._type === 'add' && entry._selected ? [] : { ...entry, _selected: !entry._selected }
  })
}

/**
 * The range as a colleague has stored it `now`, with what this user has tapped since he had it `before` him. After tries
 * of which nobody knows what became, he had each of them.
 */
export function withOwnTaps(before: MarkedFacility[][], own: MarkedFacility[], now: MarkedFacility[]) {
  const marksOf = (list: MarkedFacility[]) =>
    new Map(list.map(({ usid, _type, _selected }) => [usid, `${_type} ${_selected}`]))
  const [known, tapped] = [before.map(marksOf), marksOf(own)]
  const isTapped = ({ usid }: MarkedFacility) => known.some((marks) => marks.get(usid) !== tapped.get(usid))
  return [...own.filter(isTapped), ...now.filter((facility) => !isTapped(facility))]
}

/** What a log holds of the list. */
export function changesOf(list: MarkedFacility[]) {
  const added = list.filter(({ _type, _selected }) => _type === 'add' && _selected)
  const cancelled = list.filter(({ _type, _selected }) => _type === 'origin' && !_selected)
  return {
    lstAddLine: added.filter(isLine),
    lstDeleteLine: cancelled.filter(isLine),
    lstAddPoint: added.filter(isPoint),
    lstDeletePoint: cancelled.filter(isPoint),
  }
}

const contentOf = ({ addReason, deleteReason, ...log }: QsAreaEditLog) =>
  JSON.stringify([
    addReason ?? '',
    deleteReason ?? '',
    ...[log.lstAddLine, log.lstDeleteLine, log.lstAddPoint, log.lstDeletePoint].map((facilities) =>
      (facilities ?? []).map(({ usid }) => usid).sort(),
    ),
  ])
export const isSameEdit = (one: QsAreaEditLog, other: QsAreaEditLog) => contentOf(one) === contentOf(other)

/**
 * Writes what follows from the range into the column of the process, and answers that column's length. The dredged
 * length is that of the edit alone; the accepted one builds on it.
 */
export function recount(
  [length, wells, inlets, ...typed]: ClearDredgeQuantities,
  process: Process,
  list: MarkedFacility[],
  { addLong, deleteLong }: { addLong: number; deleteLong: number },
) {
  const column = process === '清疏过程' ? 'actual' : 'audit'
  const count = (kind: string) => list.filter(({ layerName, _selected }) => _selected && layerName === kind).length
  const metres = twoDecimals((column === 'audit' ? (numberOf(length.actual) ?? 0) : 0) + addLong - deleteLong)
  length[column] = metres
  wells[column] = count('PS_WELL_ZY')
  inlets[column] = count('PS_COMB_ZY')
  if (column === 'audit') for (const row of typed) if (!numberOf(row.audit)) row.audit = row.actual
  return metres
}
