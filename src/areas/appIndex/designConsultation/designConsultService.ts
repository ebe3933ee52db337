import { downLoad } from '@/net/downLoad'
import { getPath } from '@/net/requestLayer'
import { by, service, type Id, type Page } from '@/net/serviceTable'
import type { ConnectedWell } from '../siteSupervision/siteService'

export const applyStates = { toWrite: 1, toAnswer: 2, answered: 3 } as const

/** Where a planned project may drain to. */
export type Opinion = Record<'opinionType' | 'pipeCurStatus' | 'psWhereabouts' | 'remark', string> & {
  opinionId: Id
  connectwellrlt: ConnectedWell[]
}

/** Somebody who plans a project asks for the conditions of its drainage. */
export interface DesignAskApply {
  id: Id
  projectName?: string
  /** The branch, without "区分公司". */
  company?: string
  createTime?: string
  applyState: number
  applyUnit?: string
  contactPerson?: string
  contactTel?: string
  address?: string
  askContent?: string
  x?: number
  y?: number
  opinion?: Opinion & { photos?: { id: string }[]; writePerson?: string; writeTime?: string }
  replyTime?: string
}

export const designConsultService = {
  ...service({
    getDesignAskApply: by.sendGet<
      Page & { applyState: number; search: string },
      { records?: DesignAskApply[] } | undefined
    >(),
    /** Stores the opinion and moves the application to `applyState`. */
    saveDesignAskApplyForm: by.sendPostJSON<Opinion & { applyId: Id; applyState: number; fileIds: string[] }>(),
  }),
  downloadApplyById: (id: Id) => downLoad(getPath({ id: 'downloadApplyById', parameter: { id } })),
}
