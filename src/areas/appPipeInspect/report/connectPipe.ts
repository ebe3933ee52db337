import type { ViewRow } from '@/components/form/viewRows'
import { isLine, type FacilityRecord } from '../map/patrolFacilityQuery'

declare module '@/shell/eventBus' {
  interface BusEvents {
    /** The pipe that was picked for the report of a well, which waits behind the map. */
    connectPipePicked: FacilityRecord
  }
}

export const pipeRows: ViewRow<FacilityRecord>[] = [
  { label: '标识码:', text: 'usid' },
  { label: '类别:', text: 'facilityType' },
  { label: '管径:', text: 'd_s', unit: 'mm' },
  { label: '管网长度:', text: 'length', unit: 'm' },
]

/** Only the first line under the finger is judged: it is the one that the user has aimed at. */
export function pipeAtWell(found: FacilityRecord[], { usid }: FacilityRecord): FacilityRecord | 'apart' | undefined {
  const pipe = found.find(isLine)
  return pipe && pipe.start_usid !== usid && pipe.end_usid !== usid ? 'apart' : pipe
}
