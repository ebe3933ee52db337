/*
 * Answers requests for map tiles and for places from the sandbox's own city. A tile's number is
 * turned into corners in the city's grid, around which the base map is drawn and then slanted. A
 * search goes the other way at its end: it measures in the city's grid and hands its results back
 * in BD-09.
 */
import { $arcgisUtils } from '../../../src/location/coordConvert'
import { Extent } from '../../../src/map/geometry'
import { findPlaces } from '../../city/findPlaces'
import type { Place } from '../../city/places'
import { open, Raw, Refusal, takes, type Handlers } from '../../handler'
import { drawBaseMap } from '../../mapServer/baseMaps/draw'
import { night } from '../../mapServer/baseMaps/palettes'
import { Frame } from '../../mapServer/frame'
import { picture } from '../../mapServer/svg'
import { tileSize } from '../../mapServer/tiling'
import { bd09ToGz, gzToBd09 } from '../common/coordinates'

/** Metres from the middle of the web's grid to its edge. */
const edge = 20037508.34

/** Where a corner of tiles lies in the city's grid. */
function corner(zoom: number, column: number, row: number): Place {
  // Each zoom level halves the side: at zoom 1 the grid has two by two tiles, each as wide as
  // `edge`. Rows count down from the north, columns from the west, and the northing is passed
  // first.
  const side = (2 * edge) / 2 ** zoom
  const { lon, lat } = $arcgisUtils.mercator_decrypt(edge - row * side, column * side - edge)
  return bd09ToGz({ x: lon, y: lat })
}

/** BD-09 lies askew over the city's grid. The piece is drawn upright, and then slanted until its corners fit. */
function drawTile(zoom: number, column: number, row: number): string {
  const at = (right: number, down: number) => corner(zoom, column + right, row + down)
  const [origin, east, south] = [at(0, 0), at(1, 0), at(0, 1)]
  // The extent takes in all four corners, so that no part of the slanted tile is left undrawn.
  const around = Extent.of([origin, east, south, at(1, 1)].map(({ x, y }) => [x, y]))
  // City units for each pixel along the tile's upper side. The frame comes out larger than a tile
  // when the corners lie askew.
  const resolution = (east.x - origin.x) / tileSize
  const frame = new Frame(around, around.width / resolution, around.height / resolution)

  const pixel = ({ x, y }: Place) => [(x - around.xmin) / resolution, (around.ymax - y) / resolution] as const
  const [left, top] = pixel(origin)
  // How far the drawing moves, right and down, for one pixel along a side of the tile. Without any
  // slant the two sides give (1, 0) and (0, 1), and the matrix changes nothing.
  const axis = (end: Place) => [(pixel(end)[0] - left) / tileSize, (pixel(end)[1] - top) / tileSize] as const
  const [[a, b], [c, d]] = [axis(east), axis(south)]
  const inverse = [d, -b, -c, a].map((entry) => entry / (a * d - b * c))
  // SVG applies the right-hand step first: the tile's upper left corner moves to the origin, and
  // only then is the slant undone.
  const slanted = `<g transform="matrix(${inverse.join(' ')} 0 0) translate(${-left} ${-top})">`
  const box = { width: tileSize, height: tileSize }
  return picture(tileSize * 2, tileSize * 2, box, `${slanted}${drawBaseMap(frame, night)}</g>`)
}

/** Stands for a public service: it answers anybody, without the company's envelope. */
export const streetMapServices: Handlers = {
  '/streetMap/tile': open(
    takes.get(({ params: { z, x, y } }) => {
      // A missing part is tested as the text "undefined", and so is refused too.
      if (![z, x, y].every((part) => /^\d+$/.test(part))) throw new Refusal('没有此切片', 404)
      return new Raw(drawTile(Number(z), Number(x), Number(y)), 'image/svg+xml', { 'Cache-Control': 'max-age=3600' })
    }),
  ),

  '/streetMap/places': open(
    takes.get(({ params }) => {
      // The request names latitude first, while a place has longitude as `x`.
      const [lat = 0, lng = 0] = String(params.location).split(',').map(Number)
      const centre = bd09ToGz({ x: lng, y: lat })
      const away = ({ x, y }: Place) => Math.hypot(x - centre.x, y - centre.y)
      // Sorted before the cut, so the ten that remain are the nearest.
      const found = findPlaces(String(params.query ?? '')).sort((one, other) => away(one) - away(other))
      const results = found.slice(0, 10).map((place) => {
        const { x, y } = gzToBd09(place)
        return { name: place.name, location: { lng: x, lat: y } }
      })
      return new Raw({ results })
    }),
  ),
}
