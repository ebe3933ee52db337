import { hasSameId } from '@/components/lists/pagedList'
import type { GridPoint } from '@/net/pipeTypes'
import { by, service, type Id, type Page, type Paged } from '@/net/serviceTable'
import { onUserChange } from '@/shell/session'

/** A photo that somebody on patrol owes for a defect that is only watched. */
export interface PatrolImg {
  /** Empty while there is none. */
  imgId: string
  imgFileId: string
  /** 0 audited, 1 not submitted, 2 to be audited, -2 rejected. */
  auditStatus: number
  canPatrol?: boolean
}

type Texts =
  | 'sn'
  | 'region'
  | 'roadName'
  | 'address'
  | 'district'
  | 'company'
  | 'pipeId'
  | 'pipeSize'
  | 'material'
  | 'pipeLength'
  | 'riskName'
  | 'riskLevel'
  | 'riskDistance'
  | 'rltPersonName'
  | 'rltPipeTime'
  | 'dataSource'
  | 'taskSource'
  | 'documentNo'
  | 'createTime'
  | 'needChangeTime'
  | 'hasChangeTime'
  | 'facilityReceive'
  | 'handleMode'
  | 'remark'
  | 'patrolRemark'
  | 'projectName'
  | 'projectId'
  | 'fixState'
  | 'projectFixState'

/** One defect of a pipe or well. It is saved whole, with whatever else the list has delivered. */
export interface ProjectFixOrder extends Partial<Record<Texts, string>> {
  id?: Id
  /** 1 was handed over to the company, 2 found by its own inspection. */
  orderType: 1 | 2
  /** 1 rectified, 0 not. */
  hasChange?: number | ''
  /** How many features are linked to it. */
  rltPipeNum?: number
  patrolImgList?: PatrolImg[]
}
export type OrderSave = ProjectFixOrder & { patrolImgJson?: string; uploadFileIds?: string[] }

/** A feature that carries a defect. A pipe's diameter is its `width`. */
export interface LinkedFeature {
  /** Its table. */
  layer: string
  cuuid: string
  wkt: string
  sort?: string
  width?: Id
  height?: Id
  length?: Id
  material?: string
  subType?: string
}

export interface StoredLinks {
  center?: GridPoint | ''
  lines?: LinkedFeature[]
  points?: LinkedFeature[]
}

export type RepairProject = Record<'projectName' | 'projectId' | 'fixState', string>
export type District = { districtName?: string; area?: string }

export const fixLedgerService = service({
  /** Filters take several values separated by commas. */
  getProjectFixOrder: by.sendGet<Page & Record<string, Id>, Paged<ProjectFixOrder>>('projectFixOrder'),
  saveProjectFixOrder: by.sendPostJSON<OrderSave, { id: Id; sn?: string }>(),
  getAllTaskSource: by.sendGet<{ orderType: number }, string[] | undefined>(),
  getprojectFixOAForm: by.sendGet<Page & { projectName: string }, Paged<RepairProject>>(),
  getRltDataByOrderId: by.sendGet<{ orderId: Id }, StoredLinks | undefined>(),
  /** Replaces all links of the entry. `rltData` is JSON text. */
  saveRlt: by.sendPost<RepairProject & { orderId: Id; rltData: string }>(),
  /** `wkts` is the JSON text of a list of shapes. */
  belongDistrict: by.sendPost<{ wkts: string }, District | undefined>(),
})

const filters = [
  'areaType',
  'region',
  'company',
  'sewageSystem',
  'district',
  'taskSource',
  'handleMode',
  'riskLevel',
  'documentNo',
  'hasChange',
  'hasRltPipe',
  'riskName',
  'fixState',
]
const unfiltered = Object.fromEntries(filters.map((field) => [field, '']))

/** The server wants every filter, also those that narrow nothing. */
export const askLedger = (query: Page & { orderType: number } & Record<string, Id>) =>
  fixLedgerService.getProjectFixOrder({ ...unfiltered, ...query })

/** Looks for an entry by its number, or by its road while it has none. */
export async function findEntry(
  { orderType, sn, roadName = '' }: ProjectFixOrder,
  isMeant: (entry: ProjectFixOrder) => boolean,
) {
  const { records } = await askLedger({ orderType, keyword: sn || roadName, pageNumber: 1, pageSize: 50 })
  return records.find(isMeant)
}

/** How far the projects are that were chosen here, by their ids. The ledger need not tell it. */
const progress = new Map<string, string>()
onUserChange(() => progress.clear())
export const keepProgress = ({ projectId, fixState }: RepairProject) => progress.set(String(projectId), fixState)

/** An entry as it is now. What the answer leaves out is as it was `shown`. */
export async function presentEntry(shown: ProjectFixOrder) {
  const found = await findEntry(shown, (other) => hasSameId(other, shown))
  const now = found && { ...shown, ...found }
  if (now && now.projectId !== shown.projectId) now.projectFixState = found.projectFixState
  const known = progress.get(String(now?.projectId))
  if (now && known) now.projectFixState ||= known
  return now
}
