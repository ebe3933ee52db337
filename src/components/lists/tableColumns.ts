import { sumOf } from '../figures'

export interface Column<Row> {
  /** "_" begins a smaller second line, for a unit. */
  label: string
  /** A field of the row, or what is made of it. */
  text: (keyof Row & string) | ((row: Row) => unknown)
  /** At least so many letters wide: keeps columns of one kind alike, and a long head in few lines. */
  width?: number
  /** A class for the cell, such as `dangerStatus`. */
  tone?: (row: Row) => string
  /** For buttons in the last column: it stays in sight, and clear, where the table scrolls. */
  pinned?: boolean
  /** What stands in the row of sums: with `true` the sum of what reads as a number. */
  sum?: true | ((rows: Row[]) => unknown)
}

export const cellOf = <Row>({ text }: Column<Row>, row: Row) => (typeof text === 'function' ? text(row) : row[text])

export const columnSum = <Row>(column: Column<Row>, rows: Row[]) =>
  column.sum === true ? sumOf(rows.map((row) => cellOf(column, row))) : column.sum?.(rows)

/**
 * The words of a head: it is broken between them only. Most Chinese words have two letters, and these begin or are the
 * ones that have more. Phones bring a dictionary, but a slow one takes 80 ms to open it.
 */
const word =
  /(?:[(（][^)）]*[)）]|[!-ÿ]+|日处理量|分公司|调度部|接驳井|检查井|雨水口|(?:监测|分析|关注)点|(?:污水|雨水|合流)管|该区域|已[收报](?=案件|市局)|[已未待非]..|..?及?)[、，]?/g

export const wordsOf = (head: string) => (head.length > 3 ? (head.match(word) ?? [head]) : [head])
