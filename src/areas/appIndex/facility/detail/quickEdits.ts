import { editModes, type AttributeMode } from '../editRequests'
import { connectionWell, isDrain, sortNames, tables, type FacilityEntry } from '../entries'

/** A button on an entry of the list that corrects one attribute at once. */
export interface QuickEdit {
  label: string
  /** It names what the feature is now. */
  isOn: boolean
  /** Missing where a tap would change nothing. */
  edit?: { mode: AttributeMode; change: Partial<FacilityEntry> }
}

const sortEdits = ({ type }: FacilityEntry): QuickEdit[] =>
  (['rain', 'dirty', 'mix'] as const).map((code) => ({
    label: sortNames[code],
    isOn: code === type,
    edit: code === type ? undefined : { mode: editModes.sort, change: { type: code } },
  }))

const categories = [connectionWell, '检查井', '沉沙井', '闸槽井', '拍门井', '三通']

function categoryEdits({ pipeType = '' }: FacilityEntry): QuickEdit[] {
  const becoming = (category: string): QuickEdit['edit'] => ({
    mode: editModes.type,
    change: { pipeType: category, tableName: category === '三通' ? tables.tee : tables.well },
  })
  const buttons = categories.map((label): QuickEdit => ({
    label,
    isOn: label === pipeType,
    edit: label === pipeType ? undefined : becoming(label),
  }))
  if (pipeType === '泵井') buttons.splice(2, 0, { label: '泵井', isOn: true })
  else {
    const edit = pipeType === '其他' ? undefined : becoming('窨井')
    buttons.splice(-1, 0, { label: '暗接点', isOn: !categories.includes(pipeType), edit })
  }
  return buttons
}

/** Rain inlets and pipe points are a connection or not: a second tap takes the mark off. */
function connectionEdit({ pipeType }: FacilityEntry, label: string, mode: AttributeMode): QuickEdit {
  const isOn = pipeType === connectionWell
  return { label, isOn, edit: { mode, change: { pipeType: isOn ? '' : connectionWell } } }
}

function kindEdits({ pipeLineType = '' }: FacilityEntry): QuickEdit[] {
  const both = '涌边倒虹管'
  const marks = ['倒虹管', '涌边管']
  const has = (mark: string) => [mark, both].includes(pipeLineType)
  return marks.map((label) => {
    const after = marks.filter((mark) => has(mark) !== (mark === label))
    const change = { pipeLineType: after.length > 1 ? both : (after[0] ?? '') }
    return { label, isOn: has(label), edit: { mode: editModes.size, change } }
  })
}

/** An entry's buttons, a row for each attribute. */
export function quickEditsOf(entry: FacilityEntry): QuickEdit[][] {
  const { tableName } = entry
  if (isDrain(tableName)) return [sortEdits(entry), kindEdits(entry)]
  if ([tables.well, tables.tee].includes(tableName)) return [sortEdits(entry), categoryEdits(entry)]
  if (tableName === tables.inlet) return [[connectionEdit(entry, connectionWell, editModes.type)]]
  if (tableName === tables.pipePoint) return [[connectionEdit(entry, '管点接驳', editModes.category)]]
  return []
}

const [pipe, canal, well, inlet, hidden] = [
  { label: '排水管道', code: tables.pipe },
  { label: '沟渠', code: tables.canal },
  { label: '窨井', code: tables.well },
  { label: '雨水口', code: tables.inlet },
  { label: '其他', code: tables.hidden },
] as const

/** What a feature of a table may turn out to be. Tees and gates stay what they are. */
export const offeredTypes: Partial<Record<string, { label: string; code: string }[]>> = {
  [tables.pipe]: [canal],
  [tables.canal]: [pipe],
  [tables.well]: [inlet, hidden],
  [tables.inlet]: [well, hidden],
  [tables.outlet]: [well, inlet],
  [tables.pipePoint]: [well, inlet],
  [tables.flapGate]: [well, inlet],
}
