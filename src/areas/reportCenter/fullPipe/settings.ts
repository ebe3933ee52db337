import dayjs from 'dayjs'
import { nowAs } from '@/components/form/dates'
import type { Option } from '@/components/form/options'

export const wholeCity = '中心城区'
const groupings = ['污水系统', '行政区', '分公司'] as const
export type Grouping = (typeof groupings)[number]

export interface Settings {
  /** Days, months, years. */
  queryType: '1' | '2' | '3'
  /** Below the control level, full, below the design level. */
  queryMethod: '1' | '2' | '3'
  /** All gauges together, by pipe grade, by kind of conduit. */
  pipeClassify: 'facilityTypeName' | 'pipeLevel' | 'pipeType'
  querySystem: [grouping: Grouping, area: string]
  sortType: 'name' | 'query'
  /** By the number of gauges, weighted by pipe length, or no rate at all. */
  fullPipeType: '1' | '2' | ''
  vrekOps: boolean
  swjOps: boolean
  timeRangeItem: [start: string, end: string]
  /** "YYYY-MM"; of years only the year counts. */
  timeRange1: string
  timeRange2: string
}

export function defaultSettings(): Settings {
  const [yesterday, month] = [dayjs().subtract(1, 'day').format('YYYY-MM-DD'), nowAs('month')]
  return {
    ...{ queryType: '1', queryMethod: '2', pipeClassify: 'facilityTypeName', sortType: 'name', fullPipeType: '1' },
    ...{ vrekOps: true, swjOps: false, timeRange1: month, timeRange2: month },
    querySystem: ['污水系统', wholeCity],
    timeRangeItem: [yesterday, yesterday],
  }
}

/** "石井污水集水区" is "石井污". */
export const systemName = (catchment: string) =>
  catchment.replace('集水区', '').replace('净水厂', '').replace('水', '').trim()

const catchments = '大沙地 大坦沙 京溪 猎德 西朗 沥滘 石井污水 竹料 龙归 石井净水 江高 健康城 大观'.split(' ')
const areas: Record<Grouping, [value: string, label: string][]> = {
  污水系统: catchments.map((name) => [`${name}集水区`, `${systemName(name)}系统`]),
  行政区: ['荔湾区', '天河区', '越秀区', '白云区', '海珠区', '黄埔区'].map((name) => [name, name]),
  分公司: ['中区', '东区', '西区', '南区', '北区'].map((name) => [name, `${name}分公司`]),
}

/** An area's code is its `querySystem`, joined by "/": the whole city stands in every grouping. */
export const areaTree: Option[] = groupings.map((grouping) => ({
  code: grouping,
  label: grouping,
  children: [[wholeCity, wholeCity], ...areas[grouping]].map(([value, label]) => ({
    code: `${grouping}/${value}`,
    label: label!,
  })),
}))

export function pipeLengthQuery([grouping, area]: Settings['querySystem']) {
  const value = area === wholeCity ? '' : grouping === '分公司' ? `${area}分公司` : area
  return { filterType: groupings.indexOf(grouping) + 1, filterValue: value.replace('集水区', '').replace('水', '') }
}

/** Whether each group's rate is weighted, and not only the headline. */
export const weighsGroups = ({ queryMethod, fullPipeType }: Settings) => queryMethod === '2' && fullPipeType === '2'
