/*
 * Lays out a record of version 3 or later as an ordered list of panels, which panelsOf hands on.
 * The people and the connection wells have a panel in every such record, while the other sections
 * of the check list get one only if they have items. Each panel carries a function for its rows,
 * so the row builders read the answers as they stand when the panel asks. Most differences between
 * the versions are settled here, row by row, from the profile.
 */
import { orDash } from '@/components/figures'
import type { SectionKey } from '../records'
import { belowStandard, groupsOf, judgeVisible, maxGroups, reportsProblem } from '../rules/checkList'
import { waterMarkOf } from '../rules/conclusions'
import { personRoles, problemsOf } from '../rules/openRecord'
import { itemPhotos } from '../rules/photoGroups'
import { rainStorageVolume } from '../rules/versions'
import { isPhotoEntry, isText, itemsOf, textOf, type UnitCheckItem } from '../rules/workingRecord'
import { count, fact, field, photos, question, when, type Panel, type Row, type Sheet } from './rows'

/* Versions 3 to 5: findings with photos, and a conclusion that is written from them. */

/** Version 4: these entries describe a well, and are judged as the connection wells are. */
const likeWells = [2060, 2130]

/**
 * The photos are those of the entry, but the water mark comes from the item above it, so both have
 * to be passed.
 */
const photoEntry = ({ log }: Sheet, section: SectionKey, item: UnitCheckItem, entry: UnitCheckItem) =>
  photos(itemPhotos(log, entry, waterMarkOf(log, section, item)))

/**
 * Photos are asked for only from version 4 on, and only while the item is answered with no. Red
 * needs a unit below standard as well as a changed answer, which replaces the plain rule of
 * question.
 */
const chartRows = (sheet: Sheet): Row[] =>
  itemsOf(sheet.log, 'chartSituation').flatMap((item) => [
    question(item, {
      red: sheet.unit.standardStatus === belowStandard && item.isDiffChecked,
      concludes: sheet.log.profile.version > 3,
    }),
    ...when(!item.checked && sheet.log.profile.version > 3, () =>
      item.optionList.filter(isPhotoEntry).map((entry) => photoEntry(sheet, 'chartSituation', item, entry)),
    ),
  ])

/**
 * Versions 3 and 4 show the supervisor as facts of the unit, which cannot be edited. Version 5 has
 * fields on the record itself. In version 3 the phone number appears in the detail alone.
 */
function supervisorRows({ log, unit, view }: Sheet): Row[] {
  const phone = fact('监管人联系电话', unit.pzPhone)
  if (log.profile.version === 3)
    return [fact('监管人', `Quenlith，${orDash(unit.pzName)}`), ...when(view, () => [phone])]
  if (log.profile.version === 4) return [fact('监管人', unit.supervisor), phone]
  return [field('text', '监管人', log, 'supervisor'), field('phone', '监管人联系电话', log, 'pzSupervisorTel')]
}

function personRows(sheet: Sheet): Row[] {
  const { log } = sheet
  const { personItems, version } = log.profile
  const items = itemsOf(log, 'aeAddSituation').flatMap((item): Row[] => {
    // Roles are matched by position: the second id in personItems takes the second entry of
    // personRoles, so the two lists must keep the same order. An id that is not listed gives -1,
    // finds no role and becomes a plain question.
    const [label, name] = personRoles[personItems.indexOf(item.id)] ?? []
    if (!label || !name) return [question(item, { concludes: version > 3 })]
    return [
      field('text', label, log, name),
      field('phone', `${label}联系电话`, log, `${name}Tel`),
      question(item, { red: version > 3 && item.isDiffChecked }),
      ...when(!item.checked, () =>
        item.optionList.map((reason) =>
          field('text', reason.label, reason, 'value', { required: true, concludes: true, red: reason.isDiffValue }),
        ),
      ),
    ]
  })
  return [...items, ...supervisorRows(sheet)]
}

function findingRows(sheet: Sheet, section: SectionKey): Row[] {
  const { log } = sheet
  // Applied to the items and again to their children, but not to the entries within a group.
  const shown = (items: UnitCheckItem[]) => items.filter((item) => judgeVisible(log, item))

  function placeRows(item: UnitCheckItem, entry: UnitCheckItem, at: number): Row[] {
    if (isPhotoEntry(entry)) return [photoEntry(sheet, section, item, entry)]
    // The group index counts from 0 and the label from 1, so 位置 in the first group reads 位置1.
    // Before version 5 only these two labels are numbered.
    const isNumbered = log.profile.version === 5 || ['位置', '问题'].includes(entry.label)
    const hint = log.profile.version === 4 && likeWells.includes(entry.id) ? '(检查内容参考接驳井检查)' : undefined
    return when(isText(entry), () => [
      field('text', entry.label + (isNumbered ? at + 1 : ''), entry, 'value', { required: true, hint }),
    ])
  }

  function childRows(item: UnitCheckItem, child: UnitCheckItem): Row[] {
    if (isPhotoEntry(child)) return [photoEntry(sheet, section, item, child)]
    // Only a child with entries to repeat can be cut. A count that is not a number compares as
    // false and gives no hint.
    const isCut = child._optionList?.length && Number(textOf(child)) > maxGroups
    return [
      count(child, {
        unit: child.id === rainStorageVolume ? 'm³' : '处',
        hint: isCut ? `（最多填写${maxGroups}处，请核对数量）` : undefined,
      }),
      ...groupsOf(child).flatMap((group, at) => group.flatMap((entry) => placeRows(item, entry, at))),
    ]
  }

  return shown(itemsOf(log, section)).flatMap((item) => [
    question(item),
    ...when(reportsProblem(section, item), () => shown(item.optionList).flatMap((child) => childRows(item, child))),
  ])
}

/**
 * The detail shows the texts that were ticked and the form offers all of them as tiles. With
 * nothing ticked the detail has no rows here, and panelsOf drops the panel.
 */
const otherRows = ({ log, view }: Sheet): Row[] =>
  itemsOf(log, 'otherCheck').flatMap((item) =>
    view ? when(item.checked, () => [fact('', item.value)]) : [{ as: 'tile', item }],
  )

const area = (item: UnitCheckItem) => field('area', item.label, item, 'value')

export function findingPanels(sheet: Sheet): Panel[] {
  const { log, view, lastRegulatoryRow } = sheet
  const { profile } = log
  const panel = (section: SectionKey, rows: (sheet: Sheet) => Row[]): Panel => ({
    title: profile.titles[section]!,
    rows: () => rows(sheet),
    locked: log.onlyViewModule.includes(section),
  })
  // Whether a section is there is decided when the panels are built, but its rows are made later,
  // when they are asked for.
  const ifAsked = (section: SectionKey, rows: (sheet: Sheet) => Row[]) =>
    itemsOf(log, section).length ? [panel(section, rows)] : []

  const lastVisit = () => [
    fact('上次监管时间', lastRegulatoryRow?.regulationTime),
    fact('上次监管存在问题', problemsOf(profile, lastRegulatoryRow), { wide: true }),
  ]
  const remarks = () =>
    itemsOf(log, 'rltWellCheck').filter(({ id }) => profile.version === 3 || id === profile.remarkItem)
  // In version 3 the last visit is shown in the detail only. From version 4 on the well panel has
  // no rows of its own, yet panelsOf keeps it because it has afterWells.
  return [
    ...ifAsked('chartSituation', chartRows),
    panel('aeAddSituation', personRows),
    ...(view || profile.version > 3 ? [{ title: '上次监管情况', rows: lastVisit }] : []),
    {
      ...panel('rltWellCheck', () =>
        when(profile.version === 3, () => [field('switch', '是否雨水散排', log, 'isDischargeYs')]),
      ),
      afterWells: () => remarks().map(area),
    },
    ...profile.findingSections.flatMap((section) => ifAsked(section, () => findingRows(sheet, section))),
    ...ifAsked('otherCheck', otherRows),
    ...ifAsked('regulationAdvice', () => [
      ...itemsOf(log, 'regulationAdvice').map(area),
      ...when(log.regulationReason, () => [fact('三个月内申请重复监管理由', log.regulationReason, { wide: true })]),
    ]),
  ]
}
