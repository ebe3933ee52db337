/*
 * Tests where `readOrder` takes `qsEdit` from and which photos `removedFiles` names. The detail,
 * the row and the list give different values for `qsEdit`, so the result shows its source.
 */
import { expect, test, vi } from 'vitest'
import { clearDredgeService } from '../clearDredgeService'
import type { ClearDredgeOrder } from '../records'
import { readOrder, removedFiles } from './storedOrder'
import type { Picture } from './requests'

const row: ClearDredgeOrder = { id: 7, statue: 2, teamLeaderId: 3, qsEdit: true }

// The last number counts the calls of the list. It is asked only where the status is still 2 or 3
// and the crew differs from the row's; otherwise the row's true is kept.
test.each<[string, Partial<ClearDredgeOrder>, qsEdit: boolean | undefined, lists: number]>([
  ['stays with its crew', { statue: 3 }, true, 0],
  ['was handed to somebody else', { actualHandleUser: '黎小军' }, false, 1],
  ['is no longer with a crew', { statue: 31, actualHandleUser: '黎小军' }, true, 0],
])('an order that %s', async (_, changes, qsEdit, lists) => {
  vi.spyOn(clearDredgeService, 'getOrderDetailAction').mockResolvedValue({ ...row, ...changes, qsEdit: undefined })
  const list = vi.spyOn(clearDredgeService, 'getOrderViewPageAction')
  list.mockReset().mockResolvedValue({ records: [{ ...row, ...changes, qsEdit: false }] })
  expect(await readOrder(row)).toMatchObject({ ...changes, qsEdit })
  expect(list).toHaveBeenCalledTimes(lists)
})

// 'a' is missing from the second picture and goes. 'c' stays, because there `afterDesilt` is
// undefined, which means not loaded, not emptied.
test('photos go with the save that leaves them out, but not where they have not been loaded', () => {
  const stored = { beforeDesilt: 'a,b', afterDesilt: 'c' } as Picture
  expect(removedFiles(stored, { beforeDesilt: 'b,d' } as Picture)).toEqual(['a'])
})
