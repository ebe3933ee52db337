/*
 * Condenses picked pipes and wells into table rows, along with the columns that show them. Pipes
 * are grouped by type and size and their lengths added up, wells are grouped by their two types
 * and counted. Marked pipes go through the same conversion one by one, so they stay separate rows.
 */
import { orDash, sumOf } from '@/components/figures'
import type { Column } from '@/components/lists/tableColumns'
import type { PickedLine, PickedPoint } from '@/net/pipeTypes'
import { groupBy } from '@/shell/groupBy'

export interface PipeEntry {
  sort: string
  size: string
  material?: string
  /** Metres, with two decimals. */
  length: string
}

/** In the order of each group's first member. */
function grouped<T>(items: readonly T[], keyOf: (item: T) => unknown[]) {
  // The key parts are joined into one text, since two arrays with equal contents would not be
  // equal as keys.
  return [...groupBy(items, (item) => JSON.stringify(keyOf(item))).values()]
}

/**
 * The second size comes first: `dsize` 300 with `dsize2` 200 gives DN200*300, and without `dsize2`
 * DN300. With neither the text is empty.
 */
const sizeOf = ({ dsize, dsize2 }: PickedLine) => (dsize2 ? `DN${dsize2}*${dsize}` : dsize ? `DN${dsize}` : '')
export const lengthText = (lines: readonly { length: unknown }[]) => sumOf(lines.map(({ length }) => length)).toFixed(2)

/**
 * Needs at least one pipe. The material is that of the first, even if others in the group differ,
 * as it is no part of the key.
 */
const entryOf = (lines: [PickedLine, ...PickedLine[]]): PipeEntry => {
  const [first] = lines
  return { sort: first.sort, size: sizeOf(first), material: first.material, length: lengthText(lines) }
}

export const pipeGroups = (lines: readonly PickedLine[]) =>
  grouped(lines, (line) => [line.sort, sizeOf(line)]).map(entryOf)

export const markedPipes = (lines: readonly PickedLine[], mark: 'tagDetect' | 'tagRisk') =>
  lines.filter((line) => line[mark]).map((line) => entryOf([line]))

/**
 * A missing `sort` and a null one fall into the same group, shown as a dash.
 */
export const pointGroups = (points: readonly PickedPoint[]) =>
  grouped(points, ({ subType, sort }) => [subType, sort ?? null]).map((group) => ({
    subType: group[0].subType,
    sort: orDash(group[0].sort),
    count: group.length,
  }))

export const pipeColumns = ({ material = false, sum = false } = {}): Column<PipeEntry>[] => [
  { label: '管道类型', text: 'sort' },
  { label: '管径', text: 'size' },
  ...(material ? [{ label: '管材', text: 'material' } as const] : []),
  { label: '总长(m)', text: 'length', sum: sum ? lengthText : undefined },
]

export const pointColumns: Column<ReturnType<typeof pointGroups>[number]>[] = [
  { label: '设施类型', text: 'subType' },
  { label: '窨井类型', text: 'sort' },
  { label: '数量(个)', text: 'count' },
]
