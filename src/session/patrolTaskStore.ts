import type { PatrolAreaTaskView } from '@/net/patrolService'
import type { Id } from '@/net/serviceTable'
import { onUserChange } from '@/shell/session'
import type { TaskMap } from './taskMap'

export interface PatrolTaskDetail {
  id: Id
  /** The task that was started. */
  taskDetail: PatrolAreaTaskView
}

/** The map on which the user works. */
let map: TaskMap | null = null
let running: PatrolTaskDetail | null = null

/** A record of the patrol, to which the next list that opens is narrowed. */
let bizId: Id | null = null

onUserChange(() => (running = map = bizId = null))

/** The user's running patrol. It ends when another one starts, or with the app: nothing is stored. */
export const patrolTaskStore = {
  getMapInstance: () => map,
  setMapInstance: (objects: typeof map) => void (map = objects),
  getStartPatrolTaskDetail: () => running,
  setStartPatrolTaskDetail: (patrol: PatrolTaskDetail) => void (running = patrol),
  setInspectionPerformanceBizId: (id: Id | null) => void (bizId = id),
  /** Answers the id once: it narrows one request only. */
  getInspectionPerformanceBizId() {
    const id = bizId
    bizId = null
    return id
  },
}
