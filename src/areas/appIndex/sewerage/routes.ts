import { bareFrame, screen, within } from '@/shell/screen'
import { withHouseholds } from '../page/householdView'

declare module '@/shell/screen' {
  interface Screens {
    sewerageList: Undeclared
    sewerageDetail: Undeclared
    newSewerage: Undeclared
    sewerageForm: Undeclared
    hookUp: Undeclared
    connection: Undeclared
    problemReport: Undeclared
  }
}

export const householdRoutes = within(
  withHouseholds({ path: 'sewerage', component: bareFrame, meta: { title: '排水户' } }),
  [
    screen('sewerageList', '排水户列表'),
    screen('sewerageDetail', '排水户详情'),
    screen('newSewerage', '新增排水户'),
    screen('sewerageForm', '排水户信息'),
    screen('hookUp', '设施挂接'),
    screen('connection', '接驳管理'),
    screen('problemReport', '排水问题上报'),
  ].map(withHouseholds),
)
