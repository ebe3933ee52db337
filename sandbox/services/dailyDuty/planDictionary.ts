/*
 * Holds the choices offered for a next-day plan and, on loading, registers which hazards and
 * measures belong to each risk point.
 */
import { addRelations } from '../safeProduction/relations'

/**
 * Object keys come back as texts, hence `Number`; whole-number keys come in ascending order,
 * however they are written below.
 */
const group = (dictGroup: string, names: Record<number, string>) =>
  Object.entries(names).map(([id, dictName]) => ({ id: Number(id), dictGroup, dictName }))

export const planDictionary = {
  nextDayMajorJobContent: group('nextDayMajorJobContent', {
    560: '日常巡查',
    561: '管道清疏',
    562: '设备检修',
    563: '有限空间作业',
    564: '深基坑开挖',
    565: '路面恢复',
    566: '起重吊装',
    570: '停工',
  }),
  riskPoint: group('riskPoint', { 701: '井下作业', 702: '基坑沟槽', 703: '临时用电', 704: '占道施工' }),
  hazardousFactors: group('hazardousFactors', {
    801: '中毒窒息',
    802: '高处坠落',
    803: '坍塌',
    804: '触电',
    805: '车辆伤害',
  }),
  riskControlMeasures: group('riskControlMeasures', {
    901: '先通风、再检测、后作业，井口设专人监护',
    902: '佩戴安全带，临边设置防护栏',
    903: '按方案支护，坑边严禁堆载',
    904: '一机一闸一漏保，电缆架空敷设',
    905: '设置围挡和警示标志，穿反光衣',
  }),
}
export type PlanList = keyof typeof planDictionary
/**
 * The keys double as the names of the form fields and filters in the plan services, which go
 * through this list.
 */
export const planLists = Object.keys(planDictionary) as PlanList[]

/** The hazards and measures of each risk point. */
export const related: Record<number, number[]> = {
  701: [801, 802, 901, 902],
  702: [802, 803, 902, 903],
  703: [804, 904],
  704: [805, 905],
}

/**
 * `related` tells hazards and measures apart by number alone, so the two lists must not share an
 * id.
 */
const children = [...planDictionary.hazardousFactors, ...planDictionary.riskControlMeasures]

// One row for each pair: 701 gives four, and the four risk points together 4 + 4 + 2 + 2 = 12. A
// risk point without an entry in `related` would throw here on loading.
addRelations(
  planDictionary.riskPoint.flatMap(({ id: dictId, dictName }) =>
    children
      .filter(({ id }) => related[dictId]!.includes(id))
      .map((child) => ({
        parentRelateId: 700,
        dictId,
        dictName,
        childRelateId: child.id,
        dictChildName: child.dictName,
      })),
  ),
)
