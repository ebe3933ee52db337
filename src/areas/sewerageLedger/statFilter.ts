import { numberOf } from '@/components/figures'
import { nowAs } from '@/components/form/dates'
import type { StatQuery } from '@/net/monitorStat/units'
import { districtsOf, zonesOf } from '@/session/companies'

export const headOffice = '公司本部'
export const modes = ['按行政区', '按分公司', '按污水系统']
export const branches = ['中区分公司', '东区分公司', '南区分公司', '西区分公司', '北区分公司']
const sewageSystems = '猎德 龙归 沥滘 大坦沙 大沙地 石井净 石井污 西朗 京溪 竹料 健康城 江高 大观'.split(' ')

export const searchFormOf = (region: string) => ({
  region,
  subRegions: [] as string[],
  startTime: '2021-01-01',
  endTime: nowAs('date'),
})
export type SearchForm = ReturnType<typeof searchFormOf>

export const queryOf = (form: SearchForm): StatQuery => ({ ...form, subRegions: form.subRegions.join(',') })

export function subRegionsOf(region: string, organisation: string, companies: string[]) {
  if (region === '按分公司') return companies
  if (region === '按污水系统') return sewageSystems
  return (region === '按行政区' ? districtsOf(organisation) : zonesOf(region)).map(({ value }) => value)
}

export const periodOfYear = (year: string) => ({
  startTime: `${year}-01-01`,
  endTime: nowAs('date').startsWith(year) ? nowAs('date') : `${year}-12-31`,
})

/** To one decimal place, a half upwards, though 1.15 × 10 is a little less than 11.5 to the machine. */
export function rounded(value: unknown, factor = 1) {
  const number = numberOf(value)
  return number === undefined ? undefined : Math.round(Number((number * factor * 10).toFixed(6))) / 10
}
