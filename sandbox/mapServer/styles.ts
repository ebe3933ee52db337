import type { Frame } from './frame'
import type { MapFeature, Style } from './service'
import { area, stroke, word, words } from './svg'

const halo = '#fff'

/** The middle of a shape, where its name stands. */
function middle(frame: Frame, { path }: MapFeature) {
  const [xs, ys] = [path.map(([x = 0]) => x), path.map(([, y = 0]) => y)]
  const between = (values: number[]) => (Math.min(...values) + Math.max(...values)) / 2
  return [frame.x(between(xs)), frame.y(between(ys))] as const
}

interface AreaStyle {
  colour: string
  /** 0 to 1. */
  opacity?: number
  outline?: number
  /** Field that is written into each area; from which metres per pixel on it has room. */
  name?: string
  namedBelow?: number
}

export const areas =
  ({ colour, opacity = 0.15, outline = 1.5, name, namedBelow = Infinity }: AreaStyle): Style =>
  (features, frame) => {
    const d = features.map(({ path }) => frame.line(path, true)).join('')
    const texts = name && frame.resolution < namedBelow ? features : []
    return [
      area(d, colour, `fill-opacity="${opacity}"`),
      stroke(d, colour, outline),
      words(
        texts.map((feature) => word(...middle(frame, feature), feature.fields[name!] ?? '')),
        { colour, halo },
      ),
    ].join('')
  }

/** A broad stroke along lines, through which the network still shows. */
export const bands =
  (colour: string): Style =>
  (features, frame) =>
    stroke(
      features.map(({ path }) => frame.line(path)).join(''),
      colour,
      frame.resolution > 4 ? 4 : 11,
      'opacity=".55"',
    )

/** Round marks with a sign in them, and from nearby their names. */
export const marks =
  (colour: string, sign: string, name = 'name'): Style =>
  (features, frame) => {
    const d = features.map(({ path }) => `${frame.line(path)}h0`).join('')
    const size = frame.resolution > 10 ? 10 : 24
    const texts = (text: (feature: MapFeature) => string, down: number) =>
      features.map((feature) => {
        const [x, y] = middle(frame, feature)
        return word(x, y + down, text(feature))
      })
    return [
      stroke(d, halo, size + 3, 'stroke-linecap="round"'),
      stroke(d, colour, size, 'stroke-linecap="round"'),
      size > 10
        ? words(
            texts(() => sign, 0),
            { colour: '#fff', halo: colour, size: 13 },
          )
        : '',
      frame.resolution < 5
        ? words(
            texts(({ fields }) => fields[name] ?? '', 24),
            { colour, halo },
          )
        : '',
    ].join('')
  }
