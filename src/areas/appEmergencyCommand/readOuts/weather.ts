/*
 * Turns forecast data into what can be shown: temperature texts, a record for each of up to four
 * later days, and a picture for a weather state. The pictures are SVG fragments that small drawing
 * helpers put into the icons table when the module loads. weatherIcon looks one up and wraps it
 * into a data address, so no image file is fetched.
 */
import { orDash } from '@/components/figures'
import type { Forecast } from '@/net/emergencyService'

/**
 * The dash that orDash can give stays without a unit.
 */
export const degrees = (temperature?: number | string | null) => {
  const text = orDash(temperature)
  return text === '-' ? text : `${text}℃`
}

/** The forecast has four records a day; the first four are today's. */
export const nextDays = ({ records }: Forecast) =>
  [4, 8, 12, 16].flatMap((at) => {
    const record = records?.[at]
    return record ? [{ date: record.daytime?.slice(0, 10), state: record.state, temperature: record.temperature }] : []
  })

/**
 * On a pathLength of 80, dashes of 2 with gaps of 8 make eight rays, whatever r is.
 */
const sun = (x: number, y: number, r: number) =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="#ffc93c"/>` +
  `<circle cx="${x}" cy="${y}" r="${r * 1.55}" pathLength="80" fill="none" stroke="#ffc93c" stroke-width="${r / 2}" stroke-dasharray="2 8"/>`
const cloud = (fill: string, lift = 0) =>
  `<path d="M13 37a8 8 0 0 1 0-16a11 11 0 0 1 21 2a7 7 0 0 1 1 14z" fill="${fill}" transform="translate(0 ${-lift})"/>`
const strokes = (path: string, colour: string) =>
  `<path d="${path}" fill="none" stroke="${colour}" stroke-width="3" stroke-linecap="round" stroke-linejoin="round"/>`

const icons: [states: string[], drawing: string][] = [
  [['晴'], sun(24, 24, 11)],
  [['多云'], sun(32, 16, 7.5) + cloud('#eef6fc')],
  [['阴'], cloud('#a9bccb')],
  [
    ['阵雨', '小雨', '中雨', '大雨', '小雨-中雨', '中雨-大雨', '大雨-暴雨'],
    cloud('#cfdeea', 7) + strokes('M16 35l-2 7M25 35l-2 7M34 35l-2 7', '#58b6ff'),
  ],
  [
    ['雷阵雨'],
    cloud('#a9bccb', 7) + strokes('M14 35l-2 6M36 35l-2 6', '#58b6ff') + strokes('M26 30l-5 8h7l-5 8', '#ffc93c'),
  ],
  [['雾'], cloud('#cfdeea', 7) + strokes('M8 36h32M12 42h24', '#a9bccb')],
]

/** Address of the picture of a weather state, where it has one. */
export function weatherIcon(state = '') {
  // Only a whole state matches; for an unlisted one the undefined drawing is returned in place of
  // an address. Encoding is needed because a bare # in a colour would begin a fragment.
  const drawing = icons.find(([states]) => states.includes(state))?.[1]
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48">${drawing}</svg>`
  return drawing && `data:image/svg+xml,${encodeURIComponent(svg)}`
}
