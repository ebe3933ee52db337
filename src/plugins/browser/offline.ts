import { readAnswers } from './answers'

const isOffline = () => readAnswers().network.type === 'none'

/** What lies in the page itself needs no network. */
const isNear = (address: string) => /^(blob|data):/.test(address)

/** A phone without a network sends nothing: requests fail at once, as in a cellar. */
export function obeyNetwork() {
  const ownFetch = window.fetch
  window.fetch = (input, init) => {
    const address = input instanceof Request ? input.url : String(input)
    return isOffline() && !isNear(address) ? Promise.reject(new TypeError('Failed to fetch')) : ownFetch(input, init)
  }

  const ownSend = XMLHttpRequest.prototype.send
  XMLHttpRequest.prototype.send = function (this: XMLHttpRequest, body) {
    if (isOffline()) setTimeout(() => this.dispatchEvent(new ProgressEvent('error')))
    else ownSend.call(this, body)
  }

  Object.defineProperty(navigator, 'onLine', { get: () => !isOffline(), configurable: true })
}
