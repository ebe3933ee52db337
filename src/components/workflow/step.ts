import type { Tone } from './tone'

/** One entry of a time line. */
export interface Step {
  title: string | null | undefined
  /** Name and text, shown as "处理人：张三". A line without text is left out. */
  lines?: [name: string, text: string | number | null | undefined][]
  time?: string | null
  /** Stands in its dot. */
  number?: number
  /** A tag beside the title. */
  state?: string
  tone?: Tone
  /** Somebody still has to do it. */
  waiting?: boolean
  /** Whether a line runs down from it. Without a word it does from all but the last. */
  goesOn?: boolean
}
