import { patrolService } from '@/net/patrolService'
import { required } from '@/net/useRequest'
import { openScreen } from '@/shell/navigation'
import { onUserChange } from '@/shell/session'
import { distinct, dotNumFixed } from '../inspectionUtils'
import { getCleanReportFacilityStat } from '../map/patrolFacilityQuery'
import { createWorkRange } from '../map/workRange'

/** What the cleaning report in hand covers. The map page picks it, the report pages read it. */
export const cleanRange = createWorkRange()
onUserChange(cleanRange.clear)

export const showRangeOnMap = () => openScreen('in-cleanSubject', { query: { isFromReportPage: true } })

/** Who looks after the range, and what it holds. Nothing while it is empty. */
export async function describeRange() {
  const records = cleanRange.all()
  if (!records[0]) return undefined
  const [areaInfo, stat] = await Promise.all([
    patrolService.getCompanyAndDistrictByWkt({ wkt: records[0].wkt }),
    required(getCleanReportFacilityStat(records)),
  ])
  const diameters = distinct(records.flatMap(({ d_s }) => d_s || [])).sort((a, b) => Number(a) - Number(b))
  const length = [stat.ysLineLength, stat.wsLineLength, stat.hlLineLength].reduce(
    (sum, one) => sum + (Number(one) || 0),
    0,
  )
  return { ...areaInfo, ...stat, diameter: diameters.join(), lineLen: Number(dotNumFixed(length)) }
}
