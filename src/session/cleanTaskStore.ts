import type { Id } from '@/net/serviceTable'
import { onUserChange } from '@/shell/session'
import type { TaskMap } from './taskMap'

export interface CleanTaskDetail {
  id: Id
}

/** The map on which the user works. */
let map: TaskMap | null = null
let running: CleanTaskDetail | null = null

onUserChange(() => (running = map = null))

/** The user's running cleaning task, kept like the running patrol. */
export const cleanTaskStore = {
  getMapInstance: () => map,
  setMapInstance: (objects: typeof map) => void (map = objects),
  getStartCleanTaskDetail: () => running,
  setStartCleanTaskDetail: (task: CleanTaskDetail) => void (running = task),
}
