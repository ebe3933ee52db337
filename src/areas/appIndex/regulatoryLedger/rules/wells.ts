import type { UnitWellRlt, UnitWells, WellDescription, WellGroup } from '../records'
import { isEmpty, measured } from './values'
import type { Profile } from './versions'
import { idsOf, storedPhoto, type FindingKey, type Well, type Wells, type WorkingRecord } from './workingRecord'

export const wellGroups: WellGroup[] = ['ysWellRlt', 'wsWellRlt', 'hsWellRlt']
const sortOf: Record<WellGroup, string> = { ysWellRlt: '雨水', wsWellRlt: '污水', hsWellRlt: '合流' }

/** "雨水检测井" */
export const groupName = ({ wellWord }: Profile, group: WellGroup) => sortOf[group] + wellWord

export const isActive = ({ isCancel }: UnitWellRlt) => Number(isCancel) === 1

export const isHadWellRlt = (wells: UnitWells) => wellGroups.some((group) => wells[group]?.length)

export interface PlacedWell {
  well: Well
  group: WellGroup
  /** "雨水检测井2". Cancelled wells keep their numbers. */
  name: string
}

export const allWells = (log: WorkingRecord): PlacedWell[] =>
  wellGroups.flatMap((group) =>
    log[group].map((well, at) => ({ well, group, name: `${groupName(log.profile, group)}${at + 1}` })),
  )

/** Only these are filled in, checked and sent. */
export const activeWells = (log: WorkingRecord) => allWells(log).filter(({ well }) => isActive(well))

export const ammoniaLimits = { rain: 5, high: 45 }

/** How a reading of ammonia departs from what the well should carry, if it does. */
export function ammoniaFault(profile: Profile, { well, group }: PlacedWell, reading = measured(well.nh)) {
  if (group === 'ysWellRlt') return well.isSunnyWater && reading > ammoniaLimits.rain ? 'high' : undefined
  if (group === 'hsWellRlt' && (profile.version === 3 || !well.isSunnyWater)) return
  if (reading < profile.sewageLow) return 'low'
  if (reading > ammoniaLimits.high) return 'high'
}

/** Sewage in a rain well, or rain in a sewer, comes from a wrong connection that has to be found and described. */
export function pointsToMixing(profile: Profile, placed: PlacedWell, reading?: number) {
  return ammoniaFault(profile, placed, reading) === (placed.group === 'ysWellRlt' ? 'high' : 'low')
}

export const hasMixedErrors = ({ mixedErrorInfo }: Well) => !isEmpty(mixedErrorInfo) && Number(mixedErrorInfo) !== 0

export const privateWord = (group: WellGroup) => (group === 'hsWellRlt' ? '私接' : '私接混接')

/** One list of photos that a finding asks for. */
export interface PhotoSlot {
  name: string
  bizType: string
  field: `${string}Imgs`
  waterMark: string
  /** What the message says is missing. */
  missing: string
}

/** Something that can be wrong with a well. */
export interface Finding {
  key: FindingKey
  question: string
  /** Its name in messages. */
  phrase: string
  slots: PhotoSlot[]
}

const slot = (name: string, bizType: string, waterMark: string, missing: string): PhotoSlot => ({
  name,
  bizType,
  field: `${bizType}Imgs`,
  waterMark,
  missing,
})

const nearAndFar = (name: string, bizType: string, waterMark: string, missing = '现场图片') => [
  slot(`${name}近景图`, `${bizType}Near`, waterMark, `${missing}近景图`),
  slot(`${name}远景图`, `${bizType}Far`, waterMark, `${missing}远景图`),
]

/** The findings that are switched on and off, in the order of the form. */
export function findingsOf({ version, wellWord, damageWord }: Profile, group: WellGroup): Finding[] {
  if (version < 3) return []
  const described = version > 3
  const mixed = privateWord(group)
  const mixedMark = `${wellWord}存在${mixed}`
  const findings: (Finding | false)[] = [
    {
      key: 'isWellDepositJam',
      question: `井内部是否${damageWord}`,
      phrase: '存在井内部堵塞淤积',
      slots: described
        ? nearAndFar(`井内部${damageWord}`, 'regWellRltWellDepositJam', `${wellWord}内部存在${damageWord}`)
        : [],
    },
    described && {
      key: 'isColorSmelError',
      question: '颜色气味是否异常',
      phrase: '存在颜色气味异常',
      slots: nearAndFar('颜色气味异常', 'regWellRltColorSmelError', `${wellWord}存在颜色气味异常`),
    },
    {
      key: 'isPrivateOrMixed',
      question: `是否${mixed}`,
      phrase: `存在${mixed}`,
      slots: described
        ? nearAndFar('私接混接', 'regWellRltPrivateOrMixed', mixedMark)
        : [{ ...slot('', 'regWellRltPrivateOrMixed', mixedMark, '现场图片'), field: 'isPrivateOrMixedImgs' }],
    },
    group === 'ysWellRlt' && {
      key: 'isSunnyWater',
      question: '晴天井内是否有水',
      phrase: '存在晴天井内有水',
      slots: described ? nearAndFar('晴天井内有水', 'regWellRltSunnyWater', '晴天雨水井内有水') : [],
    },
  ]
  return findings.filter((finding) => !!finding)
}

/** The finding that follows from the reading. */
export function ammoniaFinding({ version, wellWord }: Profile): Finding {
  const paper = slot('请拍摄对比试纸的照片', 'regWellRltNHError', `${wellWord}氨氮浓度异常`, '对比试纸照片')
  const [bizType, waterMark] = ['regWellRltNHMixedError', '排水单元内部存在错混接/超标排放行为']
  const slots: PhotoSlot[] =
    version === 3
      ? [
          { ...paper, field: 'nhImgs', missing: '现场图片' },
          slot('请拍摄错混接处照片', bizType, waterMark, '错混接图片'),
        ]
      : [paper, ...nearAndFar('请拍摄错混接处', bizType, waterMark, '错混接')]
  return { key: 'nh', question: '氨氮浓度（mg/L）', phrase: '存在氨氮浓度异常', slots }
}

export const photoIdsOf = (well: Well, { slots }: Finding) => slots.flatMap(({ field }) => idsOf(well[field]))

export const descriptionsOf = (well: Well, key: FindingKey) => well[`${key}Child`] ?? []

const findingKeys: FindingKey[] = ['isWellDepositJam', 'isColorSmelError', 'isPrivateOrMixed', 'isSunnyWater', 'nh']

const noFindings = { isColorSmelError: false, isWellDepositJam: false, isPrivateOrMixed: false }
const defaultFlags = {
  ysWellRlt: { ...noFindings, isYsspIrregular: true, isSunnyFlow: false, isSunnyWater: false },
  wsWellRlt: noFindings,
  hsWellRlt: { ...noFindings, isSunnyWater: false },
}

function readDescriptions({ usid, extraContent }: UnitWellRlt): WellDescription[] {
  try {
    const entries = extraContent && typeof extraContent === 'string' ? JSON.parse(extraContent) : extraContent
    return Array.isArray(entries) ? entries : []
  } catch {
    // Going on without them would wipe them out at the next save.
    throw new Error(`井${usid}的问题描述无法读取，请联系管理员`)
  }
}

function unfold(profile: Profile, group: WellGroup, stored: UnitWellRlt, isSaved: boolean): Well {
  const well = { ...stored } as Well
  const flags = defaultFlags[group]
  for (const [field, value] of Object.entries({ ...flags, ...stored })) {
    if (!isSaved && field in flags) Object.assign(well, { [field]: flags[field as keyof typeof flags] })
    else if (field in flags) Object.assign(well, { [field]: String(stored[field as keyof typeof flags]) === 'true' })
    else if (value === 'true' || value === 'false') Object.assign(well, { [field]: value === 'true' })
  }
  const saved = isSaved ? readDescriptions(stored) : []
  for (const key of findingKeys) {
    well[`${key}Child`] = ['位置描述', '溯源情况描述'].map((label) => ({
      label,
      value: saved.find((entry) => entry.fieldName === key && entry.label === label)?.value ?? '',
    }))
  }
  for (const { field, bizType } of [...findingsOf(profile, group), ammoniaFinding(profile)].flatMap(
    (one) => one.slots,
  )) {
    const files = isSaved ? stored.uploadFile?.[bizType] : undefined
    well[field] = (files ?? []).map(({ id }) => storedPhoto({ id, bizType }))
  }
  return well
}

/**
 * The unit's present wells, each with what the record says of it. A saved well is found by its number in any group,
 * since its kind may have been corrected; one that no longer belongs to the unit is dropped.
 */
export function mergeWells(profile: Profile, current: UnitWells, record: UnitWells = {}): Wells {
  const saved = new Map(wellGroups.flatMap((group) => record[group] ?? []).map((well) => [well.usid, well]))
  const merge = (group: WellGroup) =>
    (current[group] ?? []).map((well) => unfold(profile, group, saved.get(well.usid) ?? well, saved.has(well.usid)))
  return { ysWellRlt: merge('ysWellRlt'), wsWellRlt: merge('wsWellRlt'), hsWellRlt: merge('hsWellRlt') }
}
