/*
 * Imitates a scanner in the page: the stored answers say what the camera sees, and a scan polls
 * them until a code turns up. Scans share one counter, which ends older ones.
 */
import type { ScannerStatus } from '../scanner'
import { readAnswers, setAnswers } from './answers'
import type { BrowserPlugin } from './plugin'

/** The camera's picture: a dark ground, and on it whatever is held before the camera. */
const picture = document.createElement('div')
picture.style.cssText = `position: fixed; inset: 0; z-index: -1; display: grid; place-content: center;
  padding: 0 80px 160px; background: linear-gradient(#8d99a3, #5b666f); color: #fff; font: 18px system-ui;
  text-align: center; overflow-wrap: anywhere`

const glance = 300
/** Ends a scan that nobody waits for any more. */
let turn = 0

export const scanner: BrowserPlugin = {
  missing: () => readAnswers().scanner.missing,
  actions: {
    prepare(): ScannerStatus {
      const { permission } = readAnswers().scanner
      if (permission === 'error') throw new Error('相机被其他应用占用')
      return { granted: permission === 'granted', refusedForGood: permission === 'refusedForGood' }
    },
    show: () => void document.documentElement.append(picture),
    hide: () => picture.remove(),
    async scan() {
      const own = ++turn
      // A second scan raises `turn` from 1 to 2, so the first, whose `own` is 1, leaves the loop
      // and rejects. `destroy` ends a scan the same way.
      while (own === turn) {
        // Read in each round, so a code set while the scan runs is still found.
        const { code } = readAnswers().scanner
        picture.textContent = code || '镜头前还没有二维码'
        await new Promise((done) => setTimeout(done, glance))
        // `turn` may have moved during the wait; an ended scan must not deliver its code.
        if (code && own === turn) return code
      }
      throw new Error('扫码已结束')
    },
    setTorch(on: boolean) {
      if (readAnswers().scanner.torch === 'broken') throw new Error('手电筒没有响应')
      setAnswers({ scanner: { torch: on ? 'on' : 'off' } })
      picture.style.filter = on ? 'brightness(1.6)' : ''
    },
    destroy: () => void turn++,
  },
}
