import { expect, test } from 'vitest'
import { dropHastyTaps } from './hastyTaps'

dropHastyTaps()

document.body.innerHTML =
  '<button id="raise"><b>上报</b></button><ul><li id="station"></li></ul><label id="name" for="field"></label><input id="field">'
let heard: string[] = []
document.body.addEventListener('click', ({ target }) => heard.push((target as Element).id))

let now = 0
/** Taps one thing after another, each so many milliseconds after the one before, and answers who heard of it. */
function tap(...taps: [selector: string, passed: number, more?: { clientX?: number; pointerType?: string }][]) {
  now += 1000
  heard = []
  for (const [selector, passed, more] of taps) {
    const event = new PointerEvent('click', { bubbles: true, cancelable: true, pointerType: 'touch', ...more })
    Object.defineProperty(event, 'timeStamp', { value: (now += passed) })
    document.querySelector(selector)!.dispatchEvent(event)
  }
  return heard
}

test.each<[string, string[], Parameters<typeof tap>]>([
  [
    'what comes under a hasty finger',
    ['raise'],
    [
      ['#raise', 0],
      ['#station', 90],
      ['#station', 90],
    ],
  ],
  [
    'the same control, wherever it is hit',
    ['raise', ''],
    [
      ['#raise', 0],
      ['#raise b', 90],
    ],
  ],
  [
    'somebody who looked first',
    ['raise', 'station'],
    [
      ['#raise', 0],
      ['#station', 400],
    ],
  ],
  [
    'another place',
    ['raise', 'station'],
    [
      ['#raise', 0],
      ['#station', 90, { clientX: 60 }],
    ],
  ],
  // Here the label hands its click on by itself first. In some browsers that is a touch like any other.
  [
    'the field behind a label',
    ['field', 'name', 'field'],
    [
      ['#name', 0],
      ['#field', 1],
    ],
  ],
  [
    'a mouse',
    ['raise', 'station'],
    [
      ['#raise', 0],
      ['#station', 90, { pointerType: 'mouse' }],
    ],
  ],
])('taps on %s reach %j', (_, reached, taps) => expect(tap(...taps)).toEqual(reached))
