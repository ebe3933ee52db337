import type { FormRow } from '@/components/form/formRows'
import { districtOptions, townOptions, villageOptions } from '../farmStore'
import type { PickedFacility } from '../map/pickedFacility'

type RegionField = 'district' | 'townStreet' | 'village'

/** What both forms say of their facility. */
export interface FacilityForm extends Record<RegionField, string> {
  facility: PickedFacility
  /** What the facility's record or its position tells. The user chooses the rest. */
  known: Record<RegionField, string>
}

export function facilityForm(facility: PickedFacility): FacilityForm {
  const { district = '', town: townStreet = '', village = '' } = facility.facilityInfo
  return { facility, district, townStreet, village, known: { district, townStreet, village } }
}

export const isLocated = ({ facilityInfo: { district, town, village } }: PickedFacility) =>
  Boolean(district && town && village)

/**
 * Adds the region at the facility's position. Its own record goes first. The answer may come when the user has chosen
 * by himself: with another town his village goes too, and a village is taken over only with its town.
 */
export function addFoundRegion(
  form: FacilityForm,
  found: Partial<Record<'countryRegionName' | 'town' | 'villageName', string>> | null,
) {
  function add(field: RegionField, value?: string) {
    if (value && !form.known[field]) form[field] = form.known[field] = value
  }
  const { townStreet: chosen } = form
  add('district', found?.countryRegionName)
  add('townStreet', found?.town)
  if (chosen && chosen !== form.townStreet) form.village = ''
  if (!found?.town || found.town === form.townStreet) add('village', found?.villageName)
}

/** Streets of the city have none. */
const hasVillages = ({ townStreet }: FacilityForm) => !townStreet || villageOptions(townStreet).length > 0

export function regionRows<F extends FacilityForm>(): FormRow<F>[] {
  const rows = (label: string, field: RegionField, options: (form: F) => ReturnType<typeof townOptions>) => {
    const isKnown = (form: F) => Boolean(form.known[field])
    const changed = (form: F) => void (field === 'townStreet' && (form.village = form.known.village = ''))
    return [
      { label, text: field, shown: isKnown },
      {
        label,
        as: 'select',
        field,
        options,
        changed,
        placeholder: '请选择',
        required: true,
        shown: (form) => !isKnown(form) && (field !== 'village' || hasVillages(form)),
      },
    ] satisfies FormRow<F>[]
  }
  return [
    ...rows('所在区', 'district', districtOptions),
    ...rows('所在镇(街)', 'townStreet', townOptions),
    ...rows('所在行政村', 'village', (form) => villageOptions(form.townStreet)),
  ]
}

export const facilityFields = ({ facility, district, townStreet, village }: FacilityForm) => ({
  'nwxjFacility.x': facility.x,
  'nwxjFacility.y': facility.y,
  'nwxjFacility.facilityType': facility.facilityType,
  'nwxjFacility.cuuid': facility.facilityCuuid ?? '',
  'nwxjFacility.facilityName': facility.facilityName,
  'nwxjFacility.usid': facility.facilityUsid ?? '',
  'nwxjFacility.belongRoadName': facility.facilityInfo.lane_way ?? '',
  'nwxjFacility.address': facility.facilityInfo.addr ?? '',
  'nwxjFacility.region.district': district,
  'nwxjFacility.region.townStress': townStreet,
  'nwxjFacility.region.village': village,
  problemSourced: facility.facilityInfo.flowDistrict ?? '',
})
