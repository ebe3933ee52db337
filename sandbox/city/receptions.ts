import dayjs from 'dayjs'
import type { ManageType } from '../../src/net/pipe/reception'
import { findAccount } from '../accounts'
import { day, now, timeText } from '../clock'
import { remember } from '../state'
import type { Feature } from './features'
import { featuresOf } from './network'
import { quarters } from './quarters'
import { lengthOf } from './shapes'

/** A line that the company has taken into its maintenance. */
export interface Reception {
  /** As it was on that day. */
  line: Feature
  /** Metres. Of an extra line, what its receiver says. */
  length: number
  /** Empty for an extra line, which is on no chart. */
  manageType: ManageType | ''
  /** The id of an account. */
  receiver: string
  /** "YYYY-MM-DD HH:mm:ss". */
  time: string
}

export const isDrain = ({ table }: Feature) => table === 'PS_PIPE_ZY' || table === 'PS_CANAL_ZY'
export const metresOf = ({ path }: Feature) => Number(lengthOf(path).toFixed(2))

/** Each quarter has come so far with its lines; the two beside the centre have not begun. */
const receivedCounts = [0, 0, 24, 150, 60, 12, 110, 40, 170, 80]

const drains = featuresOf().filter(isDrain)
const receivedInQuarters = quarters.flatMap(({ code }, at) =>
  drains.filter(({ fields }) => fields.usid!.startsWith(`${code.toLowerCase()}-`)).slice(0, receivedCounts[at]),
)
const receivedInStreet = drains.filter(({ fields }) => ['s1', 's2'].includes(fields.usid!))

/** The oldest first: a few lines a day, up to yesterday. */
export const receptions = remember<Reception[]>(() => {
  const lines = [...receivedInQuarters, ...receivedInStreet]
  const [earlier, editor] = [findAccount('chenjing')!.id, findAccount('bianjiyuan')!.id]
  const yesterday = dayjs(now()).subtract(1, 'day').hour(15).startOf('hour').valueOf()
  return lines.map((line, at) => {
    const fromLast = lines.length - 1 - at
    return {
      line,
      length: metresOf(line),
      manageType: fromLast % 5 === 4 ? '区出资' : '市出资',
      receiver: fromLast < 26 ? editor : earlier,
      time: timeText(yesterday - Math.floor(fromLast / 2) * day - (fromLast % 2) * 3_600_000),
    }
  })
})

export const receivedLines = (extra: boolean) =>
  receptions.value.filter(({ manageType }) => !manageType === extra).map(({ line }) => line)

/** Metres by who pays for them. */
export function receivedLengths(found: Reception[]) {
  const sum = (kind: Reception['manageType']) =>
    found.reduce((metres, { manageType, length }) => metres + (manageType === kind ? length : 0), 0)
  return { city: sum('市出资'), district: sum('区出资'), extra: sum('') }
}
