/*
 * Keeps the network features that belong to one entry, draws them on two map layers and lets taps
 * change them. Stored links and tap queries both write `selection.allFacilities`, and the drawing
 * follows from that shared state. `show` starts an entry: it empties the selection, begins the
 * edit anew and loads what is stored. `linksFor` comes last and merges the present selection,
 * through the same edit, over a fresh read.
 */
import { shallowReactive, watchEffect } from 'vue'
import { locationService } from '@/location/locationService'
import { useGraphicsLayer } from '@/map/useLayer'
import { useTap } from '@/map/useTap'
import { read } from '@/map/wkt'
import { pipeService, type GridPoint } from '@/net/pipeService'
import { createEdit, outdated, tracePatience } from '@/net/presentRecord'
import type { Id } from '@/net/serviceTable'
import { useRequest } from '@/net/useRequest'
import { isDrain } from '../facility/entries'
import { useMapPage } from '../page/mapPage'
import { fixLedgerService } from './fixLedgerService'
import { afterTap, linksOf, selectionOf, type Link, type Selected } from './links'

const blue = [64, 158, 255]

/** The features of one entry on the map: those that are stored, and what taps make of them while `takesTaps` holds. */
export function useSelection(takesTaps: () => boolean, tapped: () => void) {
  const page = useMapPage()
  const lines = useGraphicsLayer('selected-PipeLine-Layer')
  const points = useGraphicsLayer('selected-point-Layer')
  const selection = shallowReactive({
    allFacilities: [] as Selected[],
    /** Street and township of the last tap. */
    address: '',
  })

  const edit = createEdit<{ links: Link[] }>({ lists: ['links'] })

  // The state is shallow, so this runs again when `allFacilities` is assigned a new list, not when
  // the list is changed in place. Both layers are emptied first, or features taken back would stay
  // drawn.
  watchEffect(() => {
    lines.removeAll()
    points.removeAll()
    for (const { layer, wkt } of selection.allFacilities) {
      if (isDrain(layer)) {
        page.apiInstance.wktToPolyline(wkt, lines, { style: 'solid', color: blue, width: 5 })
        continue
      }
      // Text that yields no coordinates leaves x and y undefined, and no symbol is drawn. The test
      // is against undefined so that a coordinate of 0 still counts.
      const [x, y] = read(wkt) ?? []
      const symbol = { color: blue, size: 16, outline: { color: '#fff', width: 2 } }
      if (x !== undefined && y !== undefined) page.apiInstance.createSymbol(points, x, y, symbol)
    }
  })

  const stored = useRequest((orderId: Id) => fixLedgerService.getRltDataByOrderId({ orderId }), {
    when: 'asked',
    mask: true,
    failed: '获取工单对应位置失败',
    toast: true,
    loaded(links) {
      selection.allFacilities = selectionOf(links)
      // The edit starts from the same `linksOf` form that `linksFor` later hands over, so the two
      // can be compared.
      edit.begin({ links: linksOf(selection.allFacilities) })
      if (links?.center) page.showPlace(links.center, 12)
    },
  })

  // The reach of a tap is 20 on the screen, converted for the present view, so its length on the
  // ground changes with the zoom.
  const near = useRequest(
    ({ x, y }: GridPoint) =>
      pipeService.queryPipeByPoint({
        x,
        y,
        bufferDistance: page.apiInstance.screenLengthToMapLength(page.baseView, 20),
      }),
    {
      when: 'asked',
      failed: '查询失败，请稍后再试',
      toast: true,
      loaded(groups) {
        selection.allFacilities = afterTap(selection.allFacilities, groups)
        tapped()
      },
    },
  )

  const address = useRequest((point: GridPoint) => locationService.getLocationAddressByGzPoint(point), {
    when: 'asked',
    loaded({ addressComponent: parts }) {
      if (parts) selection.address = [parts.street, parts.township].join('')
    },
  })

  useTap(({ mapPoint }) => {
    // A tap during a running query is dropped, address included, so two queries never work on the
    // list at once.
    if (near.state === 'loading') return
    void near.load(mapPoint)
    void address.load(mapPoint)
  }, takesTaps)

  /** Empties it, and reads what is stored for an entry in its place. */
  function show(orderId?: Id) {
    for (const request of [stored, near, address]) request.clear()
    Object.assign(selection, { allFacilities: [], address: '' })
    // Covers an entry without an id. Where links are loaded, `loaded` begins the edit again with
    // them.
    edit.begin()
    if (orderId) void stored.load(orderId)
  }

  /** All links to save for an entry: what was picked and taken back, over those that it has now. */
  async function linksFor(orderId: Id) {
    // Hides the imported `read` for WKT within this function.
    const read = async () => ({ links: linksOf(selectionOf(await fixLedgerService.getRltDataByOrderId({ orderId }))) })
    const { links } = await edit.over({ links: linksOf(selection.allFacilities) }, read, undefined, tracePatience)
    // Nothing left to link rejects, so the caller never receives an empty list.
    if (!links.length) throw outdated('关联管网')
    return linksOf(links)
  }

  return { selection, stored, show, linksFor }
}
