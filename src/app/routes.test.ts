/*
 * Checks the assembled route table as a whole: its size, the uniqueness of its names, and the
 * address that belongs to a name. Nested records are flattened first, since a duplicate may sit at
 * any depth. One router in memory serves all the tests; they only resolve with it and never
 * navigate, so they do not disturb one another.
 */
import { createMemoryHistory, createRouter, type RouteRecordRaw } from 'vue-router'
import { describe, expect, it } from 'vitest'
import { patrolRouteList } from '@/areas/appPipeInspect/routes'
import { hasScreen, installNavigation } from '@/shell/navigation'
import { sewageListActive } from '@/areas/appIndex/page/householdView'
import { routeTable } from './routes'

/**
 * Puts a record before its children, at any depth: a parent with two leaves gives three records.
 */
const withChildren = (records: readonly RouteRecordRaw[]): RouteRecordRaw[] =>
  records.flatMap((record) => [record, ...withChildren(record.children ?? [])])

/**
 * A record without a name adds an empty array and so vanishes. That is why 138 records below give
 * 136 names.
 */
const names = (records: readonly RouteRecordRaw[]) => records.flatMap(({ name }) => name ?? [])

const router = createRouter({ history: createMemoryHistory(), routes: routeTable })
// `hasScreen` is given no router, so the navigation has to know this one before it is asked.
installNavigation(router)

describe('route table', () => {
  it('holds every screen once', () => {
    // Cuts the patrol screens off the end, so their list has to stay last in the table for these
    // counts to hold.
    const own = routeTable.slice(0, -patrolRouteList.length)
    expect(own).toHaveLength(118)
    expect(withChildren(own)).toHaveLength(138)
    expect(names(withChildren(own))).toHaveLength(136)

    const all = names(withChildren(routeTable))
    // Keeps a name that already stood further up: of a, b, a only the last one is left.
    expect(all.filter((name, at) => all.indexOf(name) !== at)).toEqual([])
    expect(all).toEqual(expect.arrayContaining(['in-patrolSubject', 'in-openWellReport']))
  })

  it.each([
    ['appHome', '/appHome'],
    ['orderDetail-old', '/order/orderDetail-old'],
    ['weeklyExam', '/onlineExam/weeklyExam'],
    ['onlineExamDoExam', '/onlineExam/doExam'],
    ['competitionAnswerDoExam', '/competitionAnswer/doExam'],
    ['reviewExam', '/competitionAnswer/reviewExam'],
    ['sewerageForm', '/appIndex/sewerage/sewerageForm'],
    ['wellLidMaintainDetail', '/appIndex/wellLidMaintain/detail'],
    ['wellLidMaintainExecution_detail', '/appIndex/wellLidMaintain/execution/detail'],
    ['wellLidMaintain_scan', '/appIndex/wellLidMaintain/scan'],
    ['sewageSystemMonitoringDetail', '/sewageSystemMonitoring/detail'],
  ])('%s answers at %s', (name, address) => {
    expect(router.resolve({ name }).path).toBe(address)
    // The way back matters too: another record that matches the same address first would show up
    // here.
    expect(router.resolve(address).name).toBe(name)
  })

  it.each(['/sewageSystemMonitoring', '/sewageSystemMonitoring/'])(
    '%s shows the monitoring inside its frame',
    (address) => {
      const { name, matched } = router.resolve(address)
      expect(name).toBe('sewageSystemMonitoring')
      // Two matches are the frame and the screen within it, and the name comes from the inner one.
      expect(matched).toHaveLength(2)
    },
  )

  it('counts as screens what a menu can open, not what stands inside another screen', () => {
    const asked = ['appHome', 'in-patrolSubject', 'sewerageForm', 'wellLidMaintainList', 'survey', '']
    // `sewerageForm` has a name and an address of its own, yet drops out because it stands inside
    // another screen.
    expect(asked.filter(hasScreen)).toEqual(['appHome', 'in-patrolSubject'])
  })

  it('flags the household screens and the home of cover maintenance, and nothing inside that', () => {
    // Asks about every named route, so a screen that gains the flag fails here just as one that
    // loses it. The expected names follow the order of the table.
    const flagged = names(withChildren(routeTable)).filter((name) => sewageListActive(router.resolve({ name })))
    expect(flagged).toEqual([
      'sewerageList',
      'sewerageDetail',
      'newSewerage',
      'sewerageForm',
      'hookUp',
      'connection',
      'problemReport',
      'wellLidMaintain',
    ])
  })
})
