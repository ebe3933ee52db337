/**
 * Builds the question bank from lines of text and decides whether a choice is right. Ids come from
 * the places of questions and options, so reordering the lines changes what stored answers refer
 * to.
 */
export const subjectTypes = [
  { code: 0, name: '单选题', multiple: false },
  { code: 1, name: '多选题', multiple: true },
  { code: 2, name: '判断题', multiple: false },
]

/** A star marks a correct option. */
const lines: [label: string, content: string, options: string[], analysis?: string][] = [
  [
    '有限空间',
    '下井作业应当遵守的顺序是？',
    ['先作业、再通风、后检测', '*先通风、再检测、后作业', '先检测、再作业、后通风', '边通风边作业'],
    '未经通风和检测合格，任何人不得下井。',
  ],
  ['有限空间', '下井前必须检测哪些气体？', ['*氧气', '*硫化氢', '氮气', '*可燃气体'], '还应检测一氧化碳。'],
  [
    '有限空间',
    '发现井下人员晕倒，应当立即徒手下井施救。',
    ['正确', '*错误'],
    '盲目施救会扩大伤亡，应先报警并做好自身防护。',
  ],
  ['交通安全', '夜间占道作业必须穿着什么？', ['深色工作服', '雨衣', '*反光衣', '便装']],
  [
    '防汛',
    '打开井盖排水时应当做到哪些？',
    ['*设置围蔽和警示', '*专人值守', '排完水再回来盖', '*退水后立即复位'],
    '积水中的敞口井无法被行人看见。',
  ],
  ['用电安全', '积水中的配电箱可以直接用手拉闸。', ['正确', '*错误'], '应通知供电单位断电，并远离积水。'],
  ['有限空间', '井下氧气含量低于多少时不得作业？', ['*19.5%', '21%', '23.5%', '25%']],
  ['防汛', '暴雨预警信号由低到高的顺序是？', ['红、橙、黄', '*黄、橙、红', '橙、黄、红', '黄、红、橙']],
  ['交通安全', '作业区的锥筒应当从来车方向开始摆放。', ['*正确', '错误']],
  ['用电安全', '使用潜水泵前应当检查哪些？', ['*电缆绝缘', '*漏电保护器', '*接地', '油漆颜色']],
]

export const questionBank = lines.map(([label, subjectContent, options, answerAnalysis = ''], at) => {
  // Four ids are set aside per question: the second has options 5 to 8. A fifth option would clash
  // with the next question.
  const optionList = options.map((text, place) => ({
    id: at * 4 + place + 1,
    opttionContent: text.replace('*', ''),
    isCorrect: text.startsWith('*'),
  }))
  // Two options make a true-or-false question; otherwise more than one star makes it multiple
  // choice.
  const subjectType = options.length === 2 ? 2 : optionList.filter(({ isCorrect }) => isCorrect).length > 1 ? 1 : 0
  return { id: at + 1, label, subjectType, subjectContent, optionList, answerAnalysis }
})

export type BankQuestion = (typeof questionBank)[number]

export const correctIds = ({ optionList }: BankQuestion) =>
  optionList.filter(({ isCorrect }) => isCorrect).map(({ id }) => id)

/**
 * All right options and no others must be chosen, in whatever order: 3, 1 matches 1, 3. toSorted
 * leaves the stored choice untouched.
 */
export const isRight = (question: BankQuestion, chosen: number[] = []) =>
  String(chosen.toSorted((one, other) => one - other)) === String(correctIds(question))
