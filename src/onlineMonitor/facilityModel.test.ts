/*
 * Checks how `facilityModel` groups and filters stations, with the service's query replaced by a
 * spy that is given its answers in each test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { monitorStatService } from '@/net/monitorStatService'
import { facilityModel } from './facilityModel'

const ask = vi.spyOn(monitorStatService, 'getCurrentUserFacilityMonitorByType')
afterEach(() => void ask.mockReset())

test('a plant stands where its first measuring station does', async () => {
  // The index becomes the `imei`: 甲 owns 0 and 2, and `data` must hold 0.
  const [first, other, second] = ['甲', '乙', '甲'].map((UnitsName, at) => ({ UnitsName, imei: String(at) }))
  ask.mockResolvedValue([first, other, second] as never)
  expect(await facilityModel.getSewageData()).toEqual({ data: [first, other], obj: { 甲: [first, second], 乙: [other] } })
})

test('pump stations are told by their names', async () => {
  // Only a 泵站 after the first character counts: it stands at index 3, at 0, and nowhere in the
  // last two.
  ask.mockResolvedValue([{ name: '东濠涌泵站' }, { name: '泵站进水口' }, { name: '格栅' }, {}] as never)
  expect(await facilityModel.getPumpData()).toEqual([{ name: '东濠涌泵站' }])
})

test('without an answer there are none', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  ask.mockRejectedValueOnce(new Error()).mockResolvedValueOnce(null as never)
  expect((await facilityModel.getSewageData()).data).toEqual([])
  expect(await facilityModel.getPumpData()).toEqual([])
})
