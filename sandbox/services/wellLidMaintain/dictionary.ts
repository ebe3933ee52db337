/*
 * Holds the choices behind the repair forms: states, order types, ways of dispatch, projects and
 * the grouped entries of the repair dictionary. Small lists are built by options and grouped
 * entries by group, which numbers them. Most of it is fixed, but projects are worked out on each
 * call because one warranty moves with the clock. Loading the module also adds three dictionaries
 * of cover models, fittings and makers to the common ones.
 */
import dayjs from 'dayjs'
import type { CoverRepairDict, CoverRepairDictEntry } from '../../../src/net/coverRepairService'
import { now } from '../../clock'
import { addDictionary } from '../common/dictionaries'

/**
 * Values become text, so the number 2 here equals the status '2' of an order.
 */
const options = (pairs: (string | number)[][]) =>
  pairs.map(([value, text]) => ({ value: String(value), text: String(text) }))

/**
 * A negative state is the refusal of the step with the same number: -3 answers 3, -7 answers 7 and
 * -9 answers 9.
 */
export const statusList = options([
  [2, '已保存'],
  [3, '待派单审批'],
  [-3, '派单审批不通过'],
  [4, '已派单'],
  [6, '待维修'],
  [7, '变更待审批'],
  [-7, '变更不通过'],
  [8, '维修中'],
  [9, '待验收'],
  [-9, '验收不通过'],
  [0, '已验收'],
])
const orderTypeList = options([
  [1, '计划工单'],
  [2, '应急工单'],
  [3, '其他工单'],
])
export const dispatchWayList = options([
  [1, '外委'],
  [2, '自有班组'],
  [3, '维管'],
  [4, '其他'],
])

/**
 * A bare string is short for an entry with nothing but its name.
 */
type Line = string | (Partial<CoverRepairDictEntry> & { dictName: string })

/** Codes count from 001 behind the group's name. */
const group = (dictGroup: string, lines: Line[]): CoverRepairDictEntry[] =>
  lines.map((line, at) => ({
    code: dictGroup + String(at + 1).padStart(3, '0'),
    dictGroup,
    viewType: 1,
    ...(typeof line === 'string' ? { dictName: line } : line),
  }))

/** The kinds of photo before and during a repair, and at its acceptance. */
const photos = (ext1: string, ext2: string) => ({ ext1, ext2, remark: 'jgAccepted' })

/**
 * The second problem gets the code problemDescribe002. What an entry states itself wins over the
 * defaults, so "其他" keeps 090 whatever is added before it. The repairContent entries name photo
 * kinds by the codes of needPhotograph, so a kind renamed in one place must be renamed in the
 * other.
 */
export const dictList = [
  ...group('problemDescribe', [
    '井盖破损',
    '井盖缺失',
    '井盖沉降',
    '井盖异响',
    { dictName: '标识不清', viewType: 0 },
    { code: 'problemDescribe090', dictName: '其他' },
  ]),
  ...group('taskSource', ['日常巡查', '市民热线', '数字城管', { code: 'taskSource090', dictName: '其他' }]),
  ...group('facilityType', ['窨井', '雨水口']),
  ...group('wellSort', ['雨水', '污水', '雨污合流']),
  ...group('coverType', [
    '球墨铸铁井盖',
    '球墨铸铁井盖（甲供井盖）',
    '钢纤维混凝土井盖',
    { dictName: '复合材料井盖', viewType: 0 },
  ]),
  ...group('roadType', ['沥青路面', '混凝土路面', '人行道', '绿化带']),
  ...group('repairContent', [
    { dictName: '更换井盖', ...photos('jgBefore', 'jgAfter') },
    { dictName: '更换井盖及井座', ...photos('jgBefore,jgSeat', 'jgDigging,jgAfter') },
    { dictName: '井盖调平', ...photos('jgBefore,jgHeight', 'jgDigging,jgAfter') },
    { dictName: '加装防坠网', ...photos('jgInside', 'jgAfter') },
  ]),
  ...group('describe', ['夜间施工', '更换防坠网___个', '井筒加高___厘米', '修复周边路面___平方米']),
  ...group('section', [
    { dictName: '一标段', remark: '安渠市政工程有限公司' },
    { dictName: '二标段', remark: '恒通路桥养护有限公司' },
  ]),
  ...group(
    'needPhotograph',
    Object.entries({
      jgBefore: '维修前照片',
      jgSeat: '井座现状',
      jgHeight: '高差测量',
      jgInside: '井内现状',
      jgDigging: '施工过程',
      jgAfter: '维修后照片',
      jgAccepted: '验收照片',
    }).map(([code, dictName]) => ({ code, dictName })),
  ),
]

/**
 * Gives undefined for an unknown code.
 */
export const entryOf = (code?: string) => dictList.find((entry) => entry.code === code)

export const currentProject = 'project04'
/** Its warranty always holds today. */
export const warrantedProject = 'project03'

export function projects(): CoverRepairDictEntry[] {
  // Counted from the sandbox's clock, so -3 and 9 months always put today inside a year's
  // warranty.
  const day = (months: number) => dayjs(now()).add(months, 'month').format('YYYY-MM-DD')
  const project = (code: string, dictName: string, more = {}) => ({
    code,
    dictName,
    dictGroup: 'belongProject',
    remark: '启用',
    ...more,
  })
  // Later fields win: the empty remark of project05 replaces "启用".
  return [
    project('project01', '井盖整治一期'),
    project('project02', '井盖整治二期', { ext1: '2023-10-24', ext2: '2024-10-23' }),
    project(warrantedProject, '井盖整治三期', { ext1: day(-3), ext2: day(9) }),
    project(currentProject, '井盖日常维修'),
    project('project05', '井盖整治四期', { remark: '' }),
  ]
}

/**
 * The groups are read off the entries, each once and in the order of first appearance, so a new
 * group needs no second listing.
 */
export const coverRepairDict = (): CoverRepairDict => ({
  statusList,
  orderTypeList,
  dispatchWayList,
  dictGroupList: [...new Set(dictList.map(({ dictGroup }) => dictGroup))].map((name) => ({ value: name, text: name })),
  dictList,
  belongProjectList: projects(),
  nowBelongProject: currentProject,
})

export const batchCodes = ['PC-2401', 'PC-2402', 'PC-2501']
/**
 * The seeds of covers.ts pick from this list by position, so reordering it changes their units.
 */
export const receivingUnits = ['安渠市政工程有限公司', '恒通路桥养护有限公司', '中区分公司维管班']

// The seeded receipts use the first two of these values as their models.
addDictionary(
  'WellCheckBatchLog_modelType',
  options([
    ['D400-700', '重型 D400 φ700'],
    ['C250-700', '普通型 C250 φ700'],
    ['B125-600', '轻型 B125 φ600'],
  ]),
)
// The seeded fitted cover names 'net' as its material.
addDictionary(
  'WellCheckBatchFzLog_fzModelType',
  options([
    ['net', '防坠网'],
    ['ring', '调节环'],
    ['pad', '消音胶垫'],
  ]),
)
// The last maker is written out because options passes on only value and text, and it needs a
// viewType.
addDictionary('WellCheckBatchLog_productCompany', [
  ...options([
    ['maker1', '南岭铸造厂'],
    ['maker2', '江湾管件厂'],
  ]),
  { value: 'maker3', text: '旧港铸件厂', viewType: 0 },
])
