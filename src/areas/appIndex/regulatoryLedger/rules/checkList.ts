import type { SectionKey, UnitDict, UnitDictEntry } from '../records'
import { copyOf, isEmpty } from './values'
import { rainStorage, rainStorageVolume, sectionsOf, septicCleaned, type Profile } from './versions'
import { entryTypes, itemOf, type CheckList, type UnitCheckItem, type WorkingRecord } from './workingRecord'

export const standard = '已达标'
export const belowStandard = '未达标'
const viewTypes: Record<string, number[]> = { [standard]: [1, 2], [belowStandard]: [1, 3] }

export const counterLabel = '数量'

function adviceOrder({ version }: Profile, status: string) {
  if (version > 1) return [71, 72, 73, 74, 75, 76, 77, 78, 79, 80, 81, 82, 83, 84, 90, 91, 92, 93, 70]
  return status === standard ? [13, 26, 27, 14, 15, 28, 16, 17, 18, 19, 20, 24] : [21, 27, 26, 14, 15, 28, 16, 20]
}

function inOrder(items: UnitCheckItem[], ids: number[]) {
  const place = ({ id }: UnitCheckItem) => (ids.includes(id) ? ids.indexOf(id) : ids.length)
  return [...items].sort((one, other) => place(one) - place(other))
}

/** The advice that is typed rather than chosen, in versions 1 and 2. */
export const isFreeAdvice = ({ version }: Profile, { id, label }: UnitCheckItem) =>
  version === 1 ? label === '其他' : id === 70

function setDefaults(profile: Profile, section: SectionKey, item: UnitCheckItem, status: string) {
  const { version, onByDefault, onWhenStandard, presetTexts } = profile
  const expectsYes = section === 'chartSituation' || section === 'mechanismWorkable' || onWhenStandard.includes(item.id)
  item.checked = expectsYes ? status === standard : version === 2 && section === 'aeAddSituation'
  for (const one of [item, ...item.optionList]) if (onByDefault.includes(one.id)) one.checked = true
  if (section === 'wellSituation') for (const child of item.optionList) child.value = '0'
  if (section === 'regulationAdvice' && version <= 2) {
    item.checked = isFreeAdvice(profile, item)
    item.disabled = !item.checked && !presetTexts.includes(item.id)
  }
}

/** The questions about rain-water storage stand beside the switch that they depend on, not under it. */
function liftStorageItems(items: UnitCheckItem[]) {
  const storage = items.find(({ id }) => id === rainStorage)
  if (!storage) return
  items.push(...storage.optionList.filter(({ id }) => id !== rainStorageVolume))
  storage.optionList = storage.optionList.filter(({ id }) => id === rainStorageVolume)
}

function makeCounter({ optionList }: UnitCheckItem) {
  const counter = optionList.find(({ label }) => label === counterLabel)
  if (counter) Object.assign(counter, { cycle: true, _optionList: counter.optionList, optionList: [] })
}

/** The items that a version asks of a unit with this standard status. The dictionary is left as it is. */
export function buildCheckList(dict: UnitDict, profile: Profile, status: string, applyDefaults: boolean): CheckList {
  const { version } = profile
  const suitsStatus = ({ viewType }: UnitDictEntry) => viewTypes[status]?.includes(Number(viewType))
  const suitsVersion = (entry: UnitDictEntry) => (isEmpty(entry.version) ? 1 : Number(entry.version)) === version

  function build(entry: UnitDictEntry, section: SectionKey, level = 0, parent?: UnitDictEntry): UnitCheckItem {
    const entryType = Number(entry.entryType) || undefined
    const children = level < profile.depth ? (entry.optionList ?? []).filter(suitsStatus) : []
    const isReason = version >= 3 && section === 'aeAddSituation' && level === 1 && entry.dictName === '电话不一致'
    const preset = profile.presetTexts.includes(entry.id) ? (entry.defaultValue ?? '') : ''
    return {
      id: entry.id,
      label: isReason ? '不一致理由' : entry.dictName,
      entryType,
      checked: false,
      value: entryType === entryTypes.photos ? [] : preset,
      optionList: children.map((child) => build(child, section, level + 1, entry)),
      problemMark: entry.problemMark || undefined,
      originParentId: parent?.id ?? entry.parentId,
      ...(section === 'facilityCheck' && {
        childLabel: (entry.optionList?.[0]?.dictName ?? '').replace('抽查发现', '').replace('。', ''),
      }),
    }
  }

  function buildSection(section: SectionKey) {
    const entries = (dict[section] ?? []).filter((entry) => suitsStatus(entry) && suitsVersion(entry))
    const items = entries.map((entry) => build(entry, section))
    if (section === 'ysFacilityCheck') liftStorageItems(items)
    if (version >= 4 && profile.findingSections.includes(section)) items.forEach(makeCounter)
    if (applyDefaults || version === 1) for (const item of items) setDefaults(profile, section, item, status)
    return section === 'regulationAdvice' ? inOrder(items, adviceOrder(profile, status)) : items
  }

  return Object.fromEntries(sectionsOf(profile).map((section) => [section, buildSection(section)]))
}

/** A mistyped count must not build so many groups that the phone freezes. */
export const maxGroups = 200

const groupCount = ({ value }: UnitCheckItem) => Math.min(Math.max(Math.ceil(Number(value)) || 0, 0), maxGroups)

/** Gives a counter the groups that its count asks for. Call it whenever the count has changed. */
export function handleCycleItem(counter: UnitCheckItem) {
  if (!counter.cycle) return
  counter.lastOptionList ??= []
  const groups = counter.lastOptionList
  while (groups.length < groupCount(counter)) groups.push(copyOf(counter._optionList ?? []))
}

/** The groups of the places that are counted now. */
export const groupsOf = (item: UnitCheckItem) => item.lastOptionList?.slice(0, groupCount(item)) ?? []

/** All that stands directly under an item: its children, or the members of its groups. */
export const below = (item: UnitCheckItem) => [...item.optionList, ...groupsOf(item).flat()]

/** Each of these is asked only while the item that it names is off. */
const askedWhileOff: Record<number, number> = { 2624: 2620, 2634: 2630, 2644: 2640, 2654: 2650 }

/** A hidden item is not drawn, checked or saved, and neither is anything under it. */
export function judgeVisible(log: WorkingRecord, item: UnitCheckItem): boolean {
  if (log.profile.version < 5) return true
  if (item.originParentId === rainStorage) return Boolean(itemOf(log, 'ysFacilityCheck', rainStorage)?.checked)
  const master = askedWhileOff[item.id]
  return !master || itemOf(log, 'preFacilityCheck', master)?.checked === false
}

/** The first two sections ask whether things are as they should be; the others ask for what is wrong. */
export function reportsProblem(section: SectionKey, { id, checked }: UnitCheckItem) {
  const expectsYes = section === 'chartSituation' || section === 'aeAddSituation' || id === septicCleaned
  return expectsYes !== checked
}
