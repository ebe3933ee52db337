import { nextTick, ref } from 'vue'

/** Who signed in last in this run of the app. */
let account = ''
/** Session storage outlasts the page, which is loaded anew when a session ends. So it bears its account's name. */
const storageOwner = 'sessionAccount'
const resets = new Set<() => void>()

/**
 * Everything that remembers something of a user (store, cache, socket, timer) says here how to
 * forget it.
 */
export function onUserChange(reset: () => void): () => void {
  resets.add(reset)
  return () => resets.delete(reset)
}

/**
 * Awaited at every sign-in, before anybody hears of it: nothing of another account may be left, no
 * kept screen either that would go on answering events.
 */
export async function changeUser(next: string) {
  if (sessionStorage.getItem(storageOwner) !== next) {
    sessionStorage.clear()
    sessionStorage.setItem(storageOwner, next)
  }
  if (account && account !== next) {
    for (const reset of resets) {
      try {
        reset()
      } catch (error) {
        // One area's fault must not keep the others from forgetting.
        console.error('[错误]更换用户', error)
      }
    }
  }
  account = next
  await nextTick()
}

/**
 * Whether somebody is signed in: true from the passed check of a new device until the session ends or the sign-in
 * screen shows. Only then does the home screen open, and may anything of the user's pop up by itself.
 */
export const admitted = ref(false)
