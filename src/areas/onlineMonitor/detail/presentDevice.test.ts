/*
 * Checks what the present device shows while answers are pending, late, empty or repeated. The
 * mocked service leaves each question open until the test calls `answer` for that imei, so a test
 * decides the order in which openings finish. The pending answers and the toasts are shared by the
 * tests and emptied after each one.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { deviceIotService, type FacilityType, type MonitoredFacility } from '@/net/deviceIotService'
import { monitorStatService } from '@/net/monitorStatService'
import { shown } from '@/shell/dialogs'
import { usePresentDevice } from './presentDevice'

/** Answers that come when the test says so, by device. */
const answers = new Map<string, (rows: MonitoredFacility[]) => void>()
// Keeps the promise's resolver by imei. Asking again for the same imei replaces the earlier
// resolver.
vi.spyOn(deviceIotService, 'getFacilityRealTimeDataByImei').mockImplementation(
  (question) => new Promise((done) => answers.set(question!.imeis, done)),
)
vi.spyOn(console, 'error').mockImplementation(() => {})
afterEach(() => {
  answers.clear()
  shown.toasts = []
})

const visit = (imei: string, facilityTypeName: FacilityType = 'RF', id?: number) => ({
  query: { facility: { imei }, facilityInfo: { id, facilityTypeName } },
})
/**
 * The device must have been asked for first, or there is no resolver to call.
 */
const answer = (imei: string, row: Partial<MonitoredFacility> = {}) =>
  answers.get(imei)!([{ imei, name: `测站${imei}`, ...row }])

test('an answer that comes late changes nothing of the next device', async () => {
  const { device, open } = usePresentDevice()
  const first = open(visit('1', 'RF', 7))
  const second = open(visit('2', 'Pressure'))
  expect(device.value).toMatchObject({ imei: '2', title: '压力表' })
  vi.spyOn(monitorStatService, 'getHistoricalDataByItemId').mockResolvedValue([])
  answer('2')
  answer('1', { name: '迟到' })
  await Promise.all([first, second])
  // The first visit's id 7 must not carry over to the second device, which was opened without one.
  expect(device.value).toMatchObject({ imei: '2', title: '测站2', type: 'Pressure', facilityId: undefined })
})

test('photos wait for their own device alone', async () => {
  const { device, open } = usePresentDevice()
  void open(visit('1', 'RF', 7))
  const { photos } = device.value!
  // Opening the same device again keeps the very same collection; going to another one and back
  // starts a new one.
  void open(visit('1', 'RF', 7))
  expect(device.value!.photos).toBe(photos)
  void open(visit('2', 'RF', 8))
  void open(visit('1', 'RF', 7))
  expect(device.value!.photos).not.toBe(photos)
})

test('a device of which the server knows nothing has failed, and can be asked for again', async () => {
  const { device, open, load } = usePresentDevice()
  // An id of 0 counts as no register id, so the device ends up unregistered.
  const opening = open(visit('1', 'RF', 0))
  answers.get('1')!([])
  expect(await opening).toBe(false)
  expect(device.value!.failed).toBe('device')
  expect(shown.toasts[0]!.text).toMatch(/^列表获取失败/)
  // `load` has to run before `answer`, as it puts a new resolver in place of the used one.
  const again = load(device.value!)
  answer('1')
  expect(await again).toBe(true)
  expect(device.value).toMatchObject({ failed: undefined, isUnregistered: true, facilityId: undefined })
})

test('from a work order the title is the order’s, and the register id the device’s', async () => {
  const { device, open } = usePresentDevice()
  // The imei is a number here, yet the question is found under the text '3'.
  const opening = open({ query: { isFromOrder: true, imei: 3, facilityName: '工单设施' } })
  expect(device.value!.title).toBe('窖井水位计')
  answer('3', { facilityTypeName: 'RF', facilityId: 9 })
  await opening
  expect(device.value).toMatchObject({ title: '工单设施', type: 'RF', facilityId: 9 })
})
