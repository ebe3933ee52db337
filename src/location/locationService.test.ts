/*
 * Takes a grid point through `locationService`: the back end turns it into WGS-84, the app shifts
 * it to GCJ-02, and the geocoder names the address. The fake back end tells the two requests apart
 * by their URL.
 */
import { afterAll, expect, test } from 'vitest'
import { startBackEnd } from '@/net/backEndForTests'

const backEnd = await startBackEnd()
afterAll(backEnd.stop)
const { locationService } = await import('./locationService')

test('a point of the grid has an address', async () => {
  const addressComponent = { city: '广州市', district: '天河区', street: '泰城路', streetNumber: '160号' }
  let known = true
  backEnd.answers((url) => {
    // The coordinates arrive as text, and `gzToWgs84` makes numbers of them before they are
    // shifted.
    if (!url.includes('geocoder')) return { body: { success: true, data: { x: '113.31705', y: '23.11867' } } }
    return { body: known ? { regeocode: { formattedAddress: '泰城路160号', addressComponent } } : {} }
  })
  const point = { x: '42795', y: 30184 }
  expect(await locationService.getLocationAddressByGzPoint(point)).toMatchObject({ addressComponent })
  // It is asked in the system of public maps.
  expect(new URL(backEnd.last().url, 'http://x').searchParams.get('location')).toMatch(/^113\.3224\d\d,23\.1160\d\d$/)
  // The answering function reads `known` at each request. An empty body then becomes `{}` for a
  // grid point and '' for the text.
  known = false
  expect(await locationService.getLocationAddressByGzPoint(point)).toEqual({})
  expect(await locationService.gdRegeocoder([113.3224, 23.1161])).toBe('')
})
