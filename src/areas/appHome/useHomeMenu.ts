/*
 * Fetches the menu tree at set-up and at each `login` event, hands it to `menuRightsLoader` for
 * the rights, and derives the visible menu from it. The menu is computed from the tree and the
 * user's permissions, and each new result is copied into `userStore`.
 */
import { computed, watchEffect } from 'vue'
import { showFailure } from '@/net/requestLayer'
import { useRequest } from '@/net/useRequest'
import { getDevicePlatform } from '@/plugins/device'
import { eventBus, useBus } from '@/shell/eventBus'
import { userFacade } from '@/session/userFacade'
import { userStore } from '@/session/userStore'
import { buildMenu } from './homeMenu'
import { menuRightsLoader } from './menuRightsLoader'

/** The signed-in user's menu, asked for now and at every sign-in. */
export function useHomeMenu() {
  const tree = useRequest(() => userFacade.getUserMenu(true), {
    when: 'asked',
    background: true,
    loaded: (answer) => menuRightsLoader.init(answer),
    onFailure(error) {
      console.error('[失败]获取菜单', error)
      // `menuRightsLoader.init` ends the loading state after success; it does not run on failure,
      // so that has to happen here.
      eventBus.emit('loading-end')
      showFailure(error)
    },
  })
  const load = async () => void (await tree.reload())

  // The user's roles may come later than the tree.
  const menu = computed(() =>
    buildMenu(tree.data ?? [], {
      platform: getDevicePlatform(),
      leadsCheckIns: userStore.hasPermission('checkpoint-leader'),
    }),
  )
  watchEffect(() => {
    // Until a tree has arrived, the stored menus stay as they are instead of being overwritten by
    // an empty menu.
    if (tree.data) userStore.setUserMenus(menu.value.entries)
  })

  useBus('login', load)
  eventBus.emit('loading-start')
  void load()

  return { menu, state: computed(() => tree.state), load }
}
