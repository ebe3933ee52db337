import { cachedDictionary } from '@/components/lists/dictionary'
import { patrolService } from '@/net/patrolService'

/** The branches whose reports the user may see, with their zones. The centre for large facilities has no outfalls. */
export const companyDict = cachedDictionary(async () => {
  const seesAll = await patrolService.flagUnitAdmin()
  const companies = await (seesAll ? patrolService.getAllDistrict() : patrolService.getAllUserDistrict())
  return (companies ?? []).filter(({ label }) => !label.includes('大型排水设施管理中心'))
})
