/*
 * Adds up lengths and rounds the sum, not each part, to two decimals.
 */
import { sumOf, type Figure } from '@/components/figures'

export const twoDecimals = (number: number) => Number(number.toFixed(2))

export const totalLength = (lines: readonly { length?: Figure }[]) =>
  twoDecimals(sumOf(lines.map(({ length }) => length)))
