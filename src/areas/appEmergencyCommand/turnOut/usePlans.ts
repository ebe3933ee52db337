/*
 * Asks for one driving route per entry of planNames and keeps the routes, the chosen one and the
 * loading state in one shared object. fetch reads both points through the given functions at the
 * moment of the call, and writes its answer only while no newer fetch or clear has outdated it.
 */
import { shallowReactive } from 'vue'
import { createAnswerOrder } from '../answerOrder'
import { getDrivingRoute } from '../dutyRequests'
import { complain } from '../feedback'
import type { NavigationRoute } from '../map/drawRoutes'
import { planNames, routePlan } from './turnOutForm'

export type Plans = ReturnType<typeof usePlans>

/** The three ways to the chosen place. */
export function usePlans(startPoint: () => string | undefined, endPoint: () => string | undefined) {
  const order = createAnswerOrder()
  /** Three in all, until the form is closed. */
  let repeats = 0

  async function ask(from: string, to: string): Promise<NavigationRoute[] | undefined> {
    try {
      // One failed request rejects the whole batch, so a repeat asks for every tactic again. An
      // empty answer only leaves its own route out.
      const found = await Promise.all(
        planNames.map(async ([tactics, name]) => {
          const route = await getDrivingRoute(from, to, tactics)
          return route ? [routePlan(tactics, name, route)] : []
        }),
      )
      return found.flat()
    } catch {
      return repeats++ < 3 ? ask(from, to) : undefined
    }
  }

  const plans = shallowReactive({
    routes: [] as NavigationRoute[],
    state: 'none' as 'none' | 'loading' | 'failed' | 'shown',

    async fetch() {
      const to = endPoint()
      if (!to) return complain('未选择有效的布防点')
      const from = startPoint()
      if (!from) return
      const takeTurn = order.ask()
      plans.state = 'loading'
      const routes = await ask(from, to)
      // Whoever outdated this answer has set the state already, so nothing is written here.
      if (!takeTurn()) return
      Object.assign(plans, { routes: routes ?? [], state: routes?.length ? 'shown' : 'failed' })
      if (!routes?.length) complain('获取导航方案失败')
    },

    select({ tactics }: NavigationRoute) {
      plans.routes = plans.routes.map((route) => ({ ...route, selected: route.tactics === tactics }))
    },

    /** They lead to one place: another may be chosen next. */
    clear() {
      order.outdate()
      repeats = 0
      Object.assign(plans, { routes: [], state: 'none' })
    },
  })
  return plans
}
