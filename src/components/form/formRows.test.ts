/*
 * Checks which row `firstMissing` reports when one change at a time is laid over a complete form.
 */
import { expect, test } from 'vitest'
import { firstMissing, type FormRow } from './formRows'

/**
 * A count of 0 is filled in, as only blank text and empty lists are missing; it also hides the
 * reason, which is then not asked for.
 */
const filled = { count: 0, reason: '', crew: ['陈静'], name: '清淤' }
const rows: FormRow<typeof filled>[] = [
  { label: '数量', as: 'number', field: 'count', required: true },
  { label: '原因', as: 'text', field: 'reason', required: true, shown: ({ count }) => count > 0 },
  { label: '成员', as: 'checks', field: 'crew', options: [], required: true },
  { label: '名称', as: 'text', field: 'name', required: true },
]

test.each([
  [{}, undefined],
  [{ count: 1 }, '原因'],
  [{ crew: [], name: '' }, '成员'],
  [{ name: '  ' }, '名称'],
])('with %j the first missing row is %s', (change, label) => {
  expect(firstMissing(rows, { ...filled, ...change })?.label).toBe(label)
})
