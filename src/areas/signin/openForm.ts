import { shallowRef, type Component } from 'vue'
import { spin, toast } from '@/shell/dialogs'
import { oneAtATime } from '@/shell/oneAtATime'

/** The form that lies over the sign-in. */
export const openedForm = shallowRef<Component>()

/** Opens a form over the sign-in. Few people need one, so each is loaded when it is asked for. */
export const openForm = oneAtATime(async (load: () => Promise<{ default: Component }>) => {
  const stop = spin()
  try {
    openedForm.value = (await load()).default
  } catch {
    void toast('页面未能打开，请检查网络后重试', { icon: 'error', duration: 2500 })
  } finally {
    stop()
  }
})

export const closeForm = () => void (openedForm.value = undefined)
