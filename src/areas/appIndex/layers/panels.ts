/*
 * Looks up a slice on each map tap in the slice mode, shows its pop-up in that mode, and drops the
 * aggregation layer before modules other than `unitJudge`.
 */
import { modeSliceHookUp } from '../page/modeNumbers'
import { inMode, type Declaration } from '../page/panels'

export default {
  popUps: [{ load: () => import('./SliceFound.vue'), when: inMode(modeSliceHookUp) }],
  modes: [{ mode: modeSliceHookUp, tap: (page, { mapPoint }) => void page.getPolygonByPoint(mapPoint) }],
  beforeModule: (page, id) => void (id !== 'unitJudge' && page.removePshAggregationLayer()),
} satisfies Declaration
