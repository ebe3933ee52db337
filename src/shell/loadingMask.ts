import { shown } from './dialogs'
import { eventBus } from './eventBus'
import { holdBackKey } from './back'

/** What each piece of work says that keeps the mask up, whoever else says that it may end. */
let holders: { text?: string }[] = []

/**
 * The mask stands in the page itself, so that it shows before the app's code has come. On the bus it is a plain
 * switch: one end hides it, however many starts there were, unless somebody holds it with `holdMask`.
 */
export function driveLoadingMask(mask: HTMLElement) {
  const text = mask.querySelector('.loadingText')!
  eventBus.on('loading-start', (message) => {
    mask.hidden = false
    if (message !== undefined) text.textContent = message
  })
  eventBus.on('loading-end', () => {
    if (holders.length) return
    mask.hidden = true
    text.textContent = ''
  })

  // The mask stops fingers by lying on top. Keys would still reach the focused control; only questions lie above it.
  function dropKey(event: KeyboardEvent) {
    const isForBrowser = event.ctrlKey || event.metaKey || /^F\d+$/.test(event.key)
    if (mask.hidden || shown.dialogs.length || isForBrowser) return
    event.preventDefault()
    event.stopPropagation()
  }
  for (const type of ['keydown', 'keyup'] as const) addEventListener(type, dropKey, { capture: true })
}

/** Shows the mask until everybody who holds it has called the returned function. */
export function holdMask(text?: string): () => void {
  const own = { text }
  holders.push(own)
  eventBus.emit('loading-start', text)
  return () => {
    if (!holders.includes(own)) return
    holders = holders.filter((other) => other !== own)
    if (!holders.length) eventBus.emit('loading-end')
    // What it said is over, and the mask stays for the others.
    else if (text) eventBus.emit('loading-start', holders.flatMap((other) => other.text ?? []).at(-1) ?? '')
  }
}

/** Covers the app with the loading mask until the work is settled either way. For reading: the back key works. */
export async function behindMask<T>(work: () => Promise<T>, text?: string): Promise<T> {
  const release = holdMask(text)
  try {
    return await work()
  } finally {
    release()
  }
}

/** As `behindMask`, for work that stores something: the back key waits too, and the keyboard closes. */
export async function undisturbed<T>(work: () => Promise<T>, text?: string): Promise<T> {
  // What an on-screen keyboard types cannot be cancelled.
  if (document.activeElement?.matches('input, textarea')) (document.activeElement as HTMLElement).blur()
  const release = holdBackKey()
  try {
    return await behindMask(work, text)
  } finally {
    release()
  }
}
