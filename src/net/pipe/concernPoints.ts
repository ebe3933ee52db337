import { by, service, type Id, type Page, type Paged, type Unsettled } from '../serviceTable'

/** Points that somebody keeps an eye on, with what drains to them and what was sampled there. */
export const concernPoints = service({
  getFocusPointList: by.getJson<Page, Paged<unknown>>(),
  getFocusPointById: by.getJson<{ focusId: Id }>(),
  flowConnectAnalysisBF: by.getJson<Unsettled>(),
  // Records and lists in these travel as JSON text.
  saveFocusPoint: by.sendPost<Unsettled>(),
  getWaterUserByAnalysis: by.sendPost<{ allBFExtent: string }>(),
  saveAnalaysisPoint: by.sendPost<Unsettled, { id: Id }>(),
  deleteAnalaysisPoint: by.change<{ id: Id; pointName: string }>(),
  /** Monitoring devices, by ids separated by commas. */
  getFacilityMap: by.getJson<{ ids: string }>(),
})
