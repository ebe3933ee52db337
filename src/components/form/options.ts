import type { Loadable } from '@/net/useRequest'

export type Code = string | number | boolean

export interface Option<C extends Code = Code> {
  /** What is stored. */
  code: C
  /** What is shown. */
  label: string
  /** A second, smaller line in a list. */
  note?: string
  /** Address of a small picture above the label of a chip. */
  picture?: string
  disabled?: boolean
  /** The next level of a two-level or cascading choice. */
  children?: readonly Option<C>[]
}

/** A plain text is its own code. */
export type Options = readonly (Option | string)[]

/** What a choice holds: a code or '' while it takes one, a list of codes while it takes several. */
export type Chosen = Code | readonly Code[] | null | undefined

/** Looks for options on the server: a `useRequest` with what is typed as its question. `options` are its answer. */
export interface OptionFinder extends Loadable<unknown> {
  load(word: string): unknown
}

export const asOptions = (options: Options): Option[] =>
  options.map((option) => (typeof option === 'string' ? { code: option, label: option } : option))

/** Options from a server's records: `toOptions(users, 'userId', 'userName')`. */
export const toOptions = <R, K extends keyof R>(records: readonly R[] | null | undefined, code: K, label: keyof R) =>
  (records ?? []).map((record) => ({ code: record[code] as R[K] & Code, label: String(record[label] ?? '') }))

/** Servers send the same code now as a number and now as text. */
export const sameCode = (one: unknown, other: unknown) => String(one ?? '') === String(other ?? '')

export const codesOf = (chosen: unknown): Code[] =>
  Array.isArray(chosen) ? chosen : (chosen ?? '') === '' ? [] : [chosen as Code]

/** An option whose code is '' stands for "all", and is chosen while nothing else is. */
export function isChosen(chosen: unknown, code: Code) {
  const codes = codesOf(chosen)
  return codes.length ? codes.some((each) => sameCode(each, code)) : code === ''
}

/** The list with the code added, or without it if it was there. */
export function toggled(chosen: unknown, code: Code): Code[] {
  if (code === '') return []
  const codes = codesOf(chosen)
  return isChosen(codes, code) ? codes.filter((each) => !sameCode(each, code)) : [...codes, code]
}

/** Every option with those above it, from the top level down. */
export const pathsOf = (options: Options, above: Option[] = []): Option[][] =>
  asOptions(options).flatMap((option) => {
    const path = [...above, option]
    return [path, ...pathsOf(option.children ?? [], path)]
  })

/** The way to a code, or an empty list. Groups and their members often count from 1 alike: the member is meant. */
export function pathTo(options: Options, code: unknown): Option[] {
  const paths = pathsOf(options).filter((path) => sameCode(path.at(-1)!.code, code))
  return paths.find((path) => !path.at(-1)!.children) ?? paths[0] ?? []
}

/** Some options are texts that are stored as they stand. */
const areTexts = (options: Options) =>
  options.some((option) => typeof option === 'string' || option.code === option.label)

/**
 * What a code, or a list of codes, reads. One that is not offered, or not yet, reads itself where it is a text for
 * people, and nothing where it is a server's number or key.
 */
export const labelOf = (options: Options, chosen: unknown) =>
  codesOf(chosen)
    .map((code) => {
      const isText = () => /\p{Script=Han}/u.test(String(code)) || areTexts(options)
      return pathTo(options, code).at(-1)?.label ?? (isText() ? String(code) : '')
    })
    .filter(Boolean)
    .join('、')
