import type { Box } from '../contract'

/** Kept free between a framed shape and whatever covers the map. */
const gap = 8
/** With less room than this in a direction, the covers are ignored: the shape would shrink to a dot. */
const minRoom = 48

/**
 * The part of the map that no element marked `data-covers-map="top | right | bottom | left"` lies over. With
 * `belowSides` it reaches from one side of the map to the other, below what lies over its sides.
 */
export function uncoveredBox(container: HTMLElement, width: number, height: number, belowSides = false): Box {
  const map = container.getBoundingClientRect()
  const box = { left: 0, top: 0, right: width, bottom: height }
  for (const cover of document.querySelectorAll<HTMLElement>('[data-covers-map]')) {
    const { left, top, right, bottom } = cover.getBoundingClientRect()
    const overlaps =
      Math.min(right, map.right) > Math.max(left, map.left) && Math.min(bottom, map.bottom) > Math.max(top, map.top)
    if (!overlaps) continue
    const { coversMap } = cover.dataset
    const side = belowSides && coversMap !== 'bottom' ? 'top' : coversMap
    if (side === 'top') box.top = Math.max(box.top, bottom - map.top + gap)
    if (side === 'bottom') box.bottom = Math.min(box.bottom, top - map.top - gap)
    if (side === 'left') box.left = Math.max(box.left, right - map.left + gap)
    if (side === 'right') box.right = Math.min(box.right, left - map.left - gap)
  }
  if (box.right - box.left < minRoom) Object.assign(box, { left: 0, right: width })
  if (box.bottom - box.top < minRoom) box.top = 0
  if (box.bottom < minRoom) box.bottom = height
  return box
}
