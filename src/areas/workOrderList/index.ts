export type { FacilityInfo } from './facilityInfo'
