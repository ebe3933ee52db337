import { Extent } from '../../src/map/geometry'
import { readCondition } from '../city/condition'
import { Refusal, type Call } from '../handler'
import { Frame } from './frame'
import { readNumbers, readRecord } from './params'
import type { Row } from './service'
import { picture } from './svg'
import { tileExtent, tileSize } from './tiling'

/** Pictures are measured in these dots per inch; a sharper screen asks for more. */
const usualDensity = 96

/** Pixels along a side. */
const largest = 4096

/** The sublayers one over the other, the first on top. Conditions narrow them by id. */
const draw = (rows: Row[], frame: Frame, conditions: Record<string, string> = {}) =>
  [...rows]
    .reverse()
    .map(({ id, features, style }) => {
      const holds = readCondition(String(conditions[id] ?? ''))
      const found = features?.().filter(({ path, fields }) => frame.shows(path) && holds(fields))
      return style && found?.length !== 0 ? style(found ?? [], frame) : ''
    })
    .join('')

/** A folder that is named without anything from inside it stands for all that is in it. */
function chosen(rows: Row[], layers: string): Row[] {
  if (!layers) return rows
  const [, ids] = /^show:([\d,]*)$/.exec(layers) ?? []
  if (ids === undefined) throw new Refusal(`参数 layers 应为 show:图层编号，而不是 ${layers}`, 400)
  const named = new Set(ids.split(',').filter(Boolean).map(Number))
  const within = ({ id, children }: Row): number[] => [id, ...children.flatMap((child) => within(rows[child]!))]
  const shown = rows
    .filter(({ id }) => named.has(id))
    .flatMap((row) => {
      const [own, ...inside] = within(row)
      return inside.some((id) => named.has(id)) ? [own] : [own, ...inside]
    })
  return rows.filter(({ id }) => shown.includes(id))
}

/** The picture that a phone asks for. It is drawn anew each time, so that an edit shows in the next one. */
export function drawExport(rows: Row[], params: Call['params']): string {
  const [xmin = 0, ymin = 0, xmax = 0, ymax = 0] = readNumbers(params.bbox, 4, 'bbox')
  const [width = 0, height = 0] = readNumbers(params.size, 2, 'size')
  if (!(xmax > xmin && ymax > ymin)) throw new Refusal('参数 bbox 的范围为空', 400)
  if (!(width > 0 && height > 0 && width <= largest && height <= largest)) throw new Refusal('参数 size 无效', 400)
  const density = (Number(params.dpi) || usualDensity) / usualDensity
  const frame = new Frame(new Extent({ xmin, ymin, xmax, ymax }), width / density, height / density)
  const shown = chosen(rows, String(params.layers ?? ''))
  const conditions = params.layerdefs && readRecord<Record<string, string>>(params.layerdefs, 'layerDefs')
  return picture(width, height, frame, draw(shown, frame, conditions || {}))
}

export function drawTile(rows: Row[], level: number, row: number, col: number): string {
  const extent = tileExtent(level, row, col)
  if (!extent) throw new Refusal(`没有第 ${level} 级切片`, 404)
  const frame = new Frame(extent, tileSize, tileSize)
  // Twice as fine as it shows, so that it is sharp on a phone.
  return picture(tileSize * 2, tileSize * 2, frame, draw(rows, frame))
}
