/*
 * Checks the geometry of a trace without a canvas: how records are gathered into paths, how pipes
 * are put in order of flow, and where the arrows land.
 */
import { expect, test } from 'vitest'
import { flowsOf, layArrows, tracedPaths } from './traceDrawing'

const segment = (startX: number, startY: number, endX: number, endY: number) => ({ startX, startY, endX, endY })

test('paths are drawn as they are, and points that follow one another as one path', () => {
  const path = [
    [0, 0],
    [1, 1],
  ]
  expect(tracedPaths([{ coord: path }, { coord: [2, 2] }, { coord: [3, 3] }, { coord: path }])).toEqual([
    path,
    [
      [2, 2],
      [3, 3],
    ],
    path,
  ])
})

test('a pipe under many ways flows once, and the flow goes on from pipe to pipe, down or up', () => {
  const shared = segment(0, 0, 30, 0)
  const flows = flowsOf([
    [shared, segment(30, 0, 30, 40)],
    [shared, segment(30, 0, 60, 0)],
    [segment(-10, 0, 0, 0), segment(5, 5, 5, 5)],
  ])
  // The last pipe ends where the shared one starts, at 0 metres, so it begins at 0 - 10 = -10. The
  // segment without length is dropped.
  expect(flows.map(({ length, before }) => [length, before])).toEqual([
    [30, 0],
    [40, 30],
    [30, 30],
    [10, -10],
  ])
})

test('arrows lie a step apart in the direction of the flow, and only where they are seen', () => {
  const tips: number[][] = []
  const pen = { moveTo() {}, lineTo: (...at: number[]) => void tips.push(at) }
  const sight = { scale: 2, left: 0, top: -200, width: 400, height: 400, ratio: 1 }
  // Two pixels to a metre: 50 m northward from the middle, and the same beyond the edge.
  const flows = flowsOf([[segment(100, 0, 100, 50), segment(300, 0, 300, 50)]])
  // Arrows start 10 and 90 pixels along the 100 pixels of pipe. Half an arrow, 1.5, brings the
  // tips to 200 - 11.5 and 200 - 91.5.
  layArrows(pen, flows, sight, 80, 10)
  // Each arrow calls lineTo twice, first for its tip.
  expect(tips.filter((_, index) => index % 2 === 0)).toEqual([
    [200, 188.5],
    [200, 108.5],
  ])
})
