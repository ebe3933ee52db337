/** Of the letters in a drawing, in pixels. */
export const fontSize = 12
export const lineHeight = 15

/** Near enough: Chinese characters are square, others a little over half as wide. */
const widthOf = (text: string) => [...text].reduce((sum, char) => sum + (char > '\u00ff' ? 1 : 0.6), 0) * fontSize
export const widest = (texts: string[]) => Math.ceil(Math.max(0, ...texts.map(widthOf)))

/** Breaks a name into lines of at most this width, about equally long. Numbers and dates stay whole. */
export function wrap(text: string, width: number) {
  const even = Math.min(width, widthOf(text) / Math.ceil(widthOf(text) / width) + fontSize * 0.9)
  const lines = ['']
  for (const piece of text.match(/[\d.:/-]+|./gu) ?? []) {
    if (lines.at(-1) && widthOf(lines.at(-1) + piece) > even) lines.push('')
    lines[lines.length - 1] += piece
  }
  return lines
}
