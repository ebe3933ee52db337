/*
 * Answers for device, network and fingerprint from the stored record, read at each call, so
 * changes count without a reload.
 */
import { readAnswers, setAnswers } from './answers'
import type { BrowserPlugin } from './plugin'

export const device: BrowserPlugin = {
  missing: () => readAnswers().device.missing,
  actions: {
    info: () => ({ platform: readAnswers().device.platform }),
  },
}

export const network: BrowserPlugin = {
  actions: {
    type: () => readAnswers().network.type,
  },
}

export const fingerprint: BrowserPlugin = {
  actions: {
    get() {
      if (!readAnswers().fingerprint.text) {
        const parts = crypto.getRandomValues(new Uint32Array(4))
        // Padding keeps the length at 32 digits: 255 becomes 000000ff. Once stored, the text stays
        // the same for later calls.
        setAnswers({ fingerprint: { text: Array.from(parts, (part) => part.toString(16).padStart(8, '0')).join('') } })
      }
      return readAnswers().fingerprint.text
    },
  },
}
