/*
 * Types the requests around an attendance record: checking for one, adding it, uploading track
 * points that carry an attendance id, signing out by id, and paging through records.
 */
import type { GridPoint } from '@/net/pipeTypes'
import { by, service, type Id, type Page, type Paged } from '@/net/serviceTable'

export interface Attendance {
  id: Id
  checkTime?: string
  /** Absent while the record is open. */
  signOutTime?: string
}

/**
 * `checkUserIsAttend` may answer null, and its record fields are readable only once `isAttend` is
 * true.
 */
export const attendanceService = service({
  checkUserIsAttend: by.sendGet<void, ({ isAttend: true } & Attendance) | { isAttend: false } | null>(),
  addAttendance: by.sendPost<{ checkAddr: string }, Attendance | null>(),
  uploadInspectTrack: by.sendPost<GridPoint & { maintUserAttendId: Id; deviceUpLoadTime: string }>(),
  signOutAttendance: by.sendPost<{ id: Id }>(),
  /** The full record of a report. */
  getRiverProblemTypeDteail: by.sendGet<{ id: Id; problemType: string }, { id: Id } | null>(),
  getListPage: by.sendGet<Page & { onlyCurrentUser: 0 | 1 }, Paged<Attendance> | null>('getAttendanceListPage'),
})
