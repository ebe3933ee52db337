import type { DeclareChildType, InfoType } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'
import { screen } from '@/shell/screen'
import type { KeptList } from '../listing'

/** What an opener says about a declaration. */
export interface DeclarationLink {
  infoId: Id
  canEdit?: boolean
  declareChildType?: DeclareChildType
  /** Comes with the class of the object and the name of the step that waits. */
  canAudit?: boolean
  infoType?: InfoType
  processName?: string
}

interface OneDeclaration {
  query: { from?: string; data?: DeclarationLink }
}

declare module '@/shell/screen' {
  interface Screens {
    projectLedger: KeptList
    operationLedger: KeptList
    projectMange: KeptList
    projectEdit: OneDeclaration
    projectDetail: OneDeclaration
    pumpDetail: OneDeclaration
    gateStationDetail: OneDeclaration
    pipeMaintDetail: OneDeclaration
    myDeclareProject: KeptList
    informationDeclare: Partial<OneDeclaration>
    projectDeclareHandle: KeptList
  }
}

// These two tell by the name of their route which of their variants they are.
const projectLedger = () => import('./lists/ProjectLedger.vue')
const detail = () => import('./detail/DeclarationDetail.vue')

export const declarationRoutes = [
  screen('projectLedger', '项目台账', projectLedger),
  screen('operationLedger', '运营台账', () => import('./lists/OperationLedger.vue')),
  screen('projectMange', '项目管理', projectLedger),
  screen('projectEdit', '项目管理', () => import('./detail/ProjectEdit.vue')),
  screen('projectDetail', '项目信息', detail),
  screen('pumpDetail', '泵站信息', detail),
  screen('gateStationDetail', '闸站信息', detail),
  screen('pipeMaintDetail', '管网信息', detail),
  screen('myDeclareProject', '我的申报', () => import('./lists/MyDeclareProject.vue')),
  screen('informationDeclare', '信息申报', () => import('./form/InformationDeclare.vue')),
  screen('projectDeclareHandle', '申报处理', () => import('./lists/ProjectDeclareHandle.vue')),
]
