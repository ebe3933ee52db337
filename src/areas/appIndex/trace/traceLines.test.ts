/*
 * Checks how `traceLines` treats null lists, adds up and rounds lengths, and keeps each end with
 * its way when sorting.
 */
import { expect, it } from 'vitest'
import { traceLines } from './traceLines'

/**
 * A level pipe: `pipe(2.25, 6)` runs from 6 to 8.25 and so continues `pipe(6)`.
 */
const pipe = (length: number, startX = 0) => ({ length, startX, startY: 0, endX: startX + length, endY: 0 })

it('reads an answer that holds null as one without it', () => {
  expect(traceLines({ pipeLineResult: null, endPoint: null })).toEqual([])
  const [line] = traceLines({ pipeLineResult: [[pipe(2)]], endPoint: null })
  expect(line).toMatchObject({ totalLength: '2.00', endPoint: '-' })
})

it('lists the longest way first, each with what stands at its own end', () => {
  // The fourth way has no end entry and gets '-'. A mark of '1' replaces the layer name, '0' keeps
  // it.
  const lines = traceLines({
    pipeLineResult: [[pipe(2.5)], [pipe(9)], [pipe(6), pipe(2.25, 6)], [pipe(10.004)]],
    endPoint: [{ layerId: '排放口' }, { layerId: '窨井', errorEndPoint: '1' }, { layerId: '泵井', errorEndPoint: '0' }],
  })
  expect(lines.map(({ totalLength, endPoint }) => [totalLength, endPoint])).toEqual([
    ['10.00', '-'],
    ['9.00', '断头点'],
    ['8.25', '泵井'],
    ['2.50', '排放口'],
  ])
  expect(lines[2]!.records).toEqual([
    [
      [0, 0],
      [6, 0],
    ],
    [
      [6, 0],
      [8.25, 0],
    ],
  ])
})
