/*
 * Builds the lists of hazard types, grades and descriptions from one table, and registers how they
 * relate. Each table row links a type, through a grade, to a description, and the description to
 * its standards. Ids follow from positions, so inserting or moving a row changes the ids of those
 * after it.
 */
import type { Id } from '../../../../src/net/serviceTable'
import { addRelations } from '../relations'

const entries = (firstId: number, names: string[]) => names.map((dictName, at) => ({ id: firstId + at, dictName }))

const table: [type: string, grade: string, description: string, standards: string[]][] = [
  [
    '有限空间',
    '重大隐患',
    '有限空间作业未检测气体',
    ['坚持先通风、再检测、后作业，检测记录须签字留存。', '作业期间持续检测，井上至少两人监护。'],
  ],
  ['有限空间', '较大隐患', '下井人员未系安全绳', ['下井人员须穿戴全身式安全带，安全绳固定于三脚架。']],
  ['有限空间', '一般隐患', '作业票填写不完整', []],
  [
    '临时用电',
    '较大隐患',
    '临时用电线路拖地浸水',
    ['电缆应架空或穿管埋地，不得沿地面明设。', '破损、浸水的电缆须立即更换。'],
  ],
  ['临时用电', '一般隐患', '配电箱未上锁', ['配电箱应上锁，并标明责任电工及电话。']],
  [
    '占道作业',
    '一般隐患',
    '井口未设围挡，夜间无警示灯',
    ['开启的井口四周须设置连续围挡。', '夜间须设置警示灯，间距不大于6米。'],
  ],
  ['占道作业', '一般隐患', '作业人员未穿反光衣', ['路面作业人员须全程穿着反光衣。']],
  [
    '沟槽基坑',
    '重大隐患',
    '沟槽边堆土过高，未设支护',
    ['堆土距槽边不小于0.8米，高度不超过1.5米。', '按方案设置支护。'],
  ],
  ['沟槽基坑', '较大隐患', '基坑临边防护缺失', ['临边须设置高度不低于1.2米的防护栏杆。']],
  ['消防安全', '一般隐患', '灭火器过期或压力不足', ['更换灭火器，并每月检查一次。']],
]

/**
 * The set keeps the first appearance of each type, so the ids follow the order of the table.
 */
export const riskTypes = entries(1, [...new Set(table.map(([type]) => type))])
export const riskGrades = entries(21, ['一般隐患', '较大隐患', '重大隐患'])
export const riskDescriptions = entries(
  101,
  table.map(([, , description]) => description),
)

/**
 * Searches the three lists as one, which works only while their id ranges, from 1, 21 and 101, do
 * not meet. An unknown id gives an empty name.
 */
export const nameOf = (id: Id) =>
  [...riskTypes, ...riskGrades, ...riskDescriptions].find((entry) => entry.id === Number(id))?.dictName ?? ''

const idOf = (list: typeof riskTypes, name: string) => list.find(({ dictName }) => dictName === name)!.id

addRelations(
  table.flatMap(([type, grade, description, standards], at) => {
    // The row at index 3 has description 104 and standards 230 and 231. Steps of ten leave room
    // for ten standards per row.
    const descriptionId = idOf(riskDescriptions, description)
    return [
      {
        parentRelateId: idOf(riskTypes, type),
        dictId: idOf(riskGrades, grade),
        dictName: grade,
        childRelateId: descriptionId,
        dictChildName: description,
      },
      ...standards.map((standard, number) => ({
        parentRelateId: '',
        dictId: descriptionId,
        dictName: description,
        childRelateId: 200 + at * 10 + number,
        dictChildName: standard,
      })),
    ]
  }),
)

/** In hours. */
export const periods = [24, 48, 72, 168]
