import { nextTick, ref, shallowRef, watch } from 'vue'
import { nowAs } from '@/components/form/dates'
import { useFilteredList } from '@/components/lists/filteredList'
import { useBlink } from '@/map/useBlink'
import { useTap } from '@/map/useTap'
import type { PipeRecordQuery } from '@/net/cleanOrderService'
import type { Paged } from '@/net/serviceTable'
import { useBus } from '@/shell/eventBus'
import { useMapPage } from '../../page/mapPage'
import { useReturn } from '../../page/useReturn'
import { useOwnPlace } from '../../search/useOwnPlace'
import { showFacilities } from '../picking/shapes'
import type { Picking } from '../picking/usePicking'
import type { ClearDredgeFacility } from '../records'
import { hint } from '../say'
import { firstDay } from '../days'

declare module '@/shell/eventBus' {
  interface BusEvents {
    /** An earth-risk or pipe-wash record was stored or deleted: the picks that led to it are done with. */
    'order-created': void
  }
}

/** What the map page calls. */
export interface RecordPanelMembers {
  openList: () => void
  reset: () => void
  /** What "back" does inside the panel; nothing in the list. */
  innerStep: () => (() => void) | undefined
}

interface Options<R, S> {
  /** Names the panel in the system log. */
  name: string
  ask: (query: PipeRecordQuery) => Promise<Paged<R> | undefined>
  /** Reads one of the records as it is now. */
  one: (record: R) => Promise<R | undefined>
  picking: Pick<Picking, 'select' | 'tapped' | 'mode' | 'layer'>
  visible: () => boolean
  facilitiesOf: (shown: S) => [lines: ClearDredgeFacility[], points?: ClearDredgeFacility[]]
  /** Answers whether the record's page has opened. */
  backToRecord: (shown: S) => Promise<boolean>
}

/**
 * A panel that lists records `R` of picked pipes, picks those of a new one, and shows those of one record `S` for its
 * page. Picking goes on when the user comes back from that page without having saved.
 */
export function useRecordPanel<R extends object, S>({
  name,
  ask,
  one,
  picking,
  visible,
  facilitiesOf,
  backToRecord,
}: Options<R, S>) {
  const page = useMapPage<'showFacility'>()
  const step = ref<'closed' | 'list' | 'picking' | 'record'>('closed')
  /** The record on the map, also while its facilities are picked anew. */
  const orderDetail = shallowRef<S>()
  /** A record page tells what to show before the map page is back. */
  let announced: S | undefined

  const place = useOwnPlace(name)
  let today = nowAs('date')
  const list = useFilteredList({
    choices: () => ({ dateStart: firstDay, dateEnd: today }),
    pageSize: 99,
    pause: 1000,
    one,
    async ask({ dateStart: startTime, dateEnd: endTime, keyword }) {
      const query = { pageNumber: 1, pageSize: 99, startTime, endTime, ...(keyword && { keyword }) }
      return (await ask({ ...query, ...(await place.known()) }))?.records ?? []
    },
  })

  function refresh() {
    // The app may have been open since yesterday.
    const now = nowAs('date')
    if (list.choices.dateEnd === today) list.choices.dateEnd = now
    today = now
    void place.locate()
    void (list.query ? list.reload() : list.search())
  }

  function toList() {
    step.value = 'list'
    orderDetail.value = undefined
    picking.select()
  }

  function toRecord(record: S) {
    step.value = 'record'
    orderDetail.value = record
    const [lines, points = []] = facilitiesOf(record)
    picking.select(lines, points)
    // The map has more room once the list has gone.
    void nextTick(() => showFacilities(page.baseView, [...lines, ...points]))
  }

  function startPicking() {
    step.value = 'picking'
    picking.mode.value = 'point'
    hint('请选择地图上的设施')
  }
  const stopPicking = () => (orderDetail.value ? toRecord(orderDetail.value) : toList())

  useTap(picking.tapped, () => visible() && step.value === 'picking')
  const { blink, stop } = useBlink(1000)
  watch(
    () => visible() && ['picking', 'record'].includes(step.value),
    (isDrawn) => (isDrawn ? blink(picking.layer) : stop()),
  )
  useBus('order-created', () => void (step.value !== 'closed' && toList()))

  /** The record's page leads back to the list. */
  async function handBack() {
    if (await backToRecord(orderDetail.value!)) toList()
  }

  const members: RecordPanelMembers = {
    openList() {
      const record = announced
      announced = undefined
      if (record) return toRecord(record)
      if (step.value === 'picking') return
      toList()
      refresh()
    },
    reset() {
      announced = undefined
      toList()
      step.value = 'closed'
    },
    innerStep() {
      if (step.value === 'picking') return stopPicking
      return step.value === 'record' ? handBack : undefined
    },
  }

  useReturn(() => visible() && (announced || step.value === 'list') && members.openList())

  return {
    step,
    list,
    orderDetail,
    handBack,
    members,
    refresh,
    toList,
    startPicking,
    stopPicking,
    announce: (record: S) => void (announced = record),
    /** Leaves the map to the query of facilities. */
    hide() {
      members.reset()
      page.showFacility()
    },
  }
}

export type RecordPanel<R extends object> = Pick<
  ReturnType<typeof useRecordPanel<R, unknown>>,
  'step' | 'list' | 'refresh' | 'startPicking' | 'stopPicking' | 'hide'
>
