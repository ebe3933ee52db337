/*
 * Draws the pipe network as SVG and arranges it as a tree of sublayers, one group for each kind of
 * water. A sublayer pairs a function that fetches its features with a style, which turns features
 * and a frame into markup. The styles go by the frame's resolution: thin lines far away, then
 * symbols, arrows, sizes and names as the view comes closer. Lines and symbols are gathered by
 * look, so that those alike share one drawing call.
 */
import type { Path } from '../../src/map/geometry'
import { drawSymbols, waterColours, type SymbolName } from '../../src/map/legend/planSymbols'
import type { Chart, Feature, Sort, Table } from '../city/features'
import { featuresOf } from '../city/network'
import type { Frame } from './frame'
import type { MapFeature, MapService, Style, Sublayer } from './service'
import { area, stroke, word, words } from './svg'

/** Wide enough to be told apart, far away thin enough not to run into each other. */
const widths = [4, 3, 2]
/**
 * A missing or zero d_s gives the widest line; 800 gives 4, 500 gives 3 and 400 gives 2. Each
 * result must also stand in widths, or pipes of that width are not drawn at all.
 */
const widthOf = ({ d_s }: MapFeature['fields']) => (!d_s || Number(d_s) >= 800 ? 4 : Number(d_s) >= 500 ? 3 : 2)

/** The same stretch of a line in pixels: its middle, its length, and the way it runs. */
function measure(frame: Frame, path: Path) {
  // Only the first and last vertices count, so a bent line is measured straight across. A single
  // vertex gives length 0.
  const [[x1 = 0, y1 = 0] = [], [x2 = 0, y2 = 0] = []] = [path[0]!, path.at(-1)!]
  // Taken in pixels, where y grows downwards, so that the angle suits SVG's rotation as it is.
  const [dx, dy] = [frame.x(x2) - frame.x(x1), frame.y(y2) - frame.y(y1)]
  return { x: frame.x((x1 + x2) / 2), y: frame.y((y1 + y2) / 2), length: Math.hypot(dx, dy), angle: Math.atan2(dy, dx) }
}

/** An arrowhead in the middle of each line that is long enough, the way the water runs. */
function flow(frame: Frame, features: MapFeature[], colour: string) {
  const arrows = features.flatMap(({ path }) => {
    const { x, y, length, angle } = measure(frame, path)
    if (length < 36) return []
    const reach = length < 60 ? 5 : 7
    // Turn 0 is the tip; 2.4 radians, about 138 degrees, to either side give the two rear corners.
    const corner = (turn: number) =>
      `${Math.round(x + reach * Math.cos(angle + turn))} ${Math.round(y + reach * Math.sin(angle + turn))}`
    return `M${corner(0)}L${corner(2.4)}L${corner(-2.4)}z`
  })
  return area(arrows.join(''), colour, 'stroke="#fff" stroke-width="1.5" paint-order="stroke"')
}

/** How wide each line is, written along it. */
function sizes(frame: Frame, features: MapFeature[], colour: string) {
  const texts = features.flatMap(({ path, fields: { d_s, width, height } }) => {
    const { x, y, length, angle } = measure(frame, path)
    // d_s goes before width and height. A line with neither gets no text.
    const size = d_s ? `d${d_s}` : width && height ? `${width}×${height}` : ''
    // Without d_s the comparison is with NaN and so false: texts of width and height are not held
    // back as small.
    const small = frame.resolution > 0.2 && Number(d_s) < 400
    if (!size || small || length < 80) return []
    // Never upside down.
    const turned = (((angle * 180) / Math.PI + 270) % 180) - 90
    // The angle was brought to between -90 and 90 degrees: 135 becomes (135 + 270) % 180 - 90 =
    // -45. After the turn, -11 lifts the text off the line.
    return `<g transform="translate(${x} ${y}) rotate(${Math.round(turned)})">${word(0, -11, size)}</g>`
  })
  return words(texts, { colour, halo: '#fff', size: 11 })
}

const pipes =
  (colour: string): Style =>
  (features, frame) => {
    const thin = frame.resolution > 4
    const lines = widths.map((width) => {
      const alike = features.filter(({ fields }) => widthOf(fields) === width)
      return { d: alike.map(({ path }) => frame.line(path)).join(''), width: thin ? width / 2 : width }
    })
    // All white edges come before all coloured lines. Drawn pipe by pipe, the edge of one would
    // cut into the colour of its neighbour where they meet.
    return [
      ...lines.map(({ d, width }) => stroke(d, '#fff', width + 2, 'stroke-linecap="round"')),
      ...lines.map(({ d, width }) => stroke(d, colour, width, 'stroke-linecap="round"')),
      frame.resolution < 0.7 ? flow(frame, features, colour) : '',
      frame.resolution < 0.4 ? sizes(frame, features, colour) : '',
    ].join('')
  }

/** A covered canal: water between two walls. */
const canals =
  (colour: string): Style =>
  (features, frame) => {
    const d = features.map(({ path }) => frame.line(path)).join('')
    if (frame.resolution > 4) return stroke(d, colour, 3)
    // White 3 pixels wide over colour 7 wide leaves a wall of 2 on either side. Arrows and sizes
    // are limited here by the length of the line, as flow and sizes check it themselves.
    return stroke(d, colour, 7) + stroke(d, '#fff', 3) + flow(frame, features, colour) + sizes(frame, features, colour)
  }

type SymbolOf = (fields: MapFeature['fields']) => SymbolName

const points =
  (colour: string, symbolOf: SymbolOf): Style =>
  (features, frame) => {
    // A single vertex becomes a bare move such as "M120 80", which tells drawSymbols where to put
    // the symbol.
    const place = ({ path }: MapFeature) => frame.line(path)
    // Far away a pipe tells enough.
    if (frame.resolution > 3) return ''
    // Between 0.7 and 3 metres per pixel all points look the same, whatever symbolOf would say.
    if (frame.resolution > 0.7) return drawSymbols('三通', features.map(place), colour)
    // Features are grouped by symbol, so each kind present is drawn in one go and absent kinds
    // leave no markup.
    const kinds = new Set(features.map(({ fields }) => symbolOf(fields)))
    const alike = (kind: SymbolName) => features.filter(({ fields }) => symbolOf(fields) === kind)
    return [...kinds].map((kind) => drawSymbols(kind, alike(kind).map(place), colour)).join('')
  }

const wells: SymbolName[] = ['检查井', '接驳井', '沉沙井', '闸槽井', '拍门井', '泵井']
/**
 * A subtype that is missing or not in the list falls back to the first symbol.
 */
const wellSymbol: SymbolOf = ({ subtype }) => wells.find((well) => well === subtype) ?? '检查井'

/** Wells in the colours of what flows in them. */
export const wellStyle: Style = (features, frame) =>
  Object.entries(waterColours)
    .map(([sort, colour]) =>
      points(colour, wellSymbol)(
        features.filter(({ fields }) => fields.sort === sort),
        frame,
      ),
    )
    .join('')

const notes =
  (colour: string): Style =>
  (features, frame) =>
    frame.resolution > 0.4
      ? ''
      : words(
          features.map(({ path: [[x = 0, y = 0] = []], fields: { usid = '' } }) =>
            word(frame.x(x), frame.y(y) + 15, usid),
          ),
          { colour, halo: '#fff', size: 10 },
        )

/** A feature of no known sort is drawn all the same. */
const drawnAs = ({ table, fields: { sort = '' } }: Feature) =>
  sort in waterColours ? sort : table === 'PS_COMB_ZY' ? '雨水' : '雨污合流'

/** The network of a chart, sorted by what flows in it. */
export function networkService(chart: Chart, colours: Record<Sort, string> = waterColours): MapService {
  const kind = (sort: Sort): Sublayer => {
    const colour = colours[sort]
    const from = (title: string, table: Table, style: Style): Sublayer => ({
      title,
      // Features are fetched at each call and not when the service is built, so an edit reaches
      // the next picture. drawnAs sends those of unknown sort to a group: from PS_COMB_ZY to 雨水,
      // from other tables to 雨污合流.
      features: () => featuresOf(chart).filter((feature) => feature.table === table && drawnAs(feature) === sort),
      style,
    })
    // A fixed symbol is wrapped in a function, so that points needs to know one form only.
    const point = (title: string, table: Table, symbol: SymbolName | SymbolOf) =>
      from(title, table, points(colour, typeof symbol === 'function' ? symbol : () => symbol))
    return {
      title: `${sort}管`,
      sublayers: [
        from('标注', 'PS_WELL_ZY', notes(colour)),
        {
          title: '管点',
          sublayers: [
            point('窨井', 'PS_WELL_ZY', wellSymbol),
            point('雨水口', 'PS_COMB_ZY', '雨水口'),
            point('闸门点', 'PS_P_DRAINGATE_ZY', '闸门'),
            point('拍门', 'PS_PM_ZY', '拍门'),
            point('排放口', 'PS_SPOUT_ZY', ({ runState }) => (runState === '堵塞' ? '堵塞的排放口' : '排放口')),
            point('三通', 'PS_T_POINT_ZY', '三通'),
            point('管线点', 'PS_DIR_POINT_ZY', '管线点'),
          ],
        },
        {
          title: '管网',
          sublayers: [from('排水管道', 'PS_PIPE_ZY', pipes(colour)), from('排水沟渠', 'PS_CANAL_ZY', canals(colour))],
        },
      ],
    }
  }
  return [kind('雨水'), kind('污水'), kind('雨污合流')]
}

/** What lies in the units' own drawings and nobody has checked yet. It is drawn with the units. */
export const temporaryChart: Style = (_, frame) => {
  // One grey for everything, whatever flows in it, sets these apart from the network's own
  // colours.
  const colour = '#5f6b76'
  // The features handed to the style are ignored; it fetches its own chart.
  const features = featuresOf('gzgxchartTemp')
  const lines = features.filter(({ path }) => path.length > 1)
  const others = features.filter(({ path }) => path.length === 1)
  // Lines come first, so that the wells lie on top of their ends.
  return pipes(colour)(lines, frame) + points(colour, wellSymbol)(others, frame)
}
