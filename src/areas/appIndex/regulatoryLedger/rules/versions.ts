import type { SectionKey } from '../records'

export type Version = 1 | 2 | 3 | 4 | 5

/** What sets one version of the record apart. Numbers are ids of the server's dictionary. */
export interface Profile {
  version: Version
  /** The sections with their titles, in the order of every walk over them. */
  titles: Partial<Record<SectionKey, string>>
  /** How many levels of children the items have. */
  depth: number
  /** Items that a new record starts with switched on, for every unit and for those that are "已达标". */
  onByDefault: number[]
  onWhenStandard: number[]
  /** Texts that start as the dictionary gives them, and are saved only while they are chosen. */
  presetTexts: number[]
  /** Saved even while they are off. */
  alwaysSaved: number[]
  /** Sections of findings with their counts. */
  findingSections: SectionKey[]
  /** The items that ask whether owner, manager and maintainer are as filed. */
  personItems: number[]
  /** Sections that turn read-only once their problems have been pushed on. */
  pushedSections: SectionKey[]
  /** The item that asks whether the unit's drainage chart is right. */
  chartItem?: number
  /** The free text under the wells, and the question about the wells as a whole. */
  remarkItem?: number
  wellsItem?: number
  /** The two texts of the conclusion. */
  problemsItem?: number
  adviceItem?: number
  wellWord: '接驳井' | '检测井'
  damageWord: string
  /** Below so many mg/L of ammonia, sewage is thinned by other water. */
  sewageLow: number
}

const common = {
  depth: 1,
  onByDefault: [],
  onWhenStandard: [],
  presetTexts: [],
  alwaysSaved: [],
  findingSections: [],
  personItems: [],
  pushedSections: [],
  wellWord: '接驳井',
  damageWord: '堵塞、淤积',
  sewageLow: 5,
} satisfies Partial<Profile>

const pushedSections: SectionKey[] = ['chartSituation', 'groundCheck', 'preFacilityCheck', 'illegallyPsAction']

export const profiles: Record<Version, Profile> = {
  1: {
    ...common,
    version: 1,
    depth: 0,
    titles: {
      chartSituation: '排水运行图情况',
      mechanismWorkable: '长效机制落实情况',
      facilityCheck: '排水设施核查情况',
      regulationAdvice: '监管意见',
    },
  },
  2: {
    ...common,
    version: 2,
    titles: {
      aeAddSituation: '达标创建情况',
      chartSituation: '排水运行图情况',
      road: '路面',
      dailyMaintainData: '日常管养资料',
      wellSituation: '排水立管及雨水篦子情况',
      pipeCanal: '管渠',
      workSafety: '作业安全',
      regulationAdvice: '监管结论',
    },
    onByDefault: [38, 42, 45, 46, 66, 67, 68, 69, 70],
    presetTexts: [90, 91, 92, 93],
  },
  3: {
    ...common,
    version: 3,
    titles: {
      chartSituation: '排水运行图情况',
      aeAddSituation: '达标创建情况',
      rltWellCheck: '接驳井情况',
      groundCheck: '地面检查',
      standpipeCheck: '立管检查',
      septicCheck: '化粪池检查',
      illegallyPsAction: '违规排水行为',
      otherCheck: '其他检查',
      regulationAdvice: '单元监管结论',
    },
    onByDefault: [118],
    onWhenStandard: [96, 97, 99, 101, 103],
    presetTexts: [128, 129, 130, 131],
    alwaysSaved: [97, 99, 101, 118],
    findingSections: ['groundCheck', 'standpipeCheck', 'septicCheck', 'illegallyPsAction'],
    personItems: [97, 99, 101],
    problemsItem: 132,
    adviceItem: 133,
    sewageLow: 10,
  },
  4: {
    ...common,
    version: 4,
    depth: Infinity,
    titles: {
      chartSituation: '排水运行图情况',
      aeAddSituation: '达标创建情况',
      rltWellCheck: '接驳井情况',
      groundCheck: '地面检查',
      standpipeCheck: '立管检查',
      preFacilityCheck: '预处理设施检查',
      illegallyPsAction: '违规排水行为',
      otherCheck: '其他检查',
      regulationAdvice: '单元监管结论',
    },
    onWhenStandard: [1520, 1540, 1560, 1561],
    presetTexts: [1770, 1780, 1790, 1800],
    alwaysSaved: [1500, 1510, 1520, 1540, 1560, 1581],
    findingSections: ['groundCheck', 'standpipeCheck', 'preFacilityCheck', 'illegallyPsAction'],
    personItems: [1520, 1540, 1560],
    pushedSections,
    chartItem: 1500,
    remarkItem: 1580,
    wellsItem: 1581,
    problemsItem: 1810,
    adviceItem: 1820,
  },
  5: {
    ...common,
    version: 5,
    depth: Infinity,
    titles: {
      chartSituation: '运行图情况',
      aeAddSituation: '达标创建情况',
      rltWellCheck: '检测井情况',
      rltWellYsCheck: '检查井（雨水口）检查',
      standpipeCheck: '立管检查',
      preFacilityCheck: '排水户预处理设施检查',
      groundCheck: '地面检查',
      illegallyPsAction: '违规排水行为',
      ysFacilityCheck: '雨水调蓄设施检查',
      psInfoFacilityCheck: '排水设施标识检查',
      otherCheck: '其他检查',
      regulationAdvice: '单元监管结论',
    },
    onWhenStandard: [2483, 2485, 2487, 2488],
    presetTexts: [2512, 2513, 2514, 2515],
    alwaysSaved: [2480, 2482, 2483, 2485, 2487, 2491],
    findingSections: [
      'rltWellYsCheck',
      'standpipeCheck',
      'preFacilityCheck',
      'groundCheck',
      'illegallyPsAction',
      'ysFacilityCheck',
      'psInfoFacilityCheck',
    ],
    personItems: [2483, 2485, 2487],
    pushedSections,
    chartItem: 2480,
    remarkItem: 2490,
    wellsItem: 2491,
    problemsItem: 2516,
    adviceItem: 2517,
    wellWord: '检测井',
    damageWord: '堵塞、破损',
  },
}

/** New records are written in this version. An older record keeps its own. */
export const newestProfile = profiles[5]

/** Versions come as numbers or as texts. Nothing for a version that the app does not know. */
export const profileOf = (version: unknown): Profile | undefined => profiles[Number(version) as Version]

export const sectionsOf = ({ titles }: Profile) => Object.keys(titles) as SectionKey[]

/** Version 3 asks whether the septic tank is cleaned, so this item reports a problem while it is off. */
export const septicCleaned = 118

/** Version 5: whether the unit stores rain water, and how many m³. */
export const rainStorage = 2710
export const rainStorageVolume = 2711
