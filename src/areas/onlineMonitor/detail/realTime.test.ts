/*
 * Checks the pure step from raw items to what the page shows: levels with states, samples and a
 * time, then the building data, then a pressure day. The tests start from one gauge and spread it
 * with single fields changed, so the fixture stays the same for each. No service is asked.
 */
import { expect, test } from 'vitest'
import type { FlatFacility } from '../facilityModel'
import { monitorSetting, readLevels, readPressure } from './realTime'

const thresholds = { warningHeight: 1.5, alarmHeight: 2.5 }
const gauge = {
  imei: '1',
  diameter: 1,
  wellHeight: 6,
  elevation: 9.5,
  waterLine: { itemTypeName: 'ultrasoundWaterLine', ...thresholds },
  urbanWaterLine: { itemTypeName: 'urbanWaterLine', warningHeight: 7, alarmHeight: 8, controlHeight: 7.6 },
  information: { itemTypeName: 'information', wellDepth: 3.5, checkPoint: 2 },
} satisfies FlatFacility

/**
 * The longest name stands first here and has to come out last, since rows are sorted by the length
 * of their names.
 */
const monitor = [
  { nameCN: '瞬时测量水深', dValue: '9' },
  { nameCN: '电量', dValue: 80 },
  { nameCN: '化学需氧量', dValue: 12, time: '2024-05-01 07:00:00' },
  { nameCN: '测量水深', dValue: '10.2', time: '2024-05-02 08:00:00', deviceUpdateTime: '2024-05-02 08:07:00' },
  { nameCN: '城建液位', dValue: 7.3 },
]

test('levels are judged by their own thresholds; samples stand apart', () => {
  // 10.2 is over the alarm height 2.5 and gives 2; 7.3 lies between 7 and 8 and gives 1. The
  // battery's 80 turns up nowhere.
  expect(readLevels(gauge, { monitor, onlineState: 1 })).toEqual({
    online: true,
    // The device's clock is fast.
    updateDate: '2024-05-02',
    updateTime: '08:00',
    rows: [
      { nameCN: '测量水深', dValue: '10.2', status: 2 },
      { nameCN: '城建液位', dValue: 7.3, status: 1 },
      { nameCN: '瞬时测量水深', dValue: '9', status: undefined },
    ],
    samples: [{ nameCN: 'COD', dValue: 12 }],
    checkDate: '2024-05-01',
  })
})

test('a gauge without thresholds has neither states nor a time', () => {
  // The device's own waterLine still has thresholds, yet its row loses its state too.
  const { rows, updateTime } = readLevels({ ...gauge, urbanWaterLine: undefined }, { monitor })
  expect(rows.map(({ status }) => status)).toEqual([undefined, undefined, undefined])
  expect(updateTime).toBe('-')
})

test('a control level is told of the points that the water authority assesses', () => {
  const names = (checkPoint: 1 | 2 | 3 | 4) =>
    monitorSetting('WD', { ...gauge, information: { ...gauge.information, checkPoint } }).length
  expect([names(1), names(2), names(3), names(4)]).toEqual([3, 4, 4, 3])
  // Without a well height there is no sum, rather than a pipe top of 1.00.
  expect(monitorSetting('WD', { imei: '1', diameter: 1 })[1]).toEqual({ nameCN: '管顶高程', dValue: undefined })
})

test('a day without pressure has no latest value', () => {
  expect(readPressure([])).toMatchObject({ rows: [], updateTime: '-' })
})
