import type { FacilityType } from '@/net/deviceIotService'

export interface TypeName {
  facilityTypeName: FacilityType
  facilityTypeNameCn: string
}

/** What a station's own page calls its kind. */
export const facilityTypes: TypeName[] = [
  { facilityTypeName: 'WD', facilityTypeNameCn: '窨井水位仪' },
  { facilityTypeName: 'MHC', facilityTypeNameCn: '防盗井盖' },
  { facilityTypeName: 'RF', facilityTypeNameCn: '雨量站' },
  { facilityTypeName: 'WQ', facilityTypeNameCn: '水质监测站' },
  { facilityTypeName: 'WP', facilityTypeNameCn: '河道水位站（水尺）' },
  { facilityTypeName: 'Pressure', facilityTypeNameCn: '压力表' },
  { facilityTypeName: 'WG', facilityTypeNameCn: '易涝点' },
]

/** Shorter names, where a kind has one. */
const shortNames: TypeName[] = [
  { facilityTypeName: 'WP', facilityTypeNameCn: '河道水位站（水尺）' },
  { facilityTypeName: 'WD', facilityTypeNameCn: '窨井' },
  { facilityTypeName: 'MHC', facilityTypeNameCn: '防盗井盖' },
  { facilityTypeName: 'RF', facilityTypeNameCn: '雨量站' },
  { facilityTypeName: 'WQ', facilityTypeNameCn: '水质监测站' },
]

/** An empty record for kinds without a short name. */
export const getFacilityTypeCn = (facilityTypeName: string): Partial<TypeName> =>
  shortNames.find((type) => type.facilityTypeName === facilityTypeName) ?? {}
