import { mapStore } from '@/map/mapStore'
import { showFailure } from '@/net/requestLayer'
import { notice } from '@/shell/dialogs'
import { openTarget } from '@/shell/navigation'
import { wait } from '@/shell/wait'
import type { BacklogTarget } from './backlog'
import type { HomeMenuEntry } from '@/session/menu'
import { openEntry } from '@/session/openEntry'
import { vmRegistry } from '@/session/vmRegistry'

/** The word over a jump that is under way. */
let jumping: ReturnType<typeof notice> | undefined

export function endJump() {
  jumping?.close()
  jumping = undefined
}

/** Takes the user to a piece of work, through the entry of the home screen that leads there. */
export async function jump(entry: HomeMenuEntry, target: BacklogTarget) {
  endJump()
  const own = (jumping = notice('页面跳转中，请稍候'))
  const isUnderWay = () => jumping === own
  try {
    const opened = await openEntry(entry)
    if (opened && entry.link === 'appIndex') await showOnMap(target, isUnderWay)
  } catch (error) {
    console.error('[失败]跳转到待办事项', error)
    if (isUnderWay()) showFailure(error)
  } finally {
    if (isUnderWay()) endJump()
  }
}

const patience = 30_000

async function showOnMap({ view, screen }: BacklogTarget, isUnderWay: () => boolean) {
  const map = await Promise.race([mapStore.getUpArcgis(), wait(patience)])
  if (!map) throw new Error('地图没有打开，请返回后重试')
  if (!view && !screen) return
  // The page first shows what its module begins with.
  await wait(1000)
  if (!isUnderWay()) return
  if (view) vmRegistry.vm.appIndex?.[view]()
  if (screen) await openTarget(screen)
}
