import { cachedDictionary } from '@/components/lists/dictionary'
import { RequestFailure } from '@/net/requestLayer'
import { userStore } from '@/session/userStore'
import type { Permission } from './rules/audit'
import { buildCheckList } from './rules/checkList'
import type { Profile } from './rules/versions'
import { unitRegulationService } from './unitRegulationService'

const unitDict = cachedDictionary(async () => {
  const dict = await unitRegulationService.getUnitRegulatoryDict()
  // A form without its items would save a record without its answers.
  if (!dict) throw new RequestFailure('没有获取到检查项，请稍后再试')
  return dict
})

/** What all supervision screens ask alike. */
export const regulatoryLedgerStore = {
  getPermission: (): Permission => ({
    readOnly: userStore.hasPermission('drainage-unit-view'),
    edit: userStore.hasPermission('regulatory-ledger'),
  }),

  /** A check list of its own for each caller. With `applyDefaults` it holds the answers of a new record. */
  async getUnitDictByStandardStatus(status: string | undefined, profile: Profile, applyDefaults: boolean) {
    if (!status) throw new RequestFailure('达标状态不能为空')
    return buildCheckList(await unitDict.load(), profile, status, applyDefaults)
  },

  getUnitWellRlt: async (unitCuuid: string) => (await unitRegulationService.getUnitWellRlt({ unitCuuid })) ?? {},
}
