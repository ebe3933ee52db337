import type { FileRecord } from '@/components/photos/storedFiles'
import type { SectionKey, UnitPersons, UnitWellRlt, WellGroup } from '../records'
import type { Profile } from './versions'

export type Photo = FileRecord

/** A photo that the record has. Taken from its list, it stays on the server until the record is saved without it. */
export const storedPhoto = ({ id, bizType }: Photo): Photo => ({ id, bizType, status: 'success', isNotDelete: true })

export const entryTypes = { switch: 1, text: 3, photos: 4 } as const

/** A check item with its answer. */
export interface UnitCheckItem {
  id: number
  label: string
  entryType?: number
  checked: boolean
  /** Of a photo entry the photos, of a counter the number of places. */
  value: string | Photo[]
  /** Typed for the choice "其他". It is saved in place of `value`. */
  _value?: string
  optionList: UnitCheckItem[]
  problemMark?: string
  /** Its parent in the dictionary, also when it has been lifted to the top of its section. */
  originParentId?: number

  /** A counter: each place that it counts gets a group of items like `_optionList`. */
  cycle?: boolean
  _optionList?: UnitCheckItem[]
  /** All groups that it has had. Lowering the count hides groups, raising it brings them back. */
  lastOptionList?: UnitCheckItem[][]

  /** What a spot check of version 1 found. */
  childLabel?: string
  disabled?: boolean
  /** The answer departs from that of a new record. */
  isDiffChecked?: boolean
  isDiffValue?: boolean
}

export type CheckList = Partial<Record<SectionKey, UnitCheckItem[]>>

export type FindingKey = 'isWellDepositJam' | 'isColorSmelError' | 'isPrivateOrMixed' | 'isSunnyWater' | 'nh'

export interface Well extends UnitWellRlt {
  /** Where a finding is, and where it was traced to. */
  [descriptions: `${string}Child`]: { label: string; value: string }[]
  [photos: `${string}Imgs`]: Photo[]
  /** The field departs from what is expected. */
  [mark: `${string}Diff`]: boolean | undefined
}

export type Wells = Record<WellGroup, Well[]>

/** A record unfolded onto the check list of its version, as the form edits it and the detail shows it. */
export interface WorkingRecord extends UnitPersons, Wells {
  profile: Profile
  sections: CheckList
  standardStatus: string
  aeUsid: string
  /** The supervisor's phone as entered on this record. `supervisorTel` is the unit's. */
  pzSupervisorTel: string
  regulationReason: string
  weather: string
  /** The unit's mark "雨水散排". */
  isDischargeYs: boolean
  regulationScene: Photo[]
  /** Ids of the scene photos that the record has, which no save names. */
  storedScenes?: string[]
  signature?: Photo
  /** Files of the stored record that no answer or well names. Until the signature has been fetched, it is among them. */
  unlistedFiles: string[]
  /** Sections whose problems have been pushed on. They can no longer be changed. */
  onlyViewModule: SectionKey[]
}

export const itemsOf = (log: WorkingRecord, section: SectionKey) => log.sections[section] ?? []

export const itemOf = (log: WorkingRecord, section: SectionKey, id?: number) =>
  itemsOf(log, section).find((item) => item.id === id)

export const isSwitch = ({ entryType }: UnitCheckItem) => entryType === entryTypes.switch
export const isText = ({ entryType }: UnitCheckItem) => entryType === entryTypes.text
export const isPhotoEntry = ({ entryType }: UnitCheckItem) => entryType === entryTypes.photos

export const textOf = (item?: UnitCheckItem) => (typeof item?.value === 'string' ? item.value : '')
export const photosOf = ({ value }: UnitCheckItem) => (Array.isArray(value) ? value : [])

/** Only a photo that the server has stored counts. */
export const idsOf = (photos: (Photo | undefined)[] = []) => photos.flatMap((photo) => photo?.id || [])
