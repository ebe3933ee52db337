import { HtmlOverlay, type Marker, type StreetMap } from '@/map/street'
import { ecImage, fileOf } from '../images'
import { accompany, add, overlaysOf, removeOverlaysByType, type Tagged } from './tags'
import './infoWindow.css'

export interface WindowContent {
  title: string
  isAlert?: boolean
  rows?: [label: string, value: string | number | null | undefined][]
  action?: { text: string; run: () => void }
}

/** Texts become text nodes: names are typed by other users. */
function element(tag: string, content: (Node | string)[], attributes: Record<string, string> = {}) {
  const made = document.createElement(tag)
  for (const [name, value] of Object.entries(attributes)) made.setAttribute(name, value)
  made.append(...content)
  return made
}

function button(content: Node | string, run: () => void, attributes: Record<string, string>) {
  const made = element('button', [content], { type: 'button', ...attributes })
  made.addEventListener('click', run)
  return made
}

function fillWindow(map: StreetMap, bubble: HtmlOverlay, { title, isAlert, rows = [], action }: WindowContent) {
  const cross = element('img', [], { src: fileOf(ecImage('icon-tool-win-close')), alt: '' })
  const close = button(cross, () => map.removeOverlay(bubble), { 'aria-label': '关闭' })
  bubble.element.setAttribute('aria-label', title)
  bubble.setContent([
    element('header', [element('b', [title]), close], isAlert ? { class: 'alert' } : {}),
    ...rows.map(([label, value]) => element('p', [element('span', [label]), String(value ?? '')])),
    ...(action ? [button(action.text, action.run, { class: 'action' })] : []),
  ])
}

/** Opens a speech bubble, and closes the other of its type. */
export function openWindow(
  map: StreetMap,
  type: string,
  at: Pick<Marker, 'getPosition' | 'uid'>,
  content: WindowContent,
) {
  removeOverlaysByType(map, type)
  const bubble = new HtmlOverlay(at.getPosition(), [0, -22])
  bubble.element.classList.add('ecInfoWindow', 'listening')
  bubble.element.setAttribute('role', 'group')
  fillWindow(map, bubble, content)
  add(map, bubble, { type, uid: at.uid })
  return bubble
}

/** The map's buttons stand at its right edge, so many pixels wide. */
const tools = 56

/** Shifts a window that would be cut off at the map's edge. */
function bringInside({ element: bubble }: HtmlOverlay) {
  const [box, map] = [bubble, bubble.closest('.streetMap')!].map((one) => one.getBoundingClientRect())
  const shift = (start: number, end: number) => Math.round(Math.max(start, 0) + Math.min(end, 0))
  const [right, down] = [shift(map!.left - box!.left, map!.right - tools - box!.right), shift(map!.top - box!.top, 0)]
  bubble.style.margin = `${down}px 0 0 ${right}px`
  bubble.classList.toggle('shifted', Boolean(right || down))
}

/** Makes a marker a button that opens a window. The map moves so that all of it is seen, if it may. */
export function offerWindow(map: StreetMap, type: string, marker: Tagged<Marker>, content: () => WindowContent) {
  marker.element.setAttribute('role', 'button')
  marker.addEventListener('click', () => {
    const bubble = openWindow(map, type, marker, content())
    accompany(map, marker, bubble)
    if (map.isPicker) bringInside(bubble)
    else map.panTo(marker.getPosition())
  })
}

/** Shows a marker's new record in its window, if that is open. */
export function refillWindow(map: StreetMap, type: string, marker: Tagged<Marker>, content: () => WindowContent) {
  if (!marker.companions?.some((companion) => companion.type === type)) return
  const bubble = overlaysOf<HtmlOverlay>(map, type).find(({ uid }) => uid === marker.uid)
  if (bubble) fillWindow(map, bubble, content())
}
