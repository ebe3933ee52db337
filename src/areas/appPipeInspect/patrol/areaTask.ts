import { patrolService } from '@/net/patrolService'
import type { Id } from '@/net/serviceTable'
import { everyTask } from './patrolRules'

/** The patrol task of an area as it is now. The server reads the area from both fields. */
export async function readAreaTask(id: Id) {
  const query = { ...everyTask, userId: id, patrolAreaId: id, pageNumber: 1, pageSize: 1 }
  return (await patrolService.patrolAreaTaskList(query))?.records?.[0]
}
