import { shallowRef } from 'vue'
import type { RouteLocationNormalized, Router } from 'vue-router'
import { alert, toast } from './dialogs'
import { painted } from './wait'

/** The screen that the user has asked for, while its code is still on its way or it is being built. */
export const upcoming = shallowRef<{ to: RouteLocationNormalized; title?: string }>()

/** The title of what is about to open, where it takes long to build. */
let announced: string | undefined

/**
 * The next opening shows this title at once and builds the screen in the frames after that: on a slow phone a whole
 * module takes a quarter of a second, in which nothing would answer the tap.
 */
export const announceScreen = (title?: string) => void (announced = title)

const isLoaded = ({ matched }: RouteLocationNormalized) =>
  matched.every(({ components }) => typeof components?.default !== 'function')

/** The user steps back before the screen has come: the present one stays, whenever the code arrives. */
export function giveUpScreen() {
  givenUp = upcoming.value?.to
  upcoming.value = undefined
}
let givenUp: RouteLocationNormalized | undefined

/** Keeps `upcoming`, and tells the user when the code does not arrive. The present screen stays. */
export function watchLoading(router: Router) {
  router.beforeEach((to, from) => {
    const title = announced ?? to.meta.title
    const isLong = announced !== undefined || !isLoaded(to)
    announced = undefined
    // While the app starts, the loading mask stands for the first screen.
    upcoming.value = isLong && from.matched.length ? { to, title } : undefined
  })
  router.beforeResolve(async (to) => {
    if (upcoming.value?.to === to) await painted()
    return to !== givenUp
  })
  router.afterEach((to) => {
    // An opening that was overtaken by another ends here too.
    if (upcoming.value?.to === to) upcoming.value = undefined
  })
  router.onError((error, to, from) => {
    console.error(`[失败]加载页面${String(to.name)}`, error)
    if (!from.matched.length) return startAgain()
    if (upcoming.value?.to !== to) return
    upcoming.value = undefined
    void toast('页面未能打开，请检查网络后重试', { icon: 'error', duration: 2500 })
  })
}

async function startAgain() {
  await alert({ message: '应用未能打开，请检查网络后重试', confirmText: '重试', urgent: true })
  location.reload()
}
