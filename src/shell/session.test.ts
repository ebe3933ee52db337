import { expect, it, vi } from 'vitest'
import { changeUser, onUserChange } from './session'

it('forgets everything of the last user, whatever goes wrong on the way', async () => {
  const log = vi.spyOn(console, 'error').mockReturnValue()
  onUserChange(() => {
    throw new Error('broken')
  })
  const forget = vi.fn()
  onUserChange(forget)

  await changeUser('chenjing')
  sessionStorage.setItem('draft', 'of 陈静')
  await changeUser('chenjing')
  expect(forget).not.toHaveBeenCalled()
  expect(sessionStorage.getItem('draft')).toBe('of 陈静')

  await changeUser('liwei')
  expect(forget).toHaveBeenCalledOnce()
  expect(sessionStorage.getItem('draft')).toBeNull()
  expect(log).toHaveBeenCalledOnce()
})

it('forgets the last user also when the page was loaded anew between them', async () => {
  await changeUser('chenjing')
  sessionStorage.setItem('draft', 'of 陈静')
  vi.resetModules()
  const reloaded = await import('./session')
  await reloaded.changeUser('chenjing')
  expect(sessionStorage.getItem('draft')).toBe('of 陈静')

  vi.resetModules()
  await (await import('./session')).changeUser('liwei')
  expect(sessionStorage.getItem('draft')).toBeNull()
})
