/*
 * Turns clicks and pointer moves on the map into tap events and passes them to the listeners in
 * turn until one claims the event. While a pen is set, a click goes to it alone; otherwise the
 * click is marked and waits in `tellTaps`, which decides between single and double. Pointer moves
 * skip that wait and reach the pen as well as the listeners.
 */
import type OlMap from 'ol/Map'
import type MapBrowserEvent from 'ol/MapBrowserEvent'
import { callSafely } from './callSafely'
import type { Handle, Pen, TapEvent, Turn, ViewEvent } from '../contract'
import { Point } from '../geometry'
import { markTap } from './tapMark'
import { tellTaps } from './taps'

interface Listening {
  event: ViewEvent
  turn: Turn
  listener: (event: TapEvent) => void
}

const turns: Turn[] = ['layer', 'panel', 'page']

export const tapOf = ({ pixel: [x = 0, y = 0], coordinate }: MapBrowserEvent): TapEvent => ({
  x,
  y,
  mapPoint: new Point(coordinate),
  stopPropagation() {},
})

/** The listeners for taps on a map, in the order in which they are called. */
export class ViewTaps {
  private pen?: Pen
  private listeners: Listening[] = []

  /** `doubleTapped` is called for a double tap that nobody has claimed. */
  constructor(map: OlMap, container: HTMLElement, doubleTapped: (tap: TapEvent) => void) {
    const hear = tellTaps<TapEvent>({
      tap: (tap) => this.goRound('click', tap),
      doubleTap: (tap) => this.goRound('double-click', tap) && doubleTapped(tap),
    })
    map.on('click', (happened) => {
      const tap = tapOf(happened)
      // Returns before the 250 ms wait, so two quick clicks reach the pen as two taps.
      if (this.pen) return this.pen.tapped(tap)
      markTap(container, tap)
      hear(tap)
    })
    map.on('pointermove', (happened) => {
      if (happened.dragging) return
      const place = tapOf(happened)
      this.pen?.moved(place)
      this.goRound('pointer-move', place)
    })
  }

  on(event: ViewEvent, listener: (event: TapEvent) => void, turn: Turn = 'panel'): Handle {
    const listening = { event, turn, listener }
    // The sort is stable: within one turn, whoever registered first is called first.
    this.listeners = [...this.listeners, listening].sort((a, b) => turns.indexOf(a.turn) - turns.indexOf(b.turn))
    return { remove: () => void (this.listeners = this.listeners.filter((other) => other !== listening)) }
  }

  giveTo(pen: Pen): Handle {
    this.pen = pen
    return {
      remove: () => {
        // The handle of a pen that has been replaced must not take away its successor.
        if (this.pen === pen) this.pen = undefined
      },
    }
  }

  /** Returns false when a listener has claimed the tap. */
  private goRound(event: ViewEvent, tap: TapEvent): boolean {
    let claimed = false
    // The claim belongs to this round alone; made after the last listener, it changes nothing.
    const told = { ...tap, stopPropagation: () => void (claimed = true) }
    for (const { event: awaited, listener } of this.listeners) {
      if (awaited === event && !claimed) callSafely(listener, told)
    }
    return !claimed
  }
}
