/*
 * Checks what buildMenu makes of a menu tree: which tiles appear and in which order, and which
 * child nodes an entry passes on. Small trees run against the real menuTable, so the expected
 * texts and lists depend on its entries and their order.
 */
import { describe, expect, it } from 'vitest'
import { buildMenu } from './homeMenu'
import type { MenuNode } from '@/session/menu'
import { menuTable } from './menuTable'

/**
 * The holder throughout; a case of the first table names only what differs.
 */
const android = { platform: 'Android', leadsCheckIns: false }
const texts = (entries: { text: string }[]) => entries.map(({ text }) => text)
const child: MenuNode = { funUrl: 'ecAddWaterPoint' }

describe('the tiles of a menu tree', () => {
  // Name, tree, deviations from android, expected tile texts. Ordinary entries match by code or
  // title, themes by code alone; the check-in log needs both the role and a node.
  const cases: [string, MenuNode[], Partial<typeof android>, string[]][] = [
    ['nothing granted', [], {}, []],
    ['by code', [{ funUrl: 'gwdt', title: '别名' }], {}, ['管网标准库']],
    ['by title alone', [{ funUrl: 'other', title: '接收统计' }], {}, ['接收统计']],
    [
      'in the order of the table, not of the tree',
      [{ funUrl: 'gwyxt' }, { funUrl: 'gwdt' }],
      {},
      ['管网标准库', '管网运行图'],
    ],
    ['not by a deeper node', [{ funUrl: 'root', children: [{ funUrl: 'gwdt', title: '管网标准库' }] }], {}, []],
    ['themes alone', [{ funUrl: 'earthRisk' }], {}, ['专题工作']],
    ['themes last', [{ funUrl: 'earthRisk' }, { funUrl: 'in-pipe-modify' }], {}, ['管线迁改', '专题工作']],
    ['a theme by its title alone is none', [{ title: '地陷风险' }], {}, []],
    ['check-in log without the role', [{ funUrl: 'punchCardLog' }], {}, []],
    ['check-in log with the role alone', [], { leadsCheckIns: true }, []],
    ['check-in log with both', [{ funUrl: 'punchCardLog' }], { leadsCheckIns: true }, ['打卡日志']],
    ['iOS', [{ funUrl: 'gwdt' }, { funUrl: 'aqsc' }, { funUrl: 'earthRisk' }], { platform: 'iOS' }, ['安全生产']],
    ['iOS without its one entry', [{ funUrl: 'gwdt' }, { funUrl: 'earthRisk' }], { platform: 'iOS' }, []],
  ]
  it.each(cases)('%s', (_, tree, holder, expected) => {
    expect(texts(buildMenu(tree, { ...android, ...holder }).menus)).toEqual(expected)
  })

  // Only the tile that leads to the themes is held back on iOS; themeMenus itself is not filtered
  // by platform.
  it('gives the theme entries in the order of the tree, also on iOS', () => {
    const tree = [{ funUrl: 'outletProblemManage' }, { funUrl: 'gwdt' }, { funUrl: 'earthRisk' }]
    const { themeMenus } = buildMenu(tree, { ...android, platform: 'iOS' })
    expect(themeMenus).toMatchObject([
      { id: 'outletProblemManage', link: 'appIndex', power: true },
      { id: 'earthRisk', link: 'appIndex', power: true },
    ])
  })
})

describe('what an entry hands to the screen it opens', () => {
  // Name, id of the entry, tree, expected childMenus. Children pass only when the node's title is
  // contained in passingChildren: 应急 is, 防汛 is not. Otherwise the entry keeps what the table gives
  // it, such as the empty list of aqsc.
  const cases: [string, string, MenuNode[], MenuNode[] | undefined][] = [
    ['the children of its node', 'yjdd', [{ funUrl: 'yjdd', title: '应急调度', children: [child] }], [child]],
    ['nothing when its node has none', 'yjdd', [{ funUrl: 'yjdd', title: '应急调度' }], undefined],
    ['them for a part of the title too', 'yjdd', [{ funUrl: 'yjdd', title: '应急', children: [child] }], [child]],
    ['nothing for another title', 'yjdd', [{ funUrl: 'yjdd', title: '防汛', children: [child] }], undefined],
    ['an empty list for safe production', 'aqsc', [{ funUrl: 'aqsc', title: '安全生产' }], []],
    [
      'always an empty list for the videos',
      'workVideo',
      [{ funUrl: 'workVideo', title: '工地视频', children: [child] }],
      [],
    ],
    ['nothing for a map module', 'gwdt', [{ funUrl: 'gwdt', title: '管网标准库', children: [child] }], undefined],
  ]
  it.each(cases)('%s', (_, id, tree, expected) => {
    expect(buildMenu(tree, android).menus.find((entry) => entry.id === id)?.childMenus).toEqual(expected)
  })

  // grant copies the table's entry, so the children of the first tree must not show up in the
  // second build.
  it('is forgotten with the tree it came from', () => {
    buildMenu([{ funUrl: 'aqsc', title: '安全生产', children: [child] }], android)
    const { entries, menus } = buildMenu([], android)
    expect(menus).toEqual([])
    // Without the role checkInLog is not added, so the count is that of menuTable alone.
    expect(entries).toHaveLength(menuTable.length)
    expect(entries.find(({ id }) => id === 'aqsc')).toMatchObject({ power: false, childMenus: [] })
  })
})
