/*
 * Checks the rules that join plants, points and pump stations with their measurements, and those
 * that shape histories and charts. The data is made up by small builders and no request is sent.
 * The plant and pump groups build their joined data once, while the tests are collected, and their
 * cases share it, so no case may change it.
 */
import { describe, expect, it } from 'vitest'
import type { MonitoredFacility, MonitorItem } from '@/net/deviceIot/facilityRecords'
import { valuesByDay } from '@/areas/onlineMonitor/dayReadings'
import { lookedBack, topOf, windowFault } from '../history/history'
import { plantChart } from '../history/plantChart'
import { pointsOf, pointTable } from './plantPoints'
import { pumpStationChart } from '../history/pumpStationChart'
import { pumpTable } from './pumpRows'

/**
 * The fields in others are spread last and so replace the defaults, such as the time of measuring.
 */
const item = (
  itemTypeName: string,
  itemName: string,
  dValue: number,
  others: Partial<MonitorItem> = {},
): MonitorItem => ({
  itemTypeName,
  itemName,
  dValue,
  name: itemName,
  deviceUpdateTime: '2026-05-01 10:00:00',
  ...others,
})
/**
 * UnitsName is what assigns a point to its plant; a third argument moves the point to another one.
 */
const station = (name: string, items: MonitorItem[] = [], UnitsName = '猎德净水厂'): MonitoredFacility => ({
  imei: `no-${name}`,
  name,
  UnitsName,
  items,
})

describe('the points of a plant', () => {
  // The third point belongs to another plant and drops out. Of the plant's own device only COD01
  // is taken over, because its monitorPosition equals the name of a point in the list.
  const points = pointsOf(
    '猎德净水厂',
    [
      station('猎德出水', [
        item('Z2', '水流量', 0),
        item('A1', '氨氮', 1.2, { deviceUpdateTime: '2026-05-01 09:55:00' }),
      ]),
      station('猎德进水', [item('Z1', '水流量', 10000)]),
      station('别处', [], '西朗净水厂'),
    ],
    [
      station('猎德净水厂', [
        item('COD01', 'CODcr', 210, { monitorPosition: '猎德进水' }),
        item('COD02', 'CODcr', 30, { monitorPosition: '西朗进水' }),
      ]),
    ],
  )

  it('list inlets first, with what the plant itself measures there', () => {
    // 10000 litres per second times 3.6 times 0.0024 is 86.40, and a flow of 0 shows as "-". The
    // time is that of the first point as given, the outlet, whose item A1 sorts before Z2.
    expect(pointTable(points)).toEqual({
      rows: [
        { name: '猎德进水', monitorValue: '86.40', cod: 210 },
        { name: '猎德出水', monitorValue: '-', nh: 1.2 },
      ],
      updateTime: '2026-05-01 09:55:00',
    })
  })

  it('are charted with the depth of the inlet and the samples', () => {
    // Charts keep the order of the points, unlike the table, which moves inlets to the front.
    expect(plantChart('猎德净水厂', points).map(({ name, items }) => [name, ...items.map((one) => one.name)])).toEqual([
      ['猎德出水', '水流量', '氨氮'],
      ['猎德进水', '水流量', 'CODcr', '总进水水深'],
      ['人工抽样', 'COD', '氨氮', '日均处理水量'],
    ])
    // Without points there is not even a chart for the samples.
    expect(plantChart('猎德净水厂', [])).toEqual([])
  })
})

describe('pump stations', () => {
  const level = item('LIT01', '集水池', 3.2)
  const pump = (name: string) => ({
    name,
    capacity: 12.345,
    desginWaterLine: '5.2',
    collectTankHigh: 1.4,
    desginSize: 12,
  })
  // The first two names contain "闸" and "厂" and are left out. The third contains the planned name
  // "猎德1号泵站", which is enough to join them; the last has no plan.
  const monitored = [
    ...['猎德涌水闸', '猎德厂内泵站'].map((name) => station(name, [level])),
    station('猎德1号泵站（新）', [level, item('COD01', '进水', 176), item('PH01', '进水', 7)]),
    station('未列泵站', [level]),
  ]
  const { rows, updateTime } = pumpTable([pump('猎德2号泵站'), pump('猎德1号泵站'), pump('\t大坦沙5号泵站')], monitored)

  it('are joined by name: live ones first, sluices and parts of plants left out', () => {
    // The planned depth is 5.2 - 1.4 = 3.80; a station without a plan shows "—" in its place.
    expect(rows.map(({ name, waterLine, hasOnlineData }) => [name, waterLine, hasOnlineData])).toEqual([
      ['猎德1号泵站', '3.20(3.80)', true],
      ['未列泵站', '3.20(—)', true],
      ['猎德2号泵站', '待接入', false],
    ])
    expect(rows[0]).toMatchObject({ monitorValue: 12.35, cod: '176', formatBeforeName: '猎德1号泵站（新）' })
    expect(updateTime).toBe('2026-05-01 10:00:00')
  })

  it('are listed by their plans where nothing is monitored', () => {
    // With no station list at all the size comes from desginSize, 12, and not from the capacity of
    // 12.345.
    expect(pumpTable([pump('猎德1号泵站')]).rows).toMatchObject([
      { monitorValue: 12, cod: '待接入', hasOnlineData: false },
    ])
  })

  it('are charted by what their devices measure', () => {
    // The planned station without live data keeps its place with an empty chart.
    expect(pumpStationChart(rows, monitored).map(({ items }) => items.map(({ name }) => name))).toEqual([
      ['集水池水深', '进水COD'],
      ['集水池水深'],
      [],
    ])
  })
})

describe('a history', () => {
  // Exactly three days are allowed and one minute more is refused.
  it.each([
    ['2026-05-01 10:00', '2026-05-04 10:00', undefined],
    ['2026-05-01 10:00', '2026-05-04 10:01', '查询日期不得超过3天'],
    ['2026-05-01 10:00', '2026-05-01 09:59', '开始日期比结束日期晚'],
  ])('from %s to %s: %s', (startDate, endDate, fault) => {
    expect(windowFault({ startDate, endDate, searchDate: '' })).toBe(fault)
  })

  it('of samples reaches back three months', () => {
    // Three months before 30 May would be 30 February, so the day falls back to the 28th.
    const window = { startDate: '2026-05-30 10:00', endDate: '2026-05-31 10:00', searchDate: '2026-05-31' }
    const samples = { name: 'COD', lookBack: 'threeMonths', load: async () => undefined } as const
    expect(lookedBack(window, samples).startDate).toBe('2026-02-28 10:00')
  })

  it('leaves room above its highest value, and never ends below zero', () => {
    const readings = (...values: (number | string)[]) => values.map((value) => ({ deviceUpdateTime: '', value }))
    // "20" counts as a number although it is text, and "-" as no reading.
    expect(topOf(readings(10, '20', '-'))).toBe(23)
    expect(topOf(readings(-5, -3))).toBe(1)
  })

  it('of several days puts each reading at its time of day', () => {
    const days = valuesByDay([
      { deviceUpdateTime: '2026-05-01 00:05:00', value: 1 },
      { deviceUpdateTime: '2026-05-02 23:55:00', value: 2 },
    ])
    // A day has 288 slots of five minutes: 00:05 is slot 1 and 23:55 is slot 287, the last. Slots
    // without a reading hold "-".
    expect(days.map(({ name, values }) => [name, values.length, values[1], values[287]])).toEqual([
      ['2026-05-01', 288, 1, '-'],
      ['2026-05-02', 288, '-', 2],
    ])
  })
})
