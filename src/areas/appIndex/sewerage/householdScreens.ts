import { useMap } from '@/map/useMap'
import type { TapEvent } from '@/map/contract'
import { pictureUrl } from '@/net/photoFileService'
import { sewerageService, type HouseholdFile, type HouseholdFilters } from '@/net/sewerageService'
import { toast } from '@/shell/dialogs'
import { goBack, replaceScreen, useScreen, type openTarget, type Visit } from '@/shell/navigation'
import { useMapPage } from '../page/mapPage'

/**
 * Runs `start` when the screen is opened with `freshen`, and takes that out of the address. Who comes back from a
 * screen that this one opened finds it as it was, and `resumed` runs.
 */
export function useFreshen<N extends 'sewerageForm' | 'connection' | 'problemReport'>(
  name: N,
  start: (query: Visit<N>['query']) => void,
  resumed?: () => void,
) {
  let hasStarted = false
  useScreen<N>({
    entered({ query }) {
      const { freshen, ...rest } = query as { freshen?: boolean }
      if (freshen) void (replaceScreen as typeof openTarget)(name, { query: rest })
      if (freshen || !hasStarted) start(query)
      else resumed?.()
      hasStarted = true
    },
  })
}

/** Taps on the map belong to this screen alone while it is shown and `when` holds. */
export function usePointClick(pointClick: (tap: TapEvent) => void, when?: () => unknown) {
  const page = useMapPage<'isPsClick' | 'panels'>()
  useMap(() => {
    page.panels.routerView = { pointClick }
    page.isPsClick = true
    return { remove: () => void (page.isPsClick = false) }
  }, when)
}

/** Steps back once for each visit. The step takes a moment, and a second one would leave the form behind it too. */
export function useStepBack() {
  let isLeaving = false
  useScreen({ entered: () => (isLeaving = false) })
  return (handOver?: () => void) => {
    if (isLeaving) return
    isLeaving = true
    handOver?.()
    goBack()
  }
}

/** Households by a part of their name, or by their object ids. */
export async function findHouseholds(by: Partial<Pick<HouseholdFilters, 'serialNumber' | 'ids'>>) {
  const all = { sewagelevel: '', sewagetype: '', regulationstatus: '', auditStatus: '', serialNumber: '', ids: '' }
  return (await sewerageService.getPshList({ ...all, ...by, pageNumber: 1, pageSize: 100 })).records
}

/** Awaited as the last step of a save, so that the form takes no tap until it has gone. */
export const tellDone = (text: string) => toast(text, { icon: 'success', duration: 1500 })

export const tellFault = (text: string) => toast(text, { icon: 'error', duration: 1500 })

export const withUrls = (files?: HouseholdFile[] | null) =>
  (files ?? []).map((file) => ({ ...file, url: pictureUrl.vrek(file.id) }))
