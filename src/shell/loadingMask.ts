import { eventBus } from './eventBus'

/**
 * The mask stands in the page itself, so that it shows before the app's code has come. It is a plain
 * switch: one end hides it, however many starts there were.
 */
export function driveLoadingMask(mask: HTMLElement) {
  const text = mask.querySelector('.loadingText')!
  eventBus.on('loading-start', (message) => {
    mask.hidden = false
    if (message) text.textContent = message
  })
  eventBus.on('loading-end', () => {
    mask.hidden = true
    text.textContent = ''
  })
}

/** Covers the app with the loading mask until the work is settled either way. */
export async function behindMask<T>(work: () => Promise<T>): Promise<T> {
  eventBus.emit('loading-start')
  try {
    return await work()
  } finally {
    eventBus.emit('loading-end')
  }
}
