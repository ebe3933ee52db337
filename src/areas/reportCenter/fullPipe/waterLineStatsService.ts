import type { Figure } from '@/components/figures'
import { by, service } from '@/net/serviceTable'

/** A gauge's mean level over a period, and the pipe that it sits in. */
export interface WaterLineStatRow {
  imei: string
  ultrasoundWaterLine?: Figure
  diameter?: Figure
  pipeLevel?: string
  /** "pipe" or "canal". */
  pipeType?: string
  /** District, catchment, branch, and the area within the branch. */
  district1?: string
  district2?: string
  subsidiary?: string
  manageArea?: string
}

/** Kilometres of pipe in a part of the city. */
export type PipeLengthRow = { district: string } & Record<
  'mainPipeLength' | 'secondPipeLength' | 'branchPipeLength',
  Figure
>

type Readings = WaterLineStatRow[] | null

export const waterLineStatsService = service({
  getWaterLineDayStatsByRange: by.postJsonBody<{ imeis: string[]; startDate: string; endDate: string }, Readings>(),
  /** For months that are over. They are written as days all the same. */
  getWaterLineDayStatsByHistory: by.postJsonBody<{ imeis: string[]; startMonth: string; endMonth: string }, Readings>(),
  queryPipeLength: by.get<{ filterType: number; filterValue: string }, PipeLengthRow[] | null>(),
})
