/*
 * Tests the registry together with the loader that fills it: each test starts from a menu tree
 * with a single coded leaf, and the checks read the rights back through moduleRegistry. Loading
 * another tree replaces the rights, and a change of user clears them along with the current
 * module.
 */
import { beforeEach, expect, it } from 'vitest'
import { computed } from 'vue'
import { changeUser } from '@/shell/session'
import { menuRightsLoader } from '@/areas/appHome/menuRightsLoader'
import { moduleRegistry } from './moduleRegistry'

const editing = { funUrl: 'edit-execution-map', title: '编辑' }
/**
 * The coded leaf lies three levels down, beside a leaf without a code. The branch gwyxt has a code
 * too, but grants no right.
 */
const deep = [{ funUrl: 'gwyxt', children: [{ title: '工具', children: [editing, { title: '没有代码' }] }] }]

beforeEach(() => menuRightsLoader.init(deep))

it('takes the leaves of the menu tree as rights, at any depth', () => {
  expect(moduleRegistry.checkHasPermission('edit-execution-map')).toBe(editing)
  expect(moduleRegistry.checkHasPermission('gwyxt')).toBeFalsy()
})

it('knows the holder of one single function', () => {
  expect(moduleRegistry.isSingleModule()).toBe(true)
  // The same code now stands in the tree twice. It stays one key among the rights, yet the user no
  // longer counts as holding a single function.
  menuRightsLoader.init([...deep, editing])
  expect(moduleRegistry.isSingleModule()).toBe(false)
  expect(moduleRegistry.checkHasPermission('edit-execution-map')).toBe(editing)
})

it('keeps no right of an earlier tree', () => {
  menuRightsLoader.init([])
  expect(moduleRegistry.checkHasPermission('edit-execution-map')).toBeFalsy()
  expect(moduleRegistry.isSingleModule()).toBe(false)
})

it('tells those who are on the screen of a right that comes or goes', () => {
  // A computed value is cached, so it turns only if the rights are reactive; with a plain Map,
  // seen would stay true throughout.
  const mayEdit = computed(() => Boolean(moduleRegistry.checkHasPermission('edit-execution-map')))
  const seen = [mayEdit.value]
  for (const tree of [[], deep]) {
    menuRightsLoader.init(tree)
    seen.push(mayEdit.value)
  }
  expect(seen).toEqual([true, false, true])
})

it('forgets module and rights when somebody else signs in', async () => {
  await changeUser('chenjing')
  moduleRegistry.setCurrentModule({ id: 'gwyxt', text: '管网运行图' })
  // Signing in again as the same user is no change, so the module stays.
  await changeUser('chenjing')
  expect(moduleRegistry.getCurrentModule()?.id).toBe('gwyxt')
  await changeUser('liwei')
  expect(moduleRegistry.getCurrentModule()).toBeUndefined()
  expect(moduleRegistry.checkHasPermission('edit-execution-map')).toBeFalsy()
})
