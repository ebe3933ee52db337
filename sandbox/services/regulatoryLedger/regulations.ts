/*
 * Holds the supervision records in `regulations` and the tests that tell where a record stands in
 * its audit. The list is seeded from `stories`, each of which pairs a unit and a form version with
 * an age and a standing; `contents` supplies the answers and well readings for that version.
 * Seeding also stores photos and lowers the visits still due on the shared unit entries. The other
 * services read and replace the list's value, and supervisedUnits joins it with the year's units
 * to give each its current state.
 */
import dayjs from 'dayjs'
import type {
  RegulationProblem,
  SavedAnswer,
  UnitRegulationRecord,
  UnitWellRlt,
} from '../../../src/areas/appIndex/regulatoryLedger/records'
import { auditPassed } from '../../../src/areas/appIndex/regulatoryLedger/rules/audit'
import { day, now, timeText } from '../../clock'
import { remember } from '../../state'
import { seedPhotos } from '../common/seedPhotos'
import { wellsOf, yearUnit, yearUnits } from './yearUnits'

/**
 * What the server stores on top of the record type shared with the app.
 */
export interface Regulation extends UnitRegulationRecord {
  reportPersonId: string
  /** Since when it waits at its level of the audit. */
  waitsSince?: number
  /** The problems that have gone to those who mend them. */
  pushed: RegulationProblem[]
}

/** Stores photos of the record that is being made, and answers their ids. */
type Shoot = (...bizTypes: string[]) => string

/**
 * `answers` and `sewage` are functions because their photos must be stored under the id of the
 * record being seeded. `rain` is merged into the rain wells, `more` into the record itself. The
 * third entry of an answer separates repeated groups: in version 5 the item 2662 occurs with 0 and
 * with 1.
 */
interface Content {
  answers: (shoot: Shoot) => [dictId: number, result: string | boolean, groupCode?: number][]
  rain?: Partial<UnitWellRlt>
  sewage: (shoot: Shoot) => Partial<UnitWellRlt>
  more?: Partial<Regulation>
}

/**
 * For example, yes(1, 3) gives [[1, true], [3, true]], ready to be spread among the other answers.
 */
const yes = (...ids: number[]) => ids.map((id): [number, boolean] => [id, true])
const nearAndFar = ['regulationOutliersNear', 'regulationOutliersFar']
const advice = '建议根据上述存在问题进行整改'
const flags = { isWellDepositJam: false, isColorSmelError: false, isPrivateOrMixed: false }

/**
 * Runs once for each sewage or combined well, so each well gets its own pair of photos. The jam
 * flag has to follow `...flags`, which sets it to false.
 */
const blocked = (shoot: Shoot) => ({
  ...flags,
  nh: '28',
  waterContent: '36',
  isWellDepositJam: true,
  uploadFileIds: shoot('regWellRltWellDepositJamNear', 'regWellRltWellDepositJamFar'),
  extraContent: JSON.stringify([
    { fieldName: 'isWellDepositJam', label: '位置描述', value: '南门岗亭旁' },
    { fieldName: 'isWellDepositJam', label: '溯源情况描述', value: '食堂油污淤积' },
  ]),
})

/** What visits have found, by the version that they were written in. */
const contents: Record<string, Content> = {
  1: {
    answers: () => [...yes(1, 3, 15), [2, false], [4, false], [5, '2'], [7, false], [20, '请于月底前完成整改']],
    rain: { isSunnyFlow: true, isWellBlock: false, dsize: '300', nh: '6' },
    sewage: () => ({ isWellBlock: true, dsize: '300', nh: '31', dailyWsFlow: '42' }),
    more: { weather: '晴天' },
  },
  2: {
    answers: () => [
      ...yes(30, 31, 32, 33, 38, 42, 45, 58, 66, 67, 68, 69, 73),
      [34, '2'],
      [46, '化粪池清掏合同'],
      [48, '6'],
      [49, '1'],
      [50, '0'],
      [52, '8'],
      [53, '0'],
      [57, '5'],
      [59, '错口'],
      [60, '1'],
      [90, '已提醒排水单元每季度清疏一次。'],
      [70, '污水接入市政污水管'],
    ],
    rain: {
      isSunnyWater: true,
      dsize: '300',
      waterContent: '2',
      nh: '3',
      levelElevation: '6.7',
      smell: '无',
      color: '清',
    },
    sewage: () => ({ dsize: '300', dailyWsFlow: '58', runLevel: '0.2', nh: '52', isNHExcess: true, coDcr: '260' }),
    more: { weather: '晴天' },
  },
  3: {
    // The photo answer calls `shoot` in place, so its result is the comma-separated ids of the
    // files just stored.
    answers: (shoot) => [
      ...yes(95, 96, 97, 101, 103, 105, 118),
      [99, false],
      [100, '管理人已更换'],
      [104, '井盖均可开启'],
      [106, '2'],
      [107, shoot('regulationOutliers', 'regulationOutliers')],
      [128, '已提醒排水单元定期清疏内部管网及化粪池。'],
      [132, '1.单元内部存在的问题\n地面存在积水2处；\n\n2.监管现场存在的问题\n管理人已更换；\n'],
      [133, advice],
    ],
    sewage: (shoot) => ({
      nh: '8',
      waterContent: '30',
      mixedErrorInfo: '1',
      uploadFileIds: shoot('regWellRltNHError', 'regWellRltNHMixedError'),
    }),
  },
  4: {
    answers: (shoot) => [
      ...yes(1500, 1510, 1520, 1540, 1560, 1561, 1610),
      [1580, '井盖均可开启'],
      [1581, false],
      [1611, '1'],
      [1612, '2号厂房东侧', 0],
      [2060, '井壁开裂', 0],
      [1613, shoot(...nearAndFar), 0],
      [1810, '1.单元内部存在的问题\n地面存在检查井异常1处；\n\n2.接驳井存在的问题\n污水接驳井内部存在堵塞、淤积；\n'],
      [1820, advice],
    ],
    sewage: blocked,
    more: { advice },
  },
  5: {
    answers: (shoot) => [
      ...yes(2480, 2482, 2483, 2485, 2487, 2488, 2660),
      [2491, false],
      [2661, '2'],
      [2662, '地下车库入口', 0],
      [2663, shoot(...nearAndFar), 0],
      [2662, '垃圾房门前', 1],
      [2663, shoot(...nearAndFar), 1],
      [2516, '1.检测井情况\n污水检测井内部存在堵塞、破损；\n\n2.地面检查\n存在地面积水2处；\n'],
      [2517, advice],
    ],
    sewage: blocked,
    more: { advice, pzSupervisorTel: '13800001701' },
  },
}

const draft = { reportStstus: 2 }
const passed = { reportStstus: 3, auditStatus: auditPassed }
/**
 * A reportStstus of -1 takes the record out of the audit and, unlike a draft, still shows as the
 * unit's state.
 */
const sentBack = {
  reportStstus: -1,
  auditStatus: '-1',
  auditRemark: '单元监管信息填报错误；请核对水量',
  auditName: '邓国华',
  auditOrg: '中区分公司',
}
/**
 * Shared by several stories; seedRegulation clones the standing, so no two records hold the same
 * object.
 */
const puddles: RegulationProblem = {
  problemType: '地面检查',
  problemContentList: '地面检查|是否存在地面积水',
  problemContent: '位置：地下车库入口',
  uploadFileIds: '',
  problemMark: 'PDM001',
  syncStatus: 1,
}
/**
 * The problem starts with syncStatus 0, and its pushed copy gets 1 once the first level passes it.
 */
const waiting = (auditStatus: string) => ({
  reportStstus: 3,
  auditStatus,
  regulationProblems: [{ ...puddles, syncStatus: 0 }],
})

/**
 * `standing` is laid over the seeded record last, so it decides the status and may replace any
 * default.
 */
type Story = [unitCuuid: string, version: number, daysAgo: number, standing: Partial<Regulation>]

/** The older of a unit's records comes first. */
const stories: Story[] = [
  ['SP-unit1', 5, 30, passed],
  ['SP-unit2', 5, 150, passed],
  ['SP-unit2', 5, 1, draft],
  ['SP-unit3', 5, 1, waiting('3')],
  ['SP-unit4', 5, 4, { ...sentBack, pushed: [puddles] }],
  ['DS-unit1', 1, 900, sentBack],
  ['DS-unit2', 2, 700, sentBack],
  ['DS-unit3', 3, 500, sentBack],
  ['DS-unit4', 4, 300, sentBack],
  ['XG-unit1', 5, 3, waiting('6')],
  ['XG-unit2', 5, 1, waiting('7')],
  ['XG-unit4', 5, 3, waiting('4')],
  ['SY-unit2', 5, 0, waiting('3')],
  ['SY-unit4', 5, 1, waiting('5')],
  ...['TH-unit3', 'YZ-unit2', 'WC-unit3', 'CG-unit2', 'SQ-unit3'].map((unit, at): Story => [
    unit,
    5,
    100 + at * 9,
    passed,
  ]),
]

function seedRegulation([unitCuuid, version, daysAgo, standing]: Story, at: number): Regulation {
  // The id follows from the place in `stories`: the first is 9001, the third 9003. Inserting a
  // story in the middle shifts the ids after it.
  const id = String(9001 + at)
  const unit = yearUnit(unitCuuid)
  const { answers, rain, sewage, more } = contents[version]!
  const files: string[] = []
  // Besides answering the joined ids, it gathers them in `files` for lstFileUpload. The position
  // of each type is passed as `first`.
  const shoot: Shoot = (...bizTypes) => {
    const ids = bizTypes.map((bizType, first) => seedPhotos({ server: 'vrek', bizId: id, bizType, first })[0]!.id)
    files.push(...ids)
    return ids.join(',')
  }
  const { ysWellRlt, wsWellRlt, hsWellRlt } = wellsOf(unitCuuid)
  // The extra hour keeps a story of 0 days in the past. A waiting record of 3 days is thus nearly
  // overdue, and one of 1 day is not.
  const time = dayjs(now()).subtract(daysAgo, 'day').subtract(1, 'hour').valueOf()
  // Scene photos are left out of `files`; tieFiles spares this type when a record does not name
  // it.
  if (version > 2) seedPhotos({ server: 'vrek', bizId: id, bizType: 'regulationScene' })
  // Changes the shared unit entry, as the last audit pass does for records handled later.
  if (standing.auditStatus === auditPassed) unit.needRegulationTimes--
  // The order of the properties matters. The wells and answers call `shoot`, which fills `files`,
  // so lstFileUpload must stay below them. `more` and the standing come last because they override
  // defaults such as reportStstus 2 and the empty `pushed`.
  return {
    id,
    cuuid: `JG${id}`,
    version: String(version),
    regulationYearId: unit.id,
    unitId: unit.unitId,
    unitCuuid,
    reportStstus: 2,
    regulationTime: timeText(time),
    waitsSince: time,
    reportPerson: '许文',
    reportPersonId: '1701',
    standardStatus: unit.standardStatus,
    aeUsid: unit.aeUsid,
    regulationReason: '',
    ysWellRlt: ysWellRlt.map((well) => ({ ...well, ...rain })),
    wsWellRlt: wsWellRlt.map((well) => ({ ...well, ...sewage(shoot) })),
    hsWellRlt: hsWellRlt.map((well) => ({ ...well, ...sewage(shoot) })),
    dictRlt: answers(shoot).map(([dictId, result, groupCode]): SavedAnswer => ({ dictId, result, groupCode })),
    lstFileUpload: files.join(','),
    pushed: [],
    ...more,
    ...structuredClone(standing),
  }
}

/** Every record of every unit, in the order they were made. */
export const regulations = remember(() => stories.map(seedRegulation))

/** The newest first. */
export const regulationsOf = (unitCuuid: string) =>
  regulations.value.filter((record) => record.unitCuuid === unitCuuid).reverse()

/**
 * Drafts (2) and records sent back (-1) are not in audit, whatever their auditStatus says.
 */
export const isInAudit = ({ reportStstus, auditStatus }: Regulation) =>
  reportStstus === 3 && auditStatus !== auditPassed

/** Its problems are sent on to be mended when it passes this level. */
export const isAtFirstLevel = ({ auditStatus }: Regulation) => auditStatus === '3' || auditStatus === '7'

/** Each level has three days. */
export const isNearlyOverdue = (record: Regulation) => isInAudit(record) && now() - record.waitsSince! > 2 * day

/** The year's list, each unit with the state of its latest record that is more than a draft. */
export const supervisedUnits = () =>
  yearUnits.value.map((unit) => {
    // Drafts are skipped: SP-unit2 has a draft from yesterday, yet its state comes from the record
    // that passed 150 days ago.
    const latest = regulationsOf(unit.unitCuuid).find(({ reportStstus }) => reportStstus !== 2)
    // '0' stands for no record beyond a draft, '-1' for sent back, '2' for in audit and '1' for
    // passed. It is worked out at each call and never stored on the unit.
    const regulationStstus = !latest ? '0' : latest.reportStstus === -1 ? '-1' : isInAudit(latest) ? '2' : '1'
    return { ...unit, regulationStstus, regulationTime: latest?.regulationTime }
  })
