import type { ScreenPoint } from '../contract'

/** A ring under the finger: the map has felt the tap, though it still waits whether a second one comes. */
export function markTap(container: HTMLElement, { x, y }: ScreenPoint) {
  const mark = document.createElement('div')
  Object.assign(mark.style, {
    position: 'absolute',
    left: `${x - 20}px`,
    top: `${y - 20}px`,
    width: '40px',
    height: '40px',
    borderRadius: '50%',
    background: 'var(--brand)',
    pointerEvents: 'none',
  })
  container.append(mark)
  const growth = mark.animate(
    [
      { opacity: 0.45, transform: 'scale(0.2)' },
      { opacity: 0, transform: 'scale(1)' },
    ],
    { duration: 400, easing: 'ease-out' },
  )
  growth.onfinish = () => mark.remove()
}
