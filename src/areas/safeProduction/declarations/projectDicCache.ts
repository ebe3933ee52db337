import { cachedDictionary } from '@/components/lists/dictionary'
import { safeProdService } from '@/net/safeProdService'

export const projectDictionary = cachedDictionary(() => safeProdService.getProjectDict())

/** The dictionary of the declaration pages. The home loads it ahead of them. */
export const projectDicCache = {
  /** Asks only while the cache is empty. */
  setProjectDicInfo: () =>
    projectDictionary.load().catch((error) => void console.error('[失败]获取项目字典信息', error)),
  /** Nothing before the answer. */
  getProjectDicInfo: () => projectDictionary.data.value,
}

export const projectKinds = projectDictionary.options((all) => all.declareChildType, 'value', 'text')
export const projectStatuses = projectDictionary.options((all) => all.projectStatus, 'value', 'text')
export const projectCompanies = projectDictionary.options((all) => all.companyName, 'value', 'text')

export const pumpTypeDictionary = cachedDictionary(() => safeProdService.getPumpStationTypeDict())
export const pumpTypes = pumpTypeDictionary.options((all) => all.pumpType, 'value', 'text')
