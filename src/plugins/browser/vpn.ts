/*
 * Imitates a tunnel that fails a set number of times before it connects.
 */
import { readAnswers, setAnswers } from './answers'
import type { BrowserPlugin } from './plugin'

const endless = 99

export const vpnPlugin: BrowserPlugin = {
  missing: () => readAnswers().vpn.missing,
  actions: {
    conn() {
      const { failures, text } = readAnswers().vpn
      if (failures <= 0) return 'connected'
      // With 2 failures, two calls throw and the third connects; from 99 on the count never falls.
      if (failures < endless) setAnswers({ vpn: { failures: failures - 1 } })
      throw text || '连接超时'
    },
  },
}
