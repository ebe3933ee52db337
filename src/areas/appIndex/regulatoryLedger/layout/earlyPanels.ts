/*
 * Lays out the form of a working record for the early versions, as panels of rows, and finds the
 * first required answer that is missing. Each section of the log has a function of type `ItemRows`
 * that turns one item into rows, and `earlyPanels` puts the sections in order for the version.
 * `firstUnanswered` walks the same panels, so a row that is not laid out is never demanded.
 */
import { orDash } from '@/components/figures'
import type { SectionKey } from '../records'
import { isFreeAdvice, standard } from '../rules/checkList'
import { ifNeedOpen, isFreeDocument, isHadNoWater } from '../rules/earlyVersions'
import { defectChoices, otherChoice } from '../rules/openRecord'
import { isEmpty } from '../rules/values'
import { activeWells } from '../rules/wells'
import { itemOf, itemsOf, textOf, type UnitCheckItem } from '../rules/workingRecord'
import { count, fact, field, question, valueIn, when, type Panel, type Row, type Sheet } from './rows'
import { wellRows } from './wellRows'

/* Versions 1 and 2: switches and counts, and a conclusion that is chosen from ready opinions. */

type ItemRows = (item: UnitCheckItem, sheet: Sheet) => Row[]

const plain: ItemRows = (item) => [question(item, { red: false })]
const marked: ItemRows = (item) => [question(item)]
/**
 * The counts follow only while the switch is on; switched off, the item is a single question.
 */
const withCounts: ItemRows = (item) => [
  question(item),
  ...when(item.checked, () => item.optionList.map((one) => count(one))),
]

/**
 * In view mode switch and count shrink to one sentence: a value of 3 reads "抽查发现3处" followed by
 * the child label, and an item that is not checked reads "否".
 */
const spotCheck: ItemRows = (item, { view }) => {
  if (view) return [fact(item.label, item.checked ? `抽查发现${orDash(item.value)}处${item.childLabel}` : '否')]
  return [question(item), ...when(item.checked, () => [count(item, { label: `抽查发现${item.childLabel}` })])]
}

/**
 * A free document has no switch of its own and shows as a text only when it is checked. Any other
 * one, once switched on, requires an answer to each of its options.
 */
const documents: ItemRows = (item) =>
  isFreeDocument(item)
    ? when(item.checked, () => [field('text', item.label, item, 'value')])
    : [question(item), ...when(item.checked, () => item.optionList.map((one) => question(one, { required: true })))]

const counts: ItemRows = (item) => [item, ...item.optionList].map((one) => count(one, { red: false }))

/**
 * An item without ready choices is simply counted. With choices it is a select, and the choice
 * `otherChoice` opens a text kept apart in `_value`, so `value` still holds the choice itself.
 */
const defect: ItemRows = (item, { view }) => {
  const options = defectChoices[item.id]
  if (!options) return [count(item)]
  const isTyped = item.value === otherChoice
  // The typed words replace the choice; if none were typed, the choice is shown.
  if (view) return [fact(item.label, (isTyped && item._value) || item.value, { required: true, red: item.isDiffValue })]
  return [
    field('select', item.label, item, 'value', { required: true, options, placeholder: '请选择' }),
    ...when(isTyped, () => [field('text', '其他类型', item, '_value', { placeholder: '请输入其他类型' })]),
  ]
}

/**
 * Ids of items within the section `pipeCanal`.
 */
const pipes = { inspected: 57, defects: [58, 86, 61], onlyWhenOpened: [56, 63] }

const pipeCanal: ItemRows = (item, sheet) => {
  const { log } = sheet
  if (pipes.onlyWhenOpened.includes(item.id) && !ifNeedOpen(log)) return []
  if (item.id !== pipes.inspected)
    return [question(item), ...when(item.checked, () => item.optionList.flatMap((child) => defect(child, sheet)))]
  // A differing count turns red only if at least one of the defects is checked as well.
  const hasDefects = pipes.defects.some((id) => itemOf(log, 'pipeCanal', id)?.checked)
  return [count(item, { unit: undefined, red: hasDefects && item.isDiffValue })]
}

function adviceRows({ log, view }: Sheet): Row[] {
  const { profile } = log
  const items = itemsOf(log, 'regulationAdvice')
  const texts = items.filter(({ id }) => profile.presetTexts.includes(id))
  const typed = items.filter((item) => isFreeAdvice(profile, item))
  // What is neither a preset text nor free advice is a ready opinion, shown by its label.
  const ready = items.filter((item) => !texts.includes(item) && !typed.includes(item))
  if (view) {
    const chosen = (list: UnitCheckItem[]) => list.filter(({ checked }) => checked)
    // Free advice is shown without being checked; the filter below drops it when it is blank.
    const lines = [...chosen(ready).map(({ label }) => label), ...[...chosen(texts), ...typed].map(textOf)]
    return lines.filter(Boolean).map((line) => fact('', line, { red: true }))
  }
  const required = isHadNoWater(log)
  const placeholder = (required ? '*' : '') + (profile.version === 1 ? '请输入其他监管意见' : '请说明排水单元去向')
  return [
    ...ready.map((item): Row => ({ as: 'tile', item, label: item.label })),
    ...texts.map((item): Row => ({ as: 'tile', item })),
    ...typed.map((item) => field('area', '其他意见', item, 'value', { required, placeholder })),
  ]
}

export function earlyPanels(sheet: Sheet): Panel[] {
  const { log, view } = sheet
  const { titles, version } = log.profile
  // A section without items gives no panel, and the rows in `after` go with it. The rows are
  // worked out at each call, so they follow the present state of the switches.
  function panel(section: SectionKey, rowsOf: ItemRows, after: Row[] = []): Panel[] {
    const items = itemsOf(log, section)
    const rows = () => [...items.flatMap((item) => rowsOf(item, sheet)), ...after]
    return items.length ? [{ title: titles[section]!, rows }] : []
  }
  const weather: Panel = {
    title: '',
    rows: () => [field('chips', '天气', log, 'weather', { options: ['晴天', '雨天'], concludes: true })],
  }
  // Has no rows of its own. `afterWells` marks where the rows of the wells belong, and
  // `firstUnanswered` goes through the active wells at this place.
  const wells: Panel = { title: '接驳井情况', rows: () => [], afterWells: () => [] }
  const advice: Panel = { title: view ? '监管意见' : titles.regulationAdvice!, rows: () => adviceRows(sheet) }

  if (version === 1) {
    const checks = [...panel('facilityCheck', spotCheck), ...panel('mechanismWorkable', plain)]
    return [weather, ...panel('chartSituation', plain), wells, ...checks, advice]
  }
  // Asked only when the unit has the status `standard`, at the end of its section.
  const number = field('text', '达标单元编号(挂接编号)', log, 'aeUsid', { required: true })
  return [
    weather,
    ...(log.standardStatus === standard ? panel('aeAddSituation', plain, [number]) : []),
    ...panel('chartSituation', marked),
    ...panel('road', withCounts),
    ...panel('dailyMaintainData', documents),
    ...panel('wellSituation', counts),
    wells,
    ...panel('pipeCanal', pipeCanal),
    ...(ifNeedOpen(log) ? panel('workSafety', marked) : []),
    advice,
  ]
}

/** These versions ask for nothing but what their form marks as required. */
export function firstUnanswered(sheet: Sheet): string | undefined {
  // Only rows with a `holder` can be empty. The message names the place and the label: a row "天气"
  // in a panel "A" would give "[A-天气]不能为空".
  const missingIn = (place: string, rows: Row[]) =>
    rows.flatMap((row) =>
      'holder' in row && row.required && isEmpty(valueIn(row)) ? `[${place}-${row.label}]不能为空` : [],
    )
  // The order of the panels decides which gap is named first. With nothing missing the list is
  // empty and the result undefined.
  return earlyPanels(sheet).flatMap(({ title, rows, afterWells }) =>
    afterWells
      ? activeWells(sheet.log).flatMap((placed) => missingIn(placed.name, wellRows(sheet, placed)))
      : missingIn(title, rows()),
  )[0]
}
