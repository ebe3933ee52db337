import type { Id } from '@/net/serviceTable'

/**
 * Check-ins whose photos have begun to go out from this phone and are not complete, each with the photos that it had
 * before. The server knows only which have arrived, not how many belong to it.
 */
const key = 'dutyPhotosUnderWay'

const read = () => JSON.parse(localStorage.getItem(key) ?? '{}') as Record<string, Id[]>
const write = (underWay: Record<string, Id[]>) => localStorage.setItem(key, JSON.stringify(underWay))

export const photosUnderWay = {
  /** Nothing when none are under way. */
  before: (id: Id): Id[] | undefined => read()[id],
  begin: (id: Id, held: Id[]) => write({ ...read(), [id]: held }),
  end(id: Id) {
    const underWay = read()
    delete underWay[id]
    write(underWay)
  },
}
