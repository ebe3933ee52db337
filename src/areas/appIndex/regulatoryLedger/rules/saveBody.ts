/*
 * Turns the working record of the form into the body that is sent to the server, for a draft as
 * well as for a submission. Check list items become a flat list of answers, wells are stripped of
 * form fields and get their photo ids and descriptions, and the ids of the files in use are
 * gathered into one list. The profile's version steers each of these steps, since versions 1 and
 * 2, version 3, and the later ones save differently. The record is only read here.
 */
import type { DrainageUnit, RecordBody, SavedAnswer, SectionKey, UnitRegulationRecord, UnitWellRlt } from '../records'
import { below, groupsOf, judgeVisible, reportsProblem } from './checkList'
import { isFreeDocument } from './earlyVersions'
import { generateIssuesData } from './issues'
import { otherChoice } from './openRecord'
import { sectionsOf, type Profile } from './versions'
import {
  activeWells,
  ammoniaFault,
  ammoniaFinding,
  descriptionsOf,
  findingsOf,
  photoIdsOf,
  pointsToMixing,
  wellGroups,
  type PlacedWell,
} from './wells'
import {
  idsOf,
  isPhotoEntry,
  isSwitch,
  itemOf,
  itemsOf,
  photosOf,
  textOf,
  type FindingKey,
  type UnitCheckItem,
  type WorkingRecord,
} from './workingRecord'

export const reportStates = { saved: 2, submitted: 3, rejected: -1 }

/**
 * The first that applies wins: photo ids, the text typed beside the 'other' choice, the text, the
 * switch. So 其他 with 错口 typed gives 错口, but 其他 alone stays 其他.
 */
function resultOf(item: UnitCheckItem) {
  if (isPhotoEntry(item)) return idsOf(photosOf(item)).join(',')
  return (item.value === otherChoice && item._value) || textOf(item) || item.checked
}

/**
 * The order matters. For preset texts, and for switches after version 3, a text alone is not
 * enough: the item must be checked. A photo entry needs at least one photo with an id.
 */
function isSaved({ version, alwaysSaved, presetTexts }: Profile, item: UnitCheckItem) {
  if (alwaysSaved.includes(item.id)) return true
  if (presetTexts.includes(item.id) || (version > 3 && isSwitch(item))) return item.checked
  if (isPhotoEntry(item)) return Boolean(resultOf(item))
  return item.checked || Boolean(textOf(item))
}

function answersOf(log: WorkingRecord, item: UnitCheckItem, groupCode?: number): SavedAnswer[] {
  // A hidden item counts as not included, even if it is checked. After version 3 this also cuts
  // off everything below it.
  const included = judgeVisible(log, item) && isSaved(log.profile, item)
  // Version 3 keeps what was entered under a switch, whatever the switch says.
  if (!included && log.profile.version > 3) return []
  // An item in a repeated group carries the group's index, and so does all below it; an outer code
  // takes precedence over an inner index. The comparison with undefined keeps code 0, that of the
  // first group.
  return [
    ...(included ? [{ dictId: item.id, result: resultOf(item), ...(groupCode !== undefined && { groupCode }) }] : []),
    ...item.optionList.flatMap((child) => answersOf(log, child, groupCode)),
    ...groupsOf(item).flatMap((group, at) => group.flatMap((member) => answersOf(log, member, groupCode ?? at))),
  ]
}

/** Versions 1 and 2 save every 否 too: version 1 would open again with its defaults in their place. */
function earlyAnswersOf(log: WorkingRecord, section: SectionKey, item: UnitCheckItem): SavedAnswer[] {
  // For these items a text counts only together with the check. Unchecked, they send false even if
  // a text is there.
  const needsYes = section === 'facilityCheck' || log.profile.presetTexts.includes(item.id) || isFreeDocument(item)
  // Children are sent one level deep, and outside wellSituation only while their parent is
  // checked.
  const children = item.checked || section === 'wellSituation' ? item.optionList : []
  return [
    { dictId: item.id, result: needsYes && !item.checked ? false : resultOf(item) },
    ...children.map((child) => ({ dictId: child.id, result: resultOf(child) })),
  ]
}

const savedAnswers = (log: WorkingRecord): SavedAnswer[] =>
  sectionsOf(log.profile).flatMap((section) =>
    itemsOf(log, section).flatMap((item) =>
      log.profile.version < 3 ? earlyAnswersOf(log, section, item) : answersOf(log, item),
    ),
  )

function itemPhotoIds(log: WorkingRecord): string[] {
  const { version, findingSections, chartItem } = log.profile
  if (version === 3) {
    // In version 3 a photo counts only if it lies directly below an item that reports a problem.
    const active = findingSections.flatMap((key) => itemsOf(log, key).filter((item) => reportsProblem(key, item)))
    return active.flatMap(below).flatMap((child) => idsOf(photosOf(child)))
  }
  function idsUnder(item: UnitCheckItem): string[] {
    // The chart item works the other way round: what lies below it counts while it is not checked.
    // A closed or hidden item ends the descent, so no photo beneath it is listed.
    const isOpen = item.id === chartItem ? !item.checked : isPhotoEntry(item) || item.checked || textOf(item)
    return isOpen && judgeVisible(log, item) ? [...idsOf(photosOf(item)), ...below(item).flatMap(idsUnder)] : []
  }
  // Versions 1 and 2 do not get here, because saveBody keeps their stored list. The last branch
  // therefore serves version 5.
  const sections: SectionKey[] =
    version === 4 ? ['chartSituation', 'rltWellCheck', ...findingSections] : sectionsOf(log.profile)
  return sections.flatMap((section) => itemsOf(log, section).flatMap(idsUnder))
}

/**
 * Matches uploadFile as a whole name only, so uploadFileIds is still sent.
 */
const isFormOnly = (field: string) => /(Imgs|Child|Diff)$|^pointTrace|^uploadFile$/.test(field)

/**
 * Builds a new object, so the well in the form keeps its photo lists and marks.
 */
function wellAsSent(profile: Profile, placed: PlacedWell): UnitWellRlt {
  const { well, group } = placed
  const sent = Object.fromEntries(Object.entries(well).filter(([field]) => !isFormOnly(field))) as UnitWellRlt
  if (profile.version < 3) return sent

  // Here an emptied reading counts as 0, so that a saved record keeps the photos until it is measured again.
  const reading = Number(well.nh)
  const isAbnormal = Boolean(ammoniaFault(profile, placed, reading))
  // Ammonia photos go along only while the reading is abnormal. They stay in the form otherwise.
  const ammoniaIds = isAbnormal ? photoIdsOf(well, ammoniaFinding(profile)) : []
  const findings = findingsOf(profile, group)
  // Version 3 sends the photos of all findings, whatever their switches say, and empties
  // mixedErrorInfo when the reading is not abnormal.
  if (profile.version === 3) {
    const ids = [...ammoniaIds, ...findings.flatMap((finding) => photoIdsOf(well, finding))]
    return { ...sent, uploadFileIds: ids.join(','), ...(!isAbnormal && { mixedErrorInfo: '' }) }
  }

  // After version 3 only findings that are switched on contribute photos and descriptions.
  const found = findings.filter(({ key }) => well[key])
  const described: FindingKey[] = found.map(({ key }) => key)
  // isSunnyWater and nh are added for their descriptions alone. The photos below are taken from
  // the found findings and the ammonia finding.
  if (group === 'hsWellRlt' && well.isSunnyWater) described.push('isSunnyWater')
  if (pointsToMixing(profile, placed, reading)) described.push('nh')
  const descriptions = described.flatMap((fieldName) =>
    descriptionsOf(well, fieldName).map(({ label, value }) => ({ fieldName, label, value })),
  )
  return {
    ...sent,
    uploadFileIds: [...found.flatMap((finding) => photoIdsOf(well, finding)), ...ammoniaIds].join(','),
    extraContent: JSON.stringify(descriptions),
  }
}

/**
 * Without a stored record the id is '0'. `submit` changes nothing but the state, so whether the
 * record is complete has to be settled by the caller.
 */
export function saveBody(
  log: WorkingRecord,
  unit: DrainageUnit,
  record: UnitRegulationRecord | undefined,
  submit: boolean,
): RecordBody {
  const { profile } = log
  const { version } = profile
  // Worked out once, because both the file list and the well groups need it. Cancelled wells are
  // already left out here.
  const wells = activeWells(log).map((placed) => ({ group: placed.group, sent: wellAsSent(profile, placed) }))
  // A function, so that versions 1 and 2 never gather ids. An empty uploadFileIds is dropped,
  // since it would leave a stray comma in the joined list.
  const fileIds = () => [
    ...itemPhotoIds(log),
    ...idsOf([log.signature]),
    ...log.unlistedFiles,
    ...wells.flatMap(({ sent }) => sent.uploadFileIds || []),
    // Those of a stored record were uploaded under its id. A new record had none yet.
    ...(record ? [] : idsOf(log.regulationScene)),
  ]
  // Each well group gets its key, with an empty list if it has no active well. Fields that belong
  // to certain versions are left out entirely for the others.
  return {
    version: String(version),
    id: record?.id ?? '0',
    regulationYearId: unit.id,
    unitId: unit.unitId,
    unitCuuid: unit.unitCuuid,
    reportStstus: submit ? reportStates.submitted : reportStates.saved,
    aeUsid: log.aeUsid,
    ...(version === 5 && { pzSupervisorTel: log.pzSupervisorTel }),
    // The unit's may be another by now, but the answers are to the questions of this one.
    standardStatus: log.standardStatus,
    ...Object.fromEntries(
      wellGroups.map((key) => [key, wells.filter(({ group }) => group === key).map(({ sent }) => sent)]),
    ),
    regulationReason: log.regulationReason,
    // The first two versions show no files. Whatever the record has stays with it.
    lstFileUpload: version < 3 ? (record?.lstFileUpload ?? '') : fileIds().join(','),
    dictRlt: savedAnswers(log),
    ...(version < 3 && { weather: log.weather }),
    ...(version > 3 && {
      regulationProblems: generateIssuesData(log),
      advice: textOf(itemOf(log, 'regulationAdvice', profile.adviceItem)),
    }),
  }
}
