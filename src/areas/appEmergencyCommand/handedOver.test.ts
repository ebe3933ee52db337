import { afterEach, expect, test } from 'vitest'
import { claimStoredTrip, ownRecord, storedEndPoint } from './handedOver'

const signIn = (userId: string) => localStorage.setItem('userId', userId)
afterEach(() => localStorage.clear())

test('another account neither finds nor removes a draft', () => {
  const draft = ownRecord<{ remark: string }>('draft')
  signIn('1')
  draft.set({ remark: '转往下一处' })
  signIn('2')
  expect(draft.get()).toBeUndefined()
  draft.remove()
  signIn('1')
  expect(draft.get()?.remark).toBe('转往下一处')
  draft.remove()
  expect(draft.get()).toBeUndefined()
})

test.each([
  ['1', '23.1,113.3'],
  ['2', undefined],
])('after a restart account %s is led to %s', (userId, endPoint) => {
  signIn('1')
  claimStoredTrip()
  storedEndPoint.set('23.1,113.3')
  signIn(userId)
  claimStoredTrip()
  expect(storedEndPoint.get()).toBe(endPoint)
})
