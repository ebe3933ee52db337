import { whenIdle } from '@/shell/whenIdle'

const fetchMapCode = () =>
  Promise.all([
    import('@/map/ZelkMap.vue'),
    import('./startUp'),
    // Until these panels are there, the map would fetch and draw layers that the module then hides.
    import('./panelTable').then(({ prefetchPanels }) => prefetchPanels('map')),
  ])

/** Kept, because importing what is loaded already goes through all its files again, with frames in between. */
let mapCode: Awaited<ReturnType<typeof fetchMapCode>> | undefined

/** A good deal more than the page itself, which shows its title and tools without it. */
export const loadMapCode = async () => (mapCode ??= await fetchMapCode())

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
