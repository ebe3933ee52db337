import type { ClearDredgeFacility } from '../records'

type Known = Pick<ClearDredgeFacility, 'usid'>

/** Each once, in the order of picking. */
export function withAdded<F extends Known>(list: readonly F[], found: readonly F[]): F[] {
  const all = new Map(list.map((one) => [one.usid, one]))
  for (const one of found) if (!all.has(one.usid)) all.set(one.usid, one)
  return [...all.values()]
}

export function without<F extends Known>(list: readonly F[], found: readonly Known[]): F[] {
  const gone = new Set(found.map(({ usid }) => usid))
  return list.filter(({ usid }) => !gone.has(usid))
}

export const numberShown = ({ workId, usid }: ClearDredgeFacility) => workId?.trim() || usid

const doubleTap = 500

/** A tap locates once it is clear that no second one follows; a second one on the same chip removes. */
export function chipTaps<F extends Known>(locate: (one: F) => void, remove: (one: F) => void) {
  const waiting = new Map<string, ReturnType<typeof setTimeout>>()
  const forget = (usid: string) => {
    clearTimeout(waiting.get(usid))
    return waiting.delete(usid)
  }
  return {
    tap(one: F) {
      if (forget(one.usid)) return remove(one)
      const timer = setTimeout(() => forget(one.usid) && locate(one), doubleTap)
      waiting.set(one.usid, timer)
    },
    cancel: () => [...waiting.keys()].forEach(forget),
  }
}
