/*
 * Follows a position from the phone to the record that screens receive. `locate` sets what the
 * phone answers, loads a fresh copy of the helper and asks it. One test back end stands in for
 * both the grid conversion and the geocoder, so its last request shows which coordinates were
 * sent. The later tests let the phone, the conversion or the clock fail.
 */
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest'
import { startBackEnd } from '@/net/backEndForTests'
import { wait } from '@/shell/wait'
import { setAnswers, type PhoneAnswers } from '@/plugins/browser/answers'

const backEnd = await startBackEnd()
afterAll(backEnd.stop)
afterEach(() => void vi.useRealTimers())
beforeEach(() => {
  localStorage.clear()
  backEnd.answers({ body: { success: true, data: { x: -2115.9, y: 2559121.5 } } })
})

const place = { longitude: 113.2644, latitude: 23.1291, address: '府前路1号' }

async function locate(
  platform: PhoneAnswers['device']['platform'],
  answer: PhoneAnswers['position']['answer'],
  withAddress = true,
) {
  setAnswers({ device: { platform }, position: { answer, ...place } })
  // The app asks once what kind of phone it runs on.
  vi.resetModules()
  const { getLocateInfo } = await import('./locateHelper')
  return getLocateInfo(withAddress)
}

test.each(['Android', 'iOS'] as const)('%s: the server is asked about the same place', async (platform) => {
  expect(await locate(platform, 'found', false)).toEqual({ x: -2115.9, y: 2559121.5, address: '' })
  const { x, y } = Object.fromEntries(new URLSearchParams(backEnd.last().body))
  // The fake place is in GCJ-02, and both platforms must send it as WGS-84. Four digits allow
  // 0.00005 degrees, some five metres, while the two systems lie about 0.005 degrees apart here in
  // longitude.
  expect([Number(x), Number(y)]).toEqual([expect.closeTo(113.25907, 4), expect.closeTo(23.13177, 4)])
})

test('an address comes with the position, or from the geocoder', async () => {
  expect(await locate('Android', 'found')).toMatchObject({ address: place.address })
  backEnd.answers({ body: { regeocode: { formattedAddress: '府前路2号' } } })
  // An iPhone's fix has an empty address, so `addressOf` goes on to the geocoder.
  expect(await locate('iOS', 'found')).toMatchObject({ address: '府前路2号' })
  // The WGS-84 fix has been turned back into GCJ-02; `toFixed(6)` pads the zeros.
  expect(new URL(backEnd.last().url, 'http://x').searchParams.get('location')).toBe('113.264400,23.129100')
})

test('whatever fails, there is an answer', async () => {
  const nowhere = { x: '', y: '', address: '' }
  expect(await locate('Android', 'failed')).toEqual(nowhere)
  expect(await locate('iOS', 'failed')).toEqual(nowhere)

  // Without a point `inGrid` rejects, but its failure is caught apart from the address, which
  // survives.
  backEnd.answers({ body: { success: true, data: null } })
  expect(await locate('Android', 'found')).toEqual({ ...nowhere, address: place.address })

  vi.useFakeTimers()
  // Not awaited yet: only the moved clock can end the wait.
  const silent = locate('Android', 'silent')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await silent).toEqual(nowhere)
})

test('a phone that has just been switched on finds its place late, for those who wait', async () => {
  vi.resetModules()
  // Both imports follow one reset, so the spy sits on the same `AndroidLocate` that the helper
  // calls.
  const { AndroidLocate } = await import('@/plugins/native')
  const { getCurrentLocation } = await import('./locateHelper')
  vi.useFakeTimers()
  vi.spyOn(AndroidLocate, 'locate').mockImplementation(() => wait(40_000).then(() => '113.2644,23.1291'))
  // The default patience ends at 10,000 ms, before the answer at 40,000; the longer one outlasts
  // it. The `catch` is attached at once, so the early rejection has a handler while the clock runs
  // on.
  const [hasty, patient] = [getCurrentLocation().catch((error: Error) => error.name), getCurrentLocation(60_000)]
  await vi.advanceTimersByTimeAsync(40_000)
  expect(await hasty).toBe('PositionUnknown')
  expect(await patient).toMatchObject({ x: 113.2644 })
})
