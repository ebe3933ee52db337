import { duty } from './emergency/duty'
import { mapLayers } from './emergency/map'
import { readOuts } from './emergency/readOuts'
import { dataOrRefusal, getEmergencyFileUrl, type ServiceReply } from './requestLayer'
import { required } from './useRequest'

export type * from './emergency/dutyRecords'
export type * from './emergency/mapRecords'
export type * from './emergency/readOuts'

/**
 * What the emergency command offers. A GET is fulfilled with the reply's `data`; a POST with the whole reply, also
 * when that is a refusal.
 */
export const emergencyService = {
  ...duty,
  ...mapLayers,
  ...readOuts,
  /** The same address for as long as the session lasts, so that a photo is fetched once. */
  getImgUrl: getEmergencyFileUrl,
}

/** The data of a POST's reply. A refusal rejects like any other failure. */
export const accepted = async <T>(answer: Promise<ServiceReply<T>>): Promise<T | undefined> =>
  dataOrRefusal(await answer) ?? undefined

/** As `accepted`, where a reply without data is of no use. */
export const acceptedData = <T>(answer: Promise<ServiceReply<T>>) => required(accepted(answer))
