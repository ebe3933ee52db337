import { screen } from '@/shell/screen'

declare module '@/shell/screen' {
  interface Screens {
    'in-patrolSubject': Undeclared
    'in-cleanSubject': Undeclared
    'in-pipeModify': Undeclared
    'in-keyPointCheckIn': Undeclared
    'in-openWellReport': Undeclared
    'in-otherProblemReport': Undeclared
  }
}

/** The screens of the patrol sub-app. */
export const patrolRouteList = [
  screen('in-patrolSubject', '管网巡查'),
  screen('in-cleanSubject', '清疏养护'),
  screen('in-pipeModify', '管线迁改'),
  screen('in-keyPointCheckIn', '关键节点打卡'),
  screen('in-openWellReport', '开井上报'),
  screen('in-otherProblemReport', '其他问题上报'),
]
