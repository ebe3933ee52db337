export interface NumberLimits {
  min?: number
  max?: number
  /** Digits after the point; 0 for whole numbers. */
  decimals?: number
}

/** What is left of typed or pasted text as the beginning of a number. */
export function numberText(typed: string, { min, decimals }: NumberLimits): string {
  const plain = typed.normalize('NFKC').replace(/。/g, '.').trim()
  const sign = plain.startsWith('-') && (min ?? -1) < 0 ? '-' : ''
  const [whole = '', fraction] = plain.replace(/[^\d.]/g, '').split('.')
  return sign + whole + (fraction === undefined || decimals === 0 ? '' : `.${fraction.slice(0, decimals)}`)
}

/** The number that a text stands for, within its limits; '' if there is none. */
export function settledNumber(text: string, { min = -Infinity, max = Infinity }: NumberLimits): number | '' {
  const number = parseFloat(text)
  return Number.isNaN(number) ? '' : Math.min(max, Math.max(min, number))
}
