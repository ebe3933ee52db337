/** Holds what is drawn once and then moves with the map. Moving it paints nothing. */
export function movingBox() {
  const box = document.createElement('div')
  Object.assign(box.style, {
    position: 'absolute',
    left: '0',
    top: '0',
    transformOrigin: '0 0',
    willChange: 'transform',
    pointerEvents: 'none',
  })
  return box
}

/** Between the pixels of the device, seams would show where its pieces meet. */
const snapped = (length: number) => Math.round(length * devicePixelRatio) / devicePixelRatio

/** Puts its upper left corner there, in pixels of the screen. */
export function moveBox({ style }: HTMLElement, left: number, top: number, zoom: number) {
  style.transform = `matrix(${zoom},0,0,${zoom},${snapped(left)},${snapped(top)})`
}

/** Pixels. Farther from its corner, the browser no longer places a box's pieces exactly. */
export const boxReach = 20_000
