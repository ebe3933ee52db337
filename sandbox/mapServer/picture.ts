import { Extent } from '../../src/map/geometry'
import { readCondition } from '../city/condition'
import type { Call } from '../handler'
import { Refusal } from '../handler'
import { Frame } from './frame'
import type { Row } from './service'
import { picture } from './svg'

/** Pictures are measured in these dots per inch; a sharper screen asks for more. */
const usualDensity = 96

const largest = 4096

const numbers = (text: unknown, count: number, name: string) => {
  const list = String(text ?? '').split(',').map(Number)
  if (list.length !== count || !list.every(Number.isFinite)) throw new Refusal(`参数 ${name} 应为 ${count} 个数字`, 400)
  return list
}

/** A folder that is named alone stands for all that is in it. */
function chosen(rows: Row[], layers: string): Set<number> {
  if (!layers) return new Set(rows.map(({ id }) => id))
  const [, ids] = /^show:([\d,\s]*)$/.exec(layers) ?? []
  if (ids === undefined) throw new Refusal(`参数 layers 应为 show:图层编号，而不是 ${layers}`, 400)
  const shown = new Set(ids.split(',').filter(Boolean).map(Number))
  const below = (id: number): number[] => rows[id]!.children.flatMap((child) => [child, ...below(child)])
  for (const { id } of rows) {
    const inside = below(id)
    if (shown.has(id) && !inside.some((other) => shown.has(other))) for (const other of inside) shown.add(other)
  }
  return shown
}

function conditions(text: string): Record<string, string> {
  try {
    return text ? JSON.parse(text) : {}
  } catch {
    throw new Refusal('参数 layerDefs 不是有效的 JSON', 400)
  }
}

/** The picture that a phone asks for. */
export function drawPicture(rows: Row[], params: Call['params']): string {
  const [xmin, ymin, xmax, ymax] = numbers(params.bbox, 4, 'bbox') as [number, number, number, number]
  const [width, height] = numbers(params.size, 2, 'size') as [number, number]
  if (!(width > 0 && height > 0 && width <= largest && height <= largest)) throw new Refusal('图片尺寸无效', 400)
  if (!(xmax > xmin && ymax > ymin)) throw new Refusal('参数 bbox 的范围为空', 400)
  const density = (Number(params.dpi) || usualDensity) / usualDensity
  const frame = new Frame(new Extent({ xmin, ymin, xmax, ymax }), width / density, height / density)

  const shown = chosen(rows, String(params.layers ?? ''))
  const narrowed = conditions(params.layerdefs)
  const content = rows.filter(({ id }) => shown.has(id)).reverse().map(({ id, features, style }) => {
    const holds = readCondition(narrowed[id] ?? '')
    const found = features?.().filter((feature) => frame.shows(feature.path) && holds(feature.fields)) ?? []
    return found.length && style ? style(found, frame) : ''
  })
  return picture(width, height, frame, content.join(''))
}
