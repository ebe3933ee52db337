import { shallowReactive } from 'vue'
import type { PatrolAreaTaskView } from '@/net/patrolService'
import type { Id } from '@/net/serviceTable'
import { onUserChange } from '@/shell/session'
import type { TaskMap } from './taskMap'

export interface PatrolTaskDetail {
  id: Id
  /** The task that was started. */
  taskDetail: PatrolAreaTaskView
}

const empty = () => ({
  /** The map on which the user works. */
  map: null as TaskMap | null,
  running: null as PatrolTaskDetail | null,
  signId: '' as Id,
  bizId: null as Id | null,
  isOpenAreaQuery: false,
})
const state = shallowReactive(empty())

onUserChange(() => Object.assign(state, empty()))

/** The user's running patrol. It ends at its last key point, when another one starts, or with the app. */
export const patrolTaskStore = {
  getMapInstance: () => state.map,
  setMapInstance: (objects: TaskMap | null) => void (state.map = objects),
  getStartPatrolTaskDetail: () => state.running,
  setStartPatrolTaskDetail: (patrol: PatrolTaskDetail | null) => void (state.running = patrol),
  /** The safety record that the user has signed on the way in. */
  getDefaultSignId: () => state.signId,
  setDefaultSignId: (id: Id) => void (state.signId = id),
  /** A record of the patrol, to which the next list that opens is narrowed. It is answered once. */
  getInspectionPerformanceBizId() {
    const id = state.bizId
    state.bizId = null
    return id
  },
  setInspectionPerformanceBizId: (id: Id | null) => void (state.bizId = id),
  /** While this is on, a tap on a patrol area shows the area. */
  getIsOpenAreaQuery: () => state.isOpenAreaQuery,
  setIsOpenAreaQuery: (isOpen: boolean) => void (state.isOpenAreaQuery = isOpen),
}
