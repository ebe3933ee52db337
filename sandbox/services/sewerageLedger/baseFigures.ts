/** A number from 0 to 1 that is always the same for the same words. */
export function chance(...words: unknown[]) {
  let hash = 7
  for (const letter of words.join('/')) hash = Math.imul(hash ^ letter.charCodeAt(0), 2_654_435_761) >>> 3
  return (hash % 1000) / 1000
}

/** A whole number between the two, always the same for the same words. */
export const someOf = (least: number, most: number, ...words: unknown[]) =>
  Math.round(least + (most - least) * chance(...words))
