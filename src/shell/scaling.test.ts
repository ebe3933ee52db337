import { afterEach, expect, it, vi } from 'vitest'
import { fitToScreen, markDevice } from './scaling'

const root = document.documentElement

/** A window, and how much the phone enlarges every size for the user. */
function turnTo(innerWidth: number, innerHeight: number, fontFactor = 1) {
  Object.assign(window, { innerWidth, innerHeight })
  vi.spyOn(root, 'getBoundingClientRect').mockReturnValue({ width: innerWidth } as DOMRect)
  vi.spyOn(window, 'getComputedStyle').mockImplementation(
    () => ({ fontSize: `${parseFloat(root.style.fontSize) * fontFactor}px` }) as CSSStyleDeclaration,
  )
  window.dispatchEvent(new Event('resize'))
}

fitToScreen()
afterEach(() => vi.restoreAllMocks())

it.each([
  { width: 300, size: 42.75 },
  { width: 375, size: 50 },
  { width: 480, size: 56 },
  { width: 375, factor: 1.3, size: 38.4615 },
])('sets $size px on a phone $width wide (font setting $factor)', ({ width, factor, size }) => {
  turnTo(width, 812, factor)
  expect(parseFloat(root.style.fontSize)).toBe(size)
})

it('keeps its height when the keyboard opens, and takes the new one when the phone is turned', () => {
  const heights = [
    [375, 400],
    [375, 812],
    [375, 430],
    [812, 375],
    [812, 200],
    [375, 812],
  ].map(([width, height]) => {
    turnTo(width!, height!)
    return parseFloat(root.style.height)
  })
  expect(heights.slice(1)).toEqual([812, 812, 375, 375, 812])
})

it.each([
  { name: 'iPad', userAgent: 'iPad', appVersion: '5.0 (iPad; CPU OS 12_4 like Mac OS X)', marks: 'ios hairline' },
  { name: 'old iPhone', userAgent: 'iPhone', appVersion: '5.0 (iPhone; CPU iPhone OS 7_1)', marks: 'ios' },
  { name: 'Android', userAgent: 'Android', appVersion: '5.0 (Linux; Android 13)', marks: '' },
])('marks an $name', ({ userAgent, appVersion, marks }) => {
  vi.stubGlobal('devicePixelRatio', 3)
  root.className = ''
  markDevice({ userAgent, appVersion })
  expect(root.className).toBe(marks)
  expect(root.dataset.dpr).toBe(/iphone/i.test(appVersion) ? '3' : '1')
})
