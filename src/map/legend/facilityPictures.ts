/**
 * Pins of monitoring devices: one drawing per type, in the colour of its state. The build makes the files, which stand
 * under the names that the servers know (`WD-02`).
 */

/** Waves below a mark, rain, a dial, water at a door. Lines within 24 units. */
const signs = {
  WD: 'M4 12q4-4 8 0t8 0M4 18q4-4 8 0t8 0M12 3v4M9 3h6',
  RF: 'M7 13a4.4 4.4 0 0 1 0-8.6a5 5 0 0 1 9.8 1a3.8 3.8 0 0 1 .2 7.6M8 17l-1 3M13 17l-1 3M18 17l-1 3',
  Pressure: 'M3.5 12a8.5 8.5 0 1 0 17 0a8.5 8.5 0 1 0-17 0M12 12l3.5-4',
  WG: 'M6 13V9l6-5l6 5v4M3 17q3-3 6 0t6 0t6 0M3 21q3-3 6 0t6 0t6 0',
}

/** Told apart by light and dark too. */
export const facilityStates = [
  { suffix: '01', name: '正常', colour: '#0f6096', sign: '#fff' },
  { suffix: '02', name: '预警', colour: '#f7c02b', sign: '#14293a' },
  { suffix: '03', name: '报警', colour: '#cc251d', sign: '#fff' },
  { suffix: '04', name: '离线', colour: '#7f868c', sign: '#fff' },
]

const pin = (d: string, colour: string, sign: string) =>
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 32">' +
  `<path d="M12 31C7 24 1 18 1 12a11 11 0 0 1 22 0c0 6-6 12-11 19z" fill="${colour}" stroke="#fff" stroke-width="1.5"/>` +
  `<path d="${d}" transform="translate(4.1 4.3) scale(.66)" fill="none" stroke="${sign}" stroke-width="2.4" ` +
  'stroke-linecap="round" stroke-linejoin="round"/></svg>'

/** On a map of the whole city; the more important ones have an eye. */
const point = (colour: string, eye = '') =>
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 10 10">' +
  `<circle cx="5" cy="5" r="4.4" fill="${colour}" stroke="#fff" stroke-width="1.1"/>${eye}</svg>`

/** SVG texts by name. */
export const facilityPictures: Record<string, string> = Object.fromEntries(
  Object.entries(signs).flatMap(([type, d]) =>
    facilityStates.flatMap(({ suffix, colour, sign }) => [
      [`${type}-${suffix}`, pin(d, colour, sign)],
      [`point/${type}-${suffix}`, point(colour)],
      [`point/vip/${type}-${suffix}`, point(colour, `<circle cx="5" cy="5" r="1.6" fill="${sign}"/>`)],
    ]),
  ),
)
