/*
 * Flattens each assessment point and its measured items into one table row, and picks the newest
 * depth time on the way.
 */
import type { AssessmentPoint } from '@/net/monitorStat/sewage'
import { isStale } from '@/areas/onlineMonitor'

export interface AssessmentRow {
  name: string
  checkPoint: number
  waterLine?: unknown
  cod?: unknown
  ammonia?: unknown
}

/** The points in the order of their list, and when the latest depth was measured. An old depth tells nothing. */
export function assessmentTable(points: AssessmentPoint[]): { rows: AssessmentRow[]; updateTime: string } {
  let updateTime = ''
  const rows = inOrder(points).map(({ name = '', checkPoint, items = [] }) => {
    const row: AssessmentRow = { name, checkPoint: Number(checkPoint ?? 0) }
    for (const { itemTypeName, dValue, deviceUpdateTime = '' } of items) {
      if (itemTypeName === 'cod') row.cod = dValue
      if (itemTypeName === 'ammonia') row.ammonia = dValue
      if (itemTypeName !== 'ultrasoundWaterLine') continue
      row.waterLine = isStale(deviceUpdateTime) ? '—' : dValue
      // Times are compared as text, which is right only while they are written year first with
      // fixed widths. A current depth of 0 does not move the time.
      if (row.waterLine && deviceUpdateTime > updateTime) updateTime = deviceUpdateTime
    }
    return row
  })
  return { rows, updateTime }
}

/**
 * Sorts a copy, since sort would reorder the caller's list; a point without bdx counts as 0.
 */
export const inOrder = (points: AssessmentPoint[]) =>
  [...points].sort((a, b) => Number(a.bdx ?? 0) - Number(b.bdx ?? 0))
