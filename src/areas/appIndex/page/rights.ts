/*
 * Fills `page.promission` in two steps: the codes that the registry can check are read at once,
 * then the server is asked for the rest without anybody waiting for it.
 */
import { moduleRegistry } from '@/session/moduleRegistry'
import { problemPointService } from '@/net/problemPointService'
import type { MapPage } from './mapPage'

/** What the user may do here. It can have changed since the page was shown last. */
export function readRights(page: MapPage) {
  const may = (code: string) => Boolean(moduleRegistry.checkHasPermission(code))
  // Only the server knows this one, so the last known value is kept until `askServer` brings a new
  // one.
  const { createAndRead } = page.promission.dataCheckOrder
  const dataCheckOrder = {
    view: may('app-data-check-order-view'),
    assgin: may('app-data-check-order-assign'),
    feedback: may('app-data-check-order-feedback'),
    report: may('app-data-check-order-report'),
    createAndRead,
  }
  const concernManage = { view: may('app-concern-manage-view') }
  page.promission = { dataCheckOrder, concernManage }

  void askServer(page)
}

/** Without an answer things stay as they were. */
async function askServer(page: MapPage) {
  // Settled apart, so that one failed request does not discard the other's answer.
  const [mayCreate, districts] = await Promise.allSettled([
    page.mayCreateAndRead(),
    problemPointService.getUserDistrict(),
  ])
  if (mayCreate.status === 'fulfilled') {
    // Read again after the wait, so that rights renewed in the meantime are not overwritten with
    // older ones.
    const { dataCheckOrder, concernManage } = page.promission
    page.promission = { dataCheckOrder: { ...dataCheckOrder, createAndRead: mayCreate.value }, concernManage }
  }
  if (districts.status === 'fulfilled') page.userDistrict = districts.value ?? []
}
