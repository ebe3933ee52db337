import { inject, markRaw, provide, reactive, ref, watch, watchEffect, type InjectionKey } from 'vue'
import { CanvasLayer } from '@/map/canvasLayer'
import { Extent, type Path } from '@/map/geometry'
import { CanvasFlowArrows, CanvasTraceLines } from '@/map/traceDrawing'
import { useLayer } from '@/map/useLayer'
import { read } from '@/map/wkt'
import { useReadAnew } from '@/net/readAnew'
import { showFailure } from '@/net/requestFailure'
import { useRequest } from '@/net/useRequest'
import { eventBus } from '@/shell/eventBus'
import { useLatest } from '@/shell/latest'
import { behindMask } from '@/shell/loadingMask'
import { useMapPage } from '../../page/mapPage'
import { usePages } from '../pages'
import type { DrainageUnit, UnitTrace } from '../records'
import { unitRegulationService } from '../unitRegulationService'
import { unitNow } from './unitEdits'

declare module '@/shell/eventBus' {
  interface BusEvents {
    /** A drainage unit, or one of its records, has changed on the server. */
    'reload-unit': void
  }
}

/** Draws the ways that the water takes from the unit's wells. */
function useTracePaths(trace: () => UnitTrace | undefined) {
  const { baseView, drawLayer } = useMapPage()
  const lines = useLayer(new CanvasLayer({ id: 'traceLineCanvasLayer' }), { below: drawLayer })
  const arrows = useLayer(new CanvasLayer({ id: 'traceArrowCanvasLayer' }), { below: drawLayer })
  const traceVisible = ref(true)
  watchEffect(() => void (lines.visible = arrows.visible = traceVisible.value))

  watch(trace, (traced, _, onCleanup) => {
    const ways = (traced?.result?.analysis ?? []).flatMap(({ mapAnalyzeResult }) => mapAnalyzeResult ?? [])
    const paths = ways.flatMap(({ showRecords }) => showRecords ?? [])
    const flows = ways.flatMap(({ pipeLineResult }) => pipeLineResult ?? [])
    if (!paths.length) return
    const drawn = new CanvasTraceLines(baseView, lines.sheet.canvas, { data: paths })
    const flowing = new CanvasFlowArrows(baseView, arrows.sheet.canvas, { data: flows, stepSize: 80 })
    onCleanup(() => {
      drawn.removeCanvasLine()
      flowing.removeCanvasArrow()
    })
  })
  return traceVisible
}

function createShownUnit(row: DrainageUnit) {
  const { baseView } = useMapPage()
  const { coversMap, pageType } = usePages()
  // The list's own row, so that what is changed here is still there when the unit is opened again.
  const unitRow = reactive(row)
  const { unitCuuid } = unitRow
  unitRow.drawObj = undefined

  let tracing: Promise<UnitTrace> | undefined

  /** The unit's trace, which stays on it as `drawObj`. With `force` the wells are traced again. */
  function getConnectPointTrace(force = false): Promise<UnitTrace> {
    if (tracing && !force) return tracing
    const asked: Promise<UnitTrace> = unitRegulationService.getUnitDirectionByCuuid({ unitCuuid }).then(
      (answer) => {
        const trace = markRaw(answer ?? {})
        if (tracing === asked) unitRow.drawObj = trace
        return trace
      },
      (error: unknown) => {
        if (tracing === asked) tracing = undefined
        throw error
      },
    )
    return (tracing = asked)
  }

  const records = useRequest(async () => (await unitRegulationService.getUnitReDtailsList({ unitCuuid })) ?? [], {
    when: 'asked',
    failed: '获取监管信息失败',
  })

  /** An answer that comes late must not undo what has been read or stored since it was asked for. */
  const begin = useLatest()
  async function refresh() {
    const isLatest = begin()
    const unit = await unitNow(unitRow)
    if (isLatest()) Object.assign(unitRow, unit)
  }
  function takeOver(changes: Partial<DrainageUnit>) {
    begin()
    Object.assign(unitRow, changes)
  }
  /** Brings what is newer, for whoever only reads. He can do so without it. */
  const refreshQuietly = () => void refresh().catch(() => {})
  refreshQuietly()
  useReadAnew(refreshQuietly)

  return {
    unitRow,
    /** The newest first. */
    records,
    /**
     * Reads the unit, for a form that begins with what is known of it. The user hears when that fails. No form is to
     * open once he has gone back.
     */
    async isCurrent() {
      const page = pageType.value
      try {
        await behindMask(refresh)
        return pageType.value === page
      } catch (error) {
        showFailure(error)
        return false
      }
    },
    refreshQuietly,
    takeOver,
    getConnectPointTrace,
    // Arrows that flow behind a form would only slow it down.
    traceVisible: useTracePaths(() => (coversMap.value ? undefined : unitRow.drawObj)),

    /** Frames the unit's polygons on the map. */
    locateOrder() {
      const points = (unitRow.drawObj?.locateWkts ?? [unitRow.wkt]).flatMap((wkt) => read<Path[]>(wkt)?.flat() ?? [])
      if (points.length) void baseView.goTo(Extent.of(points).expand(2))
    },

    /** Takes over what the server has stored, as far as that is known. */
    update(changes?: Partial<DrainageUnit> | null) {
      if (changes) takeOver(changes)
      eventBus.emit('reload-unit')
    },

    recordsChanged() {
      void records.load()
      eventBus.emit('reload-unit')
      // The audit counts down the visits that are due.
      refreshQuietly()
    },
  }
}

const key: InjectionKey<ReturnType<typeof createShownUnit>> = Symbol('shownUnit')

/** The unit whose pages are open, with its records and its trace. */
export function provideShownUnit(row: DrainageUnit) {
  const unit = createShownUnit(row)
  provide(key, unit)
  return unit
}

export const useShownUnit = () => inject(key)!
