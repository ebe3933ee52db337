/*
 * Keeps the form of the influent comparison and the results of its last successful search.
 * `search` checks the form, asks the service that fits the analysis type, and has the answer
 * turned into tables by `comparedPlants`. Tables, contents and title are set together after the
 * answer, so changes in the form don't touch what is shown. Rain gauges are loaded separately,
 * when rainfall is first chosen.
 */
import dayjs from 'dayjs'
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { Comparison } from '@/net/monitorStat/sewage'
import { monitorStatService } from '@/net/monitorStatService'
import { showFailure } from '@/net/requestLayer'
import { useRequest } from '@/net/useRequest'
import { toast } from '@/shell/dialogs'
import {
  analysisList,
  chartContentList,
  comparedPlants,
  yearsUpTo,
  type AnalysisType,
  type ComparedPlant,
  type Content,
  type ContentValue,
} from './comparison'

const ask = {
  1: monitorStatService.getCompareByYear,
  2: monitorStatService.getCompareByMonth,
  3: monitorStatService.compareByQuarter,
}

/** The rain of all gauges together; single ones follow in the list. */
const allGauges = [
  { imei: 'avgValue', name: '雨量平均值' },
  { imei: 'maxRainfall', name: '雨量最大值' },
]

/** What flowed into chosen plants in chosen years. */
export function useComparison() {
  const yearsList = yearsUpTo(dayjs().year())
  const form = reactive({
    analysisType: 1 as AnalysisType,
    facilities: [] as number[],
    years: [] as number[],
    months: [] as number[],
    chartContent: [] as ContentValue[],
    rainType: 'avgValue',
  })

  // Must stay shallow: a deep ref would hand out a proxy, which never equals `allGauges`, and the
  // watcher below would take the gauges as loaded.
  const rains = shallowRef(allGauges)
  const withRain = computed(() => form.chartContent.includes('rainfall'))
  watch(withRain, async (wanted) => {
    // The untouched initial list means that no gauges have been loaded. After a failure it is
    // still there, so choosing rainfall again makes another attempt.
    if (!wanted || rains.value !== allGauges) return
    try {
      const stations = await deviceIotFacade.getCurrentUserFacilitysMonitorMin()
      const gauges = stations.filter(({ facilityTypeName }) => facilityTypeName === 'RF')
      rains.value = [...allGauges, ...gauges.map(({ imei, name = imei }) => ({ imei, name }))]
    } catch (error) {
      showFailure(error, '雨量站列表加载失败')
    }
  })

  const chartTitle = ref('')
  const selectChartContent = shallowRef<Content[]>([])
  const tableData = shallowRef<ComparedPlant[]>([])
  const comparison = useRequest(
    (type: AnalysisType, query: Comparison) => ask[type](query).then((periods) => comparedPlants(periods ?? [], type)),
    { when: 'asked', mask: true, toast: true, failed: '查询失败，请稍后再试' },
  )

  async function search() {
    const { analysisType, facilities, years, months, chartContent, rainType } = form
    // The first empty choice gives the message, so the order here is the order in which the user
    // is asked.
    const missing = [
      [facilities, '请选择厂区'],
      [years, '请选择年份'],
      [chartContent, '请选择统计内容'],
    ].find(([chosen]) => !chosen!.length)
    if (missing) return void toast(String(missing[1]), { icon: 'warning' })

    // Taken before the request and in the order of the list, not of the clicks.
    const contents = chartContentList.filter(({ value }) => chartContent.includes(value))
    // Months are sent for the monthly analysis alone, even if some are still chosen from before. A
    // false or 0 spreads to nothing, so the key is then absent.
    const compared = await comparison.load(analysisType, {
      wasteWaterIds: facilities.join(),
      years: years.join(),
      ...(analysisType === 2 && months.length && { months: months.join() }),
      ...(withRain.value && { rainfall: rainType }),
    })
    // An empty list passes this check: it clears the tables and brings the message below. Without
    // a result the former view stays.
    if (!compared) return
    tableData.value = compared
    selectChartContent.value = contents
    chartTitle.value = `进水统计（${analysisList.find(({ value }) => value === analysisType)!.label}）`
    if (!tableData.value.length) void toast('所选时段暂无数据')
  }

  return { form, yearsList, rains, withRain, chartTitle, selectChartContent, tableData, search }
}
