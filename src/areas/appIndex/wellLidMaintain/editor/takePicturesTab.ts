import { computed, reactive, watch } from 'vue'
import type { FileRecord } from '@/components/photos/storedFiles'
import { useCoverBinding } from '../covers/coverBinding'
import { hasOwnCover, qrPhotoKind } from '../order'
import { missingPhoto } from '../photoLists'
import { isWriting } from './pageTypes'
import { listedGroups, repairStamp, storedOfKind, type PhotoField, type PhotoGroup } from './photoFields'
import { photoIds, prefixed, type TabContext } from './tab'

/** The group of this name needs two photos and takes nine; every other one takes a single photo. */
const overview = '维修前照片'
const twoViews = '需一张井盖近景、一张含井盖街景'

function faultOf({ label, photos }: PhotoField) {
  const hasTooFew = label === overview && photos.length < 2
  return missingPhoto(label, photos) ?? (hasTooFew ? label + twoViews : undefined)
}

const photosOf = (fields: PhotoField[]) => fields.flatMap(({ photos }) => photos)

export function createTakePicturesTab({ order, pageType, dictList }: TabContext) {
  const isChange = pageType === 'editProcessingOpinion'
  const isPhotoStep = pageType === 'editTakePictures'
  const groups = (codes?: string) => listedGroups(dictList, codes)
  const stored = (code: string) => storedOfKind(order, code)

  /** By kind. A kind that is listed before and during the repair has one list for both fields. */
  const lists = reactive<Record<string, FileRecord[]>>({})
  /** What each list began with. */
  const begun: Record<string, FileRecord[]> = {}
  function begin(code: string, photos: FileRecord[]) {
    lists[code] = photos
    begun[code] = [...photos]
  }
  begin(qrPhotoKind, stored(qrPhotoKind))
  for (const { code } of groups(`${order.sendOrderImg},${order.needPhotograph}`)) begin(code, stored(code))

  const atFirst = groups(order.sendOrderImg)
  const isNew = ({ code }: PhotoGroup) => !atFirst.some((group) => group.code === code)

  // At once, because this tab is checked right after the one that names the kinds has written them.
  watch(
    () => order.sendOrderImg,
    (codes) => groups(codes).forEach(({ code }) => begin(code, isChange ? stored(code) : [])),
    { flush: 'sync' },
  )
  watch(
    () => order.needPhotograph,
    (codes) => groups(codes).forEach(({ code }) => begin(code, isChange ? (lists[code] ?? []) : [])),
    { flush: 'sync' },
  )

  const fieldOf = (group: PhotoGroup, isEditable: boolean): PhotoField => ({
    ...group,
    photos: lists[group.code]!,
    isEditable,
    ...(group.label === overview ? { limit: 9, note: `(${twoViews})` } : { limit: 1 }),
    stamp: () => repairStamp(group.label),
  })
  const before = computed(() =>
    groups(order.sendOrderImg).map((group) => fieldOf(group, isWriting(pageType) || (isChange && isNew(group)))),
  )
  const during = computed(() => groups(order.needPhotograph).map((group) => fieldOf(group, isPhotoStep)))
  const qr: PhotoField[] = hasOwnCover(order)
    ? [{ code: qrPhotoKind, label: '甲供井盖二维码照片', photos: lists[qrPhotoKind]!, isEditable: isPhotoStep }]
    : []
  const editable = () => [...before.value, ...during.value, ...qr].filter(({ isEditable }) => isEditable)
  const binding = isPhotoStep && hasOwnCover(order) ? useCoverBinding(order, 'edit') : undefined

  return {
    cards: computed(() => [
      { title: overview, fields: before.value },
      ...(isPhotoStep || pageType === 'editAcceptance'
        ? [{ title: '施工拍照', fields: [...during.value, ...qr] }]
        : []),
    ]),
    binding,
    photos: () => photosOf(editable()),
    /** Stored photos that the user has taken off. A change of opinion names them in its request. */
    removed: () =>
      Object.entries(isChange ? {} : begun).flatMap(([code, photos]) =>
        photos.filter(({ id }) => !lists[code]!.some((photo) => photo.id === id)),
      ),

    checkData(prefix = '') {
      // At the photo step the crew could do nothing about it.
      if (!before.value.length && !isPhotoStep) return `${prefix}${overview}不能为空`
      return prefixed(prefix, editable().map(faultOf).find(Boolean)) ?? binding?.checkData('甲供井盖-')
    },
    updateOrder() {
      order.sendOrderImgPhotos = photosOf(before.value)
      order.constructionPhotos = photosOf(during.value)
      order.jgjgImgPhotos = photosOf(qr)
      order.jgWellInfo = binding?.getForm()
      if (!isChange) return
      const dropped = atFirst.filter(({ code }) => !before.value.some((field) => field.code === code))
      order.addFileIds = photoIds(photosOf(editable()))
      order.delFileIds = photoIds(...dropped.map(({ code }) => stored(code)))
    },
  }
}
