import { toOptions } from '@/components/form/options'
import { cachedDictionary } from '@/components/lists/dictionary'
import { required } from '@/net/useRequest'
import { farmInspectionService as farm } from './farmInspectionService'
import type { DictEntry } from './types'

const held = cachedDictionary(async () => {
  const [dictionaries, districts, user, nextUsers, problemTypes] = await Promise.all([
    required(farm.nwxjDictFindDict()),
    required(farm.findAllDisAndTownStreetAndVillageDict()),
    required(farm.findUserInfoByToken()),
    farm.authorityFindNext(),
    required(farm.nwxjGetProblemType()),
  ])
  return { dictionaries, districts, user, nextUsers, problemTypes }
})

/** What all farm screens share. The map fills it; the others see to it too, since the page can be loaded anew on them. */
export const farmStore = {
  /** Rejects when it cannot be filled. */
  fill: held.load,
  prepare: held.prepare,
  getFarmDictData: () => held.data.value?.dictionaries ?? {},
  getDistrictDicData: () => held.data.value?.districts ?? {},
  getReportUserInfo: () => held.data.value?.user,
  getNextDispatchUser: () => held.data.value?.nextUsers ?? {},
  getReportProblemType: () => held.data.value?.problemTypes ?? [],
}

export const actingUser = async () => (await farmStore.fill()).user

export const entryOptions = (entries?: DictEntry[]) => toOptions(entries, 'value', 'label')
export const childOptions = (entries: DictEntry[] | undefined, parent: string) =>
  entryOptions(entries?.find(({ value }) => value === parent)?.children)
export const dictOptions = (name: string) => entryOptions(farmStore.getFarmDictData()[name])

const towns = () => farmStore.getDistrictDicData().镇街单位
export const districtOptions = () => entryOptions(farmStore.getDistrictDicData().区单位)
export const townOptions = () => toOptions(towns(), 'label', 'label')
export const villageOptions = (town: string) => entryOptions(towns()?.find(({ label }) => label === town)?.value)
