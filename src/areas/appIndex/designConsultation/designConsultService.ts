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

/** The opinion as it is sent. */
export type OpinionSave = Opinion & { fileIds: string[] }

export const designConsultService = {
  ...service({
    getDesignAskApply: by.sendGet<
      Page & { applyState: number; search: string },
      { records?: DesignAskApply[] } | undefined
    >(),
    /** Stores the opinion and moves the application to `applyState`. */
    saveDesignAskApplyForm: by.sendPostJSON<OpinionSave & { applyId: Id; applyState: number }>(),
  }),
  downloadApplyById: (id: Id) => downLoad(getPath({ id: 'downloadApplyById', parameter: { id } })),
}

/** An application as it is now. The server lists it under its state, which may be another by now. */
export async function findApply({ id, projectName = '', applyState }: DesignAskApply) {
  const others = Object.values(applyStates).filter((state) => state !== applyState)
  const pageSize = 20
  for (const state of [applyState, ...others]) {
    // An application without a name stands somewhere among all.
    for (let pageNumber = 1, isLast = false; !isLast; pageNumber++) {
      const query = { pageNumber, pageSize, applyState: state, search: projectName }
      const { records = [] } = (await designConsultService.getDesignAskApply(query)) ?? {}
      const found = records.find((other) => other.id === id)
      if (found) return found
      isLast = records.length < pageSize
    }
  }
  return undefined
}
