/** What a value says, whatever its form: a cleared field is '', null, [] or absent, a number may come as text. */
function essence(value: unknown): unknown {
  if (Array.isArray(value)) return value.length ? value.map(essence) : ''
  if (typeof value !== 'object' || value === null) return String(value ?? '')
  const fields = Object.entries(value)
    .map(([name, content]) => [name, essence(content)] as const)
    .filter(([, content]) => content !== '')
  return fields.length ? fields.sort(([a], [b]) => (a < b ? -1 : 1)) : ''
}

export const isSame = (one: unknown, other: unknown) => JSON.stringify(essence(one)) === JSON.stringify(essence(other))

/** How the fields of a record hang together. */
export interface FieldRules<T> {
  /**
   * Photos and other lists, as ids between commas, ids or records. What is added and removed counts one by one. A record
   * without an `id` is known by all that it says.
   */
  lists?: (keyof T)[]
  /** Fields that only make sense together, such as a name and its id: who changes one of them has settled all. */
  together?: (keyof T)[][]
}

interface Pictures<T> {
  /** The form as it began and, after tries of which nobody knows what became, as it was then. */
  before: T[]
  entered: T
  now: T
}

type ItemList = string | readonly unknown[] | null | undefined

const itemsOf = (list: ItemList): readonly unknown[] =>
  typeof list === 'string' ? list.split(',').filter(Boolean) : (list ?? [])
const idOf = (item: unknown) =>
  typeof item === 'object' && item
    ? String((item as { id?: unknown }).id ?? JSON.stringify(essence(item)))
    : String(item)

function mergedList(before: ItemList[], entered: ItemList, now: ItemList): ItemList {
  // Without a list the server keeps the one it has.
  if (entered === undefined || entered === null || now === undefined || now === null) return entered
  const idsOf = (list: ItemList) => new Set(itemsOf(list).map(idOf))
  const [own, present] = [idsOf(entered), idsOf(now)]
  // A link that a try has taken away may have been put back since.
  const pictures = before.map(idsOf)
  const isKnown = (id: string) => pictures.every((ids) => ids.has(id))
  const removed = new Set(pictures.flatMap((ids) => [...ids]).filter((id) => !own.has(id)))
  const merged = [
    ...itemsOf(now).filter((item) => !removed.has(idOf(item))),
    ...itemsOf(entered).filter((item) => !isKnown(idOf(item)) && !present.has(idOf(item))),
  ]
  // Where nobody else has added or removed one, they keep the order in which he has them.
  if (merged.length === own.size && merged.every((item) => own.has(idOf(item)))) return entered
  return typeof entered === 'string' ? merged.map(idOf).join() : merged
}

/**
 * What a form saves of a record on which several people work: the record as it is now, and over it what this user has
 * changed since his form began. Where both have changed a field, his stands. All pictures have the same fields, best
 * those of the request. A field that `now` does not have was left out of the answer, and is as it was.
 */
export function withOwnChanges<T extends object>(
  { before, entered, now }: Pictures<T>,
  { lists = [], together = [] }: FieldRules<T> = {},
): T {
  const isChanged = (field: keyof T) => before.some((picture) => !isSame(picture[field], entered[field]))
  const groupOf = (field: keyof T) => together.find((group) => group.includes(field)) ?? [field]
  const isOwn = (field: keyof T) => groupOf(field).some(isChanged)
  const isTold = (field: keyof T) => groupOf(field).some((one) => one in now)
  const fields = Object.keys(entered) as (keyof T)[]
  return Object.fromEntries(
    fields.map((field) => {
      const listOf = (picture: T) => picture[field] as ItemList
      if (lists.includes(field)) return [field, mergedList(before.map(listOf), listOf(entered), listOf(now))]
      return [field, isOwn(field) || !isTold(field) ? entered[field] : now[field]]
    }),
  ) as T
}
