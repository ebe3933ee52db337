/*
 * Runs `storePhotoGroups` against a store that refuses certain photos a set number of times, and
 * counts its calls to see what is sent again and when the user is asked. Dialogs are answered
 * through `shown`. After each test the back key must be free and no question may be left open.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { RequestFailure } from '@/net/requestLayer'
import { shown } from '@/shell/dialogs'
import { isBackKeyHeld } from '@/shell/back'
import { storePhotoGroups } from './storePhotoGroups'

/** Photos by name, and how often each of them is refused before it is stored. */
function session(refusals: Record<string, number>) {
  const stored: string[] = []
  const store = vi.fn(async ({ file }: { file?: Blob }, { bizType }: { bizType?: string }) => {
    const name = await file!.text()
    if ((refusals[name] ?? 0) > 0) {
      // Counts down in the object that was passed in: a photo with 2 is stored at its third try.
      refusals[name]!--
      throw new RequestFailure('系统繁忙')
    }
    stored.push(`${bizType}:${name}`)
    return name
  })
  return { stored, store }
}
const group = (bizType: string, ...names: string[]) => ({
  bizId: 'GD1',
  bizType,
  photos: names.map((name) => ({ url: '', file: new Blob([name]) })),
})
const question = () => vi.waitFor(() => expect(shown.dialogs).toHaveLength(1))

afterEach(() => expect([isBackKeyHeld(), shown.dialogs]).toEqual([false, []]))

test('only what failed is sent again, and nothing is over before all groups are', async () => {
  const { stored, store } = session({ b: 1, d: 2 })
  expect(await storePhotoGroups('iot', [group('zb', 'a', 'b'), group('sc'), group('jn', 'c', 'd')], store)).toBe(true)
  expect(stored.toSorted()).toEqual(['jn:c', 'jn:d', 'zb:a', 'zb:b'])
  // Four first tries, then `b` once and `d` twice more. That makes three failed rounds over all
  // groups, which is just within the automatic retries, so no question comes up. The empty group
  // adds no call.
  expect(store).toHaveBeenCalledTimes(4 + 3)
})

test('after three retries of all groups together the user decides, who has three more then', async () => {
  // Eight refusals fill two rounds of four tries, each ending in a question; the ninth try stores
  // the photo.
  const { stored, store } = session({ a: 8 })
  const done = storePhotoGroups('iot', [group('zb', 'a')], store)
  await question()
  expect([store.mock.calls.length, isBackKeyHeld()]).toEqual([4, true])
  shown.dialogs[0]!.answer(true)
  await vi.waitFor(() => expect(store).toHaveBeenCalledTimes(8))
  await question()
  shown.dialogs[0]!.answer(true)
  await done
  expect(stored).toEqual(['zb:a'])
})

test('where one try takes a quarter of a minute, the user is asked before another', async () => {
  const { store } = session({ a: 9 })
  const clock = vi.spyOn(Date, 'now')
  const silent = vi.fn((...given: Parameters<typeof store>) => {
    // Each try moves the clock on by 15 seconds. After the first, 15 seconds are spent and another
    // 15 are to be expected: 30 is more than the patience of 20, so the question comes without a
    // retry.
    clock.mockReturnValue(Date.now() + 15_000)
    return store(...given)
  })
  const done = storePhotoGroups('iot', [group('zb', 'a')], silent)
  await question()
  expect(silent).toHaveBeenCalledTimes(1)
  shown.dialogs[0]!.answer(false)
  expect(await done).toBe(false)
  clock.mockRestore()
})

test('who gives up does not wait for what is on its way, and nothing is asked or sent any more', async () => {
  const { store } = session({ a: 99 })
  let arrive = () => {}
  const slow = vi.fn(() => new Promise<string>((_, reject) => (arrive = () => reject(new RequestFailure('')))))
  // `jn` hangs until `arrive` is called, while `zb` uses up its four tries and brings up the
  // question.
  const done = storePhotoGroups('iot', [group('zb', 'a'), group('jn', 'b')], (file, owner) =>
    owner.bizType === 'jn' ? slow() : store(file, owner),
  )
  await question()
  shown.dialogs[0]!.answer(false)
  expect(await done).toBe(false)
  // The late refusal meets the question that was already answered with no, so its group ends
  // without a new dialog or another try.
  arrive()
  await new Promise((later) => setTimeout(later, 20))
  expect([slow, store].map(({ mock }) => mock.calls.length)).toEqual([1, 4])
})

// An expired session is thrown on and not counted as a failed try, so the caller gets the very
// same error.
test('when the session ends, nobody is asked about photos', async () => {
  const ended = new RequestFailure('', { expired: true })
  await expect(storePhotoGroups('iot', [group('zb', 'a')], () => Promise.reject(ended))).rejects.toBe(ended)
})
