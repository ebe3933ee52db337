import type { RouteStep, TeamType } from '@/net/emergencyService'
import type { Id } from '@/net/serviceTable'

/* What the emergency screens hand each other, by bus and by storage. */

/** The drive of a crew that has just turned out. */
export interface StartReportPayload {
  dutyNavigationRoutes: RouteStep[]
  durationSeconds: number | string
  carName: string
  origin?: string
  teamType?: TeamType
}

declare module '@/shell/eventBus' {
  interface BusEvents {
    /** The user has answered a warning. */
    'ec-startPlan-startPrepare': void
    /** He has turned out. */
    'ec-startPlan-startReport': StartReportPayload | undefined
    /** His duty is over. */
    'ec-endPlan': void
    'ec-scanQRCode-success': string
  }
}

const text = (storage: Storage, key: string) => ({
  get: () => storage.getItem(key) ?? undefined,
  set: (value: string) => storage.setItem(key, value),
  remove: () => storage.removeItem(key),
})

function storedRecord<T>(storage: Storage, key: string) {
  const stored = text(storage, key)
  return {
    get(): T | undefined {
      try {
        return (JSON.parse(stored.get() ?? 'null') as T | null) ?? undefined
      } catch {
        return undefined
      }
    },
    set: (value: T) => stored.set(JSON.stringify(value)),
    remove: stored.remove,
  }
}

/** Brings route and arrival check back after a restart. */
export const storedTrip = storedRecord<StartReportPayload>(localStorage, 'ec-startPlan-startReport-payload')
/** Where the navigation apps lead: "latitude,longitude". */
export const storedEndPoint = text(localStorage, 'ec-mapApp-endPointLocation')

/** Chosen for a turn-out that is not sent yet. */
export const storedMembers = storedRecord<Id[]>(sessionStorage, 'ec-selectMember')
/** True: the point-picking map begins afresh. */
export const storedPickerReset = storedRecord<boolean>(sessionStorage, 'flagecHandleMap_resetPageData')
/** Of a risk point that was just added or moved. A patrol owes a report on it. */
export const storedPointName = text(sessionStorage, 'handleMap-addWaterPoint-name')
/** Where that is: several may bear its name. */
export const storedPointPlace = storedRecord<{ x: number; y: number }>(sessionStorage, 'ec-addedPoint')

/** The point of the dispatch that is the crew's task. None on any other task. */
export const storedDispatch = storedRecord<{ pointId?: Id }>(sessionStorage, 'ec-dispatch')
/** The user has given his task another point, or its first (from 0): what he has begun to report goes on. */
export const storedTaskMove = storedRecord<Record<'from' | 'to', Id>>(sessionStorage, 'ec-taskMove')

export interface TemporaryPoint {
  origin: 'ecMap' | 'ecHandleMap'
  x: number
  y: number
  name: string
}
/** Where an extra turn-out is going to stand. */
export const storedTemporaryPoint = storedRecord<TemporaryPoint>(sessionStorage, 'ec-showCurPosBdPoint')
export const storedNewRoad = storedRecord<Record<'street' | 'district' | 'unit' | 'wkt', string>>(
  sessionStorage,
  'ecHandleMap-newRoad',
)

const currentUser = () => localStorage.getItem('userId') ?? ''
const tripOwner = text(localStorage, 'ec-startPlan-userId')

/** Crews share phones, and local storage outlasts a restart: the drive of another account is dropped. */
export function claimStoredTrip() {
  if ((tripOwner.get() ?? currentUser()) !== currentUser()) {
    storedTrip.remove()
    storedEndPoint.remove()
  }
  tripOwner.set(currentUser())
}

/**
 * A record in local storage that only its writer reads, replaces or removes. The first who stores one gets the key
 * itself, and each other account a key of its own.
 */
export function ownRecord<T extends object>(key: string) {
  const common = storedRecord<T & { userId?: string }>(localStorage, key)
  const own = () => storedRecord<T & { userId?: string }>(localStorage, `${key}-${currentUser()}`)
  const isOthers = () => (common.get()?.userId ?? currentUser()) !== currentUser()
  const place = () => (own().get() || isOthers() ? own() : common)
  return {
    get: (): T | undefined => place().get(),
    set: (record: T) => place().set({ ...record, userId: currentUser() }),
    remove: () => place().remove(),
    /** For all accounts: local storage is small, and who left a record may never come back. */
    removeWhere(isOver: (record: T) => boolean) {
      for (const name of Object.keys(localStorage).filter((name) => name.startsWith(key))) {
        const stored = storedRecord<T>(localStorage, name)
        const record = stored.get()
        if (record && isOver(record)) stored.remove()
      }
    },
  }
}
