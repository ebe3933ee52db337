/*
 * Checks how the chosen tab and days become a query, and which fault in a handling is named first.
 */
import { expect, it } from 'vitest'
import type { FileRecord } from '@/components/photos/storedFiles'
import { handlingFault, noFilters, queryOf } from './outletRules'

it('asks for whole days, and for all three audits', () =>
  expect(queryOf({ ...noFilters(), tab: '待审核', keyword: '', start: '2026-05-01', end: '2026-05-01' })).toMatchObject(
    {
      status: '待调度部审核,待营运部审核,待片长审核',
      startReportTime: '2026-05-01 00:00:00',
      endReportTime: '2026-05-01 23:59:59',
    },
  ))

// Blank words are reported before the photos are looked at. A failed upload still counts as a
// photo, one under way blocks.
it.each<[string, FileRecord[], string | undefined]>([
  ['  ', [{ id: '1' }], '回退意见不能为空'],
  ['不属实', [{ status: 'uploading' }], '有图片正在上传，请稍候'],
  ['不属实', [], '上传图片不能为空'],
  ['不属实', [{ status: 'failed' }], undefined],
])('checks "%s" with %o', (description, pics, fault) =>
  expect(handlingFault('回退问题', description, pics)).toBe(fault),
)
