import type { MonitoredFacility, Reading } from '../deviceIot/facilityRecords'
import { by, nullsOmitted, service, type Page } from '../serviceTable'

/** Days as "YYYY-MM-DD". Averages take any month's day 31. */
interface Days {
  dateStart: string
  dateEnd: string
}

/** What a plant treated, in 10,000 tonnes a day, and what its water held, in mg/L. */
interface Quality {
  cod?: number | null
  ammonia?: number | null
  tn?: number | null
  bod?: number | null
}

/** A plant's day, as people there measured it. */
export interface PlantDay extends Quality {
  date: string
  /** Full name of the plant. */
  wasteWater: string
  wasteWaterId: number
  treatmentCapacity?: number | null
}

export interface PlantAverage extends Quality {
  wasteWaterId: number
  treatmentAvg?: number | null
}

/** A plant's limits for one substance; `grade3` is the lower. */
export interface PlantLimit {
  /** Short name of the plant. */
  sewageSystem: string
  iid: string
  grade3?: number | null
  grade5?: number | null
}

/** What a sewage system consists of, as planned. */
export interface SewageSystem {
  pumps?: SystemPump[]
  sewagefarm?: { name: string; capacity?: number }[]
}
export interface SystemPump {
  name: string
  /** 10,000 tonnes a day. */
  capacity?: number
  desginWaterLine?: number | string
  collectTankHigh?: number | string
  desginSize?: number | string
}

/** A level gauge by which a sewage system is assessed. */
export interface AssessmentPoint extends MonitoredFacility {
  /** Its place in the list. */
  bdx?: number
  currentDevice?: string
  downStartPipeHeight?: number
}

/** Which plants and years are compared. Ids, years and months are joined by commas. */
export interface Comparison {
  wasteWaterIds: string
  years: string
  /** Only where months are compared; all without it. */
  months?: string
  /** Which rain: "avgValue" and "maxRainfall" of all gauges, or the `imei` of one. */
  rainfall?: string
}

/** Averages of a plant over one year, quarter or month, with the rain of that time in mm. */
export interface ComparedPeriod extends Quality {
  wasteWaterId: number
  year: number
  /** 1 to 4 for quarters, 1 to 12 for months; none for years. */
  period?: number
  treatmentCapacity?: number | null
  rainfall?: number | null
}

/** Mean concentrations in mg/L. */
export type Concentrations = Partial<Record<'avgCOD' | 'avgNH' | 'avgBOD', number | string | null>>

/** An area's place among all, by the sewage that it collects. A change is "1" for up and "-1" for down. */
export interface WQRankRow {
  district: string
  rank: number | string
  rankChange?: string
  scoreChange?: string
  thisYear?: Concentrations & { year?: number | string }
  lastYear?: Concentrations & { year?: number | string }
  yearRankList?: (Concentrations & { yearMonth: string })[]
}

/** Plants, pump stations and assessed gauges of the sewage systems. */
export const sewageFigures = service({
  getSewageDailyData: nullsOmitted(by.get<Days & Page, { records?: PlantDay[] } | undefined>(), 'wasteWater', 'date'),
  getSewageDataAvg: by.get<Days & Page & { wasteWaterIds: string | number }, PlantAverage[] | undefined>(),
  getSewageIndicator: by.get<{ year: string }, PlantLimit[] | undefined>(),
  /** From January to a month ("YYYY-MM"), the best area first. */
  getWQMonthlyReport: nullsOmitted(by.get<{ yearMonth: string }, WQRankRow[] | undefined>(), 'district', 'yearMonth'),
  getCompareByYear: by.get<Comparison, ComparedPeriod[] | undefined>(),
  compareByQuarter: by.get<Comparison, ComparedPeriod[] | undefined>(),
  getCompareByMonth: by.get<Comparison, ComparedPeriod[] | undefined>(),

  getInfoBySewageName: nullsOmitted(by.get<{ sewageName: string }, SewageSystem | undefined>(), 'name'),
  getStatCheckPointByDistrict: nullsOmitted(
    by.get<{ district2: string }, { checkPointFacilityBeanList?: AssessmentPoint[] } | undefined>(),
    'itemTypeName',
  ),
  /** Item ids are an `imei`, "_" and the item's type; times as "YYYY-MM-DD HH:mm:ss". */
  getHistoricalDataByItemId: by.get<{ itemId: string } & Days, Reading[] | undefined>(),
  /** Readings on even steps, per station asked for. */
  getHourlyDataStatsByItemId: by.get<
    Days & { imeis: string; stepMinute: number; itemCustom: string; facilityTypeName: string },
    { data?: Reading[] }[] | undefined
  >(),
})
