/*
 * Checks that WKT text is read into coordinates, that shapes are written back as text, and that
 * stray input yields nothing instead of an error.
 */
import { expect, test } from 'vitest'
import { lineToWKT, pointToWKT, polygonToWKT, read, verticesOf } from './wkt'

// Only the ZM kinds are cut to x and y, so "POINT(1 2 3)" keeps its third number. "POINT Z (1 2
// 3)" fails because the bracket must follow the first word; MULTIPOLYGON fits the pattern but has
// no reader.
test.each([
  ['POINT (42795.5 30184)', [42795.5, 30184]],
  ['POINT(1 2 3)', [1, 2, 3]],
  ['PointZM (1 2 3 4)', [1, 2]],
  [
    'LINESTRING (0 0,1.5 -2, 3 4)',
    [
      [0, 0],
      [1.5, -2],
      [3, 4],
    ],
  ],
  [
    'LINESTRINGZM (0 0 7 8,\r\n1 2 7 8)',
    [
      [0, 0],
      [1, 2],
    ],
  ],
  [
    'MULTILINESTRING ((0 0,1 1),(2 2,3 3) , (4 4,5 5))',
    [
      [
        [0, 0],
        [1, 1],
      ],
      [
        [2, 2],
        [3, 3],
      ],
      [
        [4, 4],
        [5, 5],
      ],
    ],
  ],
  [
    'POLYGON((0 0,9 0,9 9,0 0),(1 1,2 1,2 2,1 1)) ',
    [
      [
        [0, 0],
        [9, 0],
        [9, 9],
        [0, 0],
      ],
      [
        [1, 1],
        [2, 1],
        [2, 2],
        [1, 1],
      ],
    ],
  ],
  ['POINT Z (1 2 3)', undefined],
  ['POINT EMPTY', undefined],
  ['POINT ()', undefined],
  ['MULTIPOLYGON (((0 0,1 0,1 1,0 0)))', undefined],
  ['定位失败', undefined],
  [null, undefined],
])('%s is read', (text, coordinates) => {
  expect(read(text)).toEqual(coordinates)
})

test('shapes are written with all their parts in one list', () => {
  // `Number` drops the trailing zero of "42795.10", and nothing is rounded.
  expect(pointToWKT({ x: '42795.10', y: 0.1 + 0.2 })).toBe('POINT (42795.1 0.30000000000000004)')
  expect(
    lineToWKT({
      paths: [
        [
          [0, 0],
          [1, 1],
        ],
        [
          [2, 2],
          [3, 3.5],
        ],
      ],
    }),
  ).toBe('LINESTRING (0 0,1 1,2 2,3 3.5)')
  const withHole = read<number[][][]>('POLYGON ((0 0,9 0,9 9,0 0),(1 1,2 1,2 2,1 1))')!
  expect(polygonToWKT({ rings: withHole })).toBe('POLYGON ((0 0,9 0,9 9,0 0,1 1,2 1,2 2,1 1))')
})

// Letters and brackets are stripped before the split at commas, so nesting does not matter. Empty
// text becomes the single number 0, which is dropped for want of a second one.
test.each([
  ['MULTIPOLYGON (((0 0, 1 0)), ((5 5, 6 5)))', '0,0 1,0 5,5 6,5'],
  ['POINT ZM (1 2 3 4)', '1,2'],
  ['', ''],
  [null, ''],
])('the vertices of %s', (wkt, vertices) => expect(verticesOf(wkt).join(' ')).toBe(vertices))
