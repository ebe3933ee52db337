import { by, service, type Page, type Paged } from '../serviceTable'

/** Days as "YYYY-MM-DD". */
type Range = Page & { startTime: string; endTime: string }

type Figures<Name extends string> = Partial<Record<Name, number | string>> & {
  /** A day, a "T" and a time. */
  UPDATETIME?: string
}
/** Sewage, rain, combined, and all of them. */
type Sort = 'WS' | 'YS' | 'HS' | 'SUM'
type Work = 'APPADD' | 'APPRECEIVE' | 'APPDELETE' | 'DRAWINGINSERT' | 'SUMRECHECK'

/** The rates are fractions. */
export type PipeLenStatRow = Figures<
  `${Sort}PIPE${'CHART' | 'RECEIVE'}LEN` | `${Work}LEN` | 'RECHECKRATE' | 'CHECKRATE'
>
export type WellPointStatRow = Figures<`${Sort}WELLCHARTNUM` | `${Work}NUM` | 'RECHECKRATE'>

/** How much of the network is on the chart, and how much of that was verified in the field: a record a day. */
export const verificationFigures = service({
  getPipeLenStatList: by.getJson<Range, Partial<Paged<PipeLenStatRow>> | undefined>(),
  getWellPointStatList: by.getJson<Range, Partial<Paged<WellPointStatRow>> | undefined>(),
})
