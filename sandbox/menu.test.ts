/*
 * Checks which entries and rights `menuOf` leaves for different grants, comparing flattened lists
 * of codes.
 */
import { expect, test } from 'vitest'
import { menuOf, type MenuNode } from './menu'

/**
 * Parents come before their children, so the expected lists follow the order of the menu tree, not
 * that of the grants.
 */
const codes = (nodes: MenuNode[]): string[] =>
  nodes.flatMap(({ funUrl, children }) => [funUrl, ...codes(children ?? [])])

test.each([
  ['an entry without the rights below it', ['gwyxt'], ['gwyxt']],
  ['an entry with one of them', ['gwyxt', 'edit-execution-map'], ['gwyxt', 'edit-execution-map']],
  ['an entry with all of them', ['yjdd/*'], ['yjdd', 'ecAddWaterPoint', 'ecSelectMember', 'ecIsCaptain']],
  ['a right, and so the entry above it', ['ecIsCaptain'], ['yjdd', 'ecIsCaptain']],
  ['nothing', [], []],
])('an account is granted %s', (_, menus, expected) => {
  expect(codes(menuOf({ menus }))).toEqual(expected)
})
