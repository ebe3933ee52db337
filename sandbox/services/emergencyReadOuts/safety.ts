/*
 * Sums up for each warning which points were found free of water, for the whole city or for one
 * branch. Nothing is stored as a submission: both the summaries and the list of them are worked
 * out from the water reports at each request. A point counts by its last report in the warning, so
 * one that was flooded and has dried counts as dry.
 */
import type { SafeInfo, SubmitInfo } from '../../../src/net/emergencyService'
import { timeText } from '../../clock'
import { Refusal, takes, type Handlers } from '../../handler'
import { places } from '../appEmergencyCommand/places'
import { warnings, waterReports, type Warning } from '../appEmergencyCommand/records'
import { infoOf } from './histories'

const wholeCity = '全部'

/** The last word on each point that was looked at, in the city or in one branch. */
const lastReports = ({ startId }: Warning, area: string) =>
  places.value
    .filter(({ unit }) => area === wholeCity || unit === area)
    .flatMap((place) =>
      waterReports(place.oid, startId)
        .slice(-1)
        .map((report) => ({ place, report })),
    )

function safetyOf(startId: unknown, area: string): SafeInfo {
  const warning = warnings.value.find((one) => one.startId === Number(startId))
  if (!warning) throw new Refusal('预警不存在')
  const seen = lastReports(warning, area)
  // Points without a report are not in `seen`, so they count neither as inspected nor as dry. With
  // 5 seen and 1 still under water, the text says 5 and 4.
  const dry = seen.filter(({ report }) => report.state !== '有积水')
  return {
    area,
    time: `${warning.startTime.slice(0, 16)} 至 ${(warning.endTime ?? timeText()).slice(11, 16)}`,
    info: seen.length ? `${infoOf(warning)}期间共巡查${seen.length}处，其中${dry.length}处现无积水，通行正常。` : '',
    noWater: dry.map(({ place, report }) => ({ name: place.name, imageId: report.id })),
  }
}

/** In each warning one is sent for the city, and one by each branch that has reported. */
const submissionsOf = (warning: Warning) =>
  [wholeCity, ...new Set(places.value.map(({ unit }) => unit))].flatMap((area): SubmitInfo[] => {
    // The times are texts that run from year down to minute, so sorting them as texts puts the
    // latest last. An area without reports yields undefined and gets no row.
    const submittedTime = lastReports(warning, area)
      .map(({ report }) => report.reportTime)
      .sort()
      .at(-1)
    return submittedTime ? [{ submitId: warning.startId, area, submittedTime, reserveInfo: infoOf(warning) }] : []
  })

/**
 * A listed row carries the warning's startId as its submitId, so both queries can end in safetyOf.
 */
export const safetyServices: Handlers = {
  '/emg/submittedInfo/querySafeInfoInfo': takes.form(({ params }) => safetyOf(params.startId, params.area)),
  '/emg/submittedInfo/clickSafeInfoList': takes.form(({ params }) => safetyOf(params.submitId, params.area)),
  '/emg/submittedInfo/getSubmitInfoList': takes.form(({ params }) =>
    warnings.value
      .toReversed()
      .filter((warning) => !params.reserveInfo || infoOf(warning) === params.reserveInfo)
      .flatMap(submissionsOf)
      .filter(({ area }) => !params.area || area === params.area),
  ),
}
