import { readAnswers } from './answers'
import { silence, type BrowserPlugin } from './plugin'

export const AndroidLocate: BrowserPlugin = {
  actions: {
    locate() {
      const { answer, longitude, latitude, address } = readAnswers().position
      if (answer === 'silent') return silence()
      return answer === 'found' ? `${longitude},${latitude},${address}` : '定位失败'
    },
  },
}
