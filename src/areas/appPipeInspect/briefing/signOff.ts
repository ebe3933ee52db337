import { openDialog } from '@/components/overlays/openDialog'
import type { PatrolKind } from '@/net/patrolService'
import type { HomeMenuEntry } from '@/session/menu'
import { openEntry } from '@/session/openEntry'
import { hasSignedToday } from './briefing'
import GwxjSafetySign from './GwxjSafetySign.vue'

let isOpen = false

export async function signOff(entry: HomeMenuEntry, useWays: PatrolKind) {
  // The tile may have been tapped again while this code was on its way.
  if (isOpen) return
  isOpen = true
  const isSigned = await openDialog(GwxjSafetySign, { useWays })
  isOpen = false
  if (isSigned) await openEntry(entry)
}

/** For work that is begun without the way through the home screen. Answers whether the user has signed by now. */
export const ensureSigned = async (useWays: PatrolKind) =>
  hasSignedToday(useWays) || Boolean(await openDialog(GwxjSafetySign, { useWays }))
