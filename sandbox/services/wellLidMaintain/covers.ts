/*
 * Keeps the receipts of delivered covers and the records of covers fitted in repairs, and answers
 * the calls that save, list and look them up. Both lists are remembered state, filled with seeds
 * and then changed in place. A receipt can be rewritten while it is a draft, and its files are
 * held as ids that are matched with the stored files when it is listed. A fitted cover points to
 * its repair order by id, which is how a search by cover number leads back to orders.
 */
import dayjs from 'dayjs'
import type { CoverCodeInfo, WellReceiveRecord } from '../../../src/net/coverRepairService'
import { day, now, timeText } from '../../clock'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { remember } from '../../state'
import { storedFiles } from '../common/files'
import { seedPhotos } from '../common/seedPhotos'
import { holds } from './accounts'
import { batchCodes, receivingUnits } from './dictionary'
import { demand, orderOf } from './moves'
import { rowOf } from './orders'
import { fittedOrder } from './seeds'

/** Covers of the company's own that were fitted. */
export const bindings = remember<CoverCodeInfo[]>(() => {
  // The seeded cover belongs to the seeded fitted order and takes its place and time, so the two
  // agree.
  const { id, wellX = 0, wellY = 0, repairTime = '' } = fittedOrder.value
  return [
    {
      id: 1,
      coverrepairId: id,
      codeNo: 'JG2024000118',
      productCompany: 'maker1',
      batchNo: 'PC-2402',
      wellNameAndSize: 'D400-700',
      useNum: 1,
      constructionCompany: receivingUnits[0]!,
      installTime: repairTime,
      qualityResult: '',
      material: 'net',
      otherUseNum: 1,
      x: wellX,
      y: wellY,
      createTime: repairTime,
      modificationTime: repairTime,
    },
  ]
})

/**
 * With "Ids" added, each name is the receipt's field of file ids; without it, the field that a
 * listing gives.
 */
const fileLines = [
  'uploadReceiveFile',
  'otherUploadFile',
  'constructionSign',
  'firstPsReceive',
  'secondPsReceive',
] as const
/**
 * The number is padded to three digits, so id 7 ends in 007, while 1000 would keep its four.
 */
const receiveCode = (id: number, time: number) => `JS${dayjs(time).format('YYYYMMDD')}${String(id).padStart(3, '0')}`

function seedReceipt(id: number, daysAgo: number): WellReceiveRecord {
  const time = now() - daysAgo * day
  // Of the seeds 1 to 12, these are 6 and 12. A draft starts without files.
  const isDraft = id % 6 === 0
  const files = (bizType: string) =>
    isDraft ? [] : seedPhotos({ server: 'vrek', bizId: 0, bizType }).map((file) => file.id)
  const models = ['D400-700', 'C250-700'].slice(0, 1 + (id % 2))
  return {
    id,
    receiveCode: receiveCode(id, time),
    productCompany: `maker${1 + (id % 2)}`,
    receiveDate: timeText(time),
    createTime: timeText(time),
    receiveUserName: '田雨',
    receiveUserId: 1307,
    receiveUserOrg: '',
    remark: '',
    rltModelSum: '',
    logstate: isDraft ? '暂存' : '已入库',
    receiveUnitName: receivingUnits[id % receivingUnits.length]!,
    receiveAddress: '天河区泰城路160号材料仓库',
    modelTypeSum: models.length,
    wellReceiveModelRltList: models.map((modelType, at) => ({
      id: id * 10 + at,
      modelType,
      modelSum: 20 * id,
      receiveId: id,
    })),
    uploadReceiveFileIds: files('uploadReceiveFile'),
    otherUploadFileIds: [],
    constructionSignIds: files('constructionSign'),
    firstPsReceiveIds: files('firstPsReceive'),
    secondPsReceiveIds: files('secondPsReceive'),
  }
}

/** The newest first. */
export const receipts = remember(() => Array.from({ length: 12 }, (_, at) => seedReceipt(12 - at, 1 + at * 6)))

const receiptsWith = (keyword = '') =>
  receipts.value.filter((receipt) => `${receipt.receiveCode} ${receipt.receiveUnitName}`.includes(keyword))

/** As it is listed: with its files, as far as they have not been deleted, in place of their ids. */
function listed(receipt: WellReceiveRecord) {
  const fields = Object.entries(receipt).filter(([name]) => !name.endsWith('Ids'))
  // Walks the stored files and not the ids, so a deleted file drops out and an id linked twice
  // shows once.
  const filesIn = (line: (typeof fileLines)[number]) =>
    storedFiles.value.flatMap(({ id }) => (receipt[`${line}Ids`].includes(id) ? { id } : []))
  return Object.fromEntries([...fields, ...fileLines.map((line) => [line, filesIn(line)])])
}

function saveReceipt({ user, params }: Call) {
  demand(user, 'keeper')
  const sent = params as WellReceiveRecord
  // Each list must be there and hold no blank id. An empty list passes.
  if (!fileLines.every((line) => sent[`${line}Ids`]?.every(Boolean))) throw new Refusal('附件有误')
  if (!sent.id) {
    // Counting works as an id because receipts are only added here: after the 12 seeds comes 13.
    const id = receipts.value.length + 1
    const made = {
      receiveCode: receiveCode(id, now()),
      createTime: timeText(),
      receiveUserName: user.name,
      receiveUserId: Number(user.id),
    }
    // The made fields are spread last, so a caller cannot choose the code, the time or the
    // receiver. The call answers nothing.
    return void receipts.value.unshift({ ...sent, id, ...made })
  }
  const stored = receipts.value.find(({ id }) => id === sent.id)
  // An unknown id leaves stored undefined and is refused here too. Once saved as received, a
  // receipt is closed to changes.
  if (stored?.logstate !== '暂存') throw new Refusal('该接收单不存在或已入库')
  // What it has besides stays linked until it is deleted.
  const files = fileLines.map((line) => [`${line}Ids`, [...stored[`${line}Ids`], ...sent[`${line}Ids`]]])
  // The joined file lists go last, or the shorter ones just sent would replace them.
  Object.assign(stored, sent, Object.fromEntries(files))
}

function saveBinding({ user, params }: Call) {
  // Either crew may save. The dispatcher's right is asked for last, so that its refusal serves all
  // others.
  if (!holds(user, 'outsideCrew') && !holds(user, 'ownCrew')) demand(user, 'dispatcher')
  // Taking the id from the found order refuses an unknown one and stores it in the order's own
  // type, which the strict comparison by repair id needs.
  const sent = {
    ...(params as CoverCodeInfo),
    coverrepairId: orderOf(params.coverrepairId).id,
    modificationTime: timeText(),
  }
  if (!sent.codeNo) throw new Refusal('流水号不能为空')
  const stored = bindings.value.find(({ id }) => id === sent.id)
  // Without a matching id the record is new, and its number replaces whatever id was sent.
  if (stored) Object.assign(stored, sent)
  else bindings.value.unshift({ ...sent, id: bindings.value.length + 1, createTime: timeText() })
}

export const coverServices: Handlers = {
  '/vrek/wellReceiveRecord/getReceiveUserOrg': takes.form(() => receivingUnits),
  '/vrek/wellCheckBatchLog/getAllbatchCode': takes.form(() => batchCodes),

  '/vrek/wellReceiveRecord/saveOrUpdateReceiveRecord': takes.json(saveReceipt),
  '/vrek/wellReceiveRecord/listPage': takes.json(({ params }) => {
    // The counts by state below use the same keyword but not the chosen state, so they stay the
    // same when the user switches between states.
    const found = receiptsWith(params.keyword).filter(
      ({ logstate }) => !params.logstate || logstate === params.logstate,
    )
    return pageOf(found.map(listed), params)
  }),
  '/vrek/wellReceiveRecord/statGroupByLogState': takes.json(({ params }) =>
    ['暂存', '已入库'].map((logstate) => ({
      logstate,
      count: receiptsWith(params.keyword).filter((one) => one.logstate === logstate).length,
    })),
  ),

  '/vrek/codeInfo/saveOrUpdateCodeInfo': takes.json(saveBinding),
  '/vrek/codeInfo/getCodeInfoByCoverRepairId': takes.json(({ params }) =>
    bindings.value.filter(({ coverrepairId }) => coverrepairId === params.body),
  ),
  '/vrek/codeInfo/getCodeInfoBycodeNo': takes.json(({ user, params }) => {
    const found = bindings.value.filter(({ codeNo }) => codeNo === String(params.body))
    // No match answers undefined and not an empty list. Otherwise each cover gives its order's row
    // as this user sees it.
    return found.length
      ? { coverRepairResultList: found.map(({ coverrepairId }) => rowOf(orderOf(coverrepairId), user)) }
      : undefined
  }),
}
