import type { PatrolAreaTaskView } from '@/net/patrolService'
import type { Id } from '@/net/serviceTable'
import { onUserChange } from '@/shell/session'

export interface PatrolTaskDetail {
  id: Id
  /** The task that was started. */
  taskDetail: PatrolAreaTaskView
}

let running: PatrolTaskDetail | null = null

onUserChange(() => (running = null))

/** The user's running patrol. It ends when another one starts, or with the app: nothing is stored. */
export const patrolTaskStore = {
  getStartPatrolTaskDetail: () => running,
  setStartPatrolTaskDetail: (patrol: PatrolTaskDetail) => void (running = patrol),
}
