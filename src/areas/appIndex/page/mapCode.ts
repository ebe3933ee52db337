import { whenIdle } from '@/shell/whenIdle'

/** A good deal more than the page itself, which shows its title and tools without it. */
export const loadMapCode = () => Promise.all([import('@/map/ZelkMap.vue'), import('./startUp')])

/**
 * Brings the map page's code while the user still looks at the home: first the page, then the map, so that no tap
 * has to wait for all of it. What does not come is asked for again when somebody opens the page.
 */
export function bringMapPage() {
  const ignore = () => {}
  whenIdle(() => {
    import('./AppIndex.vue').then(() => whenIdle(() => void loadMapCode().catch(ignore)), ignore)
  })
}
