import type { HomeMenuEntry, MenuNode } from '@/session/menu'
import { checkInLog, menuTable, themeTable, themeTile } from './menuTable'

export interface HomeMenu {
  /** Every entry that this user could hold, marked where it is granted. */
  entries: HomeMenuEntry[]
  /** The tiles of the main grid. */
  menus: HomeMenuEntry[]
  /** The tiles of the second grid. */
  themeMenus: HomeMenuEntry[]
}

interface Holder {
  /** As the phone names it: "Android" or "iOS". */
  platform: string
  leadsCheckIns: boolean
}

/** Entries that hand the nodes below their own to the screen they open; a part of a title counts too. */
const passingChildren = '安全生产,应急调度'

function grant(entry: HomeMenuEntry, tree: MenuNode[]): HomeMenuEntry {
  const nodes = tree.filter(({ funUrl, title }) => funUrl === entry.id || title === entry.text)
  const passed = nodes.filter(({ title, children }) => children && title && passingChildren.includes(title)).pop()
  return { ...entry, power: nodes.length > 0, ...(passed && { childMenus: passed.children }) }
}

/** What the home screen offers to the holder of a menu tree. Only the tree's top level grants tiles. */
export function buildMenu(tree: MenuNode[], { platform, leadsCheckIns }: Holder): HomeMenu {
  const onIos = platform === 'iOS'
  const table = leadsCheckIns ? [...menuTable, checkInLog] : menuTable
  const entries = table.filter(({ id }) => !onIos || id === 'aqsc').map((entry) => grant(entry, tree))
  const themeMenus = tree.flatMap(({ funUrl }) => themeTable.filter(({ id }) => id === funUrl))
  const menus = entries.filter(({ power }) => power)
  return { entries, menus: !onIos && themeMenus.length ? [...menus, themeTile] : menus, themeMenus }
}
