import type { ApiInstance } from '@/map/api'
import type { Graphic, GraphicsLayer, MapEntity, MapView, PictureSymbol } from '@/map/contract'
import { picture } from '@/shell/pictures'

/** Types of stations that the list holds. Pressure gauges, plants and pumps stay as they are. */
const listed = ['WD', 'RF', 'WG']

/** Devices whose points stand out among the others on a map of the whole city. */
const vipStations = new Set([
  '8682019012620078',
  'JXZG002',
  'LDZG007',
  '0000011108',
  '8682019012620079',
  '869029035142040',
  '8682019012620068',
  '8682019012620080',
  'LJZG010',
  'SJZG005',
  'XLZG003',
  'XLZG002',
  'ZLZG004',
  ...Array.from({ length: 12 }, (_, place) => `K${String(place + 1).padStart(4, '0')}`),
])

/** From this zoom on gauges are pictures; farther away they are points. */
export const isNear = ({ zoom }: Pick<MapView, 'zoom'>) => zoom > 6

/** The same sign as a pin or a point. Its name tells type and state, and stays. */
export function signFor(url: string, imei: string, large: boolean): PictureSymbol {
  const name = /([^/]+)\.\w+$/.exec(url)?.[1] ?? ''
  const folder = large ? '' : vipStations.has(imei) ? 'point/vip/' : 'point/'
  const size = large ? { width: '24px', height: '32px', yoffset: 16 } : { width: '10px', height: '10px', yoffset: 0 }
  return { type: 'picture-marker', url: picture(`mapLegend/facility/${folder}${name}`), ...size }
}

/** The pictures of the stations on the map, which the base map has drawn. */
export function stationSigns(apiInstance: ApiInstance, mapEntity: MapEntity) {
  let shown: Set<string> | undefined

  const signs = (): Graphic[] =>
    listed.flatMap((type) => {
      const layer = mapEntity.getLayerById(`facility-graphicLayer-${type}`) as GraphicsLayer | undefined
      const items = layer?.graphics.items ?? []
      return items.filter(({ attributes }) => listed.includes(attributes.facilityTypeName))
    })

  const follow = () => {
    if (!shown) return
    for (const sign of signs()) sign.visible = shown.has(sign.attributes.id)
  }
  // Their lists may come after the first filter.
  void apiInstance.getFacilityPoints().then(follow)

  return {
    /** Only these, by their `imei`. */
    show(imeis: string[]) {
      shown = new Set(imeis)
      follow()
    },
    /** Level gauges as pins, or as points. */
    draw(large: boolean) {
      // They may have been drawn anew.
      follow()
      for (const sign of signs()) {
        if (sign.attributes.facilityTypeName !== 'WD' || sign.symbol.type !== 'picture-marker') continue
        sign.symbol = signFor(sign.symbol.url, sign.attributes.id, large)
      }
    },
  }
}
export type StationSigns = ReturnType<typeof stationSigns>
