/*
 * Checks the report form without a server: how picking a type, grade or description changes the
 * other lists, how objects are grouped by company, and in what order missing fields are named. The
 * chain is driven by `afterPicking`, which answers the questions of `chainSteps` from a small
 * table of relations.
 */
import { expect, test } from 'vitest'
import type { DictRelation } from '@/net/safeProdService'
import { chainOf, chainSteps, needsSearch, type Chain, type Link } from './dictionaryChain'
import { firstFault, objectsOfKind, recordOf, type ObjectTree, type ReportDraft } from './reportRules'

/**
 * The triples are type, grade and description. Grade 22 belongs to both types, which lets the
 * cases below tell a kept grade from a dropped one; type 3 has no row at all.
 */
const relations: DictRelation[] = [
  [1, 21, 101],
  [1, 21, 102],
  [1, 22, 103],
  [2, 22, 104],
].map(([type, grade, description]) => ({
  parentRelateId: type!,
  dictId: grade!,
  dictName: '',
  childRelateId: description!,
  dictChildName: '',
}))

const group = (dictGroup: 'riskType' | 'riskLevel' | 'riskDescribe', ids: number[]) =>
  ids.map((id) => ({ id, dictGroup, dictName: '' }))

/**
 * Plays the picks one after another, each on the chain that the one before it left.
 */
function afterPicking(...picks: [Link, number][]): Chain {
  const start = chainOf([
    ...group('riskType', [1, 2, 3]),
    ...group('riskLevel', [21, 22, 23]),
    ...group('riskDescribe', [101, 102, 103, 104]),
  ])
  return picks.reduce((chain, [link, id]) => {
    const asked = Object.entries(chainSteps[link].question(chain, id))
    // An empty value in the question sets no condition. Picking grade 22 first asks with an empty
    // type, so it finds the rows of 103 and 104 under both types.
    const rows = relations.filter((row) => asked.every(([key, value]) => !value || row[key as 'dictId'] === value))
    // The change is laid over the chain, so a key that it leaves out keeps its value while an
    // explicit undefined clears it.
    return { ...chain, ...chainSteps[link].change(chain, id, rows) }
  }, start)
}

// After the picks come the ticks for type, grade and description, then the grades and the
// descriptions left to choose from. For type 3 the answer has no rows: the grades 21 to 23 and the
// tick on 21 stay, but the descriptions become empty.
test.each<[string, [Link, number][], (number | undefined)[], number[], number[]]>([
  ['a type narrows grades and descriptions', [['riskType', 1]], [1, undefined, undefined], [21, 22], [101, 102, 103]],
  [
    'a grade narrows within the type',
    [
      ['riskType', 1],
      ['riskGrade', 22],
    ],
    [1, 22, undefined],
    [22],
    [103],
  ],
  [
    'a new type keeps a grade that it has',
    [
      ['riskGrade', 22],
      ['riskType', 2],
    ],
    [2, 22, undefined],
    [22],
    [104],
  ],
  [
    'and drops one that it has not',
    [
      ['riskGrade', 21],
      ['riskType', 2],
    ],
    [2, undefined, undefined],
    [22],
    [104],
  ],
  [
    'a type without rows keeps the grades',
    [
      ['riskDescribe', 101],
      ['riskType', 3],
    ],
    [3, 21, undefined],
    [21, 22, 23],
    [],
  ],
  [
    'a description ticks its type and grade',
    [
      ['riskGrade', 22],
      ['riskDescribe', 104],
    ],
    [2, 22, 104],
    [21, 22, 23],
    [103, 104],
  ],
])('%s', (_, picks, ticks, grades, descriptions) => {
  const chain = afterPicking(...picks)
  expect([chain.riskType, chain.riskGrade, chain.riskDescribe]).toEqual(ticks)
  expect(chain.grades.map(({ value }) => value)).toEqual(grades)
  expect(chain.descriptions.map(({ value }) => value)).toEqual(descriptions)
})

test('descriptions are searched until a type or grade was picked', () => {
  // Picking a description ticks its type and grade but remembers neither, so the search stays.
  expect([afterPicking(['riskDescribe', 101]), afterPicking(['riskGrade', 21])].map(needsSearch)).toEqual([true, false])
})

test('objects are grouped only where several companies have any', () => {
  const company = (text: string, kinds: (1 | 5)[]): ObjectTree[number] => ({
    text,
    value: text,
    option: kinds.map((declareChildType) => ({ text: `${text}${declareChildType}`, value: 0, declareChildType })),
  })
  const texts = (tree: ObjectTree) => objectsOfKind(tree, 5).map(({ text }) => text)
  // The second company has no objects of any kind and is not counted, so the list is flat and
  // shows the object itself.
  expect(texts([company('中', [1, 5]), company('西', [])])).toEqual(['中5'])
  // Here the second company has objects, though none of kind 5. That makes two companies, so the
  // result is grouped and shows the first one's name.
  expect(texts([company('中', [1, 5]), company('东', [1])])).toEqual(['中'])
})

test('the form is checked from top to bottom', () => {
  const draft: ReportDraft = { kind: 6, remark: '' }
  const fields = [
    'infoId',
    'photo',
    'riskType',
    'riskGrade',
    'riskDescribe',
    'reformPerson',
    'reformTimeLimit',
  ] as const
  // Reads the first fault and only then fills that field, so the list of faults follows the order
  // of the checks. Filling with 0 also shows that zero counts as an answer.
  const faults = fields.map((field) => {
    const fault = firstFault(draft)
    draft[field] = 0
    return fault?.replace('请选择', '')
  })
  expect(faults).toEqual(['项目名', '隐患图片', '隐患类型', '隐患分级', '隐患描述', '整改责任人', '整改期限'])
  expect(firstFault(draft)).toBeUndefined()
  expect(recordOf(draft)).toMatchObject({ reportType: 6, infoType: 3 })
})
