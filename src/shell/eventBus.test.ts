/*
 * Checks the bus for order, for handlers that throw and for ending a listening.
 */
import { expect, it, vi } from 'vitest'
import { eventBus } from './eventBus'

it('calls every handler in turn, one that fails too, until its listening ends', () => {
  const log = vi.spyOn(console, 'error').mockReturnValue()
  const heard: unknown[] = []
  const note = (text: string | void) => void heard.push(text)
  const endFirst = eventBus.on('loading-start', note)
  eventBus.on('loading-start', () => {
    throw new Error('broken')
  })
  // The same handler again is another one.
  const endSecond = eventBus.on('loading-start', note)

  eventBus.emit('loading-start', 'a')
  expect(heard).toEqual(['a', 'a'])
  expect(log).toHaveBeenCalledOnce()

  // Ending twice removes only this listening's own entry, so the same function registered a second
  // time still hears "b".
  endFirst()
  endFirst()
  eventBus.emit('loading-start', 'b')
  expect(heard).toEqual(['a', 'a', 'b'])
  endSecond()
})
