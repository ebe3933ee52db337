import type { BrowserPlugin } from './plugin'

/** A page cannot close its own window. It goes elsewhere, and nothing of the app stays in memory. */
export const leaveApp = () => location.replace('closed.html')

export const app: BrowserPlugin = {
  actions: {
    close: leaveApp,
  },
}
