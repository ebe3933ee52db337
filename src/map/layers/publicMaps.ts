import deployment from '@settings'
import type { LayerDescription } from '../contract'
import { degreeGrid, mercatorGrid, type Grid } from '../grid'
import { TileLayer, type TileAddress, type Tiling } from './tileLayer'

/** Maps that anybody may show. They are cut in grids of their own and show only on maps of these. */
const { tianditu, gaode, baidu } = deployment.publicMaps

/** One of the twins of a server, always the same for a tile. */
const host = (template: string, names: string[], row: number, column: number) =>
  template.replace('{s}', names[(row + column) % names.length] ?? '')

/** Each kind is a picture and, above it, its names. */
const tiandituKinds = { vec: ['vec', 'cva'], img: ['img', 'cia'], ter: ['ter', 'cta'] }

export const tiandituAddress =
  (layer: string): TileAddress =>
  (level, row, column) =>
    `${host(tianditu.host, tianditu.names, row, column)}/${layer}_c/wmts?SERVICE=WMTS&REQUEST=GetTile&VERSION=1.0.0` +
    `&LAYER=${layer}&STYLE=default&TILEMATRIXSET=c&TILEMATRIX=${level}&TILEROW=${row}&TILECOL=${column}` +
    `&FORMAT=tiles&tk=${tianditu.key}`

const gaodeStyles = { road: 'lang=zh_cn&size=1&scale=1&style=8', st: 'style=6', label: 'style=8' }

export const gaodeAddress =
  (style: keyof typeof gaodeStyles = 'road'): TileAddress =>
  (level, row, column) =>
    `${host(gaode[style], ['01', '02', '03', '04'], row, column)}/appmaptile?${gaodeStyles[style]}` +
    `&x=${column}&y=${row}&z=${level}`

const eight = ['1', '2', '3', '4', '5', '6', '7', '8']

/** Counts its tiles from the middle of the map, and upwards. */
export const baiduAddress =
  (style: 'bd_vec' | 'bd_img' | 'bd_cva' = 'bd_vec'): TileAddress =>
  (level, row, column) => {
    const half = Math.floor(2 ** (level - 1))
    const [x, y] = [column - half, half - 1 - row]
    if (style === 'bd_img') {
      return `${host(baidu.satellite, eight, row, column)}/it/u=x=${x};y=${y};z=${level};v=009;type=sate&fm=46&udt=20141015`
    }
    const look = style === 'bd_cva' ? 'styles=sl&udt=20141015' : 'styles=pl&scaler=1&udt=20141103'
    return `${host(baidu.map, eight, row, column)}/tile/?qt=tile&x=${x}&y=${y}&z=${level}&${look}`
  }

const tiling = (grid: Grid, x: number, y: number): Tiling => ({ grid, levels: grid.levels, origin: [x, y], size: 256 })
const edge = 20037508.342787

const mercatorLayer = (id: string, address: TileAddress) =>
  new TileLayer({ id: id + Date.now(), tiling: tiling(mercatorGrid, -edge, edge), address })

export const initGDLayer = (style?: Parameters<typeof gaodeAddress>[0]) => [mercatorLayer('gd', gaodeAddress(style))]
export const initBDLayer = (style?: Parameters<typeof baiduAddress>[0]) => [mercatorLayer('bd', baiduAddress(style))]

export function initTDLayer(kindName: keyof typeof tiandituKinds = 'vec'): TileLayer[] {
  const kind = tiandituKinds[kindName]
  if (!kind) {
    console.error('图层配置错误', kindName)
    return []
  }
  return kind.map(
    (layer, index) =>
      new TileLayer({
        id: index ? `tdt${Date.now()}` : '',
        tiling: tiling(degreeGrid, -180, 90),
        address: tiandituAddress(layer),
      }),
  )
}

/** The layers of a public map, the lowest first. */
export function publicMap({ type, tdtType }: LayerDescription): TileLayer[] {
  if (type === 'GD') return initGDLayer()
  return type === 'BD' ? initBDLayer() : initTDLayer(tdtType)
}
