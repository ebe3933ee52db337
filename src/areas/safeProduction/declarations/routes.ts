import { screen } from '@/shell/screen'

declare module '@/shell/screen' {
  interface Screens {
    projectLedger: Undeclared
    operationLedger: Undeclared
    projectMange: Undeclared
    projectEdit: Undeclared
    projectDetail: Undeclared
    pumpDetail: Undeclared
    gateStationDetail: Undeclared
    pipeMaintDetail: Undeclared
    myDeclareProject: Undeclared
    informationDeclare: Undeclared
    projectDeclareHandle: Undeclared
  }
}

export const declarationRoutes = [
  screen('projectLedger', '项目台账'),
  screen('operationLedger', '运营台账'),
  screen('projectMange', '项目管理'),
  screen('projectEdit', '项目管理'),
  screen('projectDetail', '项目信息'),
  screen('pumpDetail', '泵站信息'),
  screen('gateStationDetail', '闸站信息'),
  screen('pipeMaintDetail', '管网信息'),
  screen('myDeclareProject', '我的申报'),
  screen('informationDeclare', '信息申报'),
  screen('projectDeclareHandle', '申报处理'),
]
