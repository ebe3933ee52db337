/*
 * Checks the helpers behind the read-outs: steps made from stored reports and messages, the
 * forecast's later days, weather pictures and the picture player. The first tests pass literal
 * data and compare results. The player test needs fake timers and an effect scope, since usePlayer
 * sets up watchers and an interval that must end with their owner.
 */
import { expect, test, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import type { StoredReport } from '@/net/emergencyService'
import { messageSteps, reportSteps } from './history'
import { usePlayer } from './usePlayer'
import { nextDays, weatherIcon } from './weather'

test('reports stand latest first, each with the lines that its state calls for', () => {
  const told = { reportTime: '', waterHeight: 20, reason: '地势低', roadName: '泰城路' }
  const states: StoredReport['state'][] = ['在路上', '有积水', '无积水']
  const steps = reportSteps(states.map((state, id) => ({ ...told, id, state })))
  // Lines without a text are dropped, so only the names of the filled ones are compared.
  const filled = steps.map(({ number, lines }) => [number, lines!.filter(([, text]) => text).map(([name]) => name)])
  expect(filled).toEqual([
    [3, []],
    [2, ['水深', '积水原因']],
    [1, ['水深', '当前位置']],
  ])
})

test.each([
  ['2026-06-01 08:30:00 请支援 北岸涵洞 两台泵', '2026-06-01 08:30:00', '请支援 北岸涵洞 两台泵'],
  ['立即撤离', undefined, '立即撤离'],
  ['请 立即 撤离', undefined, '请 立即 撤离'],
])('the message "%s" loses no word', (message, title, text) => {
  expect(messageSteps([message])).toEqual([{ number: 1, title, lines: [['', text]] }])
})

test('the forecast keeps a record a day, as far as it reaches', () => {
  const records = Array.from({ length: 10 }, (_, at) => ({ daytime: `2026-06-0${at} 08:00`, state: '沙尘' }))
  // Ten records end at index 9, so of the indexes 4, 8, 12 and 16 the last two leave no entry.
  expect(nextDays({ records }).map(({ date }) => date)).toEqual(['2026-06-04', '2026-06-08'])
  expect(weatherIcon('沙尘')).toBeUndefined()
})

test('the player loops, and only a list of another length starts it again', async () => {
  vi.useFakeTimers()
  const pictures = ref(['a', 'b', 'c'])
  const scope = effectScope()
  const { currentIndex, playState, toggle } = scope.run(() => usePlayer(() => pictures.value.length, 1000, true))!
  vi.advanceTimersByTime(1600)
  pictures.value = ['d', 'e', 'f']
  await nextTick()
  // 1600 and 400 ms make two full steps; a timer begun anew at the swap would still stand at index
  // 1.
  vi.advanceTimersByTime(400)
  expect(currentIndex.value).toBe(2)

  toggle()
  expect(playState.value).toBe('pause')
  pictures.value = ['g', 'h']
  await nextTick()
  // Index 2 lies past the end of two pictures, so this step wraps to 0.
  vi.advanceTimersByTime(1000)
  expect([playState.value, currentIndex.value]).toEqual(['playing', 0])
  scope.stop()
  expect(vi.getTimerCount()).toBe(0)
  vi.useRealTimers()
})
