/*
 * Sends a nested answer through `withoutNulls`; `toStrictEqual` would also notice a `name` kept as
 * undefined.
 */
import { expect, test } from 'vitest'
import { withoutNulls } from './withoutNulls'

test('nulls are left out at every depth, and required texts become empty', async () => {
  const stations = [null, { imei: 'K1', name: null, items: [{ itemTypeName: null, dValue: 0 }] }]
  expect(await withoutNulls(async () => stations, 'itemTypeName')()).toStrictEqual([
    { imei: 'K1', items: [{ itemTypeName: '', dValue: 0 }] },
  ])
})
