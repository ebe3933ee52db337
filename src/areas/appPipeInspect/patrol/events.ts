import type { PatrolAreaKeyNode, PatrolAreaTaskView } from '@/net/patrolService'

/** `flag`: the user has checked in there. */
export interface KeyPointEntry {
  record: PatrolAreaKeyNode
  flag: boolean
}

declare module '@/shell/eventBus' {
  interface BusEvents {
    openPatrolTaskDetail: PatrolAreaTaskView
    patrolTaskStartOpenPanel: PatrolAreaTaskView
    /** Loads the key points of the running patrol now. */
    refresKeyPointData: void
    /** The key points of an area that is looked at, to be drawn beside those of the running patrol. */
    drawKeyPointLayer: KeyPointEntry[]
    /** The user has checked in. */
    patrolSubjectRefreshMap: void
  }
}
