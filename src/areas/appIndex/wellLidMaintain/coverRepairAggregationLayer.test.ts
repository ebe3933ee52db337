import { expect, test, vi } from 'vitest'
import type { MapObjects } from '@/map/mapStore'
import { coverRepairService } from '@/net/coverRepairService'
import { coverRepairAggregationLayer } from './coverRepairAggregationLayer'

vi.mock('@/map/imageDataUrlCache', () => ({ imageDataUrlCache: { get: async () => 'bubble' } }))

const funId = 'wellcover_repair_aggregation'
const settled = () => new Promise((done) => setTimeout(done))

async function shownAt(scale: number) {
  const items = ['TQ_WELL_COVERREPAIRPOINT', 'other'].map((title) => ({ title, visible: true }))
  const ticked = [{ layer: { funId } }]
  const listeners: Record<string, (id: string) => void> = {}
  const widths: number[] = []
  let answer = () => {}
  const aggregationList = [0, 99, 100].map((countNum) => ({ countNum, avgX: 1, avgY: 1, recordDatas: [] }))
  const ask = vi.spyOn(coverRepairService, 'getCoverRepairAggregation').mockReset()
  ask.mockReturnValue(new Promise((done) => (answer = () => done({ aggregationList }))))
  coverRepairAggregationLayer({
    apiInstance: {
      createPictureMarkSymbol: (...given: { width: number }[]) => widths.push(given[3]!.width),
      createTextSymbol() {},
    },
    baseView: { scale, extent: { xmin: 0, ymin: 0, xmax: 2, ymax: 2 }, watch() {} },
    mapEntity: {
      addGraphicLayer: () => ({ removeAll: () => widths.splice(0) }),
      getLayerById: () => ({ allSublayers: { items } }),
      getSubComponent: () => ({ layerTree: { getCheckedNodes: () => ticked } }),
      on: (event: string, listener: (id: string) => void) => (listeners[event] = listener),
    },
  } as unknown as MapObjects)
  await settled()
  return {
    widths,
    visible: items.map(({ visible }) => visible),
    ratio: ask.mock.calls[0]?.[0].clusterRatio,
    answer: () => (answer(), settled()),
    untick: () => (ticked.pop(), listeners['map:hide-layer']!(funId)),
  }
}

test.each([
  [1128.5, [true, false], undefined, []],
  [1200, [false, false], 15, [57, 67]],
  [2500, [false, false], 31, [57, 67]],
  [2501, [true, true], undefined, []],
])('at 1:%s', async (scale, visible, ratio, widths) => {
  const map = await shownAt(scale)
  await map.answer()
  expect(map).toMatchObject({ visible, ratio, widths })
})

test('an answer that comes after the layer was unticked draws nothing', async () => {
  const map = await shownAt(2000)
  map.untick()
  await map.answer()
  expect(map.widths).toEqual([])
})
