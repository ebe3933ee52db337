/*
 * Holds the running cleaning task, its map and a sign id in one reactive object. Setters replace a
 * whole field, and a change of user empties all three.
 */
import { shallowReactive } from 'vue'
import type { Id } from '@/net/serviceTable'
import { onUserChange } from '@/shell/session'
import type { TaskMap } from './taskMap'

export interface CleanTaskDetail {
  id: Id
  name?: string
}

const empty = () => ({ map: null as TaskMap | null, running: null as CleanTaskDetail | null, signId: '' as Id })
/**
 * Shallow: a new task is noticed, a change inside the task is not.
 */
const state = shallowReactive(empty())

// Writes into the same object, so its readers stay connected.
onUserChange(() => Object.assign(state, empty()))

/** The user's running cleaning task, kept like the running patrol. */
export const cleanTaskStore = {
  getMapInstance: () => state.map,
  setMapInstance: (objects: TaskMap | null) => void (state.map = objects),
  getStartCleanTaskDetail: () => state.running,
  setStartCleanTaskDetail: (task: CleanTaskDetail | null) => void (state.running = task),
  getDefaultSignId: () => state.signId,
  setDefaultSignId: (id: Id) => void (state.signId = id),
}
