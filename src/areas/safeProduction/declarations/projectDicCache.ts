import { cachedDictionary } from '@/components/lists/dictionary'
import { safeProdService } from '@/net/safeProdService'

const dictionary = cachedDictionary(() => safeProdService.getProjectDict())

/** The dictionary of the declaration pages. The home loads it ahead of them. */
export const projectDicCache = {
  /** Asks only while the cache is empty. */
  setProjectDicInfo: () => dictionary.load().catch((error) => void console.error('[失败]获取项目字典信息', error)),
  /** Nothing before the answer. */
  getProjectDicInfo: () => dictionary.data.value,
}
