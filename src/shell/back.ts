import { onActivated, onDeactivated, ref, watch } from 'vue'
import { wait } from './wait'

/**
 * Two kinds of step lead back. The user's (back key, title bar, 取消) stops at whatever lies on top: an overlay, a
 * form that asks, a running save. The app's own, after finished work, stops at nothing.
 */

/** What can lie over the screens, by the names of the levels in `styles/tokens.css` that the page stacks it by. */
export type Layer = 'app-dialog' | 'viewer' | 'scanner' | 'push' | 'lock' | 'mask' | 'picture' | 'dialog' | 'urgent'

const levelOf = (layer?: Layer) =>
  layer ? Number(getComputedStyle(document.documentElement).getPropertyValue(`--layer-${layer}`)) : 0

/** What is open, in the order of opening. */
const covers: { close: () => void; layer?: Layer }[] = []

/**
 * For what is open over a screen, or inside it: the back key calls `close` instead of leaving the screen, until the
 * returned function is called. That has to happen however it closes, and when its screen is left. `close` may do
 * nothing, as for a question that needs its answer. Without a layer it comes after all that lies above the screen.
 */
export function closeOnBack(close: () => void, layer?: Layer): () => void {
  const cover = { close, layer }
  covers.push(cover)
  return () => {
    const at = covers.indexOf(cover)
    if (at >= 0) covers.splice(at, 1)
  }
}

/** `closeOnBack` for what a component opens and closes. A screen that is kept while another shows has no say. */
export function useCloseOnBack(isOpen: () => boolean, close: () => void, layer?: Layer) {
  const onScreen = ref(true)
  onActivated(() => (onScreen.value = true))
  onDeactivated(() => (onScreen.value = false))
  // Only when the answer changes: what has been open all along must not come to lie above what was opened later.
  watch(
    () => onScreen.value && isOpen(),
    (open, _, onCleanup) => {
      if (open) onCleanup(closeOnBack(close, layer))
    },
    { immediate: true },
  )
}

let isClosing = false

/** Closes what the user sees on top: the highest, among equals the one opened last. Answers whether there was anything. */
export function closeCover(): boolean {
  const levels = covers.map(({ layer }) => levelOf(layer))
  const cover = covers[levels.lastIndexOf(Math.max(...levels))]
  // What closes by stepping back has nothing else to close.
  if (!cover || isClosing) return false
  isClosing = true
  try {
    cover.close()
  } finally {
    isClosing = false
  }
  return true
}

/** How many saves hold the back key, and the step back that the app itself asked for meanwhile. */
let holders = 0
let postponedSteps = 0

export const isBackKeyHeld = () => holders > 0

/** The back key does nothing until the returned function is called. A `goBack` waits until then. */
export function holdBackKey(): () => void {
  const uncover = closeOnBack(() => {}, 'mask')
  holders++
  return () => {
    uncover()
    if (--holders || !postponedSteps) return
    const steps = postponedSteps
    postponedSteps = 0
    goBack(steps)
  }
}

/** The router numbers the entries of the history. */
const positionOf = (state: unknown) => (state as { position?: number } | null)?.position

/** The entry of the app's first screen, and that of the present one. */
let first = 0
let shownAt = 0

/** The entry that the browser is on its way to. Until it gets there, the back key does nothing. */
let goal: number | undefined
/** What waits until it is there. */
const waiting: (() => void)[] = []
/** It has stepped already, and where to is being decided. */
let isDeciding = false
let isTyped = false

/** Fulfilled when the browser stands on the entry of the screen that is shown, or of the next one. */
export async function atRest() {
  // What the back key closes may open a screen at once. Where the browser goes is known a moment later.
  if (isDeciding) await Promise.resolve()
  if (goal !== undefined) await Promise.race([new Promise<void>((done) => waiting.push(done)), wait(1000)])
}

/**
 * The browser steps first and tells afterwards. Here it is stopped before the router hears of it, and led to where
 * the step may end: so nothing that the user closes, and no hurried press, moves the screens. To be called before
 * there is a router.
 */
export function watchHistory() {
  first = shownAt = positionOf(history.state) ?? 0
  addEventListener(
    'popstate',
    (event) => {
      const at = positionOf(event.state)
      isTyped = at === undefined
      if (at === undefined) return
      if (goal === undefined && at !== shownAt) {
        const closed = decide(closeCover)
        // What has closed may have said already where to go. Otherwise it is one step, also where another screen has
        // opened since the key was pressed: the browser has counted from the one before.
        goal ??= closed ? shownAt : shownAt + Math.sign(at - shownAt)
      }
      if (goal === undefined) return
      if (at !== goal) {
        event.stopImmediatePropagation()
        approach(at)
        return
      }
      if (goal === shownAt) event.stopImmediatePropagation()
      goal = undefined
      for (const goOn of waiting.splice(0)) goOn()
    },
    { capture: true },
  )
}

function decide<T>(work: () => T): T {
  isDeciding = true
  try {
    return work()
  } finally {
    isDeciding = false
  }
}

/** Forwards one by one: of entries that are new, the browser may know only the next. */
const approach = (at: number) => history.go(at < goal! ? 1 : goal! - at)

/** The present screen's entry is another one now. */
export function screenShown() {
  // The router gives the entry of an address that somebody has typed the number of the one before.
  if (isTyped) history.replaceState({ ...history.state, position: shownAt + 1 }, '')
  isTyped = false
  shownAt = positionOf(history.state) ?? shownAt
}

/** The app's own step, after finished work or an answered question: nothing that lies over the screen stops it. */
export function goBack(steps = 1) {
  if (holders) return void (postponedSteps = steps)
  const isMoving = goal !== undefined || isDeciding
  goal = Math.max(shownAt - steps, first)
  if (isMoving) return
  if (goal === shownAt) goal = undefined
  else approach(shownAt)
}

/** The user's step, by a control on the screen: it does what the phone's back key does. */
export function stepBack(steps = 1) {
  if (!closeCover()) goBack(steps)
}
