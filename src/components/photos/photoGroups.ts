/** One photo of a group. */
export interface PhotoEntry {
  url?: string
  /** Where the farm's and the collected photos are: an address, or the whole picture as a data URL. */
  facilityImageUri?: string
  showDelOperation: boolean
  /** Not ready yet, or refused by the server. */
  status?: 'uploading' | 'failed'
  /** What the screen has linked the photo to. */
  additional?: unknown[]
}

/** Photos under one title. The screen builds the groups and reads them when it submits. */
export interface PhotoGroup {
  title?: string
  require?: boolean
  isHidesmallNotice?: boolean
  /** How many photos there may be. With 0 they are only shown. */
  limit?: number
  bizType?: string
  /** Today, or empty: whether the time stands in the photos. */
  date?: string
  address?: string
  uploadImgs: PhotoEntry[]
  /** Ids of the stored files, index for index with `uploadImgs`. */
  imgIds?: string[]
  /** Photos that are still being made ready or stored, or could not be. They stand behind the others. */
  unsent?: PhotoEntry[]
  isAdditional?: boolean
  isAdditionalDetail?: boolean
}

export function addPhoto(group: PhotoGroup, entry: PhotoEntry, id?: string) {
  group.uploadImgs.push(entry)
  if (id === undefined) return
  const ids = (group.imgIds ??= [])
  // Photos that came without an id keep their places, or a later id would stand for one of them.
  while (ids.length < group.uploadImgs.length - 1) ids.push('')
  ids.push(id)
}

/**
 * Takes a photo out. Where it stood when the user tapped says nothing: the list may have changed since. Its
 * id finds it, and what has none is found as itself.
 */
export function removePhoto({ uploadImgs, imgIds }: PhotoGroup, entry: PhotoEntry, id?: string) {
  const at = id ? (imgIds?.indexOf(id) ?? -1) : uploadImgs.indexOf(entry)
  if (at < 0) return
  uploadImgs.splice(at, 1)
  imgIds?.splice(at, 1)
}
