import { getCurrentLocation, inGrid } from '@/location/locateHelper'
import { tellUnlocated } from '@/location/tellUnlocated'

type Place = { x: number | ''; y: number | '' }

/** The user's place, for lists that come nearest first. `source` names the list in the system log. */
export function createOwnPlace(source: string) {
  let last: Place = { x: '', y: '' }
  let locating = Promise.resolve()

  async function find() {
    try {
      last = await inGrid(await getCurrentLocation())
    } catch (error) {
      tellUnlocated(error, source)
    }
  }

  return {
    locate: () => void (locating = find()),
    /** Waits for a running `locate`. When that fails it is the place before, which is empty at first. */
    known: () => locating.then(() => last),
  }
}
