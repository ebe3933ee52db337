const hour = 60
const day = 24 * hour
/** Minutes between two labels. */
const steps = [5, 10, 15, 30, hour, 2 * hour, 3 * hour, 6 * hour, 12 * hour, day, 2 * day, 4 * day, 7 * day, 14 * day]
const maxLabels = 4

/** Of "HH:mm" or "YYYY-MM-DD HH:mm:ss", as the clock shows them: a multiple of `day` is midnight in every zone. */
function minutesOf(time: string) {
  const [, year = 1970, month = 1, date = 1, hours, minutes] = /^(?:(\d+)-(\d+)-(\d+) )?(\d\d):(\d\d)/.exec(time) ?? []
  return Date.UTC(Number(year), Number(month) - 1, Number(date), Number(hours), Number(minutes)) / 60_000
}

/**
 * For the `axisLabel` of a category axis of times: labels at 06:00 and 12:00, not at every so many readings.
 * Where no reading falls on the round time, the next one is labelled.
 */
export function roundTicks(times: string[]) {
  const minutes = times.map(minutesOf)
  const span = Math.abs(minutes.at(-1)! - minutes[0]!)
  const step = span ? steps.find((one) => span / one <= maxLabels) : undefined
  if (!step) return {}
  const periodOf = (index: number) => Math.floor(minutes[index]! / step)
  const isRound = (index: number) => (index ? periodOf(index) !== periodOf(index - 1) : minutes[0]! % step === 0)
  return { interval: isRound, hideOverlap: true }
}
