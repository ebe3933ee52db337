/*
 * Walks a record through its persons, its wells and its check sections and yields a message for
 * what is missing. The rules are nested generators from which `checkData` takes a single value, so
 * the order of the yields decides what the user reads, and nothing after the first gap is run.
 * Well rules yield a text that begins with a dash, and `faults` puts the well's name before it.
 * Version 3 has its own flat section rule, while the later versions share a recursive walk down
 * the items.
 */
import type { SectionKey } from '../records'
import { below, counterLabel, judgeVisible, maxGroups, reportsProblem } from './checkList'
import type { WellTraces } from './traceEnds'
import { isEmpty } from './values'
import { rainStorageVolume, sectionsOf, type Profile } from './versions'
import {
  activeWells,
  ammoniaFault,
  ammoniaFinding,
  descriptionsOf,
  findingsOf,
  hasMixedErrors,
  pointsToMixing,
  type Finding,
  type PlacedWell,
} from './wells'
import {
  idsOf,
  isPhotoEntry,
  isSwitch,
  isText,
  itemsOf,
  photosOf,
  textOf,
  type UnitCheckItem,
  type Well,
  type WorkingRecord,
} from './workingRecord'

/* Each rule yields its messages in order. Only the first is ever asked for. */
type Faults = Generator<string, void>

function* personFaults(log: WorkingRecord): Faults {
  if (log.profile.version === 5) {
    const names = [log.ownerPerson, log.custodian, log.maintPerson, log.supervisor]
    // The supervisor's phone is the one entered on the record, `pzSupervisorTel`, and not
    // `supervisorTel`.
    const phones = [log.ownerPersonTel, log.custodianTel, log.maintPersonTel, log.pzSupervisorTel]
    if ([...names, ...phones].some(isEmpty)) yield '[达标创建情况]请补全四人信息'
    return
  }
  // Here a switch that is off is the finding: the person's data was denied, and each reason below
  // it must be filled in.
  const denied = itemsOf(log, 'aeAddSituation').filter(
    ({ id, checked }) => log.profile.personItems.includes(id) && !checked,
  )
  if (denied.flatMap(below).some((reason) => !textOf(reason))) yield '[达标创建情况-不一致理由]不能为空'
}

function* missingPhotos(well: Well, { slots, phrase }: Finding): Faults {
  // An entry without an id is no photo: a slot that holds `[{}]` is still missing.
  for (const { field, missing } of slots) if (!idsOf(well[field]).length) yield `-${phrase}，${missing}不能为空`
}

function* missingDescriptions(well: Well, { key, phrase }: Finding): Faults {
  for (const { label, value } of descriptionsOf(well, key)) if (isEmpty(value)) yield `-${phrase}，${label}不能为空`
}

function* readingFaults(profile: Profile, placed: PlacedWell): Faults {
  const { well, group } = placed
  if (isEmpty(well.nh)) yield '-氨氮浓度不能为空，若无，请填写0'
  // A count of '0' does not satisfy this. A version 5 sewage well at 4.9 must name at least one
  // wrong connection before its photos are asked for.
  if (group !== 'hsWellRlt' && ammoniaFault(profile, placed) && !hasMixedErrors(well)) yield '-发现错混接不能为空'
  if (group !== 'ysWellRlt' && isEmpty(well.waterContent)) yield '-水量不能为空，若无，请填写0'
}

function* wellFaults(profile: Profile, placed: PlacedWell): Faults {
  const { well, group } = placed
  const found = findingsOf(profile, group).filter(({ key }) => well[key])
  const described = profile.version > 3
  // From version 4 on, the findings come before the readings. Version 3 has them after the
  // readings and asks for photos only.
  if (described) {
    for (const finding of found) {
      yield* missingPhotos(well, finding)
      yield* missingDescriptions(well, finding)
    }
  }
  // A dry rain well has nothing to measure.
  if (group === 'ysWellRlt' && !well.isSunnyWater) return
  yield* readingFaults(profile, placed)
  // Since a dry rain well has already returned, version 3 does not ask for the photos of its
  // findings.
  if (!described) for (const finding of found) yield* missingPhotos(well, finding)
  const ammonia = ammoniaFinding(profile)
  if (ammoniaFault(profile, placed)) yield* missingPhotos(well, ammonia)
  // Only a reading that points to mixing needs a location: in version 5 a sewage well at 4 does,
  // one at 46 does not.
  if (described && pointsToMixing(profile, placed)) yield* missingDescriptions(well, ammonia)
}

/** Version 3 has counts and photos directly under its switches. */
function* flatSectionFaults(log: WorkingRecord, section: SectionKey): Faults {
  for (const item of itemsOf(log, section).filter((one) => reportsProblem(section, one))) {
    const path = `${log.profile.titles[section]}-${item.label}`
    for (const child of item.optionList) {
      // Zero is sorted out before the digit test, so '0' is told to be above 0 and '1.5' or '-1'
      // to be a whole number. '03' passes.
      const count = textOf(child)
      if (isPhotoEntry(child)) {
        if (!idsOf(photosOf(child)).length) yield `[${path}-现场图片]不能为空`
      } else if (!count) yield `[${path}-具体内容]不能为空`
      else if (Number(count) === 0) yield `[${path}-具体内容]需填写大于0的整数`
      else if (/\D/.test(count)) yield `[${path}-具体内容]请输入整数`
    }
  }
}

function entryFault(item: UnitCheckItem) {
  if (isPhotoEntry(item)) {
    const stored = photosOf(item).filter(({ id }) => id)
    if (!stored.length) return '图片不能为空'
    // Two photos of the same kind are not enough, since two different `bizType` values are needed.
    // A photo without one adds nothing to the set.
    if (new Set(stored.flatMap(({ bizType }) => bizType || [])).size < 2) return '近景图、远景图都不能为空'
  } else if (isText(item) && item.label === counterLabel) {
    const count = Number(textOf(item))
    const isVolume = item.id === rainStorageVolume
    // The negated comparison also catches NaN, so 'abc' fails like '-1'. A volume may have
    // decimals, such as 312.5; other counts may not.
    if (!(count > 0 && (isVolume || Number.isInteger(count)))) return '需填写大于0的整数'
    // The places beyond those that are drawn could not be described.
    if (count > maxGroups && item._optionList?.length) return `不能超过${maxGroups}处`
  } else if (isText(item) && !textOf(item)) return '不能为空'
}

function* itemFaults(log: WorkingRecord, section: SectionKey, items: UnitCheckItem[], above: string): Faults {
  for (const item of items) {
    // A hidden item is skipped together with everything below it, so nobody is asked for an answer
    // that the form does not show.
    if (item.id === log.profile.remarkItem || !judgeVisible(log, item)) continue
    // A switch that reports no problem closes its branch. Without this, the count and photos below
    // it would be demanded from every unit.
    if (isSwitch(item) && !reportsProblem(section, item)) continue
    const path = `${above}-${item.label}`
    const fault = entryFault(item)
    if (fault) yield `[${path}]${fault}`
    // The path grows with each level, so a place without a description is reported as
    // 地面检查-是否存在地面积水-数量-位置.
    yield* itemFaults(log, section, below(item), path)
  }
}

function* faults(log: WorkingRecord, traces: WellTraces): Faults {
  const { profile } = log
  const { version, findingSections, titles } = profile
  yield* personFaults(log)
  for (const placed of activeWells(log)) {
    // A pending end is reported before the well's own gaps. A well without a trace blocks nothing
    // here.
    if (traces.get(placed.well.usid)?.pointTraceWarnNeedDeal.length) yield `${placed.name}还有追溯异常未处理`
    for (const fault of wellFaults(profile, placed)) yield placed.name + fault
  }
  if (version === 3) {
    for (const section of findingSections) yield* flatSectionFaults(log, section)
    return
  }
  // Version 4 looks only into these sections, version 5 into all of its own but the advice.
  const sections: SectionKey[] =
    version === 4
      ? ['chartSituation', 'rltWellCheck', ...findingSections]
      : sectionsOf(profile).filter((section) => section !== 'regulationAdvice')
  // What is missing in a read-only section cannot be added any more.
  for (const section of sections.filter((key) => !log.onlyViewModule.includes(key))) {
    const name = version === 4 && section === 'rltWellCheck' ? '接驳去情况' : titles[section]!
    yield* itemFaults(log, section, itemsOf(log, section), name)
  }
}

/** The first thing that keeps a record of versions 3 to 5 from being submitted. */
export const checkData = (log: WorkingRecord, traces: WellTraces): string | undefined =>
  faults(log, traces).next().value ?? undefined
