import { splitList } from './values'

export const diffuseRain = '雨水散排'

/** Where the water of a unit without connection wells may go. They are stored in this order. */
export const noConnectMarks = [
  '自建污水处理设施',
  '无污水排出',
  '处理后达标排放',
  '污水散排',
  '污水外运',
  diffuseRain,
  '雨水抽排',
]

export const markText = (chosen: string[]) => noConnectMarks.filter((mark) => chosen.includes(mark)).join(',')

/** Sets or takes away one mark, and leaves the others as they stand. */
export function withMark(text: string | undefined, mark: string, isSet: boolean) {
  const marks = splitList(text)
  if (marks.includes(mark) === isSet) return marks.join(',')
  return (isSet ? [...marks, mark] : marks.filter((other) => other !== mark)).join(',')
}
