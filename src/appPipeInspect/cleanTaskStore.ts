import type { Id } from '@/net/serviceTable'
import { onUserChange } from '@/shell/session'

export interface CleanTaskDetail {
  id: Id
}

let running: CleanTaskDetail | null = null

onUserChange(() => (running = null))

/** The user's running cleaning task, kept like the running patrol. */
export const cleanTaskStore = {
  getStartCleanTaskDetail: () => running,
  setStartCleanTaskDetail: (task: CleanTaskDetail) => void (running = task),
}
