import type { RainGrade, RainLevel } from '../images'

/** `from` is the least rain of a day, in mm. */
const step = (label: string, grade: RainGrade, from: number) => ({ label, grade, from })

export const rainLegend: { label: string; grade: RainLevel; children: ReturnType<typeof step>[] }[] = [
  {
    label: '无雨/小雨',
    grade: 'green',
    children: [step('无雨', 'green1', 0), step('小雨', 'green2', Number.MIN_VALUE)],
  },
  { label: '黄色中雨', grade: 'yellow', children: [step('小-中雨', 'yellow1', 10), step('中雨', 'yellow2', 17)] },
  { label: '橙色大雨', grade: 'orange', children: [step('中-大雨', 'orange1', 25), step('大雨', 'orange2', 37)] },
  {
    label: '红色暴雨',
    grade: 'red',
    children: [
      step('大-暴雨', 'red1', 50),
      step('暴雨', 'red2', 75),
      step('暴-大暴雨', 'red3', 100),
      step('大暴雨', 'red4', 175),
      step('特大暴雨', 'red5', 250),
    ],
  },
]

type Rain = number | string | null | undefined

const highestReached = (steps: ReturnType<typeof step>[], day: Rain) =>
  steps.filter(({ from }) => Number(day) >= from).at(-1)?.grade

/** A weather gauge is graded by the day's rain alone. */
export const weatherGrade = (rainfall24: Rain): RainGrade =>
  highestReached(
    rainLegend.flatMap(({ children }) => children),
    rainfall24,
  ) ?? 'green1'

/** An own gauge takes its level from the last hours, and the step within it from the day. */
export function ownGrade({ dValue3, dValue6, dValue24 }: Partial<Record<`dValue${3 | 6 | 24}`, Rain>>): RainGrade {
  const level =
    Number(dValue3) > 100 ? 'red' : Number(dValue3) > 50 ? 'orange' : Number(dValue6) > 50 ? 'yellow' : 'green'
  const day = dValue24 ?? Number.NaN
  if (level === 'green' && Number(day) >= 10) return level
  return highestReached(rainLegend.find(({ grade }) => grade === level)!.children, day) ?? level
}
