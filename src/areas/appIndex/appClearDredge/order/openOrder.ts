import { computed, reactive, watchEffect } from 'vue'
import { numberOf } from '@/components/figures'
import { storedIds } from '@/components/photos/storedFiles'
import type { MapSymbol } from '@/map/contract'
import { useGraphicsLayer } from '@/map/useLayer'
import { unread } from '@/net/presentRecord'
import { rejectWithReason } from '@/net/requestFailure'
import type { Id } from '@/net/serviceTable'
import { required, useRequest } from '@/net/useRequest'
import { useSend } from '@/net/useSend'
import { toast } from '@/shell/dialogs'
import { useMapPage } from '../../page/mapPage'
import { clearDredgeService } from '../clearDredgeService'
import type { ClearDredgeHome } from '../clearDredgeStore'
import { sliceOf } from '../picking/shapes'
import type { ClearDredgeOrder, Facilities } from '../records'
import { infoOf } from './orderInfo'
import { progressOf } from './requests'
import { pageStateOf } from './status'
import { feedbackKinds, readFiles, readOrder, readSlice, takeFiles, takeSlice } from './storedOrder'
import { useSharedOrder } from './useSharedOrder'
import { viewer } from './viewer'

const sliceSymbol: MapSymbol = {
  type: 'simple-fill',
  color: [0, 94, 164, 0.1],
  outline: { color: [0, 94, 164, 0.5], width: 1 },
}

/**
 * One order from its opening until the user is back in the list. It is loaded once, so that what is typed survives
 * the trips to the map. Each part is loaded by itself: asking again for one that failed leaves the others alone.
 */
export function useOpenOrder(opened: ClearDredgeHome['orderDetail']) {
  const { apiInstance } = useMapPage()
  const id = opened.row?.id
  const info = reactive(infoOf())
  /** The quantities are locked until their length has come from the map. */
  const known = reactive({ hadActualclLength: false, hadAuditLength: false })

  const slice = useRequest((reportId: Id) => readSlice(reportId), {
    when: 'asked',
    failed: '获取清疏工单id关联切片失败',
    loaded(found) {
      takeSlice(info, found)
      begin()
    },
  })

  const photos = useRequest((bizId: Id) => readFiles(bizId), {
    when: 'asked',
    failed: '获取附件列表失败',
    loaded(files) {
      takeFiles(info, files)
      begin()
    },
  })

  /** The facilities of a draft as the server has them. The map asks for them, and begins with them. */
  const range = useRequest(
    async (reportId: Id): Promise<Facilities> => {
      const { lines, points } = (await clearDredgeService.qsProblemLineById({ reportId })) ?? {}
      return { lines, points }
    },
    { when: 'asked', failed: '获取详情失败', readsAnew: false },
  )

  const logs = useRequest(async (of: Id) => (await clearDredgeService.getAllQsLogAction({ id: of })) ?? [], {
    when: 'asked',
    failed: '获取详情失败',
  })

  const detail = useRequest(() => required(readOrder(opened.row!)), {
    when: 'asked',
    failed: '获取详情失败',
    loaded(order) {
      // Since the list was read, it may have become somebody else's turn. What this answer leaves out is as it was.
      const row = { ...opened.row, ...order }
      Object.assign(opened, { row, type: pageStateOf(row, viewer()) })
      Object.assign(info, infoOf(order))
      learn(order)
      begin()
      void slice.load(order.id)
      void photos.load(order.id)
      const { statue } = info.basic
      if (statue === 3 && !known.hadActualclLength) void toast('请点击选择管线选择已完成清疏的管线', { duration: 3000 })
      if (statue === 6 && !known.hadAuditLength) void toast('请点击选择管线核验已完成清疏的管线', { duration: 3000 })
    },
  })

  function learn({ actualclLength, auditLength }: ClearDredgeOrder) {
    known.hadActualclLength ||= Boolean(numberOf(actualclLength))
    known.hadAuditLength ||= Boolean(numberOf(auditLength))
  }

  if (id !== undefined) {
    void detail.load()
    void logs.load(id)
  }

  const sliceLayer = useGraphicsLayer('clearDredgeSliceGraLayer')
  watchEffect(() => {
    const geometry = sliceOf(info.basic.partionWkt)
    sliceLayer.removeAll()
    if (geometry) sliceLayer.add(new apiInstance.Graphic({ geometry, symbol: sliceSymbol }))
  })

  const send = useSend()
  const { begin, follow, store, ...colleagues } = useSharedOrder({ opened, info, detail, slice, photos, range, learn })
  const storePhotos = () => storedIds(feedbackKinds.flatMap(({ part }) => info[part].imgs ?? []))

  /**
   * Stores quantities, remarks and photos. That can be done again without harm. Answers how to have the form show what
   * is stored now.
   */
  async function storeProgress() {
    await storePhotos()
    return store(async (present) => {
      await clearDredgeService.saveOrderDetailAction(progressOf(present)).catch(rejectWithReason('保存填写数据'))
    })
  }
  /** The same by itself. A failure is told. */
  async function saveOrder(withToast = true) {
    const sent = await send(storeProgress, { done: withToast ? '保存成功' : undefined })
    sent?.result.show()
  }

  return {
    id,
    info,
    known,
    detail,
    slice,
    photos,
    range,
    logs,
    pageState: computed(() => opened.type),
    /** Until then a save would store blanks over what the server has. A draft is saved with its slice. */
    isLoaded: computed(
      () => id === undefined || (detail.state === 'done' && (opened.type !== 'create' || slice.state === 'done')),
    ),
    send,
    storePhotos,
    storeProgress,
    saveOrder,
    ...colleagues,
    store,
    follow: () => send(follow, unread),
  }
}

export type OpenOrder = ReturnType<typeof useOpenOrder>
