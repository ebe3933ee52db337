import { computed, inject, provide, reactive, shallowReactive, watch, type InjectionKey } from 'vue'
import { useBlink } from '@/map/useBlink'
import { useGraphicsLayer } from '@/map/useLayer'
import type { PipeFeatureGroup } from '@/net/pipeTypes'
import { moduleRegistry } from '@/session/moduleRegistry'
import { eventBus } from '@/shell/eventBus'
import { useMapPage } from '../../page/mapPage'
import { editModes, type EditMode } from '../editRequests'
import { copyOf, entriesOf, entriesOfTab, placeOf, tabsOf, type FacilityEntry, type Tab } from '../entries'
import { markerOf } from '../looks'
import type { SearchedPlace } from '../../search/searchedPlace'

export const distances = [10, 25, 50, 100]

export interface QueriedPlace {
  /** All around the user was asked for. */
  isLocation?: boolean
  /** A pin of the search stands there. */
  searched?: SearchedPlace
}

const editingModules = ['gwyxt', 'unitJudge', 'problemPointCheck']

function createPanel() {
  const page = useMapPage<
    'queryFacility' | 'queryByCircle' | 'isQuery' | 'showProblemList' | 'endedTools' | 'getEndPoint'
  >()
  const detailLayer = useGraphicsLayer('facility-detail-layer', { index: 997 })
  const locationLayer = useGraphicsLayer('facility-location-layer', { index: 999 })

  const state = shallowReactive({
    facilityVisible: false,
    /** Otherwise the details of `currentFacility` show. */
    facilityListVisible: true,
    /** The list tells what lies within `distance` metres. */
    isLocation: false,
    /** A navigation app can lead there. */
    searched: undefined as SearchedPlace | undefined,
    /** The list offers the ends of a new line. */
    isAdd: false,
    /** The user may edit. */
    isEditMode: false,
    editMode: editModes.none as EditMode,
    /** The point is being moved under the crosshair. */
    isRelocatePoint: false,
    /** A copy that the controls write into. */
    currentFacility: undefined as FacilityEntry | undefined,
    /** Of the list, the one that is marked on the map. */
    highlighted: undefined as FacilityEntry | undefined,
    allFacilities: [] as FacilityEntry[],
    /** Nobody knows what became of its correction, of which more is being typed. */
    inDoubt: undefined as FacilityEntry | undefined,
    types: [] as Tab[],
    checkboxGroup: '窨井' as Tab,
    distance: 10,
    /** What was chosen last when a type was changed. */
    lastChoice: { pipeType: '检查井', type: 'rain' } as Pick<FacilityEntry, 'pipeType' | 'type'>,
  })
  const facilities = computed(() => entriesOfTab(state.allFacilities, state.checkboxGroup))

  const { blink, stop } = useBlink()
  watch(
    () => state.facilityListVisible || state.isRelocatePoint,
    (isSteady) => (isSteady ? stop() : blink(detailLayer)),
  )

  /** Marks a feature on the map in place of the one before. Without one nothing stays marked. */
  function locateFacility(entry?: FacilityEntry) {
    detailLayer.removeAll()
    state.highlighted = entry
    const place = entry && placeOf(entry)
    if (!entry || !place) return undefined
    const { createPictureMarkSymbol, wktToPolyline } = page.apiInstance
    return entry.isPoint
      ? createPictureMarkSymbol(detailLayer, place.x, place.y, markerOf(entry.type, 20))
      : wktToPolyline(entry.wkt, detailLayer, { color: [113, 116, 122], width: 6 })
  }
  watch(
    () => state.checkboxGroup,
    () => locateFacility(),
  )

  const makeCurrent = (entry: FacilityEntry): FacilityEntry => (state.currentFacility = reactive(copyOf(entry)))

  function backToList() {
    Object.assign(state, { facilityListVisible: true, editMode: editModes.none, isRelocatePoint: false })
    locateFacility()
    locationLayer.removeAll()
  }

  function reset() {
    backToList()
    Object.assign(state, {
      facilityVisible: false,
      isLocation: false,
      isAdd: false,
      allFacilities: [],
      inDoubt: undefined,
    })
  }

  return {
    page,
    state,
    facilities,
    detailLayer,
    locationLayer,
    locateFacility,
    makeCurrent,
    backToList,
    reset,

    showQueryResult(groups: PipeFeatureGroup[], { isLocation = false, searched }: QueriedPlace = {}) {
      eventBus.emit('open-facility-detail')
      reset()
      const types = tabsOf(groups)
      Object.assign(state, {
        isEditMode:
          editingModules.includes(page.currentModuleId) &&
          Boolean(moduleRegistry.checkHasPermission('edit-execution-map')),
        facilityVisible: true,
        isLocation,
        searched,
        allFacilities: entriesOf(groups),
        types,
        checkboxGroup: types[0],
      })
    },

    showFacilityDetail(entry: FacilityEntry) {
      makeCurrent(entry)
      Object.assign(state, { facilityListVisible: false, editMode: editModes.none })
      const marked = locateFacility(entry)
      if (!marked) return
      if (entry.isPoint) void page.baseView.centerOn(placeOf(entry)!, 14)
      else void page.baseView.goTo({ target: marked, around: 5 })
    },

    changeDistance(metres: number) {
      state.distance = metres
      eventBus.emit('update-query-distance', metres)
    },

    closeFacilityDetail(silent = false) {
      reset()
      state.distance = 10
      if (!silent) eventBus.emit('close-facility-detail')
    },
  }
}

export type FacilityPanel = ReturnType<typeof createPanel>

const key: InjectionKey<FacilityPanel> = Symbol('facilityPanel')

/** The one state that the panel's lists, its details and all edits share. */
export function provideFacilityPanel() {
  const panel = createPanel()
  provide(key, panel)
  return panel
}

export const useFacilityPanel = () => inject(key)!
