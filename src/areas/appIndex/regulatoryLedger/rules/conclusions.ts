/*
 * Turns the answers of a record into the text of its problems, the matching advice and the words
 * written on photos. From version 3 on, problemsText gathers titled blocks of lines, by section in
 * version 5 and by place in versions 3 and 4; both take item lines from problemItems and well
 * lines from wellLines. regulationAdviceChange writes the result into two items of the record,
 * while typedConclusion derives it again and only compares. No derived text is kept elsewhere, so
 * the first has to run after every answer that counts, or the second takes an outdated text for a
 * typed one.
 */
import type { SectionKey, WellGroup } from '../records'
import { judgeVisible, reportsProblem } from './checkList'
import { enableAdvice } from './earlyVersions'
import { measured } from './values'
import { rainStorage, sectionsOf, septicCleaned } from './versions'
import { activeWells, ammoniaFault, ammoniaLimits, groupName, hasMixedErrors, privateWord } from './wells'
import {
  itemOf,
  itemsOf,
  textOf,
  type FindingKey,
  type UnitCheckItem,
  type Well,
  type WorkingRecord,
} from './workingRecord'

/* The labels of the dictionary are questions. These turn them into statements. */
const denied = ({ label }: UnitCheckItem) => label.replace(/是否?/, '未')
const affirmed = ({ label }: UnitCheckItem) => label.replace('是否', '')
/**
 * Drops 存在 along with 是否 so that it does not appear twice: 是否存在地面积水 becomes 存在地面积水, and a label
 * without it gains it.
 */
const found = ({ label }: UnitCheckItem) => `存在${label.replace(/是否(存在)?/, '')}`

/**
 * The first child is taken as the count. An item without children gets no count at all; an empty
 * or unreadable count gives 0处.
 */
const countOf = ({ optionList: [count] }: UnitCheckItem) => (count ? `${Number(textOf(count)) || 0}处` : '')
const reasonOf = ({ optionList: [reason] }: UnitCheckItem) => textOf(reason) && `-${textOf(reason)}`

/** Versions 3 and 4 list the findings of these sections together, each under a short name. */
const insideUnit: Partial<Record<SectionKey, string>> = {
  groundCheck: '地面',
  standpipeCheck: '立管',
  septicCheck: '化粪池',
  preFacilityCheck: '预处理设施检查',
}
const insideTitle = '单元内部存在的问题'
/**
 * The question about septic cleaning is a problem when the answer is no, so found would state the
 * opposite. Other items need a section named in insideUnit: 地面 and 存在积水 make 地面存在积水.
 */
const foundInside = (section: SectionKey, item: UnitCheckItem) =>
  item.id === septicCleaned ? '化粪池无清疏记录' : insideUnit[section] + found(item)

/**
 * Looks at the top items of a section only. What stands under them enters the text through countOf
 * and reasonOf.
 */
const problemItems = (log: WorkingRecord, section: SectionKey) =>
  itemsOf(log, section).filter((item) => judgeVisible(log, item) && reportsProblem(section, item))

function wellLines(log: WorkingRecord): string[] {
  const { profile } = log
  const isOld = profile.version === 3
  const wellsOf = (group: WellGroup) => activeWells(log).filter((placed) => placed.group === group)

  // Gives one line for each kind of well, however many wells are concerned. Version 3 adds their
  // number, as in 雨水接驳井存在私接混接1处.
  const flagged = (key: FindingKey, words: (group: WellGroup) => string) =>
    (['wsWellRlt', 'ysWellRlt', 'hsWellRlt'] as const).flatMap((group) => {
      const { length } = wellsOf(group).filter(({ well }) => well[key])
      return length ? [groupName(profile, group) + words(group) + (isOld ? `${length}处` : '')] : []
    })

  // Version 3 takes photos of the mixed connection as proof, later versions the entered errors.
  const hasProof = (well: Well) => (isOld ? well.regWellRltNHMixedErrorImgs?.length : hasMixedErrors(well))

  const sewage = (group: WellGroup, fault: 'low' | 'high') => {
    const abnormal = wellsOf(group).filter((placed) => ammoniaFault(profile, placed) === fault)
    if (!abnormal.length) return []
    const name = groupName(profile, group)
    const reading = `氨氮浓度${fault === 'low' ? `小于${profile.sewageLow}` : `大于${ammoniaLimits.high}`}mg/L`
    // One proven well among the abnormal ones is enough to name the cause for the whole group.
    // Without proof the line ends after the reading, and combined wells are not given the word 晴天
    // either.
    if (!abnormal.some(({ well }) => hasProof(well))) return [name + reading]
    const cause = fault === 'low' ? '错混接情况' : '超标排放行为'
    return [`${name}${group === 'hsWellRlt' ? '晴天' : ''}${reading}，排水单元内部可能存在${cause}`]
  }

  const rain = () => {
    const wells = wellsOf('ysWellRlt')
    if (!wells.some((placed) => ammoniaFault(profile, placed))) return []
    const reading = `晴天${isOld ? '' : '雨水'}井内有水流出且氨氮浓度大于${ammoniaLimits.rain}mg/L`
    // The proof has to come from a well that is itself over the limit; errors entered at another
    // rain well do not count.
    const isProven = wells.some(({ well }) => measured(well.nh) > ammoniaLimits.rain && hasProof(well))
    return [isProven ? `${reading}，排水单元内部可能存在错接混接` : reading]
  }

  const whole = itemOf(log, 'rltWellCheck', profile.wellsItem)
  // The order here is the order in the text. Blockage and odd colour or smell are left out in
  // version 3.
  return [
    ...(whole?.checked ? [affirmed(whole)] : []),
    ...(isOld ? [] : flagged('isWellDepositJam', () => `内部存在${profile.damageWord}`)),
    ...(isOld ? [] : flagged('isColorSmelError', () => '颜色气味存在异常')),
    ...flagged('isPrivateOrMixed', (group) => `存在${privateWord(group)}`),
    ...sewage('wsWellRlt', 'low'),
    ...sewage('wsWellRlt', 'high'),
    ...sewage('hsWellRlt', 'low'),
    ...sewage('hsWellRlt', 'high'),
    ...rain(),
  ]
}

type Block = [title: string, lines: string[]]

/** Version 5 concludes section by section. */
function blocksBySection(log: WorkingRecord): Block[] {
  const linesOf = (section: SectionKey) => {
    const items = problemItems(log, section)
    if (section === 'chartSituation') return items.map(denied)
    if (section === 'aeAddSituation') return items.map((item) => denied(item) + reasonOf(item))
    if (section === 'rltWellCheck') return wellLines(log)
    if (!log.profile.findingSections.includes(section)) return []
    // The rain storage switch only opens further questions. Being on is no fault, so it gets no
    // line, while the questions beside it do.
    return items.filter(({ id }) => id !== rainStorage).map((item) => found(item) + countOf(item))
  }
  return sectionsOf(log.profile).map((section) => [log.profile.titles[section]!, linesOf(section)])
}

/** Versions 3 and 4 conclude by where the problem lies. */
function blocksByPlace(log: WorkingRecord): Block[] {
  const { version, chartItem, personItems, findingSections } = log.profile
  const chart = problemItems(log, 'chartSituation').filter(({ id }) => id === chartItem)
  const inside = findingSections
    .filter((section) => section in insideUnit)
    .flatMap((section) => problemItems(log, section).map((item) => foundInside(section, item) + countOf(item)))
  // Version 4 states the denied question with its reason. Version 3 writes only the typed reason
  // of the person items: with 97 off and 98 holding 已换人, the line is 已换人. An empty reason turns
  // into an empty list, which flatMap drops.
  const onSite = problemItems(log, 'aeAddSituation').flatMap((item) => {
    if (version === 4) return denied(item) + reasonOf(item)
    return (personItems.includes(item.id) && textOf(item.optionList[0])) || []
  })
  return [
    ['基本信息问题', chart.map(denied)],
    [insideTitle, inside],
    ['监管现场存在的问题', onSite],
    ['违规排水行为', problemItems(log, 'illegallyPsAction').map((item) => affirmed(item) + countOf(item))],
    ['接驳井存在的问题', wellLines(log)],
  ]
}

/**
 * Empty blocks go before the numbering, so the numbers have no gaps. Each line ends in a line
 * break and the join adds another, which leaves a blank line between blocks.
 */
const problemsText = (log: WorkingRecord) =>
  (log.profile.version === 5 ? blocksBySection(log) : blocksByPlace(log))
    .filter(([, lines]) => lines.length)
    .map(([title, lines], at) => `${at + 1}.${title}\n${lines.map((line) => `${line}；\n`).join('')}`)
    .join('\n')

/** The two texts of the conclusion, as they follow from the answers. */
function conclusionOf(log: WorkingRecord) {
  const text = problemsText(log)
  return { problems: text || '无', advice: text ? '建议根据上述存在问题进行整改' : '无' }
}

const conclusionItems = (log: WorkingRecord) => ({
  problems: itemOf(log, 'regulationAdvice', log.profile.problemsItem),
  advice: itemOf(log, 'regulationAdvice', log.profile.adviceItem),
})

/** Which texts of the conclusion somebody has typed since they were written from the answers. */
export function typedConclusion(log: WorkingRecord) {
  const [items, written] = [conclusionItems(log), conclusionOf(log)]
  return {
    problems: textOf(items.problems) !== written.problems,
    advice: textOf(items.advice) !== written.advice,
  }
}

/** Writes the conclusion from the answers, over whatever was typed into it. */
export function regulationAdviceChange(log: WorkingRecord) {
  if (log.profile.version < 3) return enableAdvice(log)
  const [{ problems, advice }, written] = [conclusionItems(log), conclusionOf(log)]
  // A check list may lack either item; then that text is not written.
  if (problems) problems.value = written.problems
  if (advice) advice.value = written.advice
}

/** What is written into the lower right corner of an item's photos. */
export function waterMarkOf(log: WorkingRecord, section: SectionKey, item: UnitCheckItem): string[] {
  const { version, titles, findingSections } = log.profile
  // Version 5 marks the photos whatever the switch says. The older versions below return no words
  // until the item reports a problem.
  if (version === 5) {
    if (section === 'chartSituation' || section === 'aeAddSituation') return [`${titles[section]}：`, denied(item)]
    if (section === 'rltWellCheck') return [`${titles[section]}：`, affirmed(item)]
    return findingSections.includes(section) ? [`${titles[section]}：`, found(item)] : []
  }
  if (!reportsProblem(section, item)) return []
  if (section in insideUnit) return [`${insideTitle}:`, foundInside(section, item)]
  if (section === 'chartSituation') return ['基本信息问题:', item.label.replace('是否', '未')]
  return section === 'illegallyPsAction' || section === 'rltWellCheck' ? [`${titles[section]}:`, affirmed(item)] : []
}
