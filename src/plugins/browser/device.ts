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
        const text = Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0'))
        setAnswers({ fingerprint: { text: text.join('') } })
      }
      return readAnswers().fingerprint.text
    },
  },
}
