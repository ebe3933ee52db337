import { logEvent } from '@/net/logService'
import { toast } from '@/shell/dialogs'
import { openTarget } from '@/shell/navigation'
import type { HomeMenuEntry } from './menu'
import { moduleRegistry } from './moduleRegistry'

/** Order lists that begin on their first tab when they are opened from here. */
const startingAfresh = ['workOrderList', 'workOrderListOld']

/**
 * Opens the entry's screen, makes it the current module, and writes down who did so. Answers whether the
 * user got there.
 */
export async function openEntry(entry: HomeMenuEntry): Promise<boolean> {
  const { text, link, query, childMenus } = entry
  if (!link) {
    void toast('功能暂未开放!', { duration: 1000 })
    return false
  }
  // The map page asks for the current module as soon as it is shown.
  moduleRegistry.setCurrentModule(entry)
  const params = { ...(childMenus && { childMenus }), ...(startingAfresh.includes(link) && { resetTab: true }) }
  const opened = openTarget(link, { query, params, title: text })
  logEvent(3, text)
  return opened
}
