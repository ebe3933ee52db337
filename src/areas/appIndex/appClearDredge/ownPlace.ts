import { locateOrTell } from '@/location/tellUnlocated'

type Place = { x: number | ''; y: number | '' }

/** The user's place, for lists that come nearest first. `source` names the list in the system log. */
export function createOwnPlace(source: string) {
  let last: Place = { x: '', y: '' }
  let locating = Promise.resolve()

  async function find() {
    last = (await locateOrTell(source)) ?? last
  }

  return {
    locate: () => void (locating = find()),
    /** Waits for a running `locate`. When that fails it is the place before, which is empty at first. */
    known: () => locating.then(() => last),
  }
}
