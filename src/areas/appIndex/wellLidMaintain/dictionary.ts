/*
 * Turns the lists of the cover repair service into options for the form's fields. Entries with a
 * visibility mark are kept when withdrawn, but disabled.
 */
import type { Option } from '@/components/form/options'
import type { CoverOption, CoverRepairDict, CoverRepairDictEntry } from '@/net/coverRepairService'

export const entriesOf = (dictList: CoverRepairDictEntry[], group: string) =>
  dictList.filter(({ dictGroup }) => dictGroup === group)

/** The entries of a group to choose from. Those that are no longer offered still name what older orders hold. */
export const groupOptions = (dictList: CoverRepairDictEntry[], group: string): Option<string>[] =>
  entriesOf(dictList, group).map(({ code, dictName, viewType = 1 }) => ({
    code,
    label: dictName,
    disabled: Number(viewType) !== 1,
  }))

/**
 * A missing list gives no options. A `viewType` of 0, as number or text, disables an option, while
 * one without the mark stays offered.
 */
export const listOptions = (list?: CoverOption[] | null): Option<string>[] =>
  (list ?? []).map(({ value, text, viewType }) => ({
    code: String(value),
    label: text,
    disabled: String(viewType) === '0',
  }))

export const offeredProjects = ({ belongProjectList }: CoverRepairDict) =>
  (belongProjectList ?? []).filter(({ remark }) => remark)

/**
 * With `ext1` and `ext2` the label carries a range, as in 名称（1至2）.
 */
export const projectOptions = (dict: CoverRepairDict): Option<string>[] =>
  offeredProjects(dict).map(({ code, dictName, ext1, ext2 }) => ({
    code,
    label: ext1 ? `${dictName}（${ext1}至${ext2}）` : dictName,
  }))
