/** Elements of a picture. What has no shape, or is too thin to be seen, is left out. */
export const area = (d: string, fill: string, more = '') => (d ? `<path d="${d}" fill="${fill}" ${more}/>` : '')

export const stroke = (d: string, colour: string, width: number, more = '') =>
  d && width > 0.2 ? `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${+width.toFixed(1)}" ${more}/>` : ''

export interface Letters {
  colour: string
  halo: string
  size?: number
  more?: string
}

/** Names that look alike, each made by `word`. Their halo keeps them legible on anything. */
export const words = (texts: string[], { colour, halo, size = 12, more = '' }: Letters) =>
  texts.length
    ? `<g fill="${colour}" stroke="${halo}" stroke-width="3" stroke-linejoin="round" paint-order="stroke" ` +
      `font-size="${size}" font-family="sans-serif" text-anchor="middle" ${more}>${texts.join('')}</g>`
    : ''

const escaped: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;' }

/** Centred on a point; with several places each letter has its own. */
export function word(x: number | number[], y: number | number[], text: string) {
  const list = (places: number | number[], down = 0) =>
    [places]
      .flat()
      .map((place) => Math.round(place + down))
      .join(' ')
  return `<text x="${list(x)}" y="${list(y, 4)}">${text.replace(/[&<>]/g, (sign) => escaped[sign]!)}</text>`
}

/** `width` and `height` are the picture's own pixels, `box` those in which its content is measured. */
export const picture = (width: number, height: number, box: { width: number; height: number }, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" ` +
  `viewBox="0 0 ${box.width} ${box.height}" preserveAspectRatio="none">${content}</svg>`
