/*
 * Holds the form of a ledger entry, the check that names what is wrong with it, and the text by
 * which its facilities are shown.
 */
import { firstFault, isBlank } from '@/components/form/formRows'
import type { FileRecord } from '@/components/photos/storedFiles'
import type { LedgerFacilityRef } from '../records'

export const ledgerPhotos = 'clearDredgeProblemBoot'

export const problemTypes = [
  '偷排油脂粪便',
  '建筑废料',
  '其他管道横穿',
  '偷排垃圾',
  '塌管、封堵',
  '偷排黄泥',
  '管道结构性缺陷',
  '检查井破损',
  '无养护条件',
  '运行良好，无需清疏',
  '其他',
]

export interface EntryForm {
  cltime: string
  cltype: string[]
  clresult: string
  clremark: string
  thing: LedgerFacilityRef[]
  photos: FileRecord[]
}

/**
 * Each pair holds a test that is true for a faulty form and the message for it. A photo still
 * uploading is a fault of its own, apart from having no photos.
 */
export const entryFault = (form: EntryForm) =>
  firstFault<EntryForm>(
    [
      [({ cltime }) => !cltime, '日期不能为空'],
      [({ cltype }) => !cltype.length, '问题类型不能为空'],
      [({ clresult }) => isBlank(clresult), '处理措施及结果不能为空'],
      [({ thing }) => !thing.length, '设施不能为空'],
      [({ photos }) => photos.some(({ status }) => status === 'uploading'), '有图片正在上传，请稍候'],
      // One that could not be stored yet is sent with the entry.
      [({ photos }) => !photos.length, '图片不能为空'],
    ],
    form,
  )

/**
 * An empty remark counts as none, so the code is shown instead.
 */
export const facilityLabel = ({ layerremark, layercode }: LedgerFacilityRef) => layerremark || layercode
/**
 * Without a list the result is an empty string, never undefined.
 */
export const facilityLabels = (facilities?: LedgerFacilityRef[]) => facilities?.map(facilityLabel).join('，') ?? ''
