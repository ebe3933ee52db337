import type { Marker } from './marks'
import { getDistance, type LngLat } from './places'
import type { StreetMap } from './streetMap'

/** Where one is after so many metres of a path, and the heading there in degrees clockwise from east. */
export function along(path: readonly LngLat[], metres: number): { point: LngLat; heading: number } | undefined {
  let left = metres
  for (const [index, to] of path.slice(1).entries()) {
    const from = path[index]!
    const length = getDistance(from, to)
    if (left < length) {
      const [east, north] = [to.lng - from.lng, to.lat - from.lat]
      const point = { lng: from.lng + (east * left) / length, lat: from.lat + (north * left) / length }
      return { point, heading: (Math.atan2(-north, east) * 180) / Math.PI }
    }
    left -= length
  }
  return undefined
}

/** Drives a marker along a path. The map follows it. */
export class TrackPlayer {
  private frame = 0
  private driven = 0

  /** `speed` is in metres a second. */
  constructor(
    private readonly map: StreetMap,
    private readonly marker: Marker,
    private readonly path: readonly LngLat[],
    private readonly speed: number,
  ) {}

  start() {
    this.pause()
    let before = performance.now()
    const step = () => {
      const now = performance.now()
      this.driven += ((now - before) / 1000) * this.speed
      before = now
      const place = along(this.path, this.driven)
      const point = place?.point ?? this.path.at(-1)!
      this.marker.setPosition(point)
      this.map.setCenter(point)
      if (!place || !this.map.hasOverlay(this.marker)) return void (this.driven = 0)
      this.marker.setRotation(place.heading)
      this.frame = requestAnimationFrame(step)
    }
    step()
  }

  pause() {
    cancelAnimationFrame(this.frame)
  }

  stop() {
    this.pause()
    this.driven = 0
  }
}
