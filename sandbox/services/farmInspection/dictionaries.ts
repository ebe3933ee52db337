/*
 * Answers the lookups behind the farm inspection forms: fixed choices, problem types by kind of
 * facility, and districts, towns and villages. Towns and villages are gathered from the facilities
 * on each request, so a place without a facility is not offered. Two more handlers find the
 * village or the facilities at a point.
 */
import type { DictEntry, DistrictDict, FarmDict } from '../../../src/areas/farmInspection/types'
import { addressAt } from '../../city/addresses'
import { groupsOf } from '../../city/fields'
import { districts, placeIn } from '../../city/places'
import { distance } from '../../city/shapes'
import { takes, type Handlers } from '../../handler'
import { farmFeatures, towns, valuesOf } from './facilities'

const entries = (values: string[]): DictEntry[] => values.map((value) => ({ label: value, value }))
const tree = (children: Record<string, string[]>): DictEntry[] =>
  Object.entries(children).map(([value, below]) => ({ label: value, value, children: entries(below) }))

/**
 * The keys are kinds of facility. The seeded orders look up their problems by `facilityType`, so
 * the kind of each seeded facility needs an entry that is not empty.
 */
export const problemTypes: Record<string, string[]> = {
  污水处理设施: ['格栅堵塞', '风机故障', '出水浑浊', '池体渗漏', '围栏破损', '标识牌缺失'],
  人工湿地: ['植物枯死', '填料堵塞', '湿地积水', '杂草丛生'],
  提升泵站: ['水泵故障', '电控柜损坏', '集水井淤积'],
  收集管网: ['管道堵塞', '管道破损', '井盖缺失', '污水外溢'],
}
/**
 * The seeded orders take turns through the first three, so the order matters.
 */
export const categories = ['运维问题', '设施损坏', '水质问题', '其他']

const dictionaries: FarmDict = {
  检查项: tree({
    出水口: ['正常出水', '出水浑浊', '无出水'],
    进水口: ['正常进水', '进水堵塞', '无进水'],
    机电设备: ['正常', '故障', '无电', '无机电设备'],
  }),
  运行状态: entries(['正常运行', '带病运行', '未运行']),
  紧急程度: entries(['一般', '较紧急', '紧急']),
  设施类型: entries(Object.keys(problemTypes)),
  问题分类: entries(categories),
  处理方式: entries(['自行处理', '上报问题']),
}

export const dictionaryServices: Handlers = {
  '/gwxj/nwxjDict/findDict': takes.get(() => dictionaries),
  '/gwxj/authority/getProblemType': takes.get(() => tree(problemTypes)),

  '/gwxj/nwxjDict/findAllDisAndTownStreetAndVillageDictV2': takes.get((): DistrictDict => {
    const all = farmFeatures()
    const inTown = (town: string) => all.filter(({ fields }) => fields.current_town === town)
    // In the list of towns, `value` holds the entries of the town's villages instead of a text,
    // unlike in the other two lists.
    return {
      区单位: entries(districts.map(({ name }) => name)),
      镇街单位: towns().map((label) => ({ label, value: entries(valuesOf(inTown(label), 'current_village')) })),
      行政村单位: entries(valuesOf(all, 'current_village')),
    }
  }),

  // Villages have no borders here: one is known only right at its facilities.
  '/vrek/areaInformation/getVillageByXY': takes.get(({ params }) => {
    const point = placeIn(params)
    const address = addressAt(point)
    // Takes the first facility closer than 30, which need not be the nearest one.
    const village = farmFeatures().find(({ path }) => distance(point, path) < 30)?.fields.current_village
    // Without an address the answer is null; with an address but no facility close by,
    // `villageName` is empty.
    return address ? { countryRegionName: address.district, town: address.township, villageName: village ?? '' } : null
  }),

  '/vrek/commonSearch/queryFeatureByPoint': takes.get(({ params }) =>
    groupsOf(farmFeatures().filter(({ path }) => distance(placeIn(params), path) <= Number(params.bufferDistance))),
  ),
}
