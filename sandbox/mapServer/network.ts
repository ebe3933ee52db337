import type { Chart, Sort, Table } from '../city/features'
import { featuresOf } from '../city/network'
import { waterColours } from './colours'
import type { MapService, Style, Sublayer } from './service'

const lines =
  (colour: string): Style =>
  (features, frame) =>
    `<path d="${features.map(({ path }) => frame.line(path)).join('')}" fill="none" stroke="${colour}" stroke-width="3"/>`

/** A stroke without length and with round ends is a dot. */
const dots =
  (colour: string): Style =>
  (features, frame) => {
    const d = features.map(({ path }) => `${frame.line(path)}h0`).join('')
    return `<path d="${d}" stroke="${colour}" stroke-width="9" stroke-linecap="round"/><path d="${d}" stroke="#fff" stroke-width="5" stroke-linecap="round"/>`
  }

/** The network of a chart, sorted by what flows in it. */
export function networkService(chart: Chart): MapService {
  const kind = (sort: Sort): Sublayer => {
    const from = (title: string, table: Table, style: Style): Sublayer => ({
      title,
      features: () => featuresOf(chart).filter((feature) => feature.table === table && feature.fields.sort === sort),
      style,
    })
    const colour = waterColours[sort]
    return {
      title: `${sort}管`,
      sublayers: [
        {
          title: '管点',
          sublayers: [from('窨井', 'PS_WELL_ZY', dots(colour)), from('雨水口', 'PS_COMB_ZY', dots(colour))],
        },
        {
          title: '管网',
          sublayers: [from('排水管道', 'PS_PIPE_ZY', lines(colour)), from('排水沟渠', 'PS_CANAL_ZY', lines(colour))],
        },
        { title: '标注' },
      ],
    }
  }
  return [kind('雨水'), kind('污水'), kind('雨污合流')]
}
