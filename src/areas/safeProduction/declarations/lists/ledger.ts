import type { FigureTile } from '@/components/lists/FigureTiles.vue'
import type { Tone } from '@/components/workflow/tone'
import type { DeclareChildType } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'

export const projectKinds: DeclareChildType[] = [1, 2, 3, 4]

/** The kinds after a tap on one of them, or on none for "全部". They are never empty, and keep the order of choosing. */
export function chooseKind(chosen: DeclareChildType[], kind?: DeclareChildType): DeclareChildType[] {
  if (!kind) return [...projectKinds]
  if (chosen.length === projectKinds.length) return [kind]
  if (!chosen.includes(kind)) return [...chosen, kind]
  return chosen.length > 1 ? chosen.filter((other) => other !== kind) : chosen
}

/** Blue, orange, green and red, by a project's state or a pump's type. */
export const toneOf = (code: Id | undefined): Tone =>
  (['plain', 'warning', 'success', 'danger'] as const)[Number(code)] ?? 'plain'

export interface Count {
  code: number
  text: string
  count: number
}

export const noCounts = (names: string[]): Count[] => names.map((text, code) => ({ code, text, count: 0 }))

/** A chip has its colour only while it is on: beside the ring, whose colours are others, it stays grey. */
export const chipsOf = (counts: Count[], on: number[]): FigureTile[] =>
  counts.map(({ code, text, count }) => ({
    label: text,
    value: count,
    on: on.includes(code),
    tone: on.includes(code) ? toneOf(code) : 'muted',
  }))

export const slicesOf = (counts: Omit<Count, 'code'>[], colors: string[]) =>
  counts.map(({ text, count }, at) => ({ name: text, value: count, color: colors[at] }))

const shortNames: Record<string, string> = { 大型排水设施管理中心: '大排', Quenlith检测分公司: '检测' }
const shortName = (company: string) => shortNames[company] ?? company.replace(/分公司|中心|公司/, '')

/** The rows of each company by its short name, without the head office. With `only`, of that company alone. */
export function byCompany<R extends { companyId: Id; companyName: string }>(rows: R[], only?: Id) {
  const groups = new Map<string, R[]>()
  for (const row of rows) {
    const name = shortName(row.companyName ?? '')
    if (name === '本部' || (only && String(only) !== String(row.companyId))) continue
    groups.set(name, [...(groups.get(name) ?? []), row])
  }
  return [...groups]
}
