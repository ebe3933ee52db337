import { sameCode } from '@/components/form/options'
import { getCurrentLocation, inGrid } from '@/location/locateHelper'
import { patrolService, type PatrolAreaKeyNode } from '@/net/patrolService'
import { RequestFailure } from '@/net/requestFailure'
import { takeStep } from '@/net/steps'
import { required } from '@/net/useRequest'
import { useSend } from '@/net/useSend'
import { patrolTaskStore } from '@/session/patrolTaskStore'
import { alert } from '@/shell/dialogs'
import { eventBus } from '@/shell/eventBus'
import { behindMask } from '@/shell/loadingMask'
import { openScreen } from '@/shell/navigation'
import { tellError, warn } from '../inspectionUtils'
import { reachOf } from './patrolRules'

/** Whether the user stands close enough to a key point. If not, the user is told why. */
export async function judgeDistance(keyPoint: PatrolAreaKeyNode, text = '正在获取位置信息') {
  try {
    const reach = reachOf(keyPoint, await behindMask(async () => inGrid(await getCurrentLocation()), text))
    if (reach === 'unknown') blameGps()
    if (reach === 'far') void alert({ title: '提示', message: '请巡视至关键节点处再点击打卡！' })
    return reach === 'near'
  } catch (error) {
    // The server converts the position. The phone's part was done then.
    if (error instanceof RequestFailure) tellError('获取位置坐标失败，请稍后再试')(error)
    else blameGps()
    return false
  }
}

const blameGps = () => warn('获取位置坐标失败，请确认GPS定位服务已开启或定位权限已分配成功')

/**
 * Checks in to the running patrol, or for its last key point opens the page of that. Answers whether one of the two has
 * happened.
 */
export function useCheckIn() {
  const send = useSend()

  return async (keyPointInfo: PatrolAreaKeyNode) => {
    const running = patrolTaskStore.getStartPatrolTaskDetail()
    if (!running) return false
    const checkIn = { patrolAreaKeyNodeId: keyPointInfo.id, patrolAreaTaskDetailId: running.id }
    const before = await send(() => required(patrolService.getPatrolAreaKeyNodeBeforeRecord(checkIn)), {
      text: '正在获取区域打卡情况信息',
      failed: tellError('获取巡查区域打卡信息失败'),
      unsure: false,
    })
    if (!before) return false
    const { idLastNode, inspectionPerformanceText } = before.result
    if (idLastNode) return openScreen('in-keyPointCheckIn', { query: { keyPointInfo, inspectionPerformanceText } })

    async function findCheckIn() {
      const entries = await patrolService.getPatrolAreaKeyNodesByTaskId({ taskId: running!.taskDetail.taskId })
      return entries?.find(({ record, flag }) => flag && sameCode(record.id, keyPointInfo.id))
    }
    const sent = await send(
      async () => {
        await takeStep<unknown>({
          run: () => patrolService.addPatrolAreaKeyNodeRecords({ ...checkIn, lstFile: '' }),
          find: findCheckIn,
        })
        eventBus.emit('patrolSubjectRefreshMap')
      },
      { text: '正在打卡', done: '打卡成功', failed: tellError('打卡失败，请稍后再试'), unsure: false },
    )
    return Boolean(sent)
  }
}
