export { orDash } from './form/viewRows'

/** A figure as servers send it: a number, its text, or nothing. */
export type Figure = number | string | null | undefined

/** The number in it, if there is one. */
export function numberOf(value: unknown): number | undefined {
  const number = typeof value === 'string' && value.trim() ? Number(value) : value
  return typeof number === 'number' && Number.isFinite(number) ? number : undefined
}

/** Adds what reads as a number, without the stray digits of 0.1 + 0.2. */
export const sumOf = (values: unknown[]) =>
  Number(values.reduce<number>((sum, value) => sum + (numberOf(value) ?? 0), 0).toFixed(8))

/** "12.5%". A share of nothing is "0%". */
export const percentOf = (part: number, whole: number, digits = 1) =>
  `${whole ? Number(((part / whole) * 100).toFixed(digits)) : 0}%`
