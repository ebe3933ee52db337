import { gcj02towgs84Exactly } from '../coordinates'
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

/** An iPhone is asked through the web view. It stands at the same place, but tells it in WGS-84. */
const geolocation = {
  getCurrentPosition(found: (position: object) => void, failed: (error: object) => void) {
    const { answer, ...place } = readAnswers().position
    const [longitude, latitude] = gcj02towgs84Exactly(place.longitude, place.latitude)
    if (answer === 'found') found({ coords: { longitude, latitude } })
    if (answer === 'failed') failed({ code: 2, message: '定位失败' })
  },
}
Object.defineProperty(navigator, 'geolocation', { value: geolocation, configurable: true })
