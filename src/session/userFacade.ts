import type { MenuNode } from './menu'
import { getToken, isSessionEnd, RequestFailure, setToken } from '@/net/requestLayer'
import { onUserChange } from '@/shell/session'
import { testPassword } from './passwordRules'
import { userApi } from './userApi'

const refreshEvery = 30 * 60 * 1000

let menu: MenuNode[] | undefined
let refreshing: ReturnType<typeof setInterval> | undefined

onUserChange(() => {
  menu = undefined
})

/** What the screens ask about the user: the requests, the menu kept between them, and the session's care. */
export const userFacade = {
  ...userApi,
  setToken,
  validPasswordStrength: testPassword,

  /** The server's menu tree; from the last answer unless `reload` asks for a fresh one. Rejects when there is none. */
  async getUserMenu(reload = false): Promise<MenuNode[]> {
    if (menu && !reload) return menu
    const askedBy = getToken()
    const reply = await userApi.getUserMenu()
    // A refusal must not look like a user without any function.
    if (!reply.data) throw new RequestFailure(reply.msg ?? '', { reply })
    // Somebody else may have signed in meanwhile.
    if (askedBy === getToken()) menu = reply.data
    return reply.data
  },

  /**
   * Keeps the session alive until a refresh does not get through; then `failed` is called. One timer at
   * a time: a new sign-in replaces the last one's.
   */
  startRefreshTokenInterval(failed: () => void) {
    userFacade.stopRefreshToken()
    const timer = setInterval(async () => {
      try {
        await userApi.refreshToken()
      } catch (error) {
        if (timer !== refreshing) return
        userFacade.stopRefreshToken()
        // An ended session speaks for itself.
        if (!isSessionEnd(error)) failed()
      }
    }, refreshEvery)
    refreshing = timer
  },
  stopRefreshToken: () => clearInterval(refreshing),
}
