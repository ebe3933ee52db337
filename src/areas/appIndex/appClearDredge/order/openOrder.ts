import { computed, reactive, watchEffect } from 'vue'
import { numberOf } from '@/components/figures'
import { storedIds } from '@/components/photos/storedFiles'
import type { MapSymbol } from '@/map/contract'
import { useGraphicsLayer } from '@/map/useLayer'
import { rejectWithReason } from '@/net/requestFailure'
import type { Id } from '@/net/serviceTable'
import { required, useRequest } from '@/net/useRequest'
import { useSend } from '@/net/useSend'
import { toast } from '@/shell/dialogs'
import { useMapPage } from '../../page/mapPage'
import { clearDredgeService, photosOf } from '../clearDredgeService'
import type { ClearDredgeHome } from '../clearDredgeStore'
import { sliceOf } from '../picking/shapes'
import { infoOf } from './orderInfo'
import { progressOf } from './requests'

export const feedbackKinds = [
  { label: '清疏前', part: 'beforeFeekback', bizType: 'clearDredgeOrderBefore' },
  { label: '清疏后', part: 'afterFeekback', bizType: 'clearDredgeOrderAfter' },
] as const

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

  const slice = useRequest((reportId: Id) => clearDredgeService.getQsPartionRlt({ reportId }), {
    when: 'asked',
    failed: '获取清疏工单id关联切片失败',
    loaded(found) {
      if (!found) return
      info.basic.partionWkt = found.wkt
      info.basic.roadStartName ||= found.startName ?? ''
      info.basic.roadEndName ||= found.endName ?? ''
    },
  })

  const photos = useRequest(
    (bizId: Id) => Promise.all(feedbackKinds.map(({ bizType }) => clearDredgeService.getFileList({ bizId, bizType }))),
    {
      when: 'asked',
      failed: '获取附件列表失败',
      loaded: (lists) => feedbackKinds.forEach(({ part }, at) => (info[part].imgs = photosOf(lists[at]))),
    },
  )

  const logs = useRequest(async (of: Id) => (await clearDredgeService.getAllQsLogAction({ id: of })) ?? [], {
    when: 'asked',
    failed: '获取详情失败',
  })

  const detail = useRequest((of: Id) => required(clearDredgeService.getOrderDetailAction({ id: of })), {
    when: 'asked',
    failed: '获取详情失败',
    loaded(order) {
      Object.assign(info, infoOf(order))
      known.hadActualclLength ||= Boolean(numberOf(order.actualclLength))
      known.hadAuditLength ||= Boolean(numberOf(order.auditLength))
      void slice.load(order.id)
      void photos.load(order.id)
      const { statue } = info.basic
      if (statue === 3 && !known.hadActualclLength) void toast('请点击选择管线选择已完成清疏的管线', { duration: 3000 })
      if (statue === 6 && !known.hadAuditLength) void toast('请点击选择管线核验已完成清疏的管线', { duration: 3000 })
    },
  })

  if (id !== undefined) {
    void detail.load(id)
    void logs.load(id)
  }

  const sliceLayer = useGraphicsLayer('clearDredgeSliceGraLayer')
  watchEffect(() => {
    const geometry = sliceOf(info.basic.partionWkt)
    sliceLayer.removeAll()
    if (geometry) sliceLayer.add(new apiInstance.Graphic({ geometry, symbol: sliceSymbol }))
  })

  const send = useSend()
  const storePhotos = () => storedIds(feedbackKinds.flatMap(({ part }) => info[part].imgs ?? []))

  /** Stores quantities, remarks and photos. That can be done again without harm. */
  async function storeProgress() {
    await storePhotos()
    await clearDredgeService.saveOrderDetailAction(progressOf(info)).catch(rejectWithReason('保存填写数据'))
  }
  /** The same by itself. A failure is told. */
  const saveOrder = (withToast = true) => send(storeProgress, { done: withToast ? '保存成功' : undefined })

  return {
    id,
    info,
    known,
    detail,
    slice,
    photos,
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
  }
}

export type OpenOrder = ReturnType<typeof useOpenOrder>
