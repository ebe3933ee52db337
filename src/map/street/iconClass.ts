import type { Pixel } from './overlay'

const classes = new Map<string, string>()

/**
 * The CSS class that shows a picture. A still picture is turned into a bitmap once it has loaded: the browser lays
 * an SVG out anew for each marker that it paints, which takes too long when hundreds of cars move.
 */
export function iconClass(url: string, [width, height]: Pixel): string {
  const key = `${width} ${height} ${url}`
  const known = classes.get(key)
  if (known) return known
  const name = `streetIcon${classes.size}`
  classes.set(key, name)

  const style = document.head.appendChild(document.createElement('style'))
  const show = (source: string) =>
    (style.textContent = `.${name} { background: url("${source}") center / ${width}px ${height}px no-repeat }`)
  show(url)
  if (!url.startsWith('data:image/svg') || url.includes('animate')) return name

  const picture = new Image()
  picture.onload = () => {
    const canvas = document.createElement('canvas')
    canvas.width = width * Math.ceil(devicePixelRatio)
    canvas.height = height * Math.ceil(devicePixelRatio)
    canvas.getContext('2d')?.drawImage(picture, 0, 0, canvas.width, canvas.height)
    show(canvas.toDataURL())
  }
  picture.src = url
  return name
}
