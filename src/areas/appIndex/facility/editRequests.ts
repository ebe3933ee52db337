import { pipeService, type PipeEditRequest } from '@/net/pipeService'
import type { Id } from '@/net/serviceTable'
import { connectionWell, sortTextOf, stored, storedCategory, tables, type FacilityEntry } from './entries'
import { gateFields, gateProblem, numberOr, pumpFields, pumpProblem } from './worksForms'

/**
 * What each correction sends. The server sets every field that it is sent, an empty one too, and leaves the others
 * alone: so a request holds its own fields and no more.
 */

/** The groups of attributes that are edited together. */
export const editModes = {
  none: 0,
  sort: 1,
  position: 2,
  category: 3,
  type: 4,
  size: 5,
  elevations: 6,
  hookUp: 7,
  mixedConnection: 8,
  grade: 9,
  gate: 10,
  outlet: 11,
  pumpWell: 12,
} as const
export type EditMode = (typeof editModes)[keyof typeof editModes]

type Sendable = 'editPointAttribute' | 'editLineAttribute' | 'editPipeGrade' | 'movePoint'
/** A request, with the member of the pipe service that takes it. */
export type Edit = { [M in Sendable]: { by: M; request: Parameters<(typeof pipeService)[M]>[0] } }[Sendable]

export const sendEdit = ({ by, request }: Edit) =>
  (pipeService[by] as (sent: typeof request) => Promise<unknown>)(request)

type Fields = Partial<PipeEditRequest>

/** Changes attributes, unless the fields say otherwise. */
export const attributeEdit = (entry: FacilityEntry, fields: Fields): Edit => ({
  by: entry.isPoint ? 'editPointAttribute' : 'editLineAttribute',
  request: { objectId: entry.objectId, usid: entry.usid, tableName: entry.originTableName, change: 2, ...fields },
})

const sortOf = ({ type }: FacilityEntry) => ({ sort: sortTextOf(type) })
const addressOf = (entry: FacilityEntry) => ({ addr: stored(entry, '地址') })
const elevationsOf = (entry: FacilityEntry) => ({
  sur_h: numberOr(entry.groundHeight, 0),
  bottom_h: numberOr(entry.underHeight, 0),
})
export const endHeightsOf = (line: FacilityEntry) => ({
  beg_h: numberOr(line.beg_h, ''),
  end_h: numberOr(line.end_h, ''),
})

const lineFieldsOf = (line: FacilityEntry) => ({
  pipeType: line.pipeLineType,
  width: numberOr(line.width, 0),
  height: numberOr(line.tableName === tables.canal ? line.height : line.width, 0),
  ...sortOf(line),
  ...endHeightsOf(line),
})

const pointSort = (point: FacilityEntry) =>
  attributeEdit(point, { subtype: stored(point, '窨井类别'), ...sortOf(point), ...elevationsOf(point) })

const lineAttributes = (line: FacilityEntry, fields?: Fields) =>
  attributeEdit(line, { flow: 0, ...lineFieldsOf(line), ...elevationsOf(line), ...fields })

function wellAttributes(point: FacilityEntry) {
  const { tableName, pipeType, error_mixed } = point
  return attributeEdit(point, {
    subtype: pipeType,
    sort: stored(point, '管类'),
    ...elevationsOf(point),
    ...(tableName !== tables.pipePoint && { error_mixed }),
    ...([tables.inlet, tables.pipePoint].includes(tableName) && { mixed_type: pipeType }),
  })
}

function pointType(point: FacilityEntry) {
  const staysTee = point.originTableName === tables.tee && point.tableName === tables.tee
  return attributeEdit(point, {
    change: 1,
    newLayer: point.tableName,
    subtype: point.pipeType,
    ...sortOf(point),
    ...(staysTee && { work_id: point.workId }),
  })
}

const requests = {
  [editModes.sort]: (entry) => (entry.isPoint ? pointSort(entry) : lineAttributes(entry)),
  [editModes.category]: wellAttributes,
  [editModes.elevations]: wellAttributes,
  [editModes.mixedConnection]: wellAttributes,
  [editModes.type]: (entry) =>
    entry.isPoint ? pointType(entry) : lineAttributes(entry, { change: 1, newLayer: entry.tableName }),
  [editModes.size]: (line) => attributeEdit(line, { flow: 0, ...lineFieldsOf(line) }),
  [editModes.grade]: ({ objectId = '', usid = '', tableName, grade = '' }) => ({
    by: 'editPipeGrade',
    request: { objectId, usid, layerName: tableName, grade },
  }),
  [editModes.gate]: (gate) => attributeEdit(gate, { ...gateFields(gate.form ?? {}), ...addressOf(gate) }),
  [editModes.outlet]: (outlet) =>
    attributeEdit(outlet, {
      subtype: stored(outlet, '窨井类别'),
      ...sortOf(outlet),
      runState: outlet.runState,
      ...addressOf(outlet),
    }),
  [editModes.pumpWell]: (well) => attributeEdit(well, { ...pumpFields(well.form ?? {}), ...addressOf(well) }),
} satisfies Record<number, (entry: FacilityEntry) => Edit>

/** The modes whose request follows from the edited entry alone. */
export type AttributeMode = keyof typeof requests

/** Saves the attributes of one mode, as they stand in the entry. */
export const editOf = (entry: FacilityEntry, mode: AttributeMode): Edit => requests[mode](entry)

export const reversalOf = (line: FacilityEntry) => lineAttributes(line, { flow: 1 })

export const deletionOf = (entry: FacilityEntry) =>
  attributeEdit(entry, { change: 3, ...(!entry.isPoint && { flow: 0 }) })

export const moveOf = (
  { objectId = '', usid = '', originTableName }: FacilityEntry,
  to: { x: number; y: number; addr?: string },
): Edit => ({ by: 'movePoint', request: { objectid: objectId, usid, tableName: originTableName, ...to } })

/** Why the entry cannot be saved in this mode. */
export function editProblem({ form = {} }: FacilityEntry, mode: EditMode): string | undefined {
  return mode === editModes.gate ? gateProblem(form) : mode === editModes.pumpWell ? pumpProblem(form) : undefined
}

/** A connection well that is saved under another category, or into another table, loses its drainage units. */
export const dropsHookUps = (entry: FacilityEntry) =>
  storedCategory(entry, entry.originTableName, entry.aliasName) === connectionWell &&
  (entry.pipeType !== connectionWell || entry.tableName !== entry.originTableName)

/** After these edits of a connection well the user is led to its drainage unit. */
export const leadsToHookUp = ({ pipeType }: FacilityEntry, mode: EditMode) =>
  pipeType === connectionWell && mode in requests && requests[mode as AttributeMode] === wellAttributes

/** The entry in another table. Pipes are measured in millimetres and canals in metres, so the sizes are converted. */
export function inTable(entry: FacilityEntry, tableName: string): FacilityEntry {
  const [was, becomes] = [entry.tableName, tableName].map((table) => table === tables.canal)
  if (entry.isPoint || was === becomes) return { ...entry, tableName }
  const converted = (size?: Id) => {
    const number = numberOr(size, undefined)
    return number === undefined ? size : becomes ? number / 1000 : Math.round(number * 1000)
  }
  return { ...entry, tableName, width: converted(entry.width), height: converted(entry.height) }
}

/** From the dialog that changes the type: `entry` holds the new table, sort, category and sizes. */
export const typeChangeOf = (entry: FacilityEntry) =>
  attributeEdit(entry, {
    change: 1,
    newLayer: entry.tableName,
    subtype: entry.pipeType ?? '',
    ...(entry.isPoint ? sortOf(entry) : lineFieldsOf(entry)),
  })
