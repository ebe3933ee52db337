/*
 * Checks that stored answers, broken or partial, are always completed from the good ones.
 */
import { expect, test } from 'vitest'
import { answersKey, goodAnswers, readAnswers, setAnswers } from './answers'

// The first two fail to parse and are caught; `null` becomes `{}`; a null group spreads to
// nothing.
test.each(['', '{"vpn":', 'null', '{"vpn":null}'])(
  'a phone with %j in its storage still has every answer',
  (stored) => {
    localStorage.setItem(answersKey, stored)
    expect(readAnswers()).toEqual(goodAnswers)
  },
)

test('a change leaves the other answers of its group alone', () => {
  setAnswers({ position: { longitude: 113.3 } })
  setAnswers({ position: { answer: 'failed' } })
  expect(readAnswers().position).toEqual({ ...goodAnswers.position, longitude: 113.3, answer: 'failed' })
})
