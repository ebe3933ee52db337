import { coordConvert } from '@/location/coordConvert'
import { createSymbol, createTextSymbol } from '@/map/drawing'
import { useGraphicsLayer } from '@/map/useLayer'
import { useMap } from '@/map/useMap'
import type { GridPoint } from '@/net/pipeTypes'
import { useRequest } from '@/net/useRequest'
import { farmInspectionService } from '../farmInspectionService'
import { facilityGroups } from './pickedFacility'

/** Metres around the view's centre. They are fetched anew when the centre has gone half of that. */
const bufferDistance = 5000

const dot = { color: '#14803c', size: 14, outline: { color: '#fff', width: 2 } }
const label = { color: '#0d5a2a', haloColor: '#fff', haloSize: 2, yoffset: -24, font: { size: '12px', weight: 'bold' } }

/** Marks the farm facilities around the view: the map server's pictures hold only the city's network. */
export function useFarmFacilities() {
  const layer = useGraphicsLayer('farmFacilityLayer', { index: 996 })
  const around = useRequest(
    (point: GridPoint) => farmInspectionService.farmQueryFeatureByPoint({ ...point, bufferDistance }),
    {
      when: 'asked',
      toast: true,
      failed: '获取农污设施失败',
      loaded(answer) {
        layer.removeAll()
        for (const { x, y, facilityName } of facilityGroups(answer ?? []).flatMap(({ data }) => data)) {
          createSymbol(layer, x, y, dot)
          createTextSymbol(layer, x, y, { ...label, text: facilityName })
        }
      },
    },
  )

  useMap(({ baseView }) => {
    let asked: GridPoint | undefined
    function follow() {
      const { x, y } = baseView.center
      if (asked && coordConvert.calcLocalDistance(x, y, asked.x, asked.y) < bufferDistance / 2) return
      void around.load((asked = { x, y }))
    }
    follow()
    return baseView.watch('extent', follow)
  })
}
