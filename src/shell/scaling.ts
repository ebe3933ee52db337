const root = document.documentElement

/** One rem is the width / 7.5, between the smallest and the largest phone. */
export const rootFontSize = (width: number) => 5 * Math.max(8.55, Math.min(11.2, (width / 750) * 20))

function scaleFont() {
  const target = rootFontSize(root.getBoundingClientRect().width)
  root.style.fontSize = `${target}px`
  // The phone multiplies sizes by the user's font setting; dividing by the outcome takes that out again.
  const computed = parseFloat(getComputedStyle(root).fontSize)
  root.style.fontSize = `${((target * target) / computed).toFixed(4)}px`
}

let height = 0
let width = 0

/** A soft keyboard takes from the height alone, and must not squeeze the screen. */
function pinHeight() {
  const { innerHeight, innerWidth } = window
  if (innerWidth !== width || innerHeight > height) [height, width] = [innerHeight, innerWidth]
  root.style.height = `${height}px`
}

function fit() {
  pinHeight()
  scaleFont()
}

/** Fits the page to the phone, now and whenever the phone is turned. */
export function fitToScreen() {
  fit()
  window.addEventListener('resize', fit)
}

/** Marks that the control kits' styles ask for. */
export function markDevice({ appVersion, userAgent }: Pick<Navigator, 'appVersion' | 'userAgent'> = navigator) {
  root.dataset.dpr = /iphone/i.test(appVersion) ? String(window.devicePixelRatio) : '1'
  if (!/iPhone|iPod|iPad/.test(userAgent)) return
  root.classList.add('ios')
  if (Number(/OS (\d+)_/.exec(appVersion)?.[1]) >= 8) root.classList.add('hairline')
}
