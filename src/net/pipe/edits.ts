import { alert } from '@/shell/dialogs'
import type { DeletedFeatureGroup, GridPoint, OwnEdit, PipeEditRequest } from '../pipeTypes'
import { isUnanswered } from '../requestFailure'
import { isSessionEnd, type RequestFailure, type RequestOptions } from '../requestLayer'
import { by, service, type Id, type Unsettled } from '../serviceTable'
import { workingModule } from './workingModule'

/** The feature's kind and place, and whatever else the form for new points asks for. */
type NewPoint = GridPoint & Omit<PipeEditRequest, 'change' | 'newLayer' | 'objectId' | 'usid'>

/** A line between two points, along the flow. */
type NewLine = Record<'sx' | 'sy' | 'ex' | 'ey', number> &
  Record<'startUsid' | 'endUsid' | 'tableName' | 'sort', string> & { width: Id; height: Id }

const table = service({
  editPointAttribute: by.change<PipeEditRequest>(),
  editLineAttribute: by.change<PipeEditRequest>(),
  /** Only here the id is spelled like this. */
  movePoint: by.change<GridPoint & { objectid: Id; usid: string; tableName: string; addr?: string }>(),
  createPoint: by.change<NewPoint, { usid: string; objectId: Id }>('increatePoint'),
  createPipeLine: by.change<NewLine & { manage?: string; managedept?: string; beg_h?: Id; end_h?: Id }>(),
  /** In the temporary chart of drainage units. */
  createTempPipeLine: by.change<NewLine & { chartUsid?: string; chartLayer?: string }>(),
  editPipeGrade: by.change<{ objectId: Id; usid: string; layerName: string; grade: string }>(),
  /** Marks separated by commas. */
  editConPointRltAeUnitMark: by.change<{ id: Id; unitRltMark: string }>(),
  deletePipeList: by.change<{ pipeIds: string; canalIds: string; isTempChart?: Id }>(),

  /** Deleted features by table, between two times ("YYYY-MM-DD HH:mm:ss"). */
  queryDeletePipeList: by.change<{ startDate: string; endDate: string }, DeletedFeatureGroup[] | undefined>(),
  restoreDeletePipeList: by.change<{ layerName: string; guid: string; objectid: Id }>(),
  getOperateFacilityBySelf: by.change<void, OwnEdit[] | undefined>(),

  // No screen calls these.
  refreshOperation: by.change(),
  /** Answers the shape that is back, as WKT. */
  rollbackChange: by.change<void, string>(),
  updateJBJByCuuid: by.sendPost<Unsettled>(),
})

/** Corrections of the network. */
export const edits = {
  ...table,

  /** Deletes lines by their ids. A refusal is told here, before the caller hears of it. */
  async deletePipeList(
    { pipeIds, canalIds, isTempChart }: { pipeIds: number[]; canalIds: number[]; isTempChart?: Id },
    options?: RequestOptions,
  ) {
    const inUnits = workingModule.id === 'unitJudge'
    const lists = { pipeIds: JSON.stringify(pipeIds), canalIds: JSON.stringify(canalIds) }
    try {
      return await table.deletePipeList(
        { ...lists, isTempChart: inUnits ? isTempChart : undefined },
        { timeout: 60_000, ...options },
      )
    } catch (error) {
      // They may be gone all the same.
      if (isUnanswered(error)) throw error
      if (!isSessionEnd(error)) void alert({ message: '批量删除失败，请联系系统管理员' })
      ;(error as RequestFailure).shown = true
      throw error
    }
  },
}
