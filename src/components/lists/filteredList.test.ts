/*
 * Drives the filtered list, the cached dictionary, the pager and the column sum against stubs.
 * `opened` hands over a list that has been entered and an `ask` whose first call is wiped, so
 * expectations count later questions only. Time is faked, so the pause after typing passes only as
 * a test advances it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { changeUser } from '@/shell/session'
import { cachedDictionary } from './dictionary'
import { useFilteredList } from './filteredList'
import { pageNumbers } from './pageNumbers'
import { columnSum } from './tableColumns'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

async function opened() {
  const ask = vi.fn(async (_query: object) => ({ records: [{ id: 1 }], totalPage: 3 }))
  const list = effectScope().run(() =>
    useFilteredList({ ask, filters: () => ({ company: '', kinds: [] as number[] }), choices: () => ({ tab: 0 }) }),
  )!
  // Until something was searched for, `query` is undefined and neither a keyword nor a choice asks
  // anything.
  await list.enter()
  ask.mockClear()
  return { list, ask }
}

test('a keyword is searched for once, after a pause', async () => {
  const { list, ask } = await opened()
  // Each change restarts the 500 ms pause: after 800 ms in all, only 400 have passed since the
  // last one, and 100 more set off the search.
  for (const typed of ['东', '东区 ']) {
    list.keyword = typed
    await vi.advanceTimersByTimeAsync(400)
  }
  expect(ask).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(100)
  expect(ask.mock.calls).toMatchObject([[{ keyword: '东区', pageNumber: 1 }]])
})

test('filters count only once they are applied, choices at once', async () => {
  const { list, ask } = await opened()
  list.pending.kinds.push(2)
  list.choices.tab = 1
  await vi.runAllTimersAsync()
  expect(ask.mock.calls).toMatchObject([[{ kinds: [], tab: 1 }]])
  expect(list.isFiltered).toBe(false)

  await list.apply()
  // `apply` took a copy, so this 3 stays in the sheet: the next page is still asked for with
  // `[2]`, and `discard` drops it.
  list.pending.kinds.push(3)
  await list.more()
  expect(ask.mock.lastCall).toMatchObject([{ kinds: [2], pageNumber: 2 }])
  expect(list.isFiltered).toBe(true)
  list.discard()
  expect(list.pending.kinds).toEqual([2])

  await list.reset()
  expect(ask.mock.lastCall).toMatchObject([{ kinds: [], tab: 1, pageNumber: 1 }])
})

test('a visit finds the list as it was left, unless it is told to reload', async () => {
  const { list, ask } = await opened()
  await list.enter()
  expect(ask).not.toHaveBeenCalled()

  list.keyword = '东'
  // The restart empties the keyword, sets the tab and searches; the watchers then find the
  // question equal to the last query and ask nothing more.
  await list.enter(true, { tab: 2 })
  await vi.runAllTimersAsync()
  expect(ask.mock.calls).toMatchObject([[{ keyword: '', tab: 2 }]])
})

test('a dictionary is asked for once, again after a failure, and never shows what another user was sent', async () => {
  const ask = vi.fn<() => Promise<{ id: number; name: string }[]>>()
  const dictionary = cachedDictionary(ask)
  const options = dictionary.options((all) => all, 'id', 'name')
  ask.mockRejectedValueOnce(new Error('offline')).mockResolvedValue([{ id: 1, name: '东区' }])
  await changeUser('first')
  await expect(dictionary.load()).rejects.toThrow()
  await Promise.all([dictionary.load(), dictionary.load()])
  expect(ask).toHaveBeenCalledTimes(2)
  expect(options.value).toEqual([{ code: 1, label: '东区' }])

  await changeUser('second')
  // `forget` wipes what has come and lets go of what is under way, so a late answer resolves its
  // `load` but stays out of `options`.
  await Promise.all([dictionary.load(), changeUser('third')])
  expect(options.value).toEqual([])
})

// Page 5 of 9 would start at 5 - 1 = 4; page 9 would start at 8, but is held at 9 - 4 + 1 = 6 so
// that the run stays full.
test.each([
  [1, 2, [1, 2]],
  [5, 9, [4, 5, 6, 7]],
  [9, 9, [6, 7, 8, 9]],
])('page %i of %i offers %j', (page, pages, offered) => expect(pageNumbers(page, pages)).toEqual(offered))

// Plain addition makes 0.1 + 0.2 a little more than 0.3, so the exact `toBe` asks for a rounded
// sum too.
test('a sum takes what reads as a number', () => {
  const rows = [0.1, '0.2', null, '无', ''].map((length) => ({ length }))
  expect(columnSum({ label: '长度', text: 'length', sum: true }, rows)).toBe(0.3)
})
