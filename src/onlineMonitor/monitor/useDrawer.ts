import { computed, onBeforeUnmount, onMounted, ref, shallowRef, type Ref } from 'vue'
import { stepAfter, type Step } from './swipes'

interface Parts {
  /** What the thumb holds. */
  handle: Ref<HTMLElement | null>
  /** What shows under the handle at the first step. */
  head: Ref<HTMLElement | null>
  /** The page that it comes up over. */
  page: () => HTMLElement | null | undefined
}

/** Open, it leaves the upper part of the page in sight. */
const share = 0.64

/** A drawer at the lower edge that follows the thumb and comes to rest at one of three steps. */
export function useDrawer({ handle, head, page }: Parts) {
  const step = ref<Step>(0)
  const heights = shallowRef<[number, number, number]>([0, 0, 0])

  const measure = () => {
    const closed = handle.value?.offsetHeight
    // Out of sight, things have no height.
    if (!closed) return
    const [last, lastSearch] = heights.value
    const search = head.value?.offsetHeight || lastSearch - last
    heights.value = [closed, closed + search, Math.round((page()?.offsetHeight ?? 0) * share)]
  }
  const observer = new ResizeObserver(measure)
  onMounted(() => [handle.value, head.value, page()].forEach((part) => part && observer.observe(part)))
  onBeforeUnmount(() => observer.disconnect())

  /** Pixels that the thumb has moved it up. */
  const pulled = ref<number>()
  let from = 0
  let wasPulled = false

  const open = computed(() => {
    const [closed, , whole] = heights.value
    return Math.min(whole, Math.max(closed, heights.value[step.value] + (pulled.value ?? 0)))
  })

  return {
    step,
    isHeld: computed(() => pulled.value !== undefined),
    /** Pixels of the whole drawer. */
    height: computed(() => heights.value[2]),
    /** Those that it covers at rest. */
    covered: computed(() => heights.value[step.value]),
    /** Those that stay below the edge. */
    sunk: computed(() => heights.value[2] - open.value),
    grip: {
      pointerdown(event: PointerEvent) {
        ;(event.currentTarget as HTMLElement).setPointerCapture(event.pointerId)
        from = event.clientY
        wasPulled = false
        pulled.value = 0
      },
      pointermove({ clientY }: PointerEvent) {
        if (pulled.value !== undefined) pulled.value = from - clientY
      },
      pointerup() {
        const next = stepAfter(step.value, heights.value, pulled.value ?? 0)
        wasPulled = next !== step.value
        step.value = next
        pulled.value = undefined
      },
      pointercancel: () => void (pulled.value = undefined),
      click() {
        // Some browsers take the end of a pull for a tap, too.
        if (!wasPulled) step.value ||= 1
        wasPulled = false
      },
    },
  }
}
