import { sameCode } from '@/components/form/options'
import type { FileRecord } from '@/components/photos/storedFiles'
import { createEdit, asShown, readNow } from '@/net/presentRecord'
import { photoFileService } from '@/net/photoFileService'
import { isOutdated, rejectWithReason } from '@/net/requestFailure'
import type { Request } from '@/net/useRequest'
import { photosOf } from '../clearDredgeService'
import { clearDredgeStore, type ClearDredgeHome } from '../clearDredgeStore'
import { detailPages, isAmong } from '../pageStack'
import type { ClearDredgeOrder, Facilities } from '../records'
import { keepTypeName } from './checklist'
import type { ClearDredgeOrderInfo } from './orderInfo'
import { hasSamePlan, pictureOf, pictureRules } from './requests'
import { pageStateOf } from './status'
import {
  feedbackKinds,
  infoWith,
  pictureOfStored,
  readFiles,
  readOrder,
  readSlice,
  removedFiles,
  withPicture,
  type Files,
  type Slice,
  type StoredOrder,
} from './storedOrder'
import { viewer } from './viewer'

interface Parts {
  opened: ClearDredgeHome['orderDetail']
  info: ClearDredgeOrderInfo
  detail: Pick<Request<ClearDredgeOrder>, 'data' | 'reload'>
  slice: Pick<Request<Slice>, 'data'>
  photos: Pick<Request<Files>, 'data'>
  range: Pick<Request<Facilities>, 'data' | 'clear'>
  learn: (order: ClearDredgeOrder) => void
}

/** The server may list photos in any order. */
const seenOf = ({ files, ...stored }: StoredOrder) => [
  pictureOfStored(stored),
  files?.map((photos) =>
    photosOf(photos)
      .map(({ id }) => id!)
      .sort(),
  ),
]

/** The open order, on which colleagues work too: leader and crew, two verifiers, two inspectors at one draft. */
export function useSharedOrder({ opened, info, detail, slice, photos, range, learn }: Parts) {
  const home = clearDredgeStore.getClearDredgeHome()
  const id = opened.row?.id
  const edit = createEdit(pictureRules)

  /** What the server held when the form began. */
  const shown = (): StoredOrder => ({ order: detail.data!, slice: slice.data, files: photos.data })
  const begin = () => edit.begin(pictureOfStored(shown()))

  async function read(): Promise<StoredOrder> {
    const [order, range, files] = await Promise.all([
      readNow(() => readOrder(detail.data!), '工单'),
      // Only a draft can get another one.
      opened.type === 'create' ? readSlice(id!) : slice.data,
      photos.data && readFiles(id!),
    ])
    return { order, slice: range, files }
  }

  /** The order as it is now. Is what is `judged` of it another than on the screen, the user gets to see that instead. */
  async function ask(judged: (stored: StoredOrder) => unknown) {
    try {
      return await asShown(shown(), read, judged, '工单')
    } catch (error) {
      if (isOutdated(error)) showAnew()
      throw error
    }
  }

  function showAnew() {
    const isOpen = () => isAmong(detailPages, home.pageType.value) && sameCode(opened.row?.id, id)
    while (isOpen() && home.pageType.value !== 'orderDetail') home.goBack()
    if (isOpen()) void detail.reload()
  }

  /** In front of a decision: rejects unless the order is as the user has seen it. */
  const confirmShown = () => ask(seenOf)
  /** In front of an addition: rejects unless it is still the user's turn. */
  const confirmTurn = () => ask(({ order }) => [order.statue, pageStateOf(order, viewer())])

  /** What the user has filled in, over what colleagues have stored since. A new order has no colleagues yet. */
  async function present() {
    let stored: StoredOrder | undefined
    const picture = await edit.over(pictureOf(info), async () => pictureOfStored((stored = await confirmTurn())))
    if (!stored) return undefined
    // A plan that the server does not have goes with its facilities: after a lost answer it may have others.
    if (!picture.lines && !hasSamePlan(picture, pictureOfStored(stored))) Object.assign(picture, range.data)
    return { picture, before: stored, now: withPicture(stored, picture) }
  }

  /** Has the form show an order, of which the server holds so much. Range and photos may have come only meanwhile. */
  function show(order: StoredOrder, stored: StoredOrder) {
    const next = infoWith({ ...order, slice: order.slice ?? slice.data, files: order.files ?? photos.data })
    for (const { part } of feedbackKinds) {
      const { imgs } = next[part]
      const isNew = ({ id, isNotDelete }: FileRecord) => !isNotDelete && !imgs?.some((photo) => id && photo.id === id)
      imgs?.push(...(info[part].imgs ?? []).filter(isNew))
    }
    keepTypeName(info.facilitfiesDetailsStructure, next.facilitfiesDetailsStructure)
    const { lines, points } = next.basic
    if (lines) range.data = { lines, points }
    // A colleague has chosen others, which the map has yet to load.
    else if (!hasSamePlan(pictureOf(info), pictureOf(next))) range.clear()
    Object.assign(info, next)
    detail.data = stored.order
    slice.data = stored.slice ?? slice.data
    photos.data = stored.files ?? photos.data
    learn(stored.order)
    begin()
  }

  return {
    begin,
    confirmShown,
    confirmTurn,

    /** Brings into the form what colleagues have stored since. */
    async follow() {
      const found = await present()
      if (found) show(found.now, found.before)
    },

    /** Saves what the user has filled in, over what colleagues have stored. `show` brings both into the form. */
    async store<T>(save: (present: ClearDredgeOrderInfo) => Promise<T>) {
      const found = await present()
      const result = await save(found ? infoWith(found.now) : info)
      if (!found) return { result, show: () => {} }
      const removed = removedFiles(pictureOfStored(found.before), found.picture)
      for (const file of removed)
        await photoFileService.deleteFile('vrek', file).catch(rejectWithReason('照片删除失败'))
      return { result, show: () => show(found.now, found.now) }
    },
  }
}
