import dayjs from 'dayjs'
import type { DeletedFeatureGroup } from '@/net/pipeTypes'
import type { Id } from '@/net/serviceTable'
import { isDrain, sortCodeOf, tables, type FacilityEntry, type SortCode } from '../entries'

export const pipeDeleteDate = [
  { code: 0, label: '过去24小时', days: 1 },
  { code: 1, label: '过去7天', days: 7 },
  { code: 2, label: '过去15天', days: 15 },
  { code: 3, label: '过去30天', days: 30 },
  { code: 4, label: '过去60天', days: 60 },
]

/** Whole days, up to the end of today. */
export const rangeOf = (deleteDate: number, today = dayjs()) => ({
  startDate: today.subtract(pipeDeleteDate[deleteDate]!.days, 'day').format('YYYY-MM-DD 00:00:00'),
  endDate: today.format('YYYY-MM-DD 23:59:59'),
})

export interface RecycleBinEntry {
  guid?: string
  objectid: Id
  tableName: string
  tableNameCn: string
  primaryField: string
  workId: string
  /** The sort, in words. */
  aliasName: string
  type: SortCode
  owner: string
  /** From the start to the end. Nothing where the start is not known. */
  wkt?: string
}

/** The deleted pipes and canals. One without an end point is no line. */
export function binEntriesOf(groups: DeletedFeatureGroup[]): RecycleBinEntry[] {
  return groups
    .filter(({ layerName }) => isDrain(layerName))
    .flatMap(({ layerName, layer, details }) =>
      details.flatMap(({ guid, objectid, detalls }) => {
        const value = (caption: string, column: string) =>
          String(detalls.find(({ aliasName }) => aliasName === caption)?.[column] ?? '')
        const [sx, sy] = [Number(value('起点坐标x', 'sx')), Number(value('起点坐标y', 'sy'))]
        const [ex, ey] = [Number(value('终点坐标x', 'ex')), Number(value('终点坐标y', 'ey'))]
        if (!ex || !ey) return []
        const sort = value('类别', 'sort')
        return {
          guid,
          objectid,
          tableName: layerName,
          tableNameCn: layer,
          primaryField: value('作业编号', 'work_id'),
          workId: value('标识码', 'usid'),
          aliasName: sort,
          type: sortCodeOf(sort),
          owner: value('管理单位', 'managedept'),
          wkt: sx && sy ? `LINESTRING (${sx} ${sy},${ex} ${ey})` : undefined,
        }
      }),
    )
}

/** The ids that a batch is deleted by, and how the question and the system log name it. */
export function batchOf(lines: FacilityEntry[]) {
  const idsIn = (table: string) =>
    lines.filter(({ tableName }) => tableName === table).map(({ objectId = '' }) => Number.parseInt(objectId))
  const [pipeIds, canalIds] = [idsIn(tables.pipe), idsIn(tables.canal)]
  const counted = ({ length }: number[], words: string) => (length ? `${length} ${words}` : '')
  return {
    pipeIds,
    canalIds,
    title: `你将删除 ${counted(pipeIds, '条管线;')}${counted(canalIds, '条沟渠')}`,
    logged: `管线编号${JSON.stringify(pipeIds)}, 沟渠编号${JSON.stringify(canalIds)}`,
  }
}
