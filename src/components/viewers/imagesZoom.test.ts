/*
 * Plays gestures on `ImagesZoom` as bare coordinates and compares the placement that results.
 * `drag` and `pinch` call `touch` before `move`, because a move is measured against what the touch
 * noted. `drag` also lets go and returns the placement before and after, while `pinch` leaves both
 * fingers down, so that a test decides how they go.
 */
import { describe, expect, it } from 'vitest'
import { ImagesZoom, type Point } from './imagesZoom'

const at = (x: number, y: number): Point => ({ x, y })

/** A photo as broad as the frame, in its middle: 280 px are free above and below. */
const photo = () => new ImagesZoom(at(360, 800), at(360, 240))

function drag(zoom: ImagesZoom, x: number, y: number) {
  zoom.touch([at(100, 400)])
  zoom.move([at(100 + x, 400 + y)])
  const held = zoom.placement
  zoom.release([])
  return { held, rest: zoom.placement }
}

/** Two fingers around the middle go from one distance to another. */
function pinch(zoom: ImagesZoom, from: number, to: number, middle = at(180, 400)) {
  const fingers = (distance: number) => [at(middle.x - distance / 2, middle.y), at(middle.x + distance / 2, middle.y)]
  zoom.touch(fingers(from))
  zoom.move(fingers(to))
}

describe('a picture under one finger', () => {
  it('follows by a third where it has no room, and springs back', () => {
    // A third of 90 and of -60 is 30 and -20. At its first size the picture fits the frame, so
    // letting go brings it back to 0.
    expect(drag(photo(), 90, -60)).toEqual({ held: { x: 30, y: -20, scale: 1 }, rest: { x: 0, y: 0, scale: 1 } })
  })

  it.each([
    { where: 'inside', x: 100, y: 0, held: [-260, -240], rest: [-260, -240] },
    { where: 'past the left edge', x: 420, y: 30, held: [20, -230], rest: [0, -240] },
    { where: 'past the right edge', x: -390, y: 0, held: [-730, -240], rest: [-720, -240] },
  ])('goes along when it is three times as large: $where', ({ x, y, held, rest }) => {
    const zoom = photo()
    // Three times 360 by 240 is 1080 by 720. Across, it may rest from -720 to 0 and starts at
    // -360, so 420 to the right asks for 60 and is held at a third of that, 20. Its height still
    // fits into 800, so y rests at (240 - 720) / 2 = -240.
    pinch(zoom, 100, 300)
    zoom.release([])
    const outcome = drag(zoom, x, y)
    expect([outcome.held.x, outcome.held.y]).toEqual(held)
    expect([outcome.rest.x, outcome.rest.y]).toEqual(rest)
  })

  it('shows no gap above or below when it is higher than the frame', () => {
    const zoom = photo()
    // Four times 240 is 960, which is 160 more than the frame. The top edges meet at an offset of
    // -280, the bottom edges at -440.
    pinch(zoom, 100, 400)
    zoom.release([])
    expect(drag(zoom, 0, 500).rest.y).toBe(-280)
    expect(drag(zoom, 0, -500).rest.y).toBe(-440)
  })

  it('stays in the middle when it is high and narrow', () => {
    const zoom = new ImagesZoom(at(360, 800), at(200, 800))
    pinch(zoom, 100, 150)
    // One and a half times 200 is 300, still less than 360, so x rests at (200 - 300) / 2.
    expect(drag(zoom, 60, 0).rest.x).toBe(-50)
  })
})

describe('a picture under two fingers', () => {
  it('keeps the point between them there, also when they wander', () => {
    const zoom = photo()
    pinch(zoom, 100, 200, at(90, 340))
    // 90 px from the left and 60 px from the top of the picture before, twice that now.
    expect(zoom.placement).toEqual({ x: 90 - 180, y: 340 - 280 - 120, scale: 2 })
    // This belongs to the same gesture: 200 px are compared with the 100 at the touch, not with
    // the last move, so the scale stays 2.
    zoom.move([at(50, 350), at(250, 350)])
    expect(zoom.placement).toEqual({ x: 150 - 180, y: 350 - 280 - 120, scale: 2 })
  })

  it('is never smaller than at first', () => {
    const zoom = photo()
    pinch(zoom, 300, 100)
    expect(zoom.placement.scale).toBe(1)
  })

  it('is not dragged by the finger that stays, until that one comes anew', () => {
    const zoom = photo()
    pinch(zoom, 100, 300)
    zoom.release([at(30, 400)])
    const { placement } = zoom
    zoom.move([at(130, 400)])
    expect(zoom.placement).toEqual(placement)
    zoom.release([])
    // `drag` begins with a new touch by one finger, and that ends the pause after the pinch.
    expect(drag(zoom, 10, 0).rest.x).toBe(placement.x + 10)
  })
})
