/*
 * Checks on which days an earlier repair or the order's own project keeps a well from a
 * contractor.
 */
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { warrantyRefusal } from './warranty'

/**
 * 'open' has no `ext2`, so it never refuses.
 */
const projects = [
  { code: 'limited', dictName: '', dictGroup: '', ext1: '2025-03-01', ext2: '2025-03-31' },
  { code: 'open', dictName: '', dictGroup: '', ext1: '' },
]
/**
 * The id is 7 for the earlier order and 0 for the order's own project.
 */
const byWindow = (id: number) => `该井盖处于质保期中（工单编号：${id})，2025-03-01起至2025-03-31内不可再次派单。`

// Both end days count in full: 2025-03-31 23:59 is refused, 2025-04-01 00:00 is not.
test.each([
  ['open', 'limited', '外委', '2025-02-28 23:59', undefined],
  ['open', 'limited', '外委', '2025-03-01 00:00', byWindow(7)],
  ['open', 'limited', '外委', '2025-03-31 23:59', byWindow(7)],
  ['open', 'limited', '外委', '2025-04-01 00:00', undefined],
  ['open', 'limited', '自有班组', '2025-03-10', undefined],
  ['limited', 'open', '外委', '2025-03-10', byWindow(0)],
  ['open', 'project02', '外委', '2023-10-24 00:00:00', undefined],
  ['open', 'project02', '外委', '2024-10-23 23:59:59', expect.stringContaining('保修期中（工单编号：7）')],
  ['open', 'project02', '外委', '2024-10-24 00:00:00', undefined],
])('an order of %s after one of %s (%s), at %s', (own, belongProject, dispatchWayStr, now, refusal) => {
  const history = [{ id: 7, belongProject, dispatchWayStr }]
  expect(warrantyRefusal({ belongProject: own }, history, projects, dayjs(now))).toEqual(refusal)
})
