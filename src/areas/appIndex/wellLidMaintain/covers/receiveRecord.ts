import { isBlank } from '@/components/form/formRows'
import type { FileRecord } from '@/components/photos/storedFiles'
import type { StoredReceiveRecord, WellReceiveRecord } from '@/net/coverRepairService'
import type { FieldRules } from '@/net/ownChanges'
import { missingPhoto, storedPhoto } from '../photoLists'

export const photoLines = { uploadReceiveFile: '上传签收单', otherUploadFile: '其他照片' }
export const signatureLines = {
  constructionSign: '施工单位签名',
  firstPsReceive: '排水公司验收人员签名1',
  secondPsReceive: '排水公司验收人员签名2',
}
/** Also the kind under which a line's files are stored. */
export type FileLine = keyof typeof photoLines | keyof typeof signatureLines
const fileLabels = { ...photoLines, ...signatureLines }
const fileLines = Object.keys(fileLabels) as FileLine[]

type Fields = Omit<WellReceiveRecord, `${FileLine}Ids`>
export type ReceiveForm = Fields & { files: Record<FileLine, FileRecord[]> }
export type ModelRow = Fields['wellReceiveModelRltList'][number]

const defaults = (): Fields => ({
  id: 0,
  receiveCode: '',
  productCompany: '',
  receiveDate: '',
  receiveUserName: '',
  receiveUserId: 0,
  modelTypeSum: 0,
  createTime: '',
  logstate: '',
  remark: '',
  receiveUnitName: '',
  receiveAddress: '',
  receiveUserOrg: '',
  rltModelSum: '',
  wellReceiveModelRltList: [],
})

export function formOf(stored?: StoredReceiveRecord): ReceiveForm {
  const fields = Object.entries(defaults()).map(([name, value]) => [
    name,
    structuredClone(stored?.[name as keyof Fields] ?? value),
  ])
  const files = fileLines.map((line) => [line, (stored?.[line] ?? []).map(({ id }) => storedPhoto(id))])
  return { ...Object.fromEntries(fields), files: Object.fromEntries(files) }
}

export const filesIn = ({ files }: ReceiveForm) => fileLines.flatMap((line) => files[line])

/** The form as the server would answer it. Its files have to be stored. */
export function enteredIn({ files, ...fields }: ReceiveForm): StoredReceiveRecord {
  const lists = fileLines.map((line) => [line, files[line].flatMap(({ id }) => (id ? [{ id }] : []))])
  const rows = fields.wellReceiveModelRltList.map((row) => ({ ...row }))
  return { ...fields, wellReceiveModelRltList: rows, ...Object.fromEntries(lists) }
}

export function recordOf(entered: StoredReceiveRecord, logstate: Fields['logstate']): WellReceiveRecord {
  const { files, ...fields } = formOf(entered)
  const ids = fileLines.map((line) => [`${line}Ids`, files[line].map(({ id }) => id)])
  return { ...fields, logstate, ...Object.fromEntries(ids) }
}

/** What hangs together when two have changed one record. */
export const receiveRules: FieldRules<StoredReceiveRecord> = {
  lists: ['uploadReceiveFile', 'otherUploadFile'],
  together: [['modelTypeSum', 'wellReceiveModelRltList']],
}

/** Answers a function that gives so many rows. It remembers those that were dropped, and brings them back. */
export function rowMemory() {
  const seen: ModelRow[] = []
  return (present: ModelRow[], count: number): ModelRow[] => {
    Object.assign(seen, present)
    const rows = Array.from(
      { length: count },
      (_, at) => seen[at] ?? { id: 0, modelType: '', modelSum: 500, receiveId: 0 },
    )
    const isRepeated = ({ modelType }: ModelRow, at: number) =>
      rows.slice(0, at).some((row) => row.modelType === modelType)
    return rows.map((row, at) => (row.modelType && isRepeated(row, at) ? { ...row, modelType: '' } : row))
  }
}

/** What keeps a record from being submitted, in the order of the form. */
export function receiveFault(form: ReceiveForm): string | undefined {
  const empty = (value: unknown, label: string) => (isBlank(value) ? `${label}不能为空` : undefined)
  const rows = form.wellReceiveModelRltList
  return [
    empty(form.productCompany, '生产厂家'),
    empty(form.modelTypeSum, '本单井盖规格型号数量'),
    rows.length ? undefined : '井盖数量不能为空',
    ...rows.flatMap(({ modelType, modelSum }) => [empty(modelType, '规格型号'), empty(modelSum, '数量')]),
    empty(form.receiveUnitName, '接收单位'),
    empty(form.receiveAddress, '接收地址'),
    ...fileLines
      .filter((line) => line !== 'otherUploadFile')
      .map((line) => missingPhoto(fileLabels[line], form.files[line])),
  ].find(Boolean)
}
