import type { MapImageLayer } from '@/map/contract'

/** A picture of the pipe network that a page may ask for by its key. */
interface PipeLayer {
  key: string
  id: string
  service: string
  /** Position among the map's layers. */
  index: number
  visible: boolean
  sublayers: { id: number; visible: boolean }[]
}

const hidden = (...ids: number[]) => ids.map((id) => ({ id, visible: false }))
const first = { id: 0, visible: true }

const layer = (key: string, service: string, index: number, rest: Partial<PipeLayer> = {}): PipeLayer => ({
  key,
  id: key,
  service: `ulvo/${service}`,
  index,
  visible: true,
  sublayers: [first],
  ...rest,
})

const pipeLayers = [
  layer('editPipeLayer', 'tochart3', 12, { visible: false, sublayers: hidden(0, 55, 3, 6, 21, 38) }),
  layer('standardPipeLayer', 'pipe_pg_vrek_app', 12, { id: 'pipeLayer', sublayers: hidden(0, 7, 16, 32) }),
  layer('markerLayer', 'chart_remark_test', 13),
  layer('markerMapLayer', 'tochart3_label', 14),
  layer('receivePipeLayer', 'pipe_pg_received_app', 15, { sublayers: hidden(0, 6) }),
  layer('pipelineModify', 'modify_state', 17, { visible: false }),
  layer('pipelineReview', 'to_rivew', 18, { visible: false, sublayers: [...hidden(5), first] }),
]

/** The layers whose keys occur in the text. */
export const layersNamedIn = (pipeTypeName: string) => pipeLayers.filter(({ key }) => pipeTypeName.includes(key))

/** The edit layer holds the network in several degrees of detail: the position of the one for each zoom level. */
const positionAt: Record<number, number> = { 7: 1, 8: 2, 9: 2, 10: 4, 11: 5, 12: 5, 13: 5, 14: 5 }

export function applyZoomRule(layer: Pick<MapImageLayer, 'visible' | 'allSublayers'>, level: number, mayShow: boolean) {
  const position = positionAt[level]
  if (position === undefined) return void (layer.visible = false)
  if (mayShow) layer.visible = true
  layer.allSublayers.items.forEach((sublayer, at) => (sublayer.visible = at === position))
}
