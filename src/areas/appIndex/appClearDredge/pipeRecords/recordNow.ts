import { nowAs } from '@/components/form/dates'
import { sameCode } from '@/components/form/options'
import { readNow } from '@/net/presentRecord'
import { RequestFailure } from '@/net/requestFailure'
import type { Id, Paged } from '@/net/serviceTable'
import { dayOf, firstDay, onDays } from '../days'

type OfDays = Omit<ReturnType<typeof onDays>, 'pageSize'> & { pageSize: number }

/**
 * A record as it is now. No service answers one alone, so it is found among those of its day, or else of all later
 * ones: the server may give it another time with each save.
 */
export async function recordNow<R extends { id?: Id }>(
  ask: (query: OfDays) => Promise<Partial<Paged<R>> | undefined>,
  { id, time }: { id?: Id; time?: string },
): Promise<R | undefined> {
  const find = async (query: OfDays) => (await ask(query))?.records?.find((record) => sameCode(record.id, id))
  const day = dayOf(time)
  const found = day ? await find(onDays(day)) : undefined
  return found ?? find({ ...onDays(day || firstDay, nowAs('date')), pageSize: 99999 })
}

/** Right before a stored record is changed. */
export async function readStored<R extends object>(read: () => Promise<R | undefined>): Promise<R> {
  const { record } = await readNow(async () => ({ record: await read() }))
  if (!record) throw new RequestFailure('记录已被删除，请返回列表', { outdated: true })
  return record
}
