import { Refusal } from '../handler'

/** Whether a record fulfils a condition. Values are compared as texts, and a missing one is an empty text. */
export type Condition = (record: Record<string, unknown>) => boolean

/** Quoted text, signs, and words; blanks between them may be missing. */
const token = /\s*('(?:[^']|'')*'|<>|[=()]|[^\s'=<>()]+)/y

function tokensOf(text: string): string[] {
  const tokens: string[] = []
  const end = text.trimEnd().length
  for (token.lastIndex = 0; token.lastIndex < end;) {
    const [, found] = token.exec(text) ?? []
    if (!found) throw unreadable(text)
    tokens.push(found)
  }
  return tokens
}

const unreadable = (text: string) => new Refusal(`无法识别的查询条件：${text}`, 400)

/** "%" stands for any text. */
const pattern = (value: string) =>
  new RegExp(
    `^${value
      .split(/%+/)
      .map((part) => part.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&'))
      .join('[^]*')}$`,
  )

const comparisons: Record<string, (value: string) => (other: string) => boolean> = {
  '=': (value) => (other) => other === value,
  '<>': (value) => (other) => other !== value,
  like: (value) => (other) => pattern(value).test(other),
}

/**
 * Reads the conditions by which the app narrows what a map shows: comparisons with =, <> and like, joined by and, or
 * and brackets. No condition lets everything through; a bare number, such as -1, nothing.
 */
export function readCondition(text: string): Condition {
  const tokens = tokensOf(text)
  if (!tokens.length) return () => true
  if (tokens.length === 1 && !Number.isNaN(Number(tokens[0]))) return () => false

  const takes = (word: string) => tokens[0]?.toLowerCase() === word && !!tokens.shift()

  const joined = (part: () => Condition, word: string, method: 'some' | 'every') => (): Condition => {
    const parts = [part()]
    while (takes(word)) parts.push(part())
    return (record) => parts[method]((holds) => holds(record))
  }
  const all = joined(comparison, 'and', 'every')
  const any = joined(all, 'or', 'some')

  function comparison(): Condition {
    if (takes('(')) {
      const inner = any()
      if (!takes(')')) throw unreadable(text)
      return inner
    }
    const [name = '', sign = '', value = ''] = tokens.splice(0, 3)
    const compare = comparisons[sign.toLowerCase()]
    if (!/^[^'=<>()]+$/.test(name) || !compare || !/^('|[^=<>()])/.test(value)) throw unreadable(text)
    const holds = compare(value.startsWith("'") ? value.slice(1, -1).replaceAll("''", "'") : value)
    // "1=1" is how map servers are asked for everything.
    return (record) => holds(Number.isNaN(Number(name)) ? String(record[name] ?? '') : name)
  }

  const condition = any()
  if (tokens.length) throw unreadable(text)
  return condition
}
