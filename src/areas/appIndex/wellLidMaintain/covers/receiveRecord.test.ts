import { expect, test, vi } from 'vitest'
import { coverRepairService } from '@/net/coverRepairService'
import { receiptNow } from './receipts'
import { enteredIn, formOf, receiveFault, rowMemory, type ReceiveForm } from './receiveRecord'

test('dropped rows come back, but not with a model that another row has taken', () => {
  const resized = rowMemory()
  let rows = resized([], 3)
  rows.forEach((row, at) => Object.assign(row, { modelType: 'abc'[at], modelSum: at }))
  rows = resized(rows, 1)
  rows[0]!.modelType = 'c'
  expect(resized(rows, 4).map(({ modelType, modelSum }) => [modelType, modelSum])).toEqual([
    ['c', 0],
    ['b', 1],
    ['', 2],
    ['', 500],
  ])
})

const row = { id: 0, receiveId: 0, modelType: 'a', modelSum: 0 }
const filled = {
  productCompany: 'm',
  modelTypeSum: 1,
  wellReceiveModelRltList: [row],
  receiveUnitName: 'u',
  receiveAddress: 'a',
}

test.each<[Partial<ReceiveForm>, string]>([
  [{ modelTypeSum: '', wellReceiveModelRltList: [] }, '本单井盖规格型号数量不能为空'],
  [{ modelTypeSum: 0, wellReceiveModelRltList: [] }, '井盖数量不能为空'],
  [{ wellReceiveModelRltList: [{ ...row, modelSum: '' }] }, '数量不能为空'],
  [{ files: { ...formOf().files, uploadReceiveFile: [{ status: 'uploading' }] } }, '上传签收单有图片正在上传，请稍候'],
  [{ files: { ...formOf().files, uploadReceiveFile: [{ id: '1' }] } }, '施工单位签名不能为空'],
])('case %# is stopped', (fields, fault) => {
  expect(receiveFault({ ...formOf(), ...filled, ...fields })).toBe(fault)
})

test('what the answer leaves out of a record is as it was', async () => {
  const known = { ...enteredIn(formOf()), id: 5, remark: '加急', uploadReceiveFile: [{ id: '1' }] }
  const answer = { records: [{ id: 5, remark: '' }], totalRecord: 1, totalPage: 1 }
  vi.spyOn(coverRepairService, 'getWellReceiveRecordList').mockResolvedValue(answer as never)
  expect(await receiptNow(known)).toMatchObject({ remark: '', uploadReceiveFile: [{ id: '1' }] })
})
