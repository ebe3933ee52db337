import type { MonitoredFacility, MonitorItem } from '@/net/deviceIotService'
import { measured } from '../facilityModel'

export const facilityStates = ['预警', '离线', '报警', '正常'] as const
export type FacilityState = (typeof facilityStates)[number]

/** Metres below a threshold at which a level counts as having reached it. */
const margin = 0.01

/** What is true of a station. Each can be, and one exactly on a threshold is in no state. */
const tests: Record<FacilityState, (facility: MonitoredFacility) => boolean> = {
  正常: (facility) => {
    const { dValue, warningHeight } = levelOf(facility)
    return dValue < warningHeight - margin
  },
  预警: (facility) => {
    const { dValue, warningHeight, alarmHeight } = levelOf(facility)
    return dValue > warningHeight - margin && dValue < alarmHeight - margin
  },
  报警: (facility) => {
    const { dValue, alarmHeight } = levelOf(facility)
    return dValue > alarmHeight - margin || isOpened(facility) || isWithoutPower(facility)
  },
  离线: ({ onlineState }) => Number(onlineState) === 0,
}

/** A gauge's depth and thresholds. What is missing is no number, and every comparison with it fails. */
function levelOf({ facilityTypeName, items = [] }: MonitoredFacility) {
  const isDepth = ({ itemTypeName }: MonitorItem) => itemTypeName === 'ultrasoundWaterLine'
  const { dValue, warningHeight, alarmHeight } = (facilityTypeName === 'WD' && items.find(isDepth)) || {}
  return {
    dValue: measured(dValue),
    warningHeight: Number(warningHeight) || NaN,
    alarmHeight: Number(alarmHeight) || NaN,
  }
}

const isOpened = ({ facilityTypeName, items = [] }: MonitoredFacility) =>
  facilityTypeName === 'MHC' &&
  items.some(({ itemTypeName, state }) => ['waterOverflow', 'state'].includes(itemTypeName) && Number(state) > 0)

const isWithoutPower = ({ items = [] }: MonitoredFacility) =>
  items.some(({ itemTypeName, dValue }) => itemTypeName === 'current' && /^0(\.0*)?$/.test(String(dValue)))

export const facilitiesIn = (facilities: MonitoredFacility[], type: string, state: FacilityState | '') =>
  state ? facilities.filter((each) => each.facilityTypeName === type && tests[state](each)) : []
