import type { Finding } from './wells'
import { photosOf, type Photo, type UnitCheckItem, type Well, type WorkingRecord } from './workingRecord'

/** One list of photos on the photo page. */
export interface PhotoGroup {
  name: string
  require: boolean
  bizType: string
  fileList: Photo[]
  /** The lines in the lower right corner of each photo. */
  problemWaterMark: string[]
}

/** The photos of one finding. The page works on copies of the lists, and hands them back when it closes. */
export interface PhotoTask {
  groups: PhotoGroup[]
  /** Takes the stored photos of each group. */
  keep: (lists: Photo[][]) => void
}

export const bizTypes = { scene: 'regulationScene', signature: 'regulationSignature', item: 'regulationOutliers' }

export const wellPhotos = (well: Well, { slots }: Finding): PhotoTask => ({
  groups: slots.map(({ name, bizType, field, waterMark }) => ({
    name,
    require: Boolean(name),
    bizType,
    fileList: [...(well[field] ?? [])],
    problemWaterMark: [waterMark],
  })),
  keep: (lists) => slots.forEach(({ field }, at) => (well[field] = lists[at]!)),
})

export function itemPhotos(log: WorkingRecord, entry: UnitCheckItem, problemWaterMark: string[]): PhotoTask {
  const group = (
    name: string,
    bizType: string,
    fileList = photosOf(entry).filter((one) => one.bizType === bizType),
  ) => ({
    name,
    require: false,
    bizType,
    fileList,
    problemWaterMark,
  })
  return {
    groups:
      log.profile.version === 3
        ? [group('', bizTypes.item, [...photosOf(entry)])]
        : [group('近景图', `${bizTypes.item}Near`), group('远景图', `${bizTypes.item}Far`)],
    keep: (lists) => void (entry.value = lists.flat()),
  }
}
