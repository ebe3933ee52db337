import { fieldOf } from '@/net/pipe/fieldOf'
import type { PipeEditRequest, PipeFeatureGroup } from '@/net/pipeTypes'

const wells = 'PS_WELL_ZY'
const outfall = '排放口'

/** The points of the network among what a tap has found. */
export const candidatesOf = (groups: PipeFeatureGroup[]) =>
  groups
    .filter(({ tableName }) => !['PS_CANAL_ZY', 'PS_PIPE_ZY'].includes(tableName))
    .flatMap(({ tableName, aliasName, features }) =>
      features.map((feature) => ({
        tableName,
        schame: feature.schame,
        primaryField: feature.primaryField,
        objectId: fieldOf(feature, '图层对象id'),
        usid: fieldOf(feature, '标识码'),
        /** A well's subtype, or what else the facility is. */
        kind: tableName === wells ? fieldOf(feature, '窨井类别') : aliasName,
        sort: fieldOf(feature, tableName === wells ? '管类' : '类别'),
        x: Number(fieldOf(feature, 'x坐标')),
        y: Number(fieldOf(feature, 'y坐标')),
      })),
    )
export type ConnectPointCandidate = ReturnType<typeof candidatesOf>[number]

export const isConnected = ({ kind, usid }: ConnectPointCandidate, records: { usid: string }[]) =>
  ['接驳井', outfall].includes(kind) && records.some((record) => record.usid === usid)

/** Whether a facility is what `attributeEdit` makes of it for this choice. */
export const isMarked = ({ kind, sort }: ConnectPointCandidate, choice: string) =>
  choice === outfall ? kind === outfall : kind === '接驳井' && sort === choice

export const markChoices = [
  { code: '雨水', label: '雨水接驳井' },
  { code: '污水', label: '污水接驳井' },
  { code: outfall, label: outfall },
]

/** Makes the facility a connection well or an outfall, if need be in another table. */
export function attributeEdit(
  { objectId, usid, tableName, schame }: ConnectPointCandidate,
  sort: string,
): PipeEditRequest {
  const facility = {
    objectId,
    usid,
    tableName,
    isCross: true as const,
    ...(schame === 'gzgxchartTemp' && { isTempChart: 1 as const }),
  }
  if (sort === outfall) return { ...facility, sort: '雨水', change: 1, subtype: outfall, newLayer: 'PS_SPOUT_ZY' }
  return {
    ...facility,
    sort,
    subtype: '接驳井',
    ...(tableName === wells ? { change: 2 } : { change: 1, newLayer: wells }),
  }
}
