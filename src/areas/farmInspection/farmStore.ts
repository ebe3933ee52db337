import { toOptions } from '@/components/form/options'
import { cachedDictionary } from '@/components/lists/dictionary'
import { required } from '@/net/useRequest'
import { farmInspectionService as farm } from './farmInspectionService'
import type { DictEntry } from './types'

/** Each is asked for by itself, so that one that fails stops only the work that cannot do without it. */
const held = {
  dictionaries: cachedDictionary(() => required(farm.nwxjDictFindDict())),
  districts: cachedDictionary(() => required(farm.findAllDisAndTownStreetAndVillageDict())),
  user: cachedDictionary(() => required(farm.findUserInfoByToken())),
  nextUsers: cachedDictionary(async () => (await farm.authorityFindNext()) ?? {}),
  problemTypes: cachedDictionary(() => required(farm.nwxjGetProblemType())),
}
export type FarmPart = keyof typeof held

/** What all farm screens share. The map fills it; the others see to it too, since the page can be loaded anew on them. */
export const farmStore = {
  /** For a screen that needs these parts. Rejects when one of them cannot be had. */
  need: (...parts: FarmPart[]) => Promise.all(parts.map((part) => held[part].load())),
  /** A failure is only logged. */
  prepare: () => Object.values(held).forEach((part) => void part.prepare()),
  getFarmDictData: () => held.dictionaries.data.value ?? {},
  getDistrictDicData: () => held.districts.data.value ?? {},
  getReportUserInfo: () => held.user.data.value,
  /** Undefined while nobody knows. */
  getNextDispatchUser: () => held.nextUsers.data.value,
  getReportProblemType: () => held.problemTypes.data.value ?? [],
}

export const actingUser = held.user.load
export const nextHandlers = held.nextUsers.load

export const entryOptions = (entries?: DictEntry[]) => toOptions(entries, 'value', 'label')
export const childOptions = (entries: DictEntry[] | undefined, parent: string) =>
  entryOptions(entries?.find(({ value }) => value === parent)?.children)
export const dictOptions = (name: string) => entryOptions(farmStore.getFarmDictData()[name])

const towns = () => farmStore.getDistrictDicData().镇街单位
export const districtOptions = () => entryOptions(farmStore.getDistrictDicData().区单位)
export const townOptions = () => toOptions(towns(), 'label', 'label')
export const villageOptions = (town: string) => entryOptions(towns()?.find(({ label }) => label === town)?.value)
