import type { Path } from '@/map/geometry'
import type { PipeTraceResult } from '@/net/pipeTypes'

/** One way that the water takes. */
export interface TraceLine {
  /** Metres, with two decimals. */
  totalLength: string
  /** Its pipes, each from its start to its end. */
  records: Path[]
  /** What stands where it ends. */
  endPoint: string
}

/** The ways of a trace, the longest first. */
export function traceLines({ pipeLineResult, endPoint }: PipeTraceResult): TraceLine[] {
  return (pipeLineResult ?? [])
    .map((pipes, index) => {
      const end = endPoint?.[index]
      return {
        length: pipes.reduce((sum, { length }) => sum + Number(length), 0),
        records: pipes.map(({ startX, startY, endX, endY }) => [
          [startX, startY],
          [endX, endY],
        ]),
        endPoint: end?.errorEndPoint === '1' ? '断头点' : (end?.layerId ?? '-'),
      }
    })
    .sort((one, other) => other.length - one.length)
    .map(({ length, ...line }) => ({ ...line, totalLength: length.toFixed(2) }))
}
