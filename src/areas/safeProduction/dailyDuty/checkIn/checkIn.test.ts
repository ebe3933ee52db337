/*
 * Runs the check-in against a small server made of mocks. `checks` holds its records, and
 * `troubles` is a queue from which each upload takes its ending. The photo store and the notes in
 * `localStorage` are the real ones, so a test sets the troubles, checks in once or more, and
 * compares both the outcome and what the server holds.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { storePhoto } from '@/components/photos/storePhotos'
import { RequestFailure } from '@/net/requestFailure'
import { safeProdService, type DailyPerformCheck, type DutyProject, type NewCheck } from '@/net/safeProdService'
import { createCheckIn, isCheckedIn, remarkAfterSwitch } from './checkIn'

vi.mock('@/components/photos/storePhotos')
vi.mock('@/net/logService')
vi.mock('@/net/safeProdService')

const photos = ['a', 'b'].map((url) => ({ url, file: new Blob([url]) }))
const record = {} as NewCheck
const [save, withdraw, upload, remove, history] = [
  vi.mocked(safeProdService.saveCheck),
  vi.mocked(safeProdService.deleteDailyPerformCheck),
  vi.mocked(storePhoto),
  vi.mocked(safeProdService.deleteUploadFile),
  vi.mocked(safeProdService.getCheckHistory),
]

/** What the server holds: the photos of each check-in. */
let checks: Record<number, string[]>
/** How the next uploads end; then all succeed. A lost one has arrived, and a late one does so in five seconds. */
let troubles: ('refused' | 'lost' | 'dead' | 'late')[]

/**
 * A refusal has a status and lets the other photos go on. A broken line has none and may be tried
 * again at once, while the 504 means that the server may still be busy.
 */
const refusal = new RequestFailure('', { status: 500 })
const unanswered = new RequestFailure('', { unanswered: true })
const gatewayTimeout = new RequestFailure('', { unanswered: true, status: 504 })

beforeEach(() => {
  vi.resetAllMocks()
  // A note of photos under way, left by another test, would make a finished check-in look open.
  localStorage.clear()
  checks = {}
  troubles = []
  let lastId = 0
  // A second save answers "repeat" while any record stands. Ids are not used again after a
  // withdrawal.
  save.mockImplementation(async () => {
    if (Object.keys(checks).length) return { success: true, data: { status: 'repeat' } }
    checks[++lastId] = []
    return { success: true, data: { status: 'success', entity: { id: lastId } } }
  })
  withdraw.mockImplementation(async ({ ids }) => void delete checks[Number(ids)])
  // A refusal throws before anything is stored; "lost" stores and then throws; "dead" throws
  // without storing. The blob's text serves as the photo's id.
  upload.mockImplementation(async ({ file }, { bizId }) => {
    const trouble = troubles.shift()
    if (trouble === 'refused') throw refusal
    const name = await file!.text()
    const arrive = () => checks[Number(bizId)]!.push(name)
    if (trouble === 'late') {
      setTimeout(arrive, 5000)
      throw gatewayTimeout
    }
    if (trouble !== 'dead') arrive()
    if (trouble) throw unanswered
    return name
  })
  remove.mockImplementation(async ({ id }) => {
    for (const [check, names] of Object.entries(checks)) checks[Number(check)] = names.filter((name) => name !== id)
  })
  history.mockImplementation(async () => ({
    records: Object.entries(checks).map(
      ([id, names]) => ({ id: Number(id), imgList: names.map((picId) => ({ picId })) }) as DailyPerformCheck,
    ),
    totalPage: 1,
    totalRecord: 1,
  }))
})

test('photos that are refused four times take the record with them; the next one gets them all', async () => {
  const checkIn = createCheckIn()
  // Two photos in four rounds make eight refusals.
  troubles = Array(8).fill('refused')
  expect(await checkIn(record, photos)).toBe('withdrawn')
  expect(checks).toEqual({})
  troubles = ['refused']
  expect(await checkIn(record, photos)).toBe('stored')
  // The first round stores only "b". The second sends "a" alone, which therefore stands last.
  expect(checks).toEqual({ 2: ['b', 'a'] })
})

test('a photo whose answer was lost is not sent again', async () => {
  // "a" arrives unheard and is recognised as the one id that was not held before. "b" does not
  // arrive at first, so it is sent again, and its second answer is lost too.
  troubles = ['lost', 'dead', 'lost']
  expect(await createCheckIn()(record, photos)).toBe('stored')
  expect(checks).toEqual({ 1: ['a', 'b'] })
})

test('when the line dies after the save, the photos can follow later', async () => {
  const checkIn = createCheckIn()
  const answers = history.getMockImplementation()!
  const withdraws = withdraw.getMockImplementation()!
  troubles = ['lost']
  history.mockRejectedValue(unanswered)
  withdraw.mockRejectedValue(unanswered)
  expect(await checkIn(record, photos)).toBe('stranded')
  // A further try first asks whether the record still stands, and nothing is sent while that has
  // no answer.
  await expect(checkIn(record, photos)).rejects.toThrow()
  history.mockImplementation(answers)
  // The doubt about "a" is settled from the record, so only "b" goes out.
  expect(await checkIn(record, photos)).toBe('stored')
  expect(checks).toEqual({ 1: ['a', 'b'] })

  // The withdrawal was done, though nobody heard of it.
  checks = {}
  withdraw.mockImplementation(async (ids) => {
    await withdraws(ids)
    throw unanswered
  })
  const another = createCheckIn()
  troubles = Array(8).fill('refused')
  expect(await another(record, photos)).toBe('stranded')
  // Record 2 is gone from the server, so the remembered one is dropped and a new save gives 3.
  expect(await another(record, photos)).toBe('stored')
  expect(checks).toEqual({ 3: ['a', 'b'] })
})

test('a photo that a busy server stores late is waited for', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  troubles = ['late']
  // Not awaited yet: the photo arrives at 5000 ms only when the faked clock is moved on.
  const ending = createCheckIn()(record, photos)
  await vi.advanceTimersByTimeAsync(7000)
  expect(await ending).toBe('stored')
  expect(checks).toEqual({ 1: ['a', 'b'] })
  vi.useRealTimers()
})

test('what was missing of the photos can follow in another visit', async () => {
  withdraw.mockRejectedValue(unanswered)
  // "a" is found on the server, while "b" fails in all four rounds.
  troubles = ['lost', ...Array<'dead'>(4).fill('dead')]
  expect(await createCheckIn()(record, photos)).toBe('stranded')
  expect(checks).toEqual({ 1: ['a'] })
  troubles = ['lost']
  // A new function remembers nothing, but `localStorage` still notes record 1 as incomplete. The
  // "repeat" leads back to it, with "a" as already held.
  expect(await createCheckIn()(record, [photos[1]!])).toBe('stored')
  // Completion has removed the note, so a record with photos is no longer open.
  expect(await createCheckIn()(record, photos)).toBe('repeated')
  expect(checks).toEqual({ 1: ['a', 'b'] })
})

test('a photo that was taken away after a failed try does not stay', async () => {
  const answers = history.getMockImplementation()!
  withdraw.mockRejectedValue(unanswered)
  history.mockRejectedValue(unanswered)
  troubles = ['lost']
  const checkIn = createCheckIn()
  expect(await checkIn(record, photos)).toBe('stranded')
  history.mockImplementation(answers)
  // "a" is first recognised as arrived, then "b" is sent, and `keepOnly` deletes "a" because its
  // blob is no longer among the photos.
  expect(await checkIn(record, [photos[1]!])).toBe('stored')
  expect(checks).toEqual({ 1: ['b'] })
})

test('a second check-in gives photos to a first one without any, which keeps its time', async () => {
  checks = { 5: [] }
  troubles = Array(8).fill('refused')
  const checkIn = createCheckIn()
  // Withdrawing would succeed here, so record 5 survives only because one that was found again may
  // not be withdrawn.
  expect(await checkIn(record, photos)).toBe('stranded')
  expect(await checkIn(record, photos)).toBe('stored')
  expect(await createCheckIn()(record, photos)).toBe('repeated')
  expect(checks).toEqual({ 5: ['a', 'b'] })
})

test('a rejected check-in gets its photos among the records, where they count as new', async () => {
  checks = { 5: [] }
  // Without photos it would count as open; `needUpdate` alone keeps it out.
  const rejected = { id: 5, imgList: [], needUpdate: 1 } as unknown as DailyPerformCheck
  history.mockResolvedValue({ records: [rejected], totalPage: 1, totalRecord: 1 })
  expect(await createCheckIn()(record, photos)).toBe('repeated')
  expect(upload).not.toHaveBeenCalled()
})

test('without a new record no photo goes out', async () => {
  // None of these replies brings an id to which photos could belong.
  for (const reply of [{ success: true, data: { status: 'success' } }, { success: true }, { success: false }]) {
    save.mockResolvedValueOnce(reply)
    await expect(createCheckIn()(record, photos)).rejects.toThrow()
  }
  expect(upload).not.toHaveBeenCalled()
})

// "年休假" already contains the word and stays as it is. Ending the leave clears the whole remark,
// not just the word.
test.each([
  ['', true, '休假'],
  ['探亲', true, '休假，探亲'],
  ['年休假', true, '年休假'],
  ['休假，探亲', false, ''],
])('the remark "%s" with leave %s becomes "%s"', (remark, isOnLeave, wanted) => {
  expect(remarkAfterSwitch(remark, isOnLeave)).toBe(wanted)
})

// A plain truth test would take 0 for a missing id.
test('a check-in with the id 0 counts', () => {
  expect([0, null, undefined].map((checkId) => isCheckedIn({ checkId } as DutyProject))).toEqual([true, false, false])
})
