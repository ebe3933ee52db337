import { ref } from 'vue'

/** Seconds until something may be done again. */
export function countdown(left = 0) {
  const seconds = ref(left)
  let timer: ReturnType<typeof setInterval> | undefined

  /** Stands still, with nothing left to wait for unless told otherwise. */
  const stop = (value = 0) => {
    clearInterval(timer)
    seconds.value = value
  }
  const start = (value: number) => {
    stop(value)
    const begin = Date.now()
    timer = setInterval(() => {
      // By the clock: phones hold timers back while the user is away reading the message.
      seconds.value = Math.max(0, value - Math.round((Date.now() - begin) / 1000))
      if (!seconds.value) stop()
    }, 1000)
  }
  return { seconds, start, stop }
}
