import type { Destination } from '@/components/overlays/NavigationSheet.vue'
import type { PictureSymbol } from '@/map/contract'
import { toast } from '@/shell/dialogs'
import { useLatest } from '@/shell/latest'
import { picture } from '@/shell/pictures'
import type { MapPage } from '../page/mapPage'
import { ownPosition, type OwnPosition } from './ownPosition'
import { findPlaces, readCoordinates, type SearchHit } from '@/location/places'

/** Finds places and the user, and hands a destination to a navigation app. */
export interface SearchTools extends OwnPosition {
  /** What stands in the search box. */
  searchWord: string
  searchResource: SearchHit[]
  /** Why nothing was found, where that is no fault of the text. */
  searchFailure?: string
  searchResourceVisible: boolean
  searchLoadingVisible: boolean
  /** Looks for a text. Coordinates are shown at once. */
  setInputeValue: (text: string) => Promise<void>
  closeSearch: () => void
  /** Shows what was found. */
  locateAddress: (hit: SearchHit) => void
  /** Marks a place, from where the user can be led there. */
  goLocation: (place: { x?: number; y?: number; address: string }) => void

  /** Where the user wants to be led: he is asked by which app. */
  endPoint?: Destination
  getEndPoint: (place: Destination) => void
}

/** Its tip stands on the place, and the name right above it. */
const pin: PictureSymbol = { url: picture('appIndex/loc_position'), width: '40px', height: '40px', yoffset: 20 }
const nameSymbol = { color: 'red', font: { size: 12, weight: 'bold' }, yoffset: 48, haloColor: '#fff', haloSize: 2 }

export function searchTools(page: MapPage): SearchTools {
  const begin = useLatest()

  function closeSearch() {
    begin()
    page.searchResourceVisible = page.searchLoadingVisible = false
  }

  /** Answers whether there was anything to show. */
  function show(hit: SearchHit): boolean {
    if (hit.type === '点') {
      const point = page.apiInstance.wktToPoint(hit.wkt)
      if (point) page.goLocation({ x: point.x, y: point.y, address: page.searchWord })
      return Boolean(point)
    }
    if (hit.type !== '面') return Boolean(page.addMapLine(hit.wkt, true))
    const area = page.addMapSurface(hit.wkt)
    if (area) void page.baseView.goTo(area.geometry.extent.expand(2))
    return Boolean(area)
  }

  return {
    ...ownPosition(page),
    searchWord: '',
    searchResource: [],
    searchResourceVisible: false,
    searchLoadingVisible: false,
    closeSearch,

    async setInputeValue(text) {
      closeSearch()
      const isLatest = begin()
      page.searchResource = []
      const place = readCoordinates(text)
      if (place) {
        page.addMapPoint(place, 1)
        page.showPlace(place, 12)
      }
      if (place || !text.trim()) return

      page.searchResourceVisible = page.searchLoadingVisible = true
      const { hits, failure } = await findPlaces(text)
      if (!isLatest()) return
      page.searchResource = hits
      page.searchFailure = failure
      page.searchLoadingVisible = false
    },

    locateAddress(hit) {
      closeSearch()
      page.searchWord = 'value1' in hit ? hit.value1 : ''
      page.resetPositionLayer()
      if (!show(hit)) void toast('坐标错误', { icon: 'error' })
    },

    goLocation({ x, y, address }) {
      if (x === undefined || y === undefined) return
      page.resetPositionLayer()
      page.showPlace({ x, y }, 12)
      const { createPictureMarkSymbol, createTextSymbol } = page.apiInstance
      const attributes = { type: 'searchLoc', name: address }
      createTextSymbol(page.positionLayer, x, y, { ...nameSymbol, text: address }, attributes)
      createPictureMarkSymbol(page.positionLayer, x, y, pin, attributes)
    },

    getEndPoint: (place) => void (page.endPoint = place),
  }
}
