import type { BrowserPlugin } from './plugin'

export const app: BrowserPlugin = {
  actions: {
    // A page cannot close its own window. It leaves the app, and nothing of it stays in memory.
    close: () => location.replace('closed.html'),
  },
}
