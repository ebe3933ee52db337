/*
 * Defines the check items of the five form versions and merges them into one dictionary by
 * section. Small builders produce the entries and nest follow-up questions under their parents. A
 * loop then stamps the version on the top entries and appends them to their sections, and the
 * finished dictionary is searched for photo items. That search runs at load, so it has to stay
 * after the loop.
 */
import type { SectionKey, UnitDict, UnitDictEntry } from '../../../src/areas/appIndex/regulatoryLedger/records'

/* The check items of all five versions. The app gives fixed roles to some of the ids. */

type More = Partial<UnitDictEntry>

/**
 * `more` is spread last, so it can replace the default `viewType` of 1, as `onlyStandard` does
 * with 2.
 */
const item = (id: number, dictName: string, more: More = {}): UnitDictEntry => ({ id, dictName, viewType: 1, ...more })
/**
 * Gives just the part of an entry that holds its follow-up items, to be passed as `more`.
 */
const under = (...optionList: UnitDictEntry[]) => ({ optionList })
const yesNo = (id: number, name: string, more?: More) => item(id, name, { entryType: 1, ...more })
const text = (id: number, name: string, more?: More) => item(id, name, { entryType: 3, ...more })
/**
 * The `entryType` 4 set here is what `photoItems` looks for, so photo questions made another way
 * need it too.
 */
const photos = (id: number, problemMark?: string) => item(id, '现场图片', { entryType: 4, problemMark })
/**
 * These entries share the title 其他; their own wording is in the default value.
 */
const preset = (id: number, defaultValue: string) => item(id, '其他', { defaultValue })
const onlyStandard = { viewType: 2 }
const onlyBelowStandard = { viewType: 3 }

/** A finding with its count, and for each counted place where it is and its photos. It takes four ids. */
const counted = (id: number, name: string, problemMark?: string) =>
  yesNo(id, name, under(text(id + 1, '数量', under(text(id + 2, '位置'), photos(id + 3, problemMark)))))

/** The same in version 3, where the photos are of all places together. */
const countedOnce = (id: number, name: string) => yesNo(id, name, under(text(id + 1, '数量'), photos(id + 2)))

/**
 * Takes two ids, one for the question and one for its reason. They need not be neighbours: version
 * 5 uses 2487 and 2489, because 2488 is the sign question.
 */
const person = (id: number, reason: number, who: string) =>
  yesNo(id, `${who}信息是否与备案一致`, under(text(reason, '电话不一致')))

/**
 * Pairs ids with the texts by position, so the caller has to pass four.
 */
const reminders = (ids: number[]) =>
  [
    '已提醒排水单元定期清疏内部管网及化粪池。',
    '已告知排水单元不得向雨水口倾倒污水、垃圾。',
    '已提醒排水单元汛前检查雨水口及排水立管。',
    '已告知排水单元有限空间作业须持证并做好防护。',
  ].map((reminder, at) => preset(ids[at]!, reminder))

/**
 * Versions 1 and 2 pick from this list by position. Inserting or moving a text would attach
 * existing ids to other wording, so a new one belongs at the end.
 */
const opinions = [
  '请完善排水运行图',
  '请清疏堵塞的管道及检查井',
  '请整改雨污错混接',
  '请修复破损的井盖及雨水篦子',
  '请定期清掏化粪池、隔油池',
  '请排查晴天雨水井出水来源',
  '请排查污水浓度异常原因',
  '请建立日常管养台账',
  '请落实管养单位及经费',
  '请更新四人信息',
  '请消除路面积水',
  '请修复破损的排水立管',
  '请修复管渠结构性缺陷',
  '请落实作业安全措施',
]

/**
 * The ids here have gaps, so they are written out. The first six opinions get 14, 15, 16, 26, 27
 * and 28, and the next four, from index 6, get 17, 18, 19 and 24; the last four opinions are not
 * used.
 */
const version1: UnitDict = {
  chartSituation: [item(1, '是否有排水运行图'), item(2, '运行图是否与现场一致', onlyStandard)],
  mechanismWorkable: [item(3, '是否落实四人到位'), item(4, '是否定期开展管养')],
  facilityCheck: [
    item(5, '是否存在雨污错混接', under(item(6, '抽查发现雨污错混接。'))),
    item(7, '是否存在设施破损', under(item(8, '抽查发现井盖或雨水篦子破损。'))),
  ],
  regulationAdvice: [
    item(13, '请保持达标创建成果', onlyStandard),
    ...[14, 15, 16, 26, 27, 28].map((id, at) => item(id, opinions[at]!)),
    ...[17, 18, 19, 24].map((id, at) => item(id, opinions[at + 6]!, onlyStandard)),
    item(20, '其他'),
    item(21, '请尽快开展达标创建', onlyBelowStandard),
  ],
}

/**
 * The opinions take the ids from 71 on, 71 to 84 for the present fourteen. A fifteenth would get
 * 85, and a sixteenth would collide with 86 under `pipeCanal`.
 */
const version2: UnitDict = {
  aeAddSituation: [item(30, '是否悬挂达标单元标牌', onlyStandard), item(31, '四人信息是否公示', onlyStandard)],
  chartSituation: [item(32, '是否有排水运行图')],
  road: [item(33, '路面是否有积水', under(item(34, '积水点'))), item(35, '是否有污水溢流', under(item(36, '溢流点')))],
  dailyMaintainData: [
    item(38, '是否有巡查记录'),
    item(42, '是否有清疏记录', under(item(45, '是否在半年内清疏'))),
    item(46, '其他管养资料'),
  ],
  wellSituation: [
    item(48, '抽查排水立管', under(item(49, '立管错接'), item(50, '立管破损'))),
    item(52, '抽查雨水篦子', under(item(53, '篦子堵塞'))),
  ],
  pipeCanal: [
    item(56, '是否使用潜望镜检查'),
    item(57, '抽查管段数'),
    item(58, '是否存在结构性缺陷', under(item(59, '缺陷类型'), item(60, '缺陷数量'))),
    item(86, '是否存在功能性缺陷', under(item(87, '缺陷类型'), item(88, '缺陷数量'))),
    item(61, '是否存在错混接', under(item(62, '错混接数量'))),
    item(63, '是否存在外水入渗', under(item(64, '入渗点数量'))),
  ],
  workSafety: ['是否设置围蔽', '是否进行气体检测', '是否佩戴防护用品', '是否有专人监护'].map((name, at) =>
    item(66 + at, name),
  ),
  regulationAdvice: [
    item(70, '其他'),
    ...opinions.map((opinion, at) => item(71 + at, opinion)),
    ...reminders([90, 91, 92, 93]),
  ],
}

/**
 * `countedOnce` uses three ids in a row, so 105 also takes 106 and 107, and the next finding can
 * start at 108.
 */
const version3: UnitDict = {
  chartSituation: [yesNo(95, '是否有排水运行图')],
  aeAddSituation: [
    yesNo(96, '是否完成达标创建'),
    person(97, 98, '权属人'),
    person(99, 100, '管理人'),
    person(101, 102, '养护人'),
    yesNo(103, '是否悬挂达标单元标牌'),
  ],
  rltWellCheck: [text(104, '备注')],
  groundCheck: [countedOnce(105, '是否存在积水'), countedOnce(108, '是否存在井盖破损')],
  standpipeCheck: [countedOnce(111, '是否存在雨污混接')],
  septicCheck: [countedOnce(115, '是否存在满溢'), countedOnce(118, '是否有清疏记录')],
  illegallyPsAction: [countedOnce(121, '是否向雨水口倾倒污水')],
  otherCheck: reminders([128, 129, 130, 131]),
  regulationAdvice: [text(132, '存在问题'), text(133, '整改建议')],
}

/** As `counted`, with a question about each place as well. */
const described = (id: number, name: string, question: number, problemMark: string) =>
  yesNo(
    id,
    name,
    under(text(id + 1, '数量', under(text(id + 2, '位置'), text(question, '问题'), photos(id + 3, problemMark)))),
  )

/**
 * `counted` at 1600 fills 1600 to 1603. `described` at 1610 does the same up to 1613 and takes the
 * id of its extra question, 2060, from elsewhere.
 */
const version4: UnitDict = {
  chartSituation: [
    yesNo(1500, '排水运行图是否与现场一致', under(photos(1501, 'PYX001'))),
    yesNo(1510, '运行图是否上墙'),
  ],
  aeAddSituation: [
    person(1520, 1530, '权属人'),
    person(1540, 1550, '管理人'),
    person(1560, 1570, '养护人'),
    yesNo(1561, '是否悬挂达标单元标牌', onlyStandard),
  ],
  rltWellCheck: [text(1580, '备注'), yesNo(1581, '接驳井是否被覆盖')],
  groundCheck: [counted(1600, '是否存在积水', 'PDM001'), described(1610, '是否存在检查井异常', 2060, 'PDM002')],
  standpipeCheck: [counted(1640, '是否存在雨污混接', 'PLG001')],
  preFacilityCheck: [described(1680, '是否存在隔油池异常', 2130, 'PYC001')],
  illegallyPsAction: [counted(1720, '是否向雨水口倾倒污水', 'PWG001')],
  otherCheck: reminders([1770, 1780, 1790, 1800]),
  regulationAdvice: [text(1810, '存在问题'), text(1820, '整改建议')],
}

/**
 * The facilities under `preFacilityCheck` are ten ids apart, with two findings of four ids each:
 * 隔油池 has 2620 to 2623 and 2624 to 2627, 化粪池 starts at 2630. The fourth ends at 2657, just below
 * 2660 in `groundCheck`, so a fifth facility would collide.
 */
const version5: UnitDict = {
  chartSituation: [
    yesNo(2480, '排水运行图是否与现场一致', under(photos(2481, 'PYX001'))),
    yesNo(2482, '运行图是否上墙', { problemMark: 'PYX002' }),
  ],
  aeAddSituation: [
    person(2483, 2484, '权属人'),
    person(2485, 2486, '管理人'),
    person(2487, 2489, '养护人'),
    yesNo(2488, '是否悬挂达标单元标牌', onlyStandard),
  ],
  rltWellCheck: [text(2490, '备注'), yesNo(2491, '检测井是否被覆盖')],
  rltWellYsCheck: [counted(2560, '是否存在井盖破损', 'PJC001'), counted(2570, '是否存在雨水口堵塞', 'PJC002')],
  standpipeCheck: [counted(2600, '是否存在立管雨污混接', 'PLG001')],
  preFacilityCheck: ['隔油池', '化粪池', '沉砂池', '毛发收集井'].flatMap((facility, at) => [
    counted(2620 + at * 10, `是否存在未设置${facility}`, `PYC0${at}1`),
    counted(2624 + at * 10, `是否存在${facility}未清理`, `PYC0${at}2`),
  ]),
  groundCheck: [counted(2660, '是否存在地面积水', 'PDM001'), counted(2670, '是否存在污水溢流', 'PDM002')],
  illegallyPsAction: [counted(2690, '是否存在向雨水口倾倒污水', 'PWG001')],
  ysFacilityCheck: [
    yesNo(
      2710,
      '是否建有雨水调蓄设施',
      under(
        text(2711, '数量'),
        counted(2712, '是否存在调蓄池淤积', 'PTX001'),
        counted(2716, '是否存在设备故障', 'PTX002'),
      ),
    ),
  ],
  psInfoFacilityCheck: [counted(2730, '是否存在标识缺失', 'PBS001')],
  otherCheck: reminders([2512, 2513, 2514, 2515]),
  regulationAdvice: [text(2516, '存在问题'), text(2517, '整改建议')],
}

export const dictionary: UnitDict = {}
// The first entries are older than the column for the version.
for (const [at, sections] of [version1, version2, version3, version4, version5].entries()) {
  for (const [section, entries] of Object.entries(sections)) {
    // A section is created by the first version that has it; later versions append, so entries
    // stay in version order.
    const all = (dictionary[section as SectionKey] ??= [])
    // Index 0 gives null and index 1 gives '2'. The version goes on a copy of the top entry;
    // nested items carry none and have to be reached through their parent.
    all.push(...entries.map((entry) => ({ ...entry, version: at ? String(at + 1) : null })))
  }
}

/**
 * Lists an entry ahead of its descendants, at any depth. Photo questions can sit two levels down:
 * 1600 leads to 1601, and that to 1603.
 */
const withChildren = (entry: UnitDictEntry): UnitDictEntry[] => [
  entry,
  ...(entry.optionList ?? []).flatMap(withChildren),
]

/** The items whose answer is a list of files. */
export const photoItems = new Set(
  Object.values(dictionary)
    .flat()
    .flatMap(withChildren)
    .flatMap(({ id, entryType }) => (entryType === 4 ? [id] : [])),
)
