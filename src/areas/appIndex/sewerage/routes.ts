/*
 * Declares the screens of the sewerage area in two halves: as types that give the query of each
 * screen, and as routes that pair the same names with a title and a component loaded on demand.
 * The queries carry whole records, such as `detail`, beside plain flags.
 */
import type { Id } from '@/net/serviceTable'
import type { SewageUser, SewageUserWellRlt, SuProblemReport } from '@/net/sewerageService'
import { screen, within } from '@/shell/screen'
import { withHouseholds } from '../page/householdView'
import type { HouseholdForm, UnitRow } from './form/householdForm'

declare module '@/shell/screen' {
  interface Screens {
    /** `ids` are object ids with commas between them. */
    sewerageList: { query?: { queryObj?: { type: 'detail' | 'list'; ids: Id } } }
    sewerageDetail: { query: { cuuid: string } }
    newSewerage: { query?: { fromEdit?: boolean; fromProblem?: boolean; unitRow?: UnitRow } }
    /**
     * `freshen` goes with either form of the query. The map centre belongs to 'add' alone and
     * `detail` to 'edit' and 'view', so testing `type` first tells which of them may be read.
     */
    sewerageForm: {
      query: { freshen?: boolean } & (
        | { type: 'add'; mapCenterX: number; mapCenterY: number; unitRow?: UnitRow }
        | { type: 'edit' | 'view'; detail: SewageUser }
      )
    }
    hookUp: { query: { sewerageData: Pick<HouseholdForm, 'name'>; wellData: SewageUserWellRlt[] } }
    /** With `picking` it begins on the map, not with the list. */
    connection: { query: { freshen?: boolean; detail: SewageUser; picking?: boolean } }
    problemReport: {
      query: { freshen?: boolean; type: 'add' | 'edit'; detail: SewageUser; problemDetail?: SuProblemReport }
    }
  }
}

/**
 * The parent and its children pass through `withHouseholds` separately. A screen that is added to
 * the list gets it from the `map` at the end.
 */
export const householdRoutes = within(
  withHouseholds({ path: 'sewerage', component: () => import('./SewerageShell.vue'), meta: { title: '排水户' } }),
  [
    screen('sewerageList', '排水户列表', () => import('./SewerageList.vue')),
    screen('sewerageDetail', '排水户详情', () => import('./SewerageDetail.vue')),
    screen('newSewerage', '新增排水户', () => import('./NewSewerage.vue')),
    screen('sewerageForm', '排水户信息', () => import('./form/SewerageForm.vue')),
    screen('hookUp', '设施挂接', () => import('./wells/HookUp.vue')),
    screen('connection', '接驳管理', () => import('./wells/WellConnection.vue')),
    screen('problemReport', '排水问题上报', () => import('./problem/ProblemReport.vue')),
  ].map(withHouseholds),
)
