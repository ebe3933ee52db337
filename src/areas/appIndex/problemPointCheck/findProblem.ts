import type { TapEvent } from '@/map/contract'
import { problemPointService } from '@/net/problemPointService'
import { eventBus } from '@/shell/eventBus'
import type { MapPage } from '../page/mapPage'
import { modeIdle, modeProblemPointCheck } from '../page/modeNumbers'

const listed = (texts: string | undefined, value: unknown) => !texts || texts.split(',').includes(String(value))

/** Where faults are examined, a tap opens the nearest one that the list shows too. */
export async function findProblem(page: MapPage, { mapPoint: { x, y } }: TapEvent) {
  const isWanted = () =>
    page.currentModuleId === 'problemPointCheck' &&
    [modeIdle, modeProblemPointCheck].includes(page.mode) &&
    // A correction runs without a mode of its own, and needs the dock for itself.
    !page.panels.problemEdit?.pageVisible
  if (!isWanted()) return
  const buffer = page.apiInstance.screenLengthToMapLength(page.baseView, 10)
  const near = await problemPointService.getListByPointAndBuffer({ x, y, buffer }).catch(() => [])
  if (!isWanted()) return

  const { searchForm, tabName } = page.panels.problemPointCheck ?? {}
  const problem = near?.find(
    ({ type, reviewStatus }) =>
      listed(searchForm?.type, type) && listed(searchForm?.status || tabName, reviewStatus ?? 0),
  )
  if (!problem) return
  page.mode = modeProblemPointCheck
  eventBus.emit('set-problem-detail-data', problem)
  eventBus.emit('drawn-promblem-lineAndPoint', { ...problem, draw: true })
}
