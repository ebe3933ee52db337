/*
 * Runs `useStateLists` against a server that notes each question and can be told to fail. The
 * effect scope stands in for a component, since the lists keep watchers. `asks` empties the notes,
 * acts, waits and returns what was asked meanwhile, so each expectation covers one step; the steps
 * of a test build on each other.
 */
import { effectScope, nextTick } from 'vue'
import { expect, test, vi } from 'vitest'
import { useStateLists } from './useStateLists'

const states = [
  { title: '未处理', value: 0, counted: true },
  { title: '处理中', value: 1 },
  { title: '待审核', value: 2, counted: true },
  { title: '已完成', value: 3 },
]
const answered = () => new Promise((later) => setTimeout(later))

/** Tabs whose questions are written down as "state word". */
function setUp() {
  let asked: string[] = []
  let fails = false
  const ask = async (state: number, { word }: { word: string }) => {
    asked.push(`${state} ${word}`)
    if (fails) throw new Error()
    return { records: [{ id: state }], totalRecord: 5 }
  }
  const lists = effectScope().run(() => useStateLists(states, ask, { word: 'all' }))!
  return {
    lists,
    break: (isBroken: boolean) => (fails = isBroken),
    async asks(act: () => unknown) {
      asked = []
      act()
      // The watcher on the shown tab runs by the next tick; the timer after it lets the answers
      // arrive.
      await nextTick()
      await answered()
      return asked
    },
  }
}

test('only what is seen is asked for, and anew only when somebody comes back or searches', async () => {
  const { lists, asks } = setUp()
  expect(await asks(lists.refresh)).toEqual(['0 all', '2 all'])
  expect(lists.tabs.value.map(({ count }) => count)).toEqual([5, 0, 5, 0])
  expect(await asks(() => (lists.shown.value = 1))).toEqual(['1 all'])
  // The refresh has already fetched this list for its badge, so it is still fresh.
  expect(await asks(() => (lists.shown.value = 2))).toEqual([])
  expect(await asks(lists.refresh)).toEqual(['0 all', '2 all'])
  expect(await asks(() => (lists.shown.value = 1))).toEqual(['1 all'])
  // Tab 1 is showing, so it is asked along with the two that have badges.
  expect(await asks(() => lists.search({ word: 'pump' }))).toEqual(['0 pump', '1 pump', '2 pump'])
})

test('who tries again in one tab gets the badges of the others, too', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const { lists, asks, ...server } = setUp()
  server.break(true)
  await asks(lists.refresh)
  server.break(false)
  // Lists 0 and 2 have both failed. When the shown one goes from failed to loading, the other is
  // asked again too; list 1 was never asked and stays out.
  expect(await asks(() => lists.listOf(0).more())).toEqual(['0 all', '2 all'])
  expect(lists.tabs.value[2]!.count).toBe(5)
})
