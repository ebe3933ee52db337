import { computed, ref, shallowRef, watchEffect } from 'vue'
import { showFailure } from '@/net/requestLayer'
import { getDevicePlatform } from '@/plugins/device'
import { eventBus, useBus } from '@/shell/eventBus'
import { useLatest } from '@/shell/latest'
import { userFacade } from '@/session/userFacade'
import { userStore } from '@/session/userStore'
import { buildMenu } from './homeMenu'
import type { MenuNode } from '@/session/menu'
import { menuRightsLoader } from './menuRightsLoader'

/** The signed-in user's menu, asked for now and at every sign-in. */
export function useHomeMenu() {
  const tree = shallowRef<MenuNode[]>()
  const state = ref<'waiting' | 'failed' | 'here'>('waiting')
  const begin = useLatest()

  // The user's roles may come later than the tree.
  const menu = computed(() =>
    buildMenu(tree.value ?? [], {
      platform: getDevicePlatform(),
      leadsCheckIns: userStore.hasPermission('checkpoint-leader'),
    }),
  )
  watchEffect(() => {
    if (tree.value) userStore.setUserMenus(menu.value.entries)
  })

  async function load() {
    const isLatest = begin()
    state.value = 'waiting'
    try {
      const answer = await userFacade.getUserMenu(true)
      if (!isLatest()) return
      tree.value = answer
      state.value = 'here'
      menuRightsLoader.init(answer)
    } catch (error) {
      if (!isLatest()) return
      state.value = 'failed'
      console.error('[失败]获取菜单', error)
      eventBus.emit('loading-end')
      showFailure(error)
    }
  }

  useBus('login', load)
  eventBus.emit('loading-start')
  void load()

  return { menu, state, load }
}
