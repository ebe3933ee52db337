import type {
  DrainageUnit,
  RegulationProblem,
  SavedAnswer,
  UnitPersons,
  UnitRegulationRecord,
  UnitWells,
} from '../records'
import { groupsOf, handleCycleItem } from './checkList'
import { diffuseRain } from './unitMarks'
import { isEmpty, splitList } from './values'
import { sectionsOf, type Profile } from './versions'
import { mergeWells, wellGroups } from './wells'
import {
  isPhotoEntry,
  itemsOf,
  photosOf,
  storedPhoto,
  type CheckList,
  type Photo,
  type UnitCheckItem,
  type WorkingRecord,
} from './workingRecord'

/** What each of the four persons is called, and the field of the name. That of the phone ends in "Tel". */
export const personRoles = [
  ['权属人', 'ownerPerson'],
  ['管理人', 'custodian'],
  ['养护人', 'maintPerson'],
  ['监管人', 'supervisor'],
] as const

export const personsOf = (source: Partial<UnitPersons>): UnitPersons => ({
  ownerPerson: source.ownerPerson ?? '',
  ownerPersonTel: source.ownerPersonTel ?? '',
  custodian: source.custodian ?? '',
  custodianTel: source.custodianTel ?? '',
  maintPerson: source.maintPerson ?? '',
  maintPersonTel: source.maintPersonTel ?? '',
  supervisor: source.supervisor ?? '',
  supervisorTel: source.supervisorTel ?? '',
})

/** What a record shows of its unit. It is stored with the unit, and may change without the record. */
export const unitPartOf = (unit: DrainageUnit) => ({
  ...personsOf(unit),
  isDischargeYs: splitList(unit.mark).includes(diffuseRain),
})

/** Version 2: the kinds of defect that can be chosen, by item. Any other is typed after choosing "其他". */
export const otherChoice = '其他'
export const defectChoices: Record<number, string[]> = {
  59: ['破裂', '变形', '渗漏', otherChoice],
  87: ['淤积堵塞', otherChoice],
}

function photosIn({ result, uploadFile }: SavedAnswer): Photo[] {
  // The checks and the photo page go by a photo's type, which is the name it is grouped under.
  const files = uploadFile
    ? Object.entries(uploadFile).flatMap(([bizType, those]) => those.map(({ id }) => ({ id, bizType })))
    : splitList(String(result)).map((id) => ({ id }))
  return files.map(storedPhoto)
}

function applyAnswer(item: UnitCheckItem, answer: SavedAnswer) {
  const result = String(answer.result ?? '')
  if (result === 'true' || result === 'false') item.checked = result === 'true'
  else if (isPhotoEntry(item)) item.value = photosIn(answer)
  else if (result && defectChoices[item.id]?.includes(result) === false)
    Object.assign(item, { checked: true, value: otherChoice, _value: result })
  else Object.assign(item, { checked: true, value: result })
}

function restoreAnswers(sections: CheckList, answers: SavedAnswer[]) {
  const saved = new Map<string, SavedAnswer>()
  // Of two answers to one item the first counts.
  for (const answer of [...answers].reverse()) {
    saved.set(`${answer.dictId}`, answer)
    if (!isEmpty(answer.groupCode)) saved.set(`${answer.dictId}/${Number(answer.groupCode)}`, answer)
  }
  function restore(item: UnitCheckItem, groupCode?: number) {
    const answer = saved.get(groupCode === undefined ? `${item.id}` : `${item.id}/${groupCode}`)
    if (answer) applyAnswer(item, answer)
    // A counter has its groups only once its own count is back.
    handleCycleItem(item)
    for (const child of item.optionList) restore(child, groupCode)
    groupsOf(item).forEach((group, at) => group.forEach((member) => restore(member, at)))
  }
  for (const item of Object.values(sections).flat()) restore(item)
}

function unlistedFilesOf(record: UnitRegulationRecord) {
  const ofWells = wellGroups.flatMap((group) => record[group] ?? []).map(({ uploadFileIds }) => uploadFileIds)
  const named = [...ofWells, ...(record.dictRlt ?? []).map(({ result }) => String(result))].flatMap(splitList)
  return splitList(record.lstFileUpload).filter((id) => !named.includes(id))
}

export interface Opening {
  profile: Profile
  unit: DrainageUnit
  /** Built for `standardStatus`. It becomes part of the working record. */
  checkList: CheckList
  standardStatus: string
  wells: UnitWells
  /** Without it the record is a new one. */
  record?: UnitRegulationRecord
  regulationReason?: string
  problems?: RegulationProblem[]
}

export function openRecord(opening: Opening): WorkingRecord {
  const { profile, unit, checkList, standardStatus, wells, record, problems = [] } = opening
  if (record) restoreAnswers(checkList, record.dictRlt ?? [])
  const pushed = problems.filter(({ syncStatus, pushPerson }) => Number(syncStatus) === 1 || pushPerson)
  return {
    profile,
    sections: checkList,
    standardStatus,
    ...mergeWells(profile, wells, record),
    ...unitPartOf(unit),
    aeUsid: (record ?? unit).aeUsid ?? '',
    pzSupervisorTel: (record ? record.pzSupervisorTel : unit.supervisorTel) ?? '',
    regulationReason: (record ?? opening).regulationReason ?? '',
    weather: record?.weather ?? '',
    regulationScene: [],
    unlistedFiles: record ? unlistedFilesOf(record) : [],
    onlyViewModule: profile.pushedSections.filter((section) =>
      pushed.some(({ problemType }) => problemType === profile.titles[section]),
    ),
  }
}

/** Version 3 saves only the ids of its items' photos. Those whose files are gone are dropped. */
export function keepStoredPhotos(log: WorkingRecord, stored: Photo[]) {
  const children = sectionsOf(log.profile).flatMap((section) =>
    itemsOf(log, section).flatMap((item) => item.optionList),
  )
  for (const entry of children.filter(isPhotoEntry)) {
    // A photo that knows its type is no bare id: it may have been taken while the list was on its way.
    entry.value = photosOf(entry).flatMap((photo) =>
      photo.bizType ? photo : (stored.find(({ id }) => id === photo.id) ?? []),
    )
  }
}

/** The visit before this one; for a new record the latest. */
export function previousRecord(bootList: UnitRegulationRecord[], record?: UnitRegulationRecord) {
  if (!record) return bootList[0]
  const at = bootList.findIndex(({ id }) => id === record.id)
  return at < 0 ? undefined : bootList[at + 1]
}

/** The problems that a visit concluded with. A record of another version keeps them under another item. */
export function problemsOf(profile: Profile, record?: UnitRegulationRecord) {
  const result = record?.dictRlt?.find(({ dictId }) => Number(dictId) === profile.problemsItem)?.result
  // A text that was emptied is saved as its item's switch.
  return String(result) === 'true' ? undefined : result
}
