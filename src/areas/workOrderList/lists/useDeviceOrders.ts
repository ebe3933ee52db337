/*
 * Keeps one list per state over a paged request, all under one shared period. Each question joins
 * what `about` says at that moment with the dates from `searched`; setting `period` or calling
 * `begin` asks anew.
 */
import { computed, shallowRef } from 'vue'
import { useStateLists } from '@/components/workflow/useStateLists'
import type { DeviceWorkOrder, OrderQuery, OrderState } from '@/net/deviceIotService'
import type { Paged } from '@/net/serviceTable'
import { stateNames } from '../vocabulary'
import { orderStates } from './listRows'
import { always, datesOf, type Period } from './period'

/** Today's orders in their tabs. `about` says which of them the list is about. */
export function useDeviceOrders<Q extends object>(
  ask: (query: OrderQuery & Q) => Promise<Paged<DeviceWorkOrder>>,
  about: () => Q,
) {
  const searched = shallowRef(always())
  // The dates are spread last, so they win over fields of the same name from `about`.
  const question = () => ({ ...about(), ...datesOf(searched.value) })
  const lists = useStateLists<DeviceWorkOrder, ReturnType<typeof question>, number>(
    orderStates,
    (state, query) => ask({ ...query, state: stateNames[state] }),
    question(),
  )
  const search = (period: Period) => {
    searched.value = period
    // `question` reads `searched`, so the period has to be stored first, or the lists would ask
    // with the previous one.
    lists.search(question())
  }
  return {
    ...lists,
    period: computed({ get: () => searched.value, set: search }),
    /** As if nobody had looked at them yet. */
    begin(state: OrderState = '未处理') {
      // A tab's value is its index in `stateNames`, just as `orderStates` numbers them.
      lists.shown.value = stateNames.indexOf(state)
      search(always())
    },
  }
}
export type DeviceOrders = ReturnType<typeof useDeviceOrders>
