/*
 * Keeps the state behind a table of plants and decides which of two requests fills it. switchMode
 * is the way in: it notes the mode asked for, then loads the daily records or the averages. Daily
 * answers go into days and latestDate, averages into shown, and tableData and queryDate are
 * computed from these. Averages are laid over the rows in days, so those rows are needed in every
 * mode.
 */
import dayjs from 'dayjs'
import { computed, ref, shallowRef } from 'vue'
import { nowAs } from '@/components/form/dates'
import type { PlantAverage } from '@/net/monitorStat/sewage'
import { monitorStatService } from '@/net/monitorStatService'
import { showFailure } from '@/net/requestLayer'
import { useRequest } from '@/net/useRequest'
import { allPlantIds } from '../plantNames'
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
  const latestDate = ref(nowAs('date'))
  const days = shallowRef<PlantRow[]>([])
  const sewageTipData = shallowRef<PlantLimits[]>([])

  /** What is under way is asked for; what is shown stands under its own name until the answer has come. */
  const activateMode = ref<Mode>('日')
  // Whether averages is present decides which table is built; mode is what a failed request falls
  // back to.
  const shown = shallowRef<{ mode: Mode; label?: string; averages?: PlantAverage[] }>({ mode: '日' })

  function askDays() {
    // On 15 May this asks for 1 May to 16 May.
    const dateStart = dayjs().subtract(14, 'day').format('YYYY-MM-DD')
    const dateEnd = dayjs().add(1, 'day').format('YYYY-MM-DD')
    return monitorStatService.getSewageDailyData({ dateStart, dateEnd, ...wholeList })
  }
  const latestDays = useRequest(askDays, {
    when: 'asked',
    toast: true,
    failed: '净水厂数据获取失败，请稍后刷新',
    loaded(answer) {
      // An empty answer leaves the earlier rows and date standing.
      if (!answer?.records?.length) return
      const newest = newestByPlant(answer.records)
      // Only names ending in "净水厂" count towards the date; the other rows still enter the table.
      latestDate.value = reportedUpTo(
        [...newest.values()].filter(({ wasteWater }) => wasteWater.endsWith('净水厂')),
        nowAs('date'),
      )
      days.value = dayTable(newest)
    },
  })

  async function askAverages(mode: '年' | '月') {
    const { label, ...period } = averagePeriod(mode, dayjs())
    const averages = await monitorStatService.getSewageDataAvg({ ...period, wasteWaterIds: allPlantIds, ...wholeList })
    // An empty list is still truthy, so tableData goes through averageTable even when no averages
    // came.
    return { mode, label, averages: averages ?? [] }
  }
  const means = useRequest(askAverages, {
    when: 'asked',
    mask: true,
    loaded: (answer) => (shown.value = answer),
    // The label has to be worked out before activateMode is set back, because it is read from the
    // mode that failed.
    onFailure(error) {
      const { label } = averagePeriod(activateMode.value === '年' ? '年' : '月', dayjs())
      activateMode.value = shown.value.mode
      showFailure(error, `${label}获取失败，请稍后再试`)
    },
  })

  async function switchMode(mode: Mode) {
    activateMode.value = mode
    if (mode !== '日') {
      // Averages stand in the rows of the latest days.
      if (!days.value.length) void latestDays.load()
      return void (await means.load(mode))
    }
    // Averages that are still under way are no longer wanted.
    means.clear()
    // Without a label or averages the earlier daily rows and their date show at once, while the
    // new ones load.
    shown.value = { mode }
    await latestDays.load()
  }

  async function getSewageIndicator() {
    try {
      const records = await monitorStatService.getSewageIndicator({ year: nowAs('year') })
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
    dayState: computed(() => latestDays.state),
    switchMode,
    // Repeats the mode last asked for; in the month or year the daily rows are fetched again only
    // if there are none.
    flashData: () => switchMode(activateMode.value),
    getSewageIndicator,
  }
}
