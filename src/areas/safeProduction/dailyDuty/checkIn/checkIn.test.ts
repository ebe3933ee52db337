import { beforeEach, expect, test, vi } from 'vitest'
import { storePhotos } from '@/components/photos/storePhotos'
import { safeProdService, type DutyProject, type NewCheck } from '@/net/safeProdService'
import { checkIn, isCheckedIn, remarkAfterSwitch } from './checkIn'

vi.mock('@/components/photos/storePhotos')
vi.mock('@/net/logService')
vi.mock('@/net/safeProdService')

const photos = ['a', 'b'].map((url) => ({ url, file: new Blob() }))
const record = {} as NewCheck
const [save, withdraw, upload] = [
  vi.mocked(safeProdService.saveCheck),
  vi.mocked(safeProdService.deleteDailyPerformCheck),
  vi.mocked(storePhotos),
]
const attempts = () => upload.mock.calls.map(([sent, { bizId }]) => `${bizId}:${sent.length}`)

beforeEach(() => {
  vi.resetAllMocks()
  let id = 0
  save.mockImplementation(async () => ({ success: true, data: { status: 'success', entity: { id: ++id } } }))
})

test('after three retries the record is withdrawn; the next one gets all photos and its own retries', async () => {
  upload.mockResolvedValue(photos.slice(1))
  expect(await checkIn(record, photos)).toBe('withdrawn')
  expect(withdraw).toHaveBeenCalledExactlyOnceWith({ ids: 1 })

  upload.mockResolvedValueOnce(photos.slice(1)).mockResolvedValue([])
  expect(await checkIn(record, photos)).toBe('stored')
  expect(attempts()).toEqual(['1:2', '1:1', '1:1', '1:1', '2:2', '2:1'])
})

test('a record that cannot be withdrawn is told apart', async () => {
  upload.mockResolvedValue(photos)
  withdraw.mockRejectedValue(new Error())
  expect(await checkIn(record, photos)).toBe('stranded')
})

test('without a new record no photo goes out', async () => {
  save.mockResolvedValueOnce({ success: true, data: { status: 'repeat' } })
  expect(await checkIn(record, photos)).toBe('repeated')
  for (const reply of [{ success: true, data: { status: 'success' } }, { success: true }, { success: false }]) {
    save.mockResolvedValueOnce(reply)
    await expect(checkIn(record, photos)).rejects.toThrow()
  }
  expect(upload).not.toHaveBeenCalled()
})

test.each([
  ['', true, '休假'],
  ['探亲', true, '休假，探亲'],
  ['年休假', true, '年休假'],
  ['休假，探亲', false, ''],
])('the remark "%s" with leave %s becomes "%s"', (remark, isOnLeave, wanted) => {
  expect(remarkAfterSwitch(remark, isOnLeave)).toBe(wanted)
})

test('a check-in with the id 0 counts', () => {
  expect([0, null, undefined].map((checkId) => isCheckedIn({ checkId } as DutyProject))).toEqual([true, false, false])
})
