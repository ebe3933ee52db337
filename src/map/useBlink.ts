import { shallowRef, watch } from 'vue'
import type { Graphic, Layer } from './contract'
import { useOnScreen } from './useMap'

/** A function is told each change, for a sign that pulses instead of disappearing. */
export type Blinking = Graphic | Layer | ((on: boolean) => void)

function show(target: Blinking, on: boolean) {
  if (typeof target === 'function') target(on)
  else target.visible = on
}

const isRemoved = (target: Blinking) => typeof target !== 'function' && 'geometry' in target && !target.layer

/**
 * `blink(a, b)` makes graphics or layers blink in place of those before, which stay visible. Blinking pauses behind
 * another screen, and ends with `stop`, with the component, or when its graphics have left their layers.
 */
export function useBlink(milliseconds = 1000) {
  const blinking = shallowRef<Blinking[]>([])
  const onScreen = useOnScreen()
  const stop = () => void (blinking.value = [])

  watch(
    [blinking, onScreen],
    ([targets, isShown], _, onCleanup) => {
      if (!targets.length || !isShown) return
      let on = true
      const timer = setInterval(() => {
        if (targets.every(isRemoved)) return stop()
        on = !on
        for (const target of targets) show(target, on)
      }, milliseconds)
      onCleanup(() => {
        clearInterval(timer)
        if (!on) for (const target of targets) show(target, true)
      })
    },
    { flush: 'sync' },
  )

  const blink = (...targets: (Blinking | undefined)[]) =>
    void (blinking.value = targets.filter((target) => target !== undefined))
  return { blink, stop }
}
