/*
 * Checks that an opened record and its list stay in step in both directions: the list's new items
 * reach the record, and what `change` stores reaches the list. Each question copies the server's
 * records when it is asked and waits in `arrivals` until a test releases it, so a change can fall
 * between the two.
 */
import { expect, test } from 'vitest'
import { effectScope } from 'vue'
import { useOpenedRecord } from './openedRecord'
import { usePagedList } from './pagedList'

interface Entry {
  id?: number | string
  name: string
  level: number
}

/** What the server holds, and a list whose answers leave it at once but arrive when they are told to. */
async function opened() {
  const server: Entry[] = [{ id: 1, name: '破裂', level: 1 }]
  const arrivals: (() => void)[] = []
  const ask = () => {
    const answer = structuredClone(server)
    return new Promise<Entry[]>((resolve) => void arrivals.push(() => resolve(answer)))
  }
  const scope = effectScope()
  const list = scope.run(() => usePagedList(ask))!
  const { record, change } = scope.run(() => useOpenedRecord<Entry>(list))!
  const first = list.search({})
  arrivals.shift()!()
  await first
  record.value = list.items[0]
  return { server, arrivals, list, record, change }
}

test('what a detail has stored is in the list, whenever that was loaded again', async () => {
  const { server, arrivals, list, record, change } = await opened()
  const overtaken = list.search({})
  // The answer under way was copied before this, so it brings the old name and level 1. Only the
  // name passed to `change` is laid over it.
  Object.assign(server[0]!, { name: '腐蚀', level: 2 })
  change({ name: '腐蚀' })
  arrivals.shift()!()
  await overtaken
  expect(list.items).toEqual([{ id: 1, name: '腐蚀', level: 1 }])

  const later = list.reload()
  arrivals.shift()!()
  await later
  expect(record.value).toEqual({ id: 1, name: '腐蚀', level: 2 })
  change({ level: 3 })
  // `list.change` builds a new object for the record, and the watcher puts that very one into
  // `record` at once.
  expect(list.items[0]).toBe(record.value)
})

test('a new record becomes the one that the list brings', async () => {
  const { server, arrivals, list, record, change } = await opened()
  record.value = { name: '渗漏', level: 1 }
  // The text '2' matches the number 2 that the list brings, so the record then takes on the list's
  // own object.
  change({ id: '2' })
  server.unshift({ id: 2, name: '渗漏', level: 1 })
  const search = list.search({})
  arrivals.shift()!()
  await search
  change({ level: 4 })
  expect(list.items).toEqual([
    { id: 2, name: '渗漏', level: 4 },
    { id: 1, name: '破裂', level: 1 },
  ])
})
