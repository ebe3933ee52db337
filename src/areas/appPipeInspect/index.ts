import type { PatrolKind } from '@/net/patrolService'
import type { HomeMenuEntry } from '@/session/menu'
import { toast } from '@/shell/dialogs'

/** Patrol and cleaning begin with a safety briefing: their entry opens once it is signed. */
export const gwxjSafetySign = {
  async openDialog(entry: HomeMenuEntry, kind: PatrolKind) {
    const code = await import('./briefing/signOff').catch(() => undefined)
    if (code) await code.signOff(entry, kind)
    else void toast('安全交底没有加载成功，请检查网络后重试', { icon: 'error' })
  },
}
