/*
 * Loads the patrol types from the district dictionary through a cache; an answer without data
 * becomes an empty list.
 */
import { cachedDictionary } from '@/components/lists/dictionary'
import { by, service } from '@/net/serviceTable'

const districtDictService = service({
  getItemByDictValue: by.sendGet<{ value: string }, { value: string; text: string }[] | undefined>(),
})

/** The ways to patrol. */
export const inspectTypes = cachedDictionary(
  async () => (await districtDictService.getItemByDictValue({ value: 'gwxj_runType' })) ?? [],
)
