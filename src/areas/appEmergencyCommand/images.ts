/* The pictures of the emergency screens, by name. They are drawn from a few templates. */

/** Pages show it in place, by `EcImage`: for each that comes as a file, the browser builds a whole document. */
export interface Drawing {
  /**
   * In fileOf the size serves twice, as the viewBox and as the natural size of the picture, so
   * body has to be drawn in those same units.
   */
  width: number
  height: number
  /**
   * SVG markup without the outer element. It is inserted as it stands, so text within it must
   * already be valid markup.
   */
  body: string
}
const svg = (width: number, height: number, body: string): Drawing => ({ width, height, body })

/** For the map, which takes nothing but files. */
export const fileOf = ({ width, height, body }: Drawing) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">${body}</svg>`,
  )}`

/** Lines on a grid of 24 units. */
const lines = {
  shield: 'M12 3l7 3v5c0 5-3 8-7 10c-4-2-7-5-7-10V6z',
  flag: 'M6 21V4h12l-3 4 3 4H6',
  drop: 'M12 3c4 5 6 8 6 11a6 6 0 0 1-12 0c0-3 2-6 6-11z',
  rain: 'M7 14a4.4 4.4 0 0 1 0-8.6a5 5 0 0 1 9.8 1a3.8 3.8 0 0 1 .2 7.6zM8 18l-1 3M13 18l-1 3M18 18l-1 3',
  roster: 'M4 6h16v14H4zM8 3v5M16 3v5M8 13h8M8 16.5h5',
  layers: 'M12 4l9 4.5-9 4.5-9-4.5zM3 12.5l9 4.5 9-4.5M3 16.5l9 4.5 9-4.5',
  people:
    'M9 11a3.5 3.5 0 1 0 0-7a3.5 3.5 0 0 0 0 7M3 20v-1a5 5 0 0 1 5-5h2a5 5 0 0 1 5 5v1M16 4.5a3.5 3.5 0 0 1 0 6M18 14.5a5 5 0 0 1 3 4.5v1',
  bell: 'M5 17c1.5-1.5 1.5-3 1.5-6a5.5 5.5 0 0 1 11 0c0 3 0 4.5 1.5 6zM10 20.5h4',
  locate: 'M12 19a7 7 0 1 0 0-14a7 7 0 0 0 0 14M12 2v4M12 18v4M2 12h4M18 12h4M12 12h.01',
  navigate: 'M20 4L4 11l7 2 2 7z',
  movePoint: 'M11 21c-4-4-7-7-7-11a7 7 0 0 1 14 0M11 10h.01M15 21l.5-3 5-5 2 2-5 5z',
  addPoint: 'M12 22c-4-4-8-7-8-12a8 8 0 0 1 16 0c0 5-4 8-8 12M12 7v6M9 10h6',
  link: 'M9 15l6-6M11 6l1-1a4.5 4.5 0 0 1 7 7l-1 1M13 18l-1 1a4.5 4.5 0 0 1-7-7l1-1',
  unlink: 'M11 6l1-1a4.5 4.5 0 0 1 7 7l-1 1M13 18l-1 1a4.5 4.5 0 0 1-7-7l1-1M4 4l3 3M17 17l3 3',
  lorry:
    'M5 17H3V6h11v11H9M14 9h4l3 4v4h-2M15 17h-1M7 19a2 2 0 1 0 0-4a2 2 0 0 0 0 4M17 19a2 2 0 1 0 0-4a2 2 0 0 0 0 4',
  siren: 'M7 17v-5a5 5 0 0 1 10 0v5M5 17h14v3H5zM12 2v2M4 6l1.5 1.5M20 6l-1.5 1.5',
  camera: 'M3 8h4l2-3h6l2 3h4v11H3zM12 16.5a3.5 3.5 0 1 0 0-7a3.5 3.5 0 0 0 0 7',
  swap: 'M4 8h15l-4-4M20 16H5l4 4',
  warning: 'M12 4l9.5 16h-19zM12 10v4M12 17h.01',
  chart: 'M4 4v16h16M9 16v-5M13.5 16V7M18 16v-7',
  send: 'M21 3L3 10l7 4 4 7zM10 14l5-5',
  road: 'M7 4L4 20M17 4l3 16M12 5v2M12 11v2M12 17v2',
  down: 'M6 9l6 6 6-6',
  cross: 'M6 6l12 12M18 6L6 18',
  scan: 'M4 8V4h4M16 4h4v4M20 16v4h-4M8 20H4v-4M7 12h10',
  list: 'M5 3h14v18H5zM9 8h6M9 12h6M9 16h3',
  hourglass: 'M6 3h12M6 21h12M7 3c0 7 10 11 10 18M17 3c0 7-10 11-10 18',
}
/**
 * Derived from the keys above, so a misspelt line name fails to compile instead of drawing an
 * undefined path.
 */
type Line = keyof typeof lines

/**
 * Draws the outline only, without a fill. The round caps also turn the tiny h.01 segments, as in
 * warning and locate, into visible dots. What is passed as more goes in as further attributes of
 * the path.
 */
const pen = (line: Line, colour: string, more = '') =>
  `<path d="${lines[line]}" fill="none" stroke="${colour}" stroke-width="2" stroke-linecap="round" stroke-linejoin="round" ${more}/>`
/**
 * An animate element acts on its parent, so this has to be placed inside the shape that is to
 * blink. Opacity runs from 1 to .3 and back within the given seconds.
 */
const blinking = (seconds: number) =>
  `<animate attributeName="opacity" values="1;.3;1" dur="${seconds}s" repeatCount="indefinite"/>`

/**
 * The drawing is as large as the grid of the lines, 24 by 24, so the path needs no transform.
 */
const glyph = (line: Line, colour = '#e6f3ff') => svg(24, 24, pen(line, colour))

const badge = (colour: string, line: Line, motion = '') =>
  svg(
    32,
    32,
    `<circle cx="16" cy="16" r="14.5" fill="${colour}" stroke="#fff" stroke-width="2">${motion}</circle>` +
      pen(line, '#fff', 'transform="translate(6.4 6.4) scale(.8)"'),
  )

/**
 * The tip is at 16,37 and the round head has its centre at 16,15 with a radius of 14. It is made
 * for a drawing of 32 by 38, which pin and raisedCar both use.
 */
const pinBody = (colour: string) =>
  `<path d="M16 37C9 29 2 23 2 15a14 14 0 0 1 28 0c0 8-7 14-14 22z" fill="${colour}" stroke="#fff" stroke-width="2"/>`
/**
 * Without a letter a white dot marks the centre of the head. The text's baseline at y 21 lies
 * below that centre, so that the letter looks centred on it.
 */
const pin = (colour: string, letter = '') =>
  svg(
    32,
    38,
    pinBody(colour) +
      (letter
        ? `<text x="16" y="21" font-size="16" font-family="sans-serif" text-anchor="middle" fill="#fff">${letter}</text>`
        : '<circle cx="16" cy="15" r="5" fill="#fff"/>'),
  )

/** Seen from the side, with what it carries. */
const loads = {
  pika: '<path d="M1 9h20v5H1z"/>',
  gongchengche: '<path d="M1 2h20v12H1z"/>',
  longxishui: '<path d="M1 8h20v6H1z"/><path d="M3 8l14-6" stroke="#fff" stroke-width="3"/>',
}
/**
 * The load is drawn inside the coloured group and takes over its fill and outline unless it sets
 * its own. Motion belongs to that group too, so window and wheels, drawn after it, do not blink.
 * The wheels reach down to 14.5 + 3 plus half a stroke, which is 18, the full height of the
 * drawing.
 */
const carBody = (colour: string, load: string, motion = '') =>
  `<g fill="${colour}" stroke="#04202c">${load}<path d="M22 3h9l4 5 4 1v5H22z"/>${motion}</g>` +
  '<path d="M25 5h5l2.5 3H25z" fill="#04202c"/>' +
  '<g fill="#04202c" stroke="#fff"><circle cx="9" cy="14.5" r="3"/><circle cx="31" cy="14.5" r="3"/></g>'
/**
 * An omitted motion is passed on as undefined, for which carBody puts in its empty default.
 */
const car = (colour: string, load: string, motion?: string) => svg(40, 18, carBody(colour, load, motion))
/**
 * Scaled by .55, the car of 40 by 18 becomes 22 by 9.9. Moved to 5,10 it spans x 5 to 27 and y 10
 * to 19.9, which puts it in the middle of the pin's head.
 */
const raisedCar = (colour: string, load: string) =>
  svg(32, 38, `${pinBody('#1069bb')}<g transform="translate(5 10) scale(.55)">${carBody(colour, load)}</g>`)

/**
 * The white door starts at y 10. Closed it is 16 high and reaches the foot of the frame at y 26;
 * open it is only 5 high, and flowing dashes fill the space below.
 */
function gate(open: boolean, colour: string) {
  // The dashes repeat every 4 + 2 = 6 units, so an offset running from 12 to 0 covers two whole
  // repeats and the loop restarts without a visible jump.
  const flow = '<animate attributeName="stroke-dashoffset" values="12;0" dur="1s" repeatCount="indefinite"/>'
  return svg(
    35,
    32,
    `<rect x="1" y="1" width="33" height="30" rx="6" fill="${colour}" stroke="#fff" stroke-width="1.5"/>` +
      `<path d="M8 26V7h19v19" fill="none" stroke="#fff" stroke-width="2.5"/><path d="M11 10h13v${open ? 5 : 16}H11z" fill="#fff"/>` +
      (open
        ? `<path d="M11 20h13M11 24h13" stroke="#bfe9ff" stroke-width="2" stroke-dasharray="4 2">${flow}</path>`
        : ''),
  )
}

/**
 * The keys are also the source of RainLevel, so a new level starts here; RainGrade then needs its
 * steps added by hand.
 */
const rainColours = { green: '#1f9d61', yellow: '#c9a400', orange: '#ee7d1b', red: '#dc2f2f' }
export type RainLevel = keyof typeof rainColours
/**
 * A level alone or with one digit for the step: up to 2 for green, yellow and orange, up to 5 for
 * red. rainImage takes the grade apart again and reads a single digit, so steps have to stay below
 * 10.
 */
export type RainGrade = RainLevel | `${'green' | 'yellow' | 'orange'}${1 | 2}` | `red${1 | 2 | 3 | 4 | 5}`
export type RainFamily = 'rainfall-monitor' | 'self-rainfall-monitor'

/** Weather gauges are round, the company's own square. The streaks below the cloud count the step within a level. */
function gauge(own: boolean, level: RainLevel, step: number) {
  // Spreads the streaks evenly about x 16.5, 3.6 apart. For step 3 the offsets are -3.6, 0 and
  // 3.6, so they start at 12.9, 16.5 and 20.1. Step 0 gives no streaks, and the cloud then moves
  // down by 3 units to fill the gap.
  const streaks = Array.from({ length: step }, (_, at) => `M${16.5 + (at - (step - 1) / 2) * 3.6} 21l-1 4`)
  return svg(
    32,
    32,
    `<rect x="1.5" y="1.5" width="29" height="29" rx="${own ? 6 : 15}" fill="${rainColours[level]}" stroke="#fff" stroke-width="1.5"/>` +
      `<path d="M11 18a4 4 0 0 1 0-8a5 5 0 0 1 9.7 1a3.5 3.5 0 0 1 .3 7z" fill="#fff" transform="translate(0 ${step ? 0 : 3})"/>` +
      `<path d="${streaks.join('')}" stroke="#fff" stroke-width="1.8" stroke-linecap="round"/>`,
  )
}

/**
 * Names and colours are matched by position alone, so a new colour has to be inserted at the same
 * place on both sides.
 */
const [orange, blue, purple, red, green, yellow] = ['#ee7d1b', '#2287e8', '#8d5be0', '#e5372f', '#1fa866', '#ffd716']

/**
 * Built once, when the module loads. Several names may carry the same picture, such as icon-car
 * and icon-car-pika, so that each can be changed without the other.
 */
const images = {
  'icon-defense-point3': badge(orange, 'shield'),
  'icon-defense-point3-active': badge(orange, 'shield', blinking(1)),
  'icon-defense-area': badge('#0f9aa8', 'flag'),
  'icon-emergency-team1': badge(blue, 'people'),
  'icon-car': car(yellow, loads.pika),
  'icon-car-reverse': car('#fff', loads.pika),
  'icon-car-active': car(yellow, loads.pika, blinking(1)),
  'icon-car-pika': car(yellow, loads.pika),
  'icon-car-pika-selected': raisedCar(yellow, loads.pika),
  'icon-car-gongchengche': car('#ffa53d', loads.gongchengche),
  'icon-car-gongchengche-selected': raisedCar('#ffa53d', loads.gongchengche),
  'icon-car-longxishui': car('#ff6b5e', loads.longxishui),
  'icon-car-longxishui-selected': raisedCar('#ff6b5e', loads.longxishui),
  'icon-location-start': pin(green, '起'),
  'icon-location-end': pin(red, '终'),
  'icon-pin': pin(red),
  'icon-map-current-position': svg(
    26,
    26,
    '<circle cx="13" cy="13" r="13" fill="#38b6ff" opacity=".35"/><circle cx="13" cy="13" r="7" fill="#1a9bff" stroke="#fff" stroke-width="2.5"/>',
  ),
  'icon-map-defencePoint-gray': badge('#6f7f8c', 'shield'),
  'icon-map-defencePoint-green': badge(green, 'shield'),
  'icon-map-defencePoint-red': badge(red, 'drop'),
  'icon-map-defencePoint-blue': badge(blue, 'shield'),
  'icon-map-defencePoint-purple': badge(purple, 'drop'),
  'icon-map-newPoint': pin(red),
  'icon-map-choosePoint': pin(green),
  'icon-map-choosePoint-orange': pin(orange),
  'icon-map-choosePoint-blue': pin(blue),
  'icon-map-choosePoint-purple': pin(purple),
  'icon-floodgate-closed-normal': gate(false, '#1069bb'),
  'icon-floodgate-closed-error': gate(false, '#ad2300'),
  'icon-floodgate-open-normal': gate(true, '#1069bb'),
  'icon-floodgate-open-error': gate(true, '#ad2300'),
  'icon-map-road': glyph('road', yellow),

  'icon-maptool-weather': glyph('rain'),
  'icon-maptool-dutyform': glyph('roster'),
  'icon-maptool-map': glyph('layers'),
  'icon-maptool-waterpoint': glyph('drop'),
  'icon-maptool-team': glyph('people'),
  'icon-maptool-notice-default': glyph('bell'),
  'icon-maptool-updateAddress': glyph('movePoint'),
  'icon-locate1': glyph('locate'),
  'icon-btn-navigate': glyph('navigate'),
  'icon-btn-bindDevice': glyph('link'),
  'icon-btn-cancelBindDevice': glyph('unlink'),
  'icon-btn-selectMember': glyph('people'),
  'icon-btn-addPoint': glyph('addPoint'),
  'icon-btn-changeDevice': glyph('lorry'),
  'icon-btn-askforhelp': glyph('siren'),
  'icon-btn-onduty': glyph('lorry'),
  'icon-btn-report': glyph('camera'),
  'icon-btn-changeduty': glyph('swap'),
  'icon-dutyform-check': badge(blue, 'send'),
  'icon-plan-list': badge(green, 'shield'),
  'icon-statics1': badge(purple, 'chart'),
  'icon-warning': badge(orange, 'warning'),
  'icon-warning2': glyph('warning', '#fff'),
  'icon-flag': glyph('flag', '#fff'),
  'icon-arrow-down': glyph('down'),
  'icon-tool-win-close': glyph('cross'),
  'icon-scan': glyph('scan'),
  'icon-detail': glyph('list'),
  'icon-waiting': badge(blue, 'hourglass'),
}

export type ImageName = keyof typeof images
/**
 * Hands out the one shared object of that name, not a copy, so callers must not alter it.
 */
export const ecImage = (name: ImageName) => images[name]

/**
 * For example, red3 becomes level red with step 3. A bare red ends in a letter, which Number turns
 * into NaN, and the fallback makes that step 0. The cast is needed because replace returns a plain
 * string.
 */
export const rainImage = (family: RainFamily, grade: RainGrade) =>
  gauge(family === 'self-rainfall-monitor', grade.replace(/\d/, '') as RainLevel, Number(grade.at(-1)) || 0)
