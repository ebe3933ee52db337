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
  /** What stands in the row of sums: with `true` the sum of what reads as a number. */
  sum?: true | ((rows: Row[]) => unknown)
}

export const cellOf = <Row>({ text }: Column<Row>, row: Row) => (typeof text === 'function' ? text(row) : row[text])

export const columnSum = <Row>(column: Column<Row>, rows: Row[]) =>
  column.sum === true ? sumOf(rows.map((row) => cellOf(column, row))) : column.sum?.(rows)
