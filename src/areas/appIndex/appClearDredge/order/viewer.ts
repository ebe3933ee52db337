import { userStore } from '@/session/userStore'
import type { Viewer } from './status'

/** Whoever is signed in now. */
export function viewer(): Viewer {
  const { id = '', name = '' } = userStore.getUserInfo() ?? {}
  return { id, name, has: userStore.hasPermission }
}
