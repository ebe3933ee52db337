/*
 * Lists the problems of a record in the form the server takes, each with a path of labels, photo
 * ids, a description and a code. generateIssuesData picks the sections by version; sectionIssues
 * walks down the item tree of each, and wellIssues goes through the active wells. Unlike the
 * conclusion, which merges wells of a kind into one line, every finding of every well is an issue
 * of its own. The record is only read.
 */
import type { RegulationProblem, SectionKey, WellGroup } from '../records'
import { counterLabel, groupsOf, judgeVisible, reportsProblem } from './checkList'
import { sectionsOf } from './versions'
import { activeWells, ammoniaFinding, descriptionsOf, findingsOf, groupName, photoIdsOf, pointsToMixing } from './wells'
import {
  idsOf,
  isPhotoEntry,
  isSwitch,
  isText,
  itemsOf,
  photosOf,
  textOf,
  type FindingKey,
  type UnitCheckItem,
  type WorkingRecord,
} from './workingRecord'

const wellCodes: Record<FindingKey, Partial<Record<WellGroup, string>>> = {
  isWellDepositJam: { ysWellRlt: 'PYS002', wsWellRlt: 'PWS001', hsWellRlt: 'PHS001' },
  isPrivateOrMixed: { ysWellRlt: 'PYS003', wsWellRlt: 'PWS002', hsWellRlt: 'PHS002' },
  isColorSmelError: { ysWellRlt: 'PYS004', wsWellRlt: 'PWS003', hsWellRlt: 'PHS003' },
  nh: { ysWellRlt: 'PYS005', wsWellRlt: 'PWS004', hsWellRlt: 'PHS004' },
  isSunnyWater: { ysWellRlt: 'PYS006' },
}

function wellIssues(log: WorkingRecord): RegulationProblem[] {
  const { profile } = log
  const problemType = profile.titles.rltWellCheck!
  const names: Record<FindingKey, string> = {
    isWellDepositJam: `井内部${profile.damageWord}`,
    isColorSmelError: '颜色气味异常',
    isPrivateOrMixed: '私接混接',
    isSunnyWater: '晴天井内有水',
    nh: '氨氮异常',
  }
  return activeWells(log).flatMap((placed) => {
    const { well, group } = placed
    const found = findingsOf(profile, group).filter(({ key }) => well[key])
    // The ammonia finding hangs on the reading, not on a switch, and only version 5 sends it. It
    // is added last, so a rain well with both gives PYS006 before PYS005. filter has made a new
    // array, so the push leaves the list from findingsOf alone.
    if (profile.version === 5 && pointsToMixing(profile, placed)) found.push(ammoniaFinding(profile))
    return found.map((finding) => ({
      problemType,
      problemContentList: [problemType, groupName(profile, group), names[finding.key]].join('|'),
      uploadFileIds: photoIdsOf(well, finding).join(','),
      problemContent: [
        ...(finding.key === 'nh' ? [`错混接：${well.mixedErrorInfo ?? ''}处`] : []),
        ...descriptionsOf(well, finding.key).map(({ label, value }) => `${label}：${value}`),
      ].join('；'),
      problemMark: wellCodes[finding.key][group],
    }))
  })
}

const lineOf = (item: UnitCheckItem) => `${item.label}：${isSwitch(item) ? (item.checked ? '是' : '否') : textOf(item)}`

function sectionIssues(log: WorkingRecord, section: SectionKey): RegulationProblem[] {
  const problemType = log.profile.titles[section]!
  // The step through the counter is cut out of the path: 地面检查|是否存在地面积水|数量 becomes 地面检查|是否存在地面积水.
  const issue = (path: string, item: UnitCheckItem, lines: UnitCheckItem[]): RegulationProblem => ({
    problemType,
    problemContentList: path.replaceAll(`|${counterLabel}`, ''),
    uploadFileIds: idsOf(photosOf(item)).join(','),
    problemContent: lines.map(lineOf).join('；'),
    problemMark: item.problemMark,
  })
  // An empty text and a count of 0 both read as 0 and are no finding. Words give NaN, which
  // differs from 0, so they are one.
  const isFinding = (item: UnitCheckItem) =>
    isSwitch(item) ? reportsProblem(section, item) : isText(item) && Number(textOf(item)) !== 0

  /** A list with a photo entry is one issue, told by the items beside the photos, or else by the item above them. */
  function photoIssue(list: UnitCheckItem[], path: string, parent?: UnitCheckItem) {
    const photos = list.find(isPhotoEntry)
    // Only the entry itself is needed: a place without photos is still told, with no file ids.
    if (!photos) return []
    const beside = list.filter((item) => isText(item) || (isSwitch(item) && item.checked))
    return [issue(path, photos, list.every(isPhotoEntry) && parent ? [parent] : beside)]
  }

  function walk(list: UnitCheckItem[], path: string, parent?: UnitCheckItem): RegulationProblem[] {
    // The walk goes on only below findings, so answers left under a switch that reports nothing
    // are not sent.
    const findings = list.filter((item) => judgeVisible(log, item) && isFinding(item))
    return [
      ...photoIssue(list, path, parent),
      ...findings.flatMap((item) => {
        const own = `${path}|${item.label}`
        // Each group is walked as a list of its own. A count of 2 thus gives two lists with a
        // photo entry each, and so two issues.
        return [
          ...(item.problemMark ? [issue(own, item, [item])] : []),
          ...[item.optionList, ...groupsOf(item)].flatMap((children) => walk(children, own, item)),
        ]
      }),
    ]
  }
  return walk(itemsOf(log, section), problemType)
}

/** The problems that the server pushes on to those who mend them. Versions 4 and 5 send them with every save. */
export function generateIssuesData(log: WorkingRecord): RegulationProblem[] {
  const { profile, onlyViewModule } = log
  const sections: SectionKey[] =
    profile.version === 4
      ? ['rltWellCheck', 'chartSituation', 'aeAddSituation', ...profile.findingSections]
      : sectionsOf(profile)
  // A section that is only viewed sends no item issues, but the issues of the wells are not held
  // back by this.
  return sections.flatMap((section) => [
    ...(onlyViewModule.includes(section) ? [] : sectionIssues(log, section)),
    ...(section === 'rltWellCheck' ? wellIssues(log) : []),
  ])
}
