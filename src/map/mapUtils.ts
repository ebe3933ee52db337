import type { CityMap } from './contract'

/** A promise that somebody else fulfils. */
export interface Deferred<T> extends Promise<T> {
  resolve: (value: T) => void
  readonly state: 'pending' | 'resolved'
}

function customPromise<T = void>(): Deferred<T> {
  let fulfil!: (value: T) => void
  const deferred = Object.assign(new Promise<T>((done) => (fulfil = done)), {
    state: 'pending' as Deferred<T>['state'],
    resolve(value: T) {
      deferred.state = 'resolved'
      fulfil(value)
    },
  })
  return deferred
}

/** Runs once the calls have stopped for so many milliseconds, with what the last one brought. */
function debounce<A extends unknown[]>(run: (...last: A) => void, delay: number) {
  let timer: ReturnType<typeof setTimeout> | undefined
  return (...last: A) => {
    clearTimeout(timer)
    timer = setTimeout(run, delay, ...last)
  }
}

/** Runs at once, and then at most once in so many milliseconds. What the last call brought is never lost. */
function throttle<A extends unknown[]>(run: (...last: A) => void, interval: number) {
  let resting = false
  let missed: A | undefined
  function start(call: A) {
    resting = true
    setTimeout(() => {
      resting = false
      const next = missed
      missed = undefined
      if (next) start(next)
    }, interval)
    run(...call)
  }
  return (...call: A) => {
    if (resting) missed = call
    else start(call)
  }
}

const isRecord = (value: unknown): value is object => {
  const kind = value && typeof value === 'object' ? Object.getPrototypeOf(value) : undefined
  return kind === Object.prototype || kind === null
}

/** A copy with all nested records and lists. Files, dates and map objects stay the same ones. */
function deepClone<T>(value: T): T {
  if (Array.isArray(value)) return value.map(deepClone) as T
  if (!isRecord(value)) return value
  return Object.fromEntries(Object.entries(value).map(([name, part]) => [name, deepClone(part)])) as T
}

export const mapUtils = {
  customPromise,
  debounce,
  /** For what follows the map's movements. */
  debounce2: <A extends unknown[]>(run: (...last: A) => void) => debounce(run, 200),
  throttle,
  deepClone,
  /** Moves a layer, if the map has it; the number of layers puts it on top. */
  setMapOrder(map: CityMap, id: string, index: number) {
    const layer = map.findLayerById(id)
    if (layer) map.reorder(layer, index)
  },
}
