/*
 * Draws a tile of a base map as SVG text. `drawBaseMap` joins the layers in the order of painting,
 * each over the ones before: streets come over houses, water over streets, and the bridges are
 * drawn as streets once more over the water. Each layer takes its colours from the palette, and
 * most of them leave out detail as `frame.resolution`, the metres in a pixel, grows.
 */
import type { Extent, Path } from '../../../src/map/geometry'
import { streets, type Street } from '../../city/addresses'
import { districts } from '../../city/places'
import { boxRing } from '../../city/shapes'
import type { Frame } from '../frame'
import { area, stroke } from '../svg'
import { blocksIn, chance } from './blocks'
import { patches, waters } from './land'
import { names } from './names'
import type { Palette } from './palettes'
import { bridges, city, isMain, partOf, wayOf } from './roads'

const corners = ({ xmin, ymin, xmax, ymax }: Extent) => boxRing(xmin, ymin, xmax, ymax)

/** A broad line reaches into tiles that its middle doesn't touch. */
const lines = (frame: Frame, paths: Path[], width = 0) =>
  paths.map((path) => frame.stretches(path, width / 2 + 4)).join('')
const areas = (frame: Frame, rings: Path[], margin = 4) =>
  rings
    .filter((ring) => frame.shows(ring, margin))
    .map((ring) => frame.line(ring, true))
    .join('')

/** Sorts things into as many kinds as there are colours, each always into the same. */
const byColour = <T>(colours: string[], things: T[], at: (thing: T) => number[]) =>
  colours.map((colour, kind) => {
    // The thing's place picks its colour, so a house that reaches into two tiles has the same roof
    // in both.
    const alike = things.filter((thing) => Math.floor(chance(...at(thing)) * colours.length) === kind)
    return [colour, alike] as const
  })

function ground(frame: Frame, { outside, grounds }: Palette) {
  // The whole tile gets the colour of the outside first, then the city's rectangle is laid over
  // it.
  const all = area(`M0 0h${frame.width}v${frame.height}H0z`, outside) + area(areas(frame, [corners(city)]), grounds[0]!)
  // Too small to be told apart.
  if (grounds.length < 2 || frame.resolution > 10) return all
  const blocks = blocksIn(frame.extent).map(({ extent }) => corners(extent))
  // The first corner of a ring serves as the seed for the whole block.
  const quarters = byColour(grounds, blocks, ([corner]) => corner!)
  return all + quarters.map(([colour, alike]) => area(areas(frame, alike), colour)).join('')
}

/**
 * Lawns come first, then all shadows, then all houses, so a shadow falls on the grass but not on a
 * neighbour's roof. Above 3 metres a pixel nothing is drawn.
 */
function houses(frame: Frame, { lawn, roofs, wall, shadow }: Palette) {
  if (frame.resolution > 3) return ''
  const blocks = blocksIn(frame.extent)
  const built = blocks.flatMap((block) => block.houses)
  // Four metres in pixels, so 8 at a resolution of 0.5. Shadows are moved by this much, and their
  // rings are looked up with that much more margin, or a house just outside the tile would lose
  // the shadow that it throws into it.
  const length = 4 / frame.resolution
  return [
    area(
      areas(
        frame,
        blocks.flatMap(({ lawns }) => lawns),
      ),
      lawn,
    ),
    shadow ? area(areas(frame, built, length + 4), shadow, `transform="translate(${length} ${length})"`) : '',
    ...byColour(roofs, built, ([corner]) => corner!).map(([roof, alike]) =>
      area(areas(frame, alike), roof, frame.resolution < 1.5 ? `stroke="${wall}"` : ''),
    ),
  ].join('')
}

/** Main streets lie over the others. */
function roads(frame: Frame, { street, mainStreet, kerb }: Palette, pieces: { street: Street; path: Path }[]) {
  const wide = (main: boolean) => {
    const alike = pieces.filter((piece) => isMain(piece.street) === main)
    // Drawn widths go by the kind of street, not by its own `width`. Main streets drop out above
    // 40 metres a pixel (32 / 40 = 0.8), the others above about 13.3.
    const width = (main ? 32 : 16) / frame.resolution
    const d =
      width < (main ? 0.8 : 1.2)
        ? ''
        : lines(
            frame,
            alike.map(({ path }) => path),
            width,
          )
    // Main streets between 0.8 and 1.2 pixels wide are still drawn, at 1.2.
    return { d, width: Math.max(1.2, width) }
  }
  const [minor, main] = [wide(false), wide(true)]
  // All kerbs lie below all streets, so none runs across a crossing. Two pixels more in width
  // leave one on each side.
  const kerbs =
    frame.resolution < 5 ? stroke(minor.d, kerb, minor.width + 2) + stroke(main.d, kerb, main.width + 2) : ''
  return kerbs + stroke(minor.d, street, minor.width) + stroke(main.d, mainStreet, main.width)
}

function nature(frame: Frame, { park, trees, water, shore }: Palette) {
  // Lakes are drawn apart from parks and after them, so a lake inside a park stays visible,
  // whatever their order in `patches`.
  const kind = (wanted: string) =>
    areas(
      frame,
      patches.filter((patch) => patch.kind === wanted).map(({ ring }) => ring),
    )
  const parks = kind('park')
  // The pattern fits into a tile a whole number of times, so that it goes on in the next one.
  const wood =
    parks && frame.resolution < 20
      ? '<pattern id="wood" width="32" height="32" patternUnits="userSpaceOnUse">' +
        stroke('M6 7h0M23 4h0M14 18h0M29 21h0M5 27h0', trees, 5, 'stroke-linecap="round"') +
        `</pattern>${area(parks, 'url(#wood)')}`
      : ''
  // Widths turn into pixels, and what is too thin is dropped: a stream of 10 metres goes above
  // about 14 metres a pixel, the river of 420 only above 600.
  const rivers = waters
    .map(({ path, width }) => ({ path, width: width / frame.resolution }))
    .filter(({ width }) => width > 0.7)
    .map(({ path, width }) => ({ d: lines(frame, [path], width), width }))
  const round = 'stroke-linejoin="round"'
  // All shores come before all water, so where two rivers meet, the shore of one doesn't cut
  // through the other.
  return [
    area(parks, park) + wood + area(kind('lake'), water, `stroke="${shore}"`),
    ...rivers.map(({ d, width }) => (frame.resolution < 10 ? stroke(d, shore, width + 2, round) : '')),
    ...rivers.map(({ d, width }) => stroke(d, water, width, round)),
  ].join('')
}

/** Neighbours share a border, so each draws only its western and southern one. */
const borders = [
  ...districts.flatMap(({ extent: { xmin, ymin, xmax, ymax } }): Path[] => [
    [
      [xmin, ymin],
      [xmin, ymax],
    ],
    [
      [xmin, ymin],
      [xmax, ymin],
    ],
  ]),
  [
    [city.xmin, city.ymax],
    [city.xmax, city.ymax],
  ],
  [
    [city.xmax, city.ymin],
    [city.xmax, city.ymax],
  ],
]

/** Pixels of line and gap, in turn. */
const dashes = [8, 4, 2, 4]

function drawBorders(frame: Frame, { border }: Palette) {
  // One round of dashes is 18 pixels; `partOf` gets it in metres, 180 at a resolution of 10.
  const step = dashes.reduce((sum, dash) => sum + dash) * frame.resolution
  const parts = borders.map((line) => partOf(line, frame.extent, step))
  return stroke(lines(frame, parts), border, 1.5, `stroke-dasharray="${dashes.join(' ')}"`)
}

/** What a tile of a base map shows, from the ground up. */
export const drawBaseMap = (frame: Frame, palette: Palette) =>
  [
    ground(frame, palette),
    houses(frame, palette),
    roads(
      frame,
      palette,
      streets.map((street) => ({ street, path: partOf(wayOf(street), frame.extent, 100) })),
    ),
    nature(frame, palette),
    roads(frame, palette, bridges),
    drawBorders(frame, palette),
    names(frame, palette),
  ].join('')
