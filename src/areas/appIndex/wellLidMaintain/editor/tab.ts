import { firstMissing, type FormRow } from '@/components/form/formRows'
import type { FileRecord } from '@/components/photos/storedFiles'
import type { CoverCodeInfo, CoverRepairDict, CoverRepairDictEntry } from '@/net/coverRepairService'
import type { Order } from '../order'
import type { PageType } from './pageTypes'

/** The copy of an order that the tabs share, with what they add to it for sending. */
export interface WorkingOrder extends Order {
  sendOrderImgPhotos?: FileRecord[]
  constructionPhotos?: FileRecord[]
  jgjgImgPhotos?: FileRecord[]
  checkImgPhotos?: FileRecord[]
  addFileIds?: string
  delFileIds?: string
  jgWellInfo?: CoverCodeInfo
}

export interface TabContext {
  order: WorkingOrder
  pageType: PageType
  dict: CoverRepairDict
  /** The dictionary of the order's project. */
  dictList: CoverRepairDictEntry[]
}

export interface EditorTab {
  /** What is wrong first, in words for the user and behind the prefix; nothing when the tab is complete. */
  checkData: (prefix?: string) => string | undefined
  /** Writes the tab's fields into the working order. */
  updateOrder: () => void
  /** The photos that have to be stored before the order is sent. */
  photos?: () => FileRecord[]
}

export const prefixed = (prefix: string, fault?: string) => fault && prefix + fault

export function missingRow<F extends object>(rows: FormRow<F>[], form: F) {
  const row = firstMissing(rows, form)
  return row && `${row.label}不能为空`
}

export const photoIds = (...lists: (FileRecord[] | undefined)[]) =>
  lists
    .flatMap((list) => list ?? [])
    .flatMap(({ id }) => id || [])
    .join(',')
