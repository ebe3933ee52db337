/** A small picture that is painted many times: made once, at the size and sharpness of the screen. */
export interface Sprite {
  /** Pixels of the screen, as `height`. */
  readonly width: number
  readonly height: number
  /** Ready to be painted; nothing as long as its file is missing, and `again` is called when that has come. */
  at: (ratio: number, again: () => void) => HTMLCanvasElement | undefined
}

/** Draws around the canvas' middle, at `ratio` pixels of the canvas for one of the screen. */
type Drawing = (pen: CanvasRenderingContext2D, ratio: number) => void

const sprites = new Map<string, Sprite>()

function kept(key: string, make: () => Sprite): Sprite {
  const present = sprites.get(key) ?? make()
  sprites.set(key, present)
  return present
}

function canvasMaker(width: number, height: number, draw: Drawing) {
  let canvas: HTMLCanvasElement | undefined
  let sharpness = 0
  return (ratio: number) => {
    if (canvas && sharpness === ratio) return canvas
    canvas = document.createElement('canvas')
    canvas.width = Math.ceil(width * ratio)
    canvas.height = Math.ceil(height * ratio)
    sharpness = ratio
    const pen = canvas.getContext('2d')!
    pen.translate(canvas.width / 2, canvas.height / 2)
    draw(pen, ratio)
    return canvas
  }
}

/** For one graphic alone. */
export const sprite = (width: number, height: number, draw: Drawing): Sprite => ({
  width,
  height,
  at: canvasMaker(width, height, draw),
})

/** For all that have the same key. */
export const sharedSprite = (key: string, width: number, height: number, draw: Drawing): Sprite =>
  kept(key, () => sprite(width, height, draw))

/** From a picture file. Turned by `angle` degrees, clockwise. */
export const pictureSprite = (url: string, width: number, height: number, angle: number): Sprite =>
  kept(`${url} ${width} ${height} ${angle}`, () => {
    const image = new Image()
    const waiting = new Set<() => void>()
    let loaded = false
    image.onload = () => {
      loaded = true
      for (const again of waiting) again()
      waiting.clear()
    }
    const [boxWidth, boxHeight] = angle ? [Math.hypot(width, height), Math.hypot(width, height)] : [width, height]
    const at = canvasMaker(boxWidth, boxHeight, (pen, ratio) => {
      pen.rotate((angle * Math.PI) / 180)
      pen.drawImage(image, (-width / 2) * ratio, (-height / 2) * ratio, width * ratio, height * ratio)
    })
    return {
      width: boxWidth,
      height: boxHeight,
      at(ratio, again) {
        if (loaded) return at(ratio)
        // Many a graphic never comes into sight.
        image.src ||= url
        waiting.add(again)
        return undefined
      },
    }
  })
