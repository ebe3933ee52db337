/*
 * Opens a report form for the facility that the query carries as JSON text. The request readies
 * the farm store and the parts `needs` names, builds the form and hands it out, while the region
 * lookup fills its gaps later.
 */
import { reactive } from 'vue'
import { useRequest } from '@/net/useRequest'
import type { Visit } from '@/shell/navigation'
import { farmInspectionService } from '../farmInspectionService'
import { farmStore, type FarmPart } from '../farmStore'
import { readJson } from '../jsonQuery'
import type { PickedFacility } from '../map/pickedFacility'
import { addFoundRegion, type FacilityForm } from './region'

/** For what a form can do without. */
export const onlyLog = (error: unknown) => console.error('[失败]农污巡检', error)

export const facilityIn = (query: { facilityDetail?: string }) => readJson<PickedFacility>(query.facilityDetail)

/** A new form for the facility in the query at each opening, as the `data` of a request. */
export function useFacilityForm<N extends 'inspectionRecordReport' | 'inspectionProblemReport', F extends FacilityForm>(
  screen: N,
  create: (facility: PickedFacility, query: Visit<N>['query']) => F,
  { needs, begun }: { needs: (facility: PickedFacility) => FarmPart[]; begun?: (form: F) => void },
) {
  const begin = async ({ query }: Visit<N>) => {
    const facility = facilityIn(query)
    // Ends before the store is touched, and `create` can rely on `facilityInfo` being there.
    if (!facility?.facilityInfo) return undefined
    farmStore.prepare()
    await farmStore.need(...needs(facility))
    // The lookup must write to this proxy: changes to the plain object would not reach the screen.
    const form = reactive(create(facility, query)) as F
    // Not awaited, so a slow or failed lookup doesn't hold up the form.
    farmInspectionService
      .farmInspectionGetVillageByXY({ x: facility.x, y: facility.y })
      .then((found) => addFoundRegion(form, found), onlyLog)
    begun?.(form)
    return form
  }
  return useRequest(screen, begin, { when: 'opened', readsAnew: false })
}
