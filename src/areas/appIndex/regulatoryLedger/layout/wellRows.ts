/*
 * Builds the rows for one connection well, in the form that the record's version asks for.
 * wellRows picks one of three layouts, and each binds its fields to the well through fieldsOf and
 * tells rain wells, ysWellRlt, from the other groups. Which rows appear, and which are required,
 * depends on answers already given on the well, so the rows have to be built again after such an
 * answer changes.
 */
import { ifNeedOpen } from '../rules/earlyVersions'
import { wellPhotos } from '../rules/photoGroups'
import {
  ammoniaFault,
  ammoniaFinding,
  descriptionsOf,
  findingsOf,
  pointsToMixing,
  type PlacedWell,
} from '../rules/wells'
import type { FindingKey, Well } from '../rules/workingRecord'
import { field, photos, when, type More, type Row, type Sheet } from './rows'

const ammonia = '氨氮浓度（mg/L）'
const water = '水量（m³/d）'
const diameter = '接驳管道管径（mm）'

/**
 * Names are limited to the keys of Well, so a misspelt field does not compile. A reading is
 * required unless the caller says otherwise, since its own marks are spread last.
 */
function fieldsOf(well: Well) {
  type Name = keyof Well & string
  return {
    flag: (label: string, name: Name, more?: More) => field('switch', label, well, name, more),
    reading: (label: string, name: Name, more?: More) =>
      field('number', label, well, name, { required: true, ...more }),
  }
}

function version1({ log }: Sheet, { well, group }: PlacedWell): Row[] {
  const { flag, reading } = fieldsOf(well)
  const isRain = group === 'ysWellRlt'
  // A rain well with no flow in clear weather may leave the ammonia empty. With 晴天 and isSunnyFlow
  // off, required is false; once flow is reported, or in other weather, it is true again.
  const isDry = isRain && log.weather === '晴天' && !well.isSunnyFlow
  return [
    ...when(isRain, () => [flag('晴天是否有水流动', 'isSunnyFlow', { concludes: true })]),
    flag('接驳井是否被堵塞', 'isWellBlock', { concludes: true }),
    reading(diameter, 'dsize'),
    reading(ammonia, 'nh', { required: !isDry, concludes: true }),
    ...when(!isRain, () => [reading('日污水流量（吨）', 'dailyWsFlow', { concludes: true })]),
  ]
}

function version2({ log }: Sheet, { well, group }: PlacedWell): Row[] {
  const { flag, reading } = fieldsOf(well)
  // This eases the rain wells only: their readings are required in clear weather and optional
  // otherwise. The sewage readings keep the default and are required in any weather.
  const required = log.weather === '晴天'
  // Everything after the first switch hangs on it, so a well without water has nothing more to
  // fill in than its diameter.
  const rain = () => [
    flag('晴天井内是否有水', 'isSunnyWater', { red: well.isSunnyWaterDiff, concludes: true }),
    ...when(well.isSunnyWater, () => [
      reading(water, 'waterContent', { required, concludes: true }),
      reading(ammonia, 'nh', { required, red: well.nhDiff, concludes: true }),
      ...when(ifNeedOpen(log), () => [
        reading('液位标高（m）', 'levelElevation', { required }),
        field('text', '气味', well, 'smell', { required }),
        field('text', '颜色', well, 'color', { required }),
      ]),
    ]),
  ]
  const sewage = () => [
    reading('日污水量（m³/d）', 'dailyWsFlow', { concludes: true }),
    reading('运行水位（m）', 'runLevel', { concludes: true }),
    flag('是否满管', 'isRunLevelFull', { red: well.isRunLevelFullDiff }),
    reading(ammonia, 'nh', { red: well.nhDiff, concludes: true }),
    flag('是否超标', 'isNHExcess', { red: well.isNHExcessDiff }),
    ...when(ifNeedOpen(log), () => [reading('CODcr浓度（mg/L）', 'coDcr'), flag('是否超标', 'isCODcrExcess')]),
  ]
  return [reading(diameter, 'dsize'), ...(group === 'ysWellRlt' ? rain() : sewage())]
}

function withFindings({ log: { profile } }: Sheet, placed: PlacedWell): Row[] {
  const { well, group } = placed
  const { flag, reading } = fieldsOf(well)
  // From version 4 on a finding also has texts that describe it, and each of them must be filled
  // in.
  const described = profile.version > 3
  const descriptions = (key: FindingKey) =>
    when(described, () =>
      descriptionsOf(well, key).map((entry) => field('text', entry.label, entry, 'value', { required: true })),
    )

  const findings = findingsOf(profile, group).flatMap((finding) => {
    const { key, question, slots } = finding
    // Photos and descriptions follow only a finding that is answered with yes and has photo slots.
    // In version 3 isWellDepositJam is the one finding that leaves the conclusion as it is.
    return [
      flag(question, key, { red: well[`${key}Diff`], concludes: described || key !== 'isWellDepositJam' }),
      ...when(well[key] && slots.length, () => [photos(wellPhotos(well, finding)), ...descriptions(key)]),
    ]
  })
  // Without water there is nothing to measure, so a rain well ends here, before ammonia, mixing
  // and water volume.
  if (group === 'ysWellRlt' && !well.isSunnyWater) return findings

  // A changed ammonia value turns red for rain wells in all these versions, for wsWellRlt in
  // version 3 only, and for hsWellRlt in none.
  const showsRed = group === 'ysWellRlt' || (group === 'wsWellRlt' && !described)
  // For hsWellRlt the field isSunnyWater answers whether the day is clear, not whether there is
  // water. The number of mixings and its photos appear only on an ammonia fault, and their
  // descriptions only if the values also point to mixing.
  return [
    ...findings,
    ...when(group === 'hsWellRlt' && described, () => [flag('是否晴天', 'isSunnyWater', { concludes: true })]),
    reading(ammonia, 'nh', { red: showsRed && well.nhDiff, concludes: described || group !== 'hsWellRlt' }),
    ...when(ammoniaFault(profile, placed), () => [
      reading('发现错混接', 'mixedErrorInfo', {
        unit: '处',
        red: described && well.mixedErrorInfoDiff,
        concludes: true,
      }),
      photos(wellPhotos(well, ammoniaFinding(profile))),
      ...when(pointsToMixing(profile, placed), () => descriptions('nh')),
    ]),
    reading(water, 'waterContent'),
  ]
}

export function wellRows(sheet: Sheet, placed: PlacedWell): Row[] {
  const { version } = sheet.log.profile
  return (version === 1 ? version1 : version === 2 ? version2 : withFindings)(sheet, placed)
}
