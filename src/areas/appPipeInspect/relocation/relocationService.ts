import type { StoredFile } from '@/net/patrolService'
import type { PipeFeatureGroup } from '@/net/pipeTypes'
import { by, service, type Id, type Page, type Paged } from '@/net/serviceTable'

/** A project that moves pipes of the network. */
export interface RelocationProject {
  id: Id
  number: string
  name: string
  /** "实施期" while it is being built. */
  stage: string
  /** "已关联" once the pipes that it touches are known. */
  pipeRelateState: string
  builder: string
  contact: string
  company: string
  address: string
  startDate: string
  endDate: string
  /** The site, a polygon in the city's grid. */
  wkt: string
}

/** The photos of a record, by kind. */
export const photoKinds = [
  'buildingSiteFileList',
  'pipeCctvFileList',
  'otherFileList',
  'rectificationFileList',
] as const
export type PhotoKind = (typeof photoKinds)[number]

export type PatrolTexts = {
  /** Percent. */
  migrationProgress: number | ''
  migrationProgressDescription: string
  /** "无" or empty when there are none. */
  problemSituation: string
  rectificationStatus: string
  remark: string
}

/** A visit to a project's site. */
export type RelocationPatrolRecord = PatrolTexts &
  Partial<Record<PhotoKind, StoredFile[]>> & { reporterDate: string; reporterUserName: string }

export const relocationService = service({
  getModifyProjectCount: by.sendGet<{ stage: string }, number | undefined>(),
  /** An empty `stage` asks for all. */
  getModifyProjectList: by.sendGet<Page & { stage: string; keyWord: string }, Paged<RelocationProject>>(),
  getModifyProjectPipes: by.sendGet<{ projectId: Id }, PipeFeatureGroup[] | undefined>(),
  /** These take the place of all that were related before. */
  saveModifyProjectPipes: by.postJsonBody<{ projectId: Id; usids: string[] }>(),
  getModifyPatrolList: by.sendGet<Page & { projectId: Id }, Paged<RelocationPatrolRecord>>(),
  saveModifyPatrol: by.postJsonBody<PatrolTexts & Partial<Record<PhotoKind, StoredFile[]>> & { projectId: Id }>(),
})
