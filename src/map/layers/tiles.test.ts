/*
 * Checks the addresses built for tiles of caches and public maps, and how the comma-separated
 * lists of a project become a tiling. The addresses are compared as whole strings, with hosts and
 * keys taken from the settings, so nothing is fetched.
 */
import deployment from '@settings'
import { expect, test, vi } from 'vitest'
import { gridLevels, gridOrigin } from '../grid'
import { baiduAddress, gaodeAddress, tiandituAddress } from './publicMaps'
import { cacheAddress, cacheTiling, tileLayer } from './tileLayer'

/**
 * Neither `ArcgisTile` nor `superMap`, so its folders are named in hexadecimal; the other cases
 * override what they need.
 */
const cache = {
  type: 'TomcatTile',
  funId: 'cache',
  url: 'http://host/cache/',
  tileFormat: 'png',
  tileSizeRows: '256',
  tileZeroX: gridOrigin.x,
  tileZeroY: gridOrigin.y,
  tileLevel: '2,3',
  tileResolution: gridLevels
    .slice(0, 2)
    .map(({ resolution }) => resolution)
    .join(),
  tileScale: '1155583.42,577791.71',
  tileExtent: '0,0,100,100',
}
const { tianditu, gaode, baidu } = deployment.publicMaps

// Row 418 is 1A2 and column 3411 is D53 in hexadecimal. The twin for Gaode is (3 + 7) % 4 = 2, the
// third name. For Baidu at level 3 half the map is 4 tiles, so column 1 becomes 1 - 4 = -3 and row
// 6 becomes 4 - 1 - 6 = -3.
test.each([
  ['a folder', cacheAddress(cache)(5, 418, 3411), 'http://host/cache/L05/R000001A2/C00000D53.png'],
  ['a plainer folder', cacheAddress({ ...cache, ext1: 'superMap' })(5, 418, 3411), 'http://host/cache/5/418/3411.png'],
  [
    'a map server',
    cacheAddress({ ...cache, type: 'ArcgisTile', url: 'http://host/MapServer' })(5, 418, 3411),
    'http://host/MapServer/tile/5/418/3411',
  ],
  [
    'Tianditu',
    tiandituAddress('cva')(12, 3, 7),
    `${tianditu.host.replace('{s}', tianditu.names[2]!)}/cva_c/wmts?SERVICE=WMTS&REQUEST=GetTile&VERSION=1.0.0&LAYER=cva` +
      `&STYLE=default&TILEMATRIXSET=c&TILEMATRIX=12&TILEROW=3&TILECOL=7&FORMAT=tiles&tk=${tianditu.key}`,
  ],
  [
    'Gaode',
    gaodeAddress()(12, 3, 7),
    `${gaode.road.replace('{s}', '03')}/appmaptile?lang=zh_cn&size=1&scale=1&style=8&x=7&y=3&z=12`,
  ],
  [
    'Baidu',
    baiduAddress()(1, 0, 1),
    `${baidu.map.replace('{s}', '2')}/tile/?qt=tile&x=0&y=0&z=1&styles=pl&scaler=1&udt=20141103`,
  ],
  [
    'Baidu from the air',
    baiduAddress('bd_img')(3, 6, 1),
    `${baidu.satellite.replace('{s}', '8')}/it/u=x=-3;y=-3;z=3;v=009;type=sate&fm=46&udt=20141015`,
  ],
])('tiles of %s', (_, address, expected) => expect(address).toBe(expected))

test('a cache is cut as the project says, and left out where the lists do not fit together', () => {
  expect(cacheTiling(cache)).toMatchObject({ levels: gridLevels.slice(0, 2), origin: [-5623200, 10002100], size: 256 })
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  // One level against two resolutions and two scales: no layer is made, and the log names the
  // cache by its `funId`.
  expect(tileLayer({ ...cache, tileLevel: '2' })).toBeUndefined()
  expect(log).toHaveBeenCalledWith('地图配置有误', 'cache')
})
