// eslint-disable-next-line velmora/floors -- only tests load this file, and they need a whole dictionary
import { dictionary } from '../../../../../sandbox/services/regulatoryLedger/dictionary'
import type { DrainageUnit, UnitRegulationRecord, UnitWellRlt, UnitWells } from '../records'
import { below, buildCheckList, handleCycleItem } from './checkList'
import { openRecord, personRoles, type Opening } from './openRecord'
import { profiles, type Version } from './versions'
import type { UnitCheckItem, WorkingRecord } from './workingRecord'

/**
 * The person fields are derived from personRoles: each holds its role's label, with '139' as the
 * number. The status equals the one that open() passes on.
 */
export const unit: DrainageUnit = {
  id: 'y1',
  unitId: 'u1',
  unitCuuid: 'c1',
  unitName: '甲单元',
  standardStatus: '已达标',
  ...Object.fromEntries(
    personRoles.flatMap(([label, name]) => [
      [name, label],
      [`${name}Tel`, '139'],
    ]),
  ),
}

/**
 * An active well without a reading. `more` comes last, so a test can cancel the well with isCancel
 * 0 or fill in nh.
 */
export const well = (usid: string, more?: Partial<UnitWellRlt>): UnitWellRlt => ({ usid, isCancel: 1, nh: '', ...more })

export function open(
  version: Version,
  wells: UnitWells = {},
  saved?: Partial<UnitRegulationRecord>,
  more?: Partial<Opening>,
) {
  const profile = profiles[version]
  // Without a saved record the list is built as for a new one. With one, even an empty object, it
  // is not.
  const checkList = buildCheckList(dictionary, profile, '已达标', !saved)
  const record = saved as UnitRegulationRecord | undefined
  return openRecord({ profile, unit, checkList, standardStatus: '已达标', wells, record, ...more })
}

/**
 * Puts an item before all that lies below it, group after group. item() relies on this order when
 * it takes the nth match as that of group n.
 */
const withAllBelow = (item: UnitCheckItem): UnitCheckItem[] => [item, ...below(item).flatMap(withAllBelow)]

/** Of an item in repeated groups, that of the given group. */
export const item = (log: WorkingRecord, id: number, group = 0) =>
  Object.values(log.sections)
    .flat()
    .flatMap(withAllBelow)
    .filter((one) => one.id === id)[group]!

/**
 * A boolean goes to the switch, anything else to the value. The groups are brought up to date at
 * once, so after a count of '2' the items of group 1 can be answered.
 */
export function answer(log: WorkingRecord, id: number, value: boolean | UnitCheckItem['value'], group = 0) {
  const found = item(log, id, group)
  if (typeof value === 'boolean') found.checked = value
  else found.value = value
  handleCycleItem(found)
}

export const nearAndFar = (name: string) => [
  { id: `${name}n`, bizType: 'regulationOutliersNear' },
  { id: `${name}f`, bizType: 'regulationOutliersFar' },
]
