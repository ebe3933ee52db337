import { reaches, type Drawn } from './drawn'
import type { Geometry } from '../geometry'
import { pathsOf } from './symbolLook'

/** A finger hits what lies this many pixels beside it. */
const finger = 10

interface Place {
  x: number
  y: number
}

function toSegment({ x, y }: Place, x1: number, y1: number, x2: number, y2: number) {
  const [dx, dy] = [x2 - x1, y2 - y1]
  const along = ((x - x1) * dx + (y - y1) * dy) / (dx * dx + dy * dy) || 0
  const share = Math.max(0, Math.min(1, along))
  return Math.hypot(x1 + share * dx - x, y1 + share * dy - y)
}

function toOutline(shape: Geometry, at: Place) {
  let nearest = Infinity
  for (const path of pathsOf(shape)) {
    let [x1 = 0, y1 = 0] = path[shape.type === 'polyline' ? 0 : path.length - 1]!
    for (const [x2 = 0, y2 = 0] of path) {
      nearest = Math.min(nearest, toSegment(at, x1, y1, x2, y2))
      ;[x1, y1] = [x2, y2]
    }
  }
  return nearest
}

/** Pixels from a place to what is painted of a graphic. */
function distance({ shape, look, xmin, ymin, xmax, ymax }: Drawn, at: Place, metres: number) {
  const [left, up, right, down] = look.reach
  if (look.kind === 'sign') {
    const beside = Math.max(0, (xmin - at.x) / metres - left, (at.x - xmax) / metres - right)
    const beyond = Math.max(0, (ymin - at.y) / metres - down, (at.y - ymax) / metres - up)
    return Math.hypot(beside, beyond)
  }
  if (look.kind === 'area' && 'contains' in shape && shape.contains(at)) return 0
  return Math.max(0, toOutline(shape, at) / metres - left / 2)
}

/**
 * What lies under a finger, the topmost first. Where it meets something squarely, it does not mean the neighbours
 * of the same kind. A pixel is so many metres.
 */
export function hitsAmong(graphics: readonly Drawn[], at: Place, metres: number): Drawn[] {
  const reach = finger * metres
  const place = { xmin: at.x - reach, ymin: at.y - reach, xmax: at.x + reach, ymax: at.y + reach }
  const near = graphics
    .filter((drawn) => drawn.graphic.visible && reaches(drawn, place, metres))
    .map((drawn) => ({ drawn, away: distance(drawn, at, metres) }))
    .filter(({ away }) => away <= finger)
  const met = new Set(near.filter(({ away }) => !away).map(({ drawn }) => drawn.look.kind))
  return near
    .filter(({ drawn, away }) => !away || !met.has(drawn.look.kind))
    .map(({ drawn }) => drawn)
    .reverse()
}
