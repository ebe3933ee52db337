import { hangUp } from './canvasLayer'
import type { MapView } from './contract'
import { Polyline, type Coordinates, type Path } from './geometry'
import type { Sight } from './view/sight'
import { lookOf } from './painting/symbolLook'

/** What the pipe analysis tells, as far as it is drawn. */
export interface TraceRecord {
  /** A path, or in the records of building sites one point of a path. */
  coord: Path | Coordinates
}
export interface TraceSegment {
  startX: number | string
  startY: number | string
  endX: number | string
  endY: number | string
}

/** Points that follow one another make one path. */
export function tracedPaths(records: readonly TraceRecord[]): Path[] {
  const paths: Path[] = []
  let points: Path | undefined
  for (const { coord } of records) {
    if (Array.isArray(coord[0])) {
      paths.push(coord as Path)
      points = undefined
    } else {
      if (!points) paths.push((points = []))
      points.push(coord as Coordinates)
    }
  }
  return paths
}

/** Stands out from pipes of all colours, on paper and on aerial pictures. */
const traceLine = [lookOf({ color: '#14293a', width: 9 }), lookOf({ color: '#ffd83d', width: 7 })]

/** The lines of a trace, on the canvas of a layer. */
export class CanvasTraceLines {
  readonly removeCanvasLine: () => void

  constructor(_view: MapView, canvas: HTMLCanvasElement, { data }: { data?: readonly TraceRecord[] | null }) {
    const lines = new Polyline({ paths: tracedPaths(data ?? []) })
    this.removeCanvasLine = hangUp(canvas, {
      paint(pen, sight) {
        for (const look of traceLine) look.paint(pen, lines, sight, () => {})
      },
    })
  }
}

/** A pipe, in the direction of its flow. */
interface Flow {
  x: number
  y: number
  /** Its direction, one metre long. */
  east: number
  north: number
  length: number
  /** Metres that the water has flowed before, so that arrows go on from pipe to pipe. */
  before: number
}

/** Every pipe once, though many ways lead through it. */
export function flowsOf(ways: readonly (readonly TraceSegment[])[]): Flow[] {
  const reached = new Map<string, number>()
  const flows = new Map<string, Flow>()
  for (const segment of ways.flat()) {
    const [x, y] = [Number(segment.startX), Number(segment.startY)]
    const [endX, endY] = [Number(segment.endX), Number(segment.endY)]
    const [start, end] = [`${x} ${y}`, `${endX} ${endY}`]
    const length = Math.hypot(endX - x, endY - y)
    if (!length || flows.has(`${start} ${end}`)) continue
    const before = reached.get(start) ?? (reached.get(end) ?? length) - length
    flows.set(`${start} ${end}`, { x, y, east: (endX - x) / length, north: (endY - y) / length, length, before })
    if (!reached.has(start)) reached.set(start, before)
    if (!reached.has(end)) reached.set(end, before + length)
  }
  return [...flows.values()]
}

/** Pixels of the screen in a second, and the size of an arrow. */
const speed = 40
const arrowSize = 3

/** Lays an arrow under the pen for every `step` pixels of flow, `shift` pixels further on than at the start. */
export function layArrows(
  pen: Pick<CanvasRenderingContext2D, 'moveTo' | 'lineTo'>,
  flows: readonly Flow[],
  { scale, left, top, width, height, ratio }: Sight,
  step: number,
  shift: number,
) {
  const size = arrowSize * ratio
  for (const { x, y, east, north, length, before } of flows) {
    const [startX, startY] = [x * scale - left, -y * scale - top]
    const [endX, endY] = [startX + east * length * scale, startY - north * length * scale]
    if (Math.max(startX, endX) < 0 || Math.min(startX, endX) > width) continue
    if (Math.max(startY, endY) < 0 || Math.min(startY, endY) > height) continue
    const behind = (shift - before * scale) % step
    for (let at = behind < 0 ? behind + step : behind; at < length * scale; at += step) {
      const [tipX, tipY] = [startX + east * (at + size / 2), startY - north * (at + size / 2)]
      const [backX, backY] = [tipX - east * size, tipY + north * size]
      pen.moveTo(backX - north * size, backY - east * size)
      pen.lineTo(tipX, tipY)
      pen.lineTo(backX + north * size, backY + east * size)
    }
  }
}

/** Arrows that wander with the flow, one for every `stepSize` pixels. They stand still where the phone asks for calm. */
export class CanvasFlowArrows {
  readonly removeCanvasArrow: () => void

  constructor(
    _view: MapView,
    canvas: HTMLCanvasElement,
    { data, stepSize }: { data?: readonly (readonly TraceSegment[])[] | null; stepSize: number },
  ) {
    const flows = flowsOf(data ?? [])
    const moves = !matchMedia('(prefers-reduced-motion: reduce)').matches
    this.removeCanvasArrow = hangUp(canvas, {
      moves,
      paint(pen, sight, time) {
        const step = stepSize * sight.ratio
        pen.beginPath()
        layArrows(pen, flows, sight, step, moves ? ((time / 1000) * speed * sight.ratio) % step : step / 2)
        pen.lineCap = pen.lineJoin = 'round'
        pen.setLineDash([])
        pen.lineWidth = 2 * sight.ratio
        pen.strokeStyle = '#14293a'
        pen.stroke()
      },
    })
  }
}
