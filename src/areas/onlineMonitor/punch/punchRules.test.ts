/*
 * Checks the rules for checking in at a point: which list of exceptions a role may choose from,
 * what a result still lacks, and what is finally recorded. The rules are pure functions and roles
 * are passed in as a callback, so nothing has to be mocked.
 */
import { expect, test } from 'vitest'
import { exceptionListAt, missingIn, recordOf, systemOf } from './punchRules'

const assessed = 'waterLineErrorTypeHasCheckPoint'
// The class may be a number or a text, as '2' shows, because the rule converts it before
// comparing. With both roles at an assessed station, the leader's list wins.
test.each([
  ['WD', 1, ['checkpoint-leader'], assessed],
  ['WD', '2', ['checkpoint-leader', 'checkpoint-worker'], assessed],
  ['WD', 3, ['checkpoint-leader'], undefined],
  ['WD', 3, ['checkpoint-leader', 'checkpoint-worker'], 'waterLineErrorType'],
  ['WD', undefined, ['checkpoint-worker'], 'waterLineErrorType'],
  ['WD', 1, [], undefined],
  ['WG', 1, ['checkpoint-leader', 'checkpoint-worker'], undefined],
  ['Pressure', 1, ['checkpoint-leader', 'checkpoint-worker'], undefined],
] as const)('at a %s of class %s, %j choose from %s', (type, checkPoint, roles: readonly string[], list) => {
  expect(exceptionListAt(type, checkPoint, (code) => roles.includes(code))).toBe(list)
})

// A description of blanks counts as none. It is asked for before the type, so where both are
// lacking only the description is named.
test.each([
  ['异常', '', '', '请输入异常描述'],
  ['异常', '设备监测问题', ' ', '请输入异常描述'],
  ['异常', '', '探头脱落', '请选择异常类型'],
  ['异常', '设备监测问题', '探头脱落', undefined],
  ['正常', '', '', undefined],
] as const)('a result "%s" of type "%s" that says "%s" lacks: %s', (statusType, ErrorType, value, missing) => {
  expect(missingIn({ statusType, ErrorType, value })).toBe(missing)
})

test('a point where all is well has no exception, whatever was chosen before', () => {
  // `systemOf` first drops "集水区" and then the first "水", which leaves "石井污".
  const point = { checkPoint: '滨江1号井', checkType: '液位计', sewageSystem: systemOf('石井污水集水区') } as const
  expect(recordOf(point, { statusType: '正常', ErrorType: '设备监测问题', value: '探头脱落' })).toEqual({
    ...point,
    sewageSystem: '石井污',
    checkStatus: '正常',
    exceptionType: '',
    exceptionDetail: '',
  })
})
