import { computed, onBeforeUnmount, onMounted, ref, shallowRef, type Ref } from 'vue'
import { stepAfter, type Step } from '@/areas/onlineMonitor'

interface Parts {
  /** What the thumb holds. */
  handle: Ref<HTMLElement | null>
  /** What shows under the handle at the first step. */
  head: Ref<HTMLElement | null>
  /** Where it stands at the lower edge of the page, on top of what else there is. */
  dock: () => HTMLElement | null | undefined
}

/** Open, it leaves the upper part of what lies above that in sight. */
const share = 0.64

/** A drawer at the lower edge that follows the thumb and comes to rest at one of three steps. */
export function useDrawer({ handle, head, dock }: Parts) {
  const step = ref<Step>(0)
  /** Pixels of what stands below it. */
  const below = ref(0)
  const page = () => dock()?.parentElement
  const heights = shallowRef<[number, number, number]>([0, 0, 0])

  const measure = () => {
    below.value = dock()?.offsetHeight ?? 0
    const closed = handle.value?.offsetHeight
    // Out of sight, things have no height.
    if (!closed) return
    const [last, lastSearch] = heights.value
    const search = head.value?.offsetHeight || lastSearch - last
    const whole = Math.max(closed, Math.round(((page()?.offsetHeight ?? 0) - below.value) * share))
    heights.value = [closed, Math.min(closed + search, whole), whole]
  }
  const observer = new ResizeObserver(measure)
  onMounted(() => [handle.value, head.value, dock(), page()].forEach((part) => part && observer.observe(part)))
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
    below,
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
