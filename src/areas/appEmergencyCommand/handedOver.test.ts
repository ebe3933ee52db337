/*
 * Checks that accounts sharing one phone's local storage don't see each other's drafts or drives.
 * The signed-in account is just the stored `userId`, so changing that switches users.
 */
import { afterEach, expect, test } from 'vitest'
import { claimStoredTrip, ownRecord, storedEndPoint } from './handedOver'

const signIn = (userId: string) => localStorage.setItem('userId', userId)
afterEach(() => localStorage.clear())

test('each account keeps a draft of its own', () => {
  const draft = ownRecord<{ remark: string }>('draft')
  // The account stays signed in afterwards: later calls on `draft` act for the one asked last.
  const remarkOf = (userId: string) => {
    signIn(userId)
    return draft.get()?.remark
  }
  signIn('1')
  draft.set({ remark: '转往下一处' })
  expect(remarkOf('2')).toBeUndefined()
  draft.remove()
  draft.set({ remark: '水已退' })
  expect(remarkOf('1')).toBe('转往下一处')
  draft.remove()
  expect(remarkOf('1')).toBeUndefined()
  expect(remarkOf('2')).toBe('水已退')
  // Account 2 has a key of its own by now, so `draft-2` is replaced although the common key is
  // free again.
  draft.set({ remark: '井盖已复位' })
  expect(remarkOf('1')).toBeUndefined()
  expect(remarkOf('2')).toBe('井盖已复位')
  draft.removeWhere(({ remark }) => remark === '水已退')
  expect(remarkOf('2')).toBe('井盖已复位')
  signIn('1')
  draft.removeWhere(({ remark }) => remark === '井盖已复位')
  expect(remarkOf('2')).toBeUndefined()
})

test.each([
  ['1', '23.1,113.3'],
  ['2', undefined],
])('after a restart account %s is led to %s', (userId, endPoint) => {
  signIn('1')
  claimStoredTrip()
  storedEndPoint.set('23.1,113.3')
  signIn(userId)
  // The second claim stands for the restart: owner 1 differs from account 2, which drops the end
  // point.
  claimStoredTrip()
  expect(storedEndPoint.get()).toBe(endPoint)
})
