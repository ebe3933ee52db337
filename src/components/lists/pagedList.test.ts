/*
 * Exercises the paged list with questions that stay open until a test answers or fails them
 * through `asked`, whose order is the order of asking. That lets a test hold one question back
 * while another overtakes it, and look at the list in between. Each step awaits the promise of the
 * list's method, as the answer is taken in only then. Toasts are read through `told`, which also
 * empties them.
 */
import { effectScope } from 'vue'
import { expect, test, vi } from 'vitest'
import { readAllAnew } from '@/net/readAnew'
import type { Paged } from '@/net/serviceTable'
import { shown } from '@/shell/dialogs'
import * as navigation from '@/shell/navigation'
import { type ListOptions, usePagedList } from './pagedList'

interface Item {
  id: number
  name?: string
  place?: string
}
/**
 * With a total of 0, `totalPage` alone decides whether the list is complete.
 */
const page = (ids: number[], totalPage = 2): Paged<Item> => ({
  records: ids.map((id) => ({ id })),
  totalPage,
  totalRecord: 0,
})

/** A list whose questions are answered by hand, in any order. */
function setUp(options: ListOptions<Item> = {}) {
  const asked: { query: object; answer: (answer: Paged<Item>) => void; fail: (error: Error) => void }[] = []
  const ask = (query: { group: string }) =>
    new Promise<Paged<Item>>((answer, fail) => void asked.push({ query, answer, fail }))
  const list = effectScope().run(() => usePagedList(ask, options))!
  return { asked, list, ids: () => list.items.map(({ id }) => id) }
}

test('a new search drops what is still under way for the earlier one', async () => {
  const { asked, list, ids } = setUp()
  const first = list.search({ group: 'a' })
  const second = list.search({ group: 'b' })
  asked[1]!.answer(page([3]))
  await second
  // The earlier answer comes last and must be dropped, although its question succeeded.
  asked[0]!.answer(page([1, 2]))
  await first
  expect(ids()).toEqual([3])
  expect(list.query).toEqual({ group: 'b' })
})

test('pages follow each other, one at a time, until there are no more', async () => {
  const { asked, list, ids } = setUp()
  const first = list.search({ group: 'a' })
  // The first page is still loading, so this asks nothing.
  void list.more()
  expect(asked).toHaveLength(1)
  asked[0]!.answer(page([1, 2]))
  await first

  const second = list.more()
  expect(asked[1]!.query).toEqual({ group: 'a', pageNumber: 2, pageSize: 10 })
  // Something new at the top has moved a known record here.
  asked[1]!.answer(page([2, 3]))
  await second
  expect(ids()).toEqual([1, 2, 3])
  expect(list.state).toBe('complete')
  void list.more()
  expect(asked).toHaveLength(2)
})

test('a page that failed is asked for again, and the others stay', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const { asked, list, ids } = setUp()
  const first = list.search({ group: 'a' })
  asked[0]!.answer(page([1]))
  await first
  const failing = list.more()
  asked[1]!.fail(new Error('该片区正在整编'))
  await failing
  expect(list).toMatchObject({ state: 'failed', error: '该片区正在整编' })
  // The failed page never raised the page count, so 1 + 1 = 2 is asked for again.
  void list.more()
  expect(asked[2]!.query).toMatchObject({ pageNumber: 2 })
  expect(ids()).toEqual([1])
})

test('what is there is asked for anew at once, stays until the answer has come, and goes on behind it', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const { asked, list, ids } = setUp({ pageSize: 2 })
  // Two of three pages are loaded, so the list holds four records and is not complete.
  for (const answer of [page([1, 2], 3), page([3, 4], 3)]) {
    const next = asked.length ? list.more() : list.search({ group: 'a' })
    asked.at(-1)!.answer(answer)
    await next
  }
  const failing = list.reload()
  // Two pages of 2 are asked for as one page of 4, which replaces the items in one go.
  expect(asked[2]!.query).toEqual({ group: 'a', pageNumber: 1, pageSize: 4 })
  asked[2]!.fail(new Error())
  await failing
  expect(ids()).toEqual([1, 2, 3, 4])

  // What failed was not the next page.
  const again = list.more()
  asked[3]!.answer(page([2, 3, 4, 5]))
  await again
  // Four records at 2 to a page count as two pages again, so the next question is for page 3 in
  // the usual size.
  expect([ids(), list.state]).toEqual([[2, 3, 4, 5], 'idle'])
  void list.more()
  expect(asked[4]!.query).toEqual({ group: 'a', pageNumber: 3, pageSize: 2 })

  // Nobody knows what became of a record: the next page alone would not tell.
  readAllAnew()
  expect(asked[5]!.query).toEqual({ group: 'a', pageNumber: 1, pageSize: 4 })
})

/** What the user has been told since. */
const told = () => shown.toasts.splice(0).map(({ text }) => text)

test('a tapped record is read anew with its list, also while that is being loaded', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const { asked, list } = setUp()
  const first = list.search({ group: 'a' })
  asked[0]!.answer(page([1, 2]))
  await first
  const [old, gone] = list.items

  // The first tap starts a reload; the second finds it under way and waits for the same answer, so
  // only one question is added.
  const [found, missing] = [list.current(old!), list.current(gone!)]
  expect(asked).toHaveLength(2)
  asked[1]!.answer(page([1], 1))
  expect(await found).toBe(list.items[0])
  // The reload brings new objects, so the record is found by its `id` and not by identity.
  expect(await found).not.toBe(old)
  expect([await missing, told()]).toEqual([undefined, ['记录已更新，请重新确认']])

  // Here the reading itself fails, so the user is told to try again and not that the record has
  // changed.
  const unread = list.current(old!)
  asked[2]!.fail(new Error())
  expect([await unread, told()]).toEqual([undefined, ['未能读取最新内容，请重试']])
})

test('a tapped record is found on a later page, where new ones at the top have moved it', async () => {
  const { asked, list, ids } = setUp({ pageSize: 2 })
  const first = list.search({ group: 'a' })
  asked[0]!.answer(page([1, 2]))
  await first
  const moved = list.current(list.items[1]!)
  asked[1]!.answer(page([3, 1]))
  // The next page is asked for only after the reload has been taken in and searched in vain, which
  // takes a few turns.
  await vi.waitFor(() => expect(asked).toHaveLength(3))
  expect(asked[2]!.query).toEqual({ group: 'a', pageNumber: 2, pageSize: 2 })
  asked[2]!.answer(page([2]))
  expect([await moved, ids(), told()]).toEqual([{ id: 2 }, [3, 1, 2], []])
})

test('nobody waits for later pages once he has left', async () => {
  const { asked, list } = setUp()
  const first = list.search({ group: 'a' })
  asked[0]!.answer(page([1]))
  await first
  // `current` notes the screen at the tap and compares it once the answer is there.
  const screen = vi.spyOn(navigation, 'shownScreen').mockReturnValue({ name: 'list' } as never)
  const gone = list.current(list.items[0]!)
  screen.mockReturnValue({ name: 'other' } as never)
  // Record 1 is not in this answer and a second page exists, so without the change of screen page
  // 2 would be asked for. Now the search ends, and no toast appears on the other screen.
  asked[1]!.answer(page([2]))
  expect([await gone, asked.length, told()]).toEqual([undefined, 2, []])
  screen.mockRestore()
})

test('where a service answers one record, the list is left alone and shows it', async () => {
  // Answers without a `place`, and for record 2 with nothing at all.
  const one = vi.fn(async ({ id }: Item): Promise<Item | undefined> => (id === 1 ? { id, name: 'new' } : undefined))
  const { asked, list } = setUp({ one })
  const first = list.search({ group: 'a' })
  asked[0]!.answer(page([1, 2]))
  await first

  // What only the list tells of it stays.
  list.change({ id: 1, name: 'old', place: 'a' })
  // The answer is laid over the tapped record: `name` is replaced, while `place` stays.
  expect(await list.current(list.items[0]!)).toEqual({ id: 1, name: 'new', place: 'a' })
  expect([asked.length, list.items[0]!.name]).toEqual([1, 'new'])
  // A record that has gone is gone from the list, too.
  expect([await list.current(list.items[1]!), told()]).toEqual([undefined, ['记录已更新，请重新确认']])
  // The second question is the reload that a vanished record sets off, since only a fresh answer
  // can take it out of the list.
  expect(asked).toHaveLength(2)
})
