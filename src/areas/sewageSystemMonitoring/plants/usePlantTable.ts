import dayjs from 'dayjs'
import { computed, ref, shallowRef } from 'vue'
import type { PlantAverage } from '@/net/monitorStat/sewage'
import { monitorStatService } from '@/net/monitorStatService'
import { showFailure } from '@/net/requestLayer'
import { useLatest } from '@/shell/latest'
import { allPlantIds } from '../plantNames'
import { useMask } from '../useMask'
import {
  averagePeriod,
  averageTable,
  dayTable,
  limitsByPlant,
  newestByPlant,
  reportedUpTo,
  type Mode,
  type PlantLimits,
  type PlantRow,
} from './plantTable'

const wholeList = { pageSize: 999, pageNumber: 1 }

/** The operation of all plants: their latest day, or the averages of the month or year. */
export function usePlantTable() {
  const today = () => dayjs().format('YYYY-MM-DD')
  const latestDate = ref(today())
  const days = shallowRef<PlantRow[]>([])
  const sewageTipData = shallowRef<PlantLimits[]>([])

  /** What is under way is asked for; what is shown stands under its own name until the answer has come. */
  const activateMode = ref<Mode>('日')
  const shown = shallowRef<{ mode: Mode; label?: string; averages?: PlantAverage[] }>({ mode: '日' })
  const dayState = ref<'loading' | 'failed'>()
  const begin = useLatest()
  const beginDays = useLatest()
  const masked = useMask()

  async function getSewageReportData() {
    const isWanted = beginDays()
    dayState.value = 'loading'
    try {
      const dateStart = dayjs().subtract(14, 'day').format('YYYY-MM-DD')
      const dateEnd = dayjs().add(1, 'day').format('YYYY-MM-DD')
      const answer = await monitorStatService.getSewageDailyData({ dateStart, dateEnd, ...wholeList })
      if (!isWanted()) return
      dayState.value = undefined
      const records = answer?.records ?? []
      if (!records.length) return
      const newest = newestByPlant(records)
      latestDate.value = reportedUpTo(
        [...newest.values()].filter(({ wasteWater }) => wasteWater.endsWith('净水厂')),
        today(),
      )
      days.value = dayTable(newest)
    } catch (error) {
      if (!isWanted()) return
      dayState.value = 'failed'
      showFailure(error, '净水厂数据获取失败，请稍后刷新')
    }
  }

  async function loadAverages(mode: '年' | '月') {
    const isWanted = begin()
    const { label, ...period } = averagePeriod(mode, dayjs())
    try {
      const query = { ...period, wasteWaterIds: allPlantIds, ...wholeList }
      const averages = (await masked(monitorStatService.getSewageDataAvg(query))) ?? []
      if (isWanted()) shown.value = { mode, label, averages }
    } catch (error) {
      if (!isWanted()) return
      activateMode.value = shown.value.mode
      showFailure(error, `${label}获取失败，请稍后再试`)
    }
  }

  async function switchMode(mode: Mode) {
    activateMode.value = mode
    if (mode !== '日') {
      // Averages stand in the rows of the latest days.
      if (!days.value.length) void getSewageReportData()
      return loadAverages(mode)
    }
    // Averages that are still under way are no longer wanted.
    begin()
    shown.value = { mode }
    await getSewageReportData()
  }

  async function getSewageIndicator() {
    try {
      const records = await monitorStatService.getSewageIndicator({ year: dayjs().format('YYYY') })
      sewageTipData.value = limitsByPlant(records ?? [])
    } catch (error) {
      showFailure(error, '获取数据失败')
    }
  }

  return {
    activateMode,
    latestDate,
    queryDate: computed(() => shown.value.label ?? latestDate.value),
    tableData: computed(() => {
      const { averages } = shown.value
      return averages ? averageTable(days.value, averages) : days.value
    }),
    sewageTipData,
    dayState,
    switchMode,
    flashData: () => switchMode(activateMode.value),
    getSewageIndicator,
  }
}
