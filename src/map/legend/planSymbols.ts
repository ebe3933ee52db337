/**
 * How a drainage plan shows what: colours tell what flows, shapes what it flows through. The legend explains both, and
 * the sandbox's map server draws with them.
 */

export type Water = '雨水' | '污水' | '雨污合流'

/** Strong on paper and on aerial pictures, and told apart by people who don't see red or green. */
export const waterColours: Record<Water, string> = { 雨水: '#0a6ee0', 污水: '#c8430a', 雨污合流: '#6d1f91' }

/** Drainage units, by what stands on them. */
export const unitColours = {
  住宅: '#17804a',
  城中村: '#8a5a00',
  机关事业单位: '#0f6096',
  商业企业: '#b0317a',
  工业: '#4d6376',
  部队: '#44581a',
}

/**
 * One stroke or area of a symbol, as path data that starts at the symbol's middle. "ink" is the water's colour,
 * "paper" lies between symbol and ground. Without a width the path is filled.
 */
export type SymbolPart = readonly [colour: 'ink' | 'paper', d: string, width?: number]

/** With round ends, a stroke without length is a disc. */
const disc = (colour: SymbolPart[0], size: number): SymbolPart => [colour, 'h0', size]
const lid = [disc('paper', 14), disc('ink', 12), disc('paper', 8)]

export const symbols = {
  检查井: lid,
  接驳井: [...lid, disc('ink', 4)],
  沉沙井: [...lid, ['ink', 'm-2 1h4', 2]],
  闸槽井: [...lid, ['ink', 'm0 -2v4', 2]],
  拍门井: [...lid, ['ink', 'm-1.5 1.5l3 -3', 2]],
  泵井: [disc('paper', 18), disc('ink', 16), ['paper', 'm-4 -4.5l8.5 4.5l-8.5 4.5z']],
  雨水口: [
    ['paper', 'm-7 -6h14v12h-14z'],
    ['ink', 'm-6 -5h12v10h-12z'],
    ['paper', 'm-3 -2.5v5m3 0v-5m3 0v5', 1.5],
  ],
  三通: [disc('paper', 9), disc('ink', 7)],
  管线点: [disc('paper', 8), disc('ink', 6), disc('paper', 2)],
  排放口: [
    ['paper', 'm-8 -8l17 8l-17 8z'],
    ['ink', 'm-6.5 -5.8l12.5 5.8l-12.5 5.8z'],
  ],
  堵塞的排放口: [
    ['paper', 'm-8 -8h3l14 8l-14 8h-3z'],
    ['ink', 'm-6.5 -5.8l12.5 5.8l-12.5 5.8z'],
    ['paper', 'm-4.5 -1.8l3.6 3.6m0 -3.6l-3.6 3.6', 1.5],
  ],
  拍门: [
    ['paper', 'm-3 -7v14m0 -13l8 10', 5],
    ['ink', 'm-3 -7v14m0 -13l8 10', 2.5],
  ],
  闸门: [
    ['paper', 'm-9 -7l9 4.5l9 -4.5v14l-9 -4.5l-9 4.5z'],
    ['ink', 'm-7.5 -5l7.5 4l7.5 -4v10l-7.5 -4l-7.5 4z'],
  ],
} satisfies Record<string, readonly SymbolPart[]>
export type SymbolName = keyof typeof symbols

/** One symbol at many places, each given as the path data that leads there. */
export const drawSymbols = (name: SymbolName, places: string[], colour: string) =>
  places.length ? drawParts(symbols[name], places, colour) : ''

export const drawParts = (parts: readonly SymbolPart[], places: string[], colour: string) =>
  parts
    .map(([part, d, width]) => {
      const all = places.map((place) => place + d).join('')
      const shade = part === 'ink' ? colour : '#fff'
      return width
        ? `<path d="${all}" fill="none" stroke="${shade}" stroke-width="${width}" stroke-linecap="round"/>`
        : `<path d="${all}" fill="${shade}"/>`
    })
    .join('')
