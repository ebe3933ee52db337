import type { SpatialReference } from './geometry'

/** One level of a tiling. The scale is the one that the servers name for it. */
export interface Level {
  level: number
  /** Metres per pixel. */
  resolution: number
  scale: number
}

/** What a map or a tile cache is laid out in. A layer shows only on a map of its own grid. */
export interface Grid {
  /** As the drawing library knows it. */
  code: string
  reference: SpatialReference
  levels: readonly Level[]
}

/** The city's own grid: every shape, tap and tile of its maps is in metres of it. */
export const gridReference: SpatialReference = {
  wkt:
    'PROJCS["GUANGZHOU2000",GEOGCS["GCS_China_Geodetic_Coordinate_System_2000",DATUM["D_China_2000",' +
    'SPHEROID["CGCS2000",6378137.0,298.257222101]],PRIMEM["Greenwich",0.0],UNIT["Degree",0.0174532925199433]],' +
    'PROJECTION["Gauss_Kruger"],PARAMETER["False_Easting",0.0],PARAMETER["False_Northing",0.0],' +
    'PARAMETER["Central_Meridian",113.28],PARAMETER["Scale_Factor",1.0],PARAMETER["Latitude_Of_Origin",0.0],' +
    'UNIT["Meter",1.0]]',
}

/** Upper left corner of the tiles in the city's grid. */
export const gridOrigin = { x: -5623200, y: 10002100 }

const level = (number: number, resolution: number, scale: number): Level => ({ level: number, resolution, scale })

/** As the tile caches were cut. The coarser scales do not halve exactly. */
export const gridLevels: readonly Level[] = [
  level(2, 305.74872470578276, 1155583.42),
  level(3, 152.87436235289138, 577791.71),
  level(4, 76.43717985352637, 288895.85),
  level(5, 38.2185912496825, 144447.93),
  level(6, 19.10929430192194, 72223.96),
  level(7, 9.55464715096097, 36111.98),
  level(8, 4.777323575480485, 18055.99),
  level(9, 2.3886631106595546, 9028),
  level(10, 1.1943315553297773, 4514),
  level(11, 0.5971657776648887, 2257),
  level(12, 0.2985828888324443, 1128.5),
  level(13, 0.14929144441622216, 564.25),
  level(14, 0.07464572220811108, 282.125),
  level(15, 0.03732286110405554, 141.0625),
  level(16, 0.01866143055202777, 70.53125),
  level(17, 0.009330715276013885, 35.265625),
  level(18, 0.004665357638006943, 17.6328125),
  level(19, 0.0023326788190034713, 8.81640625),
]

export const cityGrid: Grid = { code: 'city', reference: gridReference, levels: gridLevels }

const halving = (first: number, last: number, resolution: number, scale: number): Level[] =>
  Array.from({ length: last - first + 1 }, (_, step) => level(first + step, resolution / 2 ** step, scale / 2 ** step))

/** Of public maps: longitude and latitude as they are, and the projection that most of them use. */
export const degreeGrid: Grid = {
  code: 'EPSG:4326',
  reference: { wkid: 4326 },
  levels: halving(2, 24, 0.3515625, 147748796.52937502),
}
export const mercatorGrid: Grid = {
  code: 'EPSG:3857',
  reference: { wkid: 102100 },
  levels: halving(0, 19, 156543.033928, 591657527.591555),
}
