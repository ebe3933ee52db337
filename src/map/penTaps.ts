import type OlMap from 'ol/Map'
import type MapBrowserEvent from 'ol/MapBrowserEvent'
import type { Handle, Pen, TapEvent } from './contract'
import { Point } from './geometry'

/** A tap or a move of the pointer, as listeners get it. */
export function tapEvent(happened: MapBrowserEvent): TapEvent {
  const [x = 0, y = 0] = happened.pixel
  return { x, y, mapPoint: new Point(happened.coordinate), stopPropagation: () => happened.stopPropagation() }
}

/** Stands before all who listen to the map, and keeps from them what belongs to a pen. */
export class PenTaps {
  private pen?: Pen
  /** The map tells a tap twice: at once, and when it knows whether it was one or the second of two. */
  private readonly taken = new WeakSet<Event>()

  constructor(map: OlMap) {
    map.on('click', (tap) => {
      if (!this.pen) return
      this.taken.add(tap.originalEvent)
      tap.stopPropagation()
      this.pen.tapped(tapEvent(tap))
    })
    map.on(['singleclick', 'dblclick'], (tap) => {
      if (this.taken.has((tap as MapBrowserEvent).originalEvent)) (tap as MapBrowserEvent).stopPropagation()
    })
    map.on('pointermove', (move) => this.pen?.moved(tapEvent(move)))
  }

  giveTo(pen: Pen): Handle {
    this.pen = pen
    return {
      remove: () => {
        if (this.pen === pen) this.pen = undefined
      },
    }
  }
}
