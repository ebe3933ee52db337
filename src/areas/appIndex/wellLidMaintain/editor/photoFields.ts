import { nowAs } from '@/components/form/dates'
import type { FileRecord } from '@/components/photos/storedFiles'
import { PositionUnknown } from '@/location/locateHelper'
import type { CoverRepairDictEntry } from '@/net/coverRepairService'
import { showFailure } from '@/net/requestFailure'
import { entriesOf } from '../dictionary'
import { splitCodes, type Order } from '../order'
import { storedPhoto } from '../photoLists'
import { locatePhone } from '../places'

export interface PhotoGroup {
  /** The kind under which its photos are stored. */
  code: string
  label: string
}

export interface PhotoField extends PhotoGroup {
  photos: FileRecord[]
  isEditable: boolean
  limit?: number
  note?: string
  /** The lines in a photo's corner. A field that has them takes photos from the camera only. */
  stamp?: () => Promise<string[]>
}

/** The groups that a field of the order lists, in the dictionary's order. */
export const listedGroups = (dictList: CoverRepairDictEntry[], codes?: string): PhotoGroup[] =>
  entriesOf(dictList, 'needPhotograph')
    .filter(({ code }) => splitCodes(codes).includes(code))
    .map(({ code, dictName }) => ({ code, label: dictName }))

/** Taking one of them off its list leaves the file alone: an earlier step may show it, or a colleague have sent it. */
export const storedOfKind = ({ uploadFileList }: Order, kind: string): FileRecord[] =>
  (uploadFileList ?? [])
    .filter(({ bizType }) => bizType === kind)
    .map(({ id }) => ({ ...storedPhoto(id), bizType: kind, isNotDelete: true }))

export async function repairStamp(label: string) {
  const { address } = await locatePhone('takePictures').catch((error: unknown) => {
    // An unknown position has been told already.
    if (!(error instanceof PositionUnknown)) showFailure(error, '定位失败')
    throw error
  })
  return [label, nowAs('second'), address]
}

export async function acceptanceStamp() {
  const { x, y, address } = await locatePhone('acceptance')
  return [nowAs('second'), `${x}, ${y}`, address]
}
