/*
 * Gives a screen the settings of the full-pipe statistics together with the result worked out from
 * them. A request copies the settings, loads the gauge lists if it has none yet, picks the fitting
 * gauges, then fetches pipe lengths and readings for `evaluate`. The gauge lists stay in the
 * closure, so later requests skip that step.
 */
import { reactive, watch } from 'vue'
import { inOwnWords, isSessionEnd, RequestFailure, withReason } from '@/net/requestFailure'
import { useRequest } from '@/net/useRequest'
import { evaluate } from './evaluation'
import { loadGauges, queryGauges, type GaugeLists } from './gauges'
import { periodOf } from './period'
import { defaultSettings, pipeLengthQuery, type Settings } from './settings'
import { waterLineStatsService } from './waterLineStatsService'

const noGauges = '暂时无法获取监测点，请联系系统管理员'

/** Without them the plain rate can still be told. */
async function loadLengths({ querySystem, pipeClassify, fullPipeType }: Settings) {
  try {
    return (await waterLineStatsService.queryPipeLength(pipeLengthQuery(querySystem))) ?? []
  } catch (error) {
    // Only this choice tells the user of the failure; the others go on with an empty list in
    // silence.
    const isMissed = pipeClassify === 'facilityTypeName' && fullPipeType === '2'
    if (isMissed) inOwnWords('管线长度获取错误')(error)
    return []
  }
}

async function getPipeWaterLevelDate(lists: GaugeLists, settings: Settings) {
  const { start, end, isHistory, isBeforeCutOver, text } = periodOf(settings)
  const gauges = queryGauges(lists, settings, isBeforeCutOver)
  const imeis = gauges.map(({ imei }) => imei)
  const lengths = await loadLengths(settings)
  const readings = await (isHistory
    ? waterLineStatsService.getWaterLineDayStatsByHistory({ imeis, startMonth: start, endMonth: end })
    : waterLineStatsService.getWaterLineDayStatsByRange({ imeis, startDate: start, endDate: end }))
  return { ...evaluate(readings ?? [], gauges, lengths, settings), period: text }
}

export function useFullPipeRate() {
  const settings = reactive(defaultSettings())
  let lists: GaugeLists | undefined

  const tellNoGauges = inOwnWords(noGauges)
  const result = useRequest(
    async () => {
      // The result goes on telling what was asked, whatever the user sets meanwhile.
      const asked: Settings = { ...settings, timeRangeItem: [...settings.timeRangeItem] }
      // Assigned only on success, so a failed load is tried again at the next request. The end of
      // a session passes through unchanged.
      lists ??= await loadGauges(tellNoGauges).catch((error) => {
        throw isSessionEnd(error) ? error : new RequestFailure(noGauges)
      })
      return lists && getPipeWaterLevelDate(lists, asked)
    },
    {
      when: 'once',
      mask: true,
      failed: '获取数据失败',
      // Whether `lists` is set tells which step failed: the gauges, or what came after them.
      onFailure: (error) => (lists ? withReason('获取数据失败') : tellNoGauges)(error),
    },
  )
  // The remaining settings wait for the next reload.
  watch([() => settings.fullPipeType, () => settings.vrekOps, () => settings.swjOps], () => result.reload())
  return { settings, result }
}
