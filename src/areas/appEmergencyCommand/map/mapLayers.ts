/*
 * Fetches the layers of an emergency map, draws them through ecMapOverlays and keeps their
 * visibility in line with the switches. load starts a layer's request unless the layer is in
 * `loaded`; the answer is drawn, the current switches are applied, and only then is the key noted,
 * so a failed request is tried again at the next load. Cars take a path of their own with two
 * requests, and can be fetched anew at any time through getCarOrgInfos. The switches are read
 * through a function at the moment of use, since they may change while a request runs.
 */
import type { Coordinates, Path } from '@/map/geometry'
import type { StreetMap } from '@/map/street'
import {
  emergencyService as service,
  acceptedData,
  type CarCompany,
  type DefenceArea,
  type DefencePoint,
  type OrgNode,
  type PatrolRoad,
} from '@/net/emergencyService'
import { monitorStatService, type MonitoredFacility } from '@/net/monitorStatService'
import { withReason } from '@/net/requestLayer'
import { createAnswerOrder } from '../answerOrder'
import { say } from '../feedback'
import { carType, carWindowType } from './drawCars'
import { dutyType } from './drawPoints'
import { gateWindowType, type SelfRainGauge } from './drawStations'
import { withLocation } from './dutyPoints'
import { ecMapOverlays as kit } from './ecMapOverlays'
import { layerKeys, type LayerKey, type LayerSwitches } from './layerKeys'
import { overlaysOf, removeWithCompanions } from './tags'

/**
 * 'rainfall_monitor' gives marker_rainfall_monitor, its _dialog and its _circle, with
 * label_rainfall_monitor for the names. Window and circle are listed so that they are hidden
 * together with their gauge.
 */
const gaugeTypes = (stem: string) => ({
  types: [`marker_${stem}`, `marker_${stem}_dialog`, `marker_${stem}_circle`],
  label: `label_${stem}`,
})

/** The overlays that each switch shows and hides. */
const layers: Record<LayerKey, { types: string[]; label: string }> = {
  dp: { types: ['marker_defensePoint'], label: 'label_defensePoint' },
  pr: { types: ['polyline_patrolRoad'], label: 'label_patrolRoad' },
  da: { types: ['polygon_defenseArea'], label: 'label_defenseArea' },
  ec: { types: [carType, carWindowType], label: 'label_emergencyCar' },
  fg: { types: ['marker_floodgate', gateWindowType], label: 'label_floodgate' },
  wrf: gaugeTypes('rainfall_monitor'),
  swrf: gaugeTypes('self_rainfall_monitor'),
}

/** Every plate with the name of its crew, in the order of the answer. */
export const crewsByPlate = (companies: CarCompany[] | null) =>
  new Map(
    (companies ?? [])
      .flatMap(({ teamInfo }) => teamInfo ?? [])
      .flatMap(({ team, carNo }) => (carNo ?? []).map((plate) => [plate, team?.team ?? ''] as const)),
  )

/** The units of a tree, without its users. */
const unitsOf = (nodes: OrgNode[] | null = []): OrgNode[] =>
  (nodes ?? []).flatMap((node) => (node.isParent === false ? [] : [node, ...unitsOf(node.children)]))

function ownGauge({ items, ...station }: MonitoredFacility): SelfRainGauge {
  // A station without an item of this name keeps its place on the map, with undefined amounts.
  const { dValue, dValue3, dValue6, dValue12, dValue24 } = items?.find(({ itemName }) => itemName === '降雨量') ?? {}
  return { ...station, dValue, dValue3, dValue6, dValue12, ...(dValue24 !== undefined && { dValue24 }) }
}

/**
 * Builds a rejection handler that logs one text and shows the user another. Where its result is
 * awaited, undefined stands for failure, whereas null is an answer without entries.
 */
const failed = (logged: string, told: string) => (error: unknown) => {
  console.error(logged, error)
  return say(told, 1000)(error)
}

/** The layers of one map. Each is fetched when it is first wanted, and shown as its switches stand. */
export function createMapLayers(map: StreetMap, switches: () => LayerSwitches, playVideo: (videoNo: string) => void) {
  const loaded = new Set<LayerKey>()
  const carOrder = createAnswerOrder()
  // The units are kept across reloads and fetched again only while the list is empty.
  let units: OrgNode[] = []
  let crews = crewsByPlate([])

  // The names follow their own switch, apart from the layer's. A switch that is not set counts as
  // off.
  function applySwitches(key: LayerKey) {
    for (const type of layers[key].types) kit.handleOverlaysVisibilityByType(map, type, Boolean(switches()[key]))
    kit.handleOverlaysVisibilityByType(map, layers[key].label, Boolean(switches()[`${key}Label`]))
  }

  function remove(key: LayerKey) {
    // Companions go too, so that no window or circle outlives its marker.
    for (const type of [...layers[key].types, layers[key].label]) {
      for (const overlay of overlaysOf(map, type)) removeWithCompanions(map, overlay)
    }
  }

  /** Takes an answer. Layers that are not matched with what is there are removed first. */
  const drawing =
    <T>(key: LayerKey, draw: (answer: T) => void) =>
    (answer: T) => {
      // The old overlays go only when the answer is there, so they stay visible during the request
      // and after a failure. An empty answer leaves the layer empty.
      if (key === 'dp' || key === 'pr' || key === 'da') remove(key)
      draw(answer)
      applySwitches(key)
      loaded.add(key)
    }

  async function loadDefencePoints() {
    if (!units.length) {
      // Without the units the points would have no orgName, so a failure here ends the loading
      // before the points are asked for.
      const tree = await service.getTreeData({ hasUser: 0 }).catch(failed('[失败]获取组织架构', '获取组织架构失败'))
      if (tree === undefined) return
      units = unitsOf(tree)
    }
    const draw = (points: DefencePoint[] | null) => {
      const named = withLocation<DefencePoint, Coordinates>(points).map((point) => ({
        ...point,
        orgName: units.find(({ id }) => id === point.unit)?.name ?? '',
      }))
      kit.addOverlays(map, 'marker_defensePoint', named)
    }
    await service
      .queryDefencePoints()
      .then(drawing('dp', draw), failed('[错误]查询所有重点区域', '查询重点区域信息失败'))
  }

  /** `isTurnOut` 1: the cars of crews on duty, 0: all. */
  async function getCarOrgInfos(isTurnOut?: 0 | 1) {
    // Asked before the first request, so that the turn reflects when the call was made and not
    // when its answers came.
    const takeTurn = carOrder.ask()
    const tree = await service
      .getCarOrgInfos({ isTurnOut: isTurnOut ?? null })
      .catch(failed('[错误]查询车辆架构', '查询车辆信息失败'))
    if (tree === undefined) return
    const listed = crewsByPlate(tree)
    // Without plates there is nothing to ask, and `reply` stays undefined; the check below tells
    // this from a failure by the size of the list.
    const reply = listed.size
      ? await service
          .getCarInfosByNums({ carNums: JSON.stringify([...listed.keys()]) })
          .catch(failed('[错误]查询车辆实时信息', '查询车辆实时信息失败'))
      : undefined
    // Returns before anything is changed: after a failed or overtaken request, the cars on the map
    // and their crews still belong together.
    if ((listed.size && !reply?.data) || !takeTurn()) return
    crews = listed
    loaded.add('ec')
    // addOverlays ignores an empty list, so the last cars have to be removed here.
    if (!listed.size) return remove('ec')
    kit.addOverlays(map, carType, reply?.data, {
      carVisible: Boolean(switches().ec),
      labelVisible: switches().ecLabel,
      // Reads `crews` when it is called, so a car drawn earlier gets the crew of the latest
      // answer.
      getCarCompanyInfo: (plate) => crews.get(plate) ?? '',
      handleShowLiveVideo: playVideo,
    })
  }

  // As a layer, the cars are loaded without an argument, which sends null for isTurnOut.
  const loaders: Record<LayerKey, () => Promise<unknown>> = {
    dp: loadDefencePoints,
    pr: () =>
      service.queryDefenceLines().then(
        drawing('pr', (roads) => kit.addOverlays(map, 'polyline_patrolRoad', withLocation<PatrolRoad, Path>(roads))),
        failed('[错误]查询主干道路', '查询主干道路失败'),
      ),
    // The WKT of an area is taken as a single point here, unlike that of a road, which is a path.
    da: () =>
      service.queryDefenceAreas().then(
        drawing('da', (areas) =>
          kit.addOverlays(map, 'polygon_defenseArea', withLocation<DefenceArea, Coordinates>(areas)),
        ),
        failed('[错误]查询所有大型保障区域', '查询大型保障区域信息失败'),
      ),
    ec: getCarOrgInfos,
    // Closed and open gates come as two lists, either of which may be missing, and are drawn in
    // one call.
    fg: () =>
      acceptedData(service.getAllGateSwitch()).then(
        drawing('fg', ({ closeGate, openGate }) =>
          kit.addOverlays(map, 'marker_floodgate', [...(closeGate ?? []), ...(openGate ?? [])]),
        ),
        failed('[错误]获取泄洪闸', '获取泄洪闸失败'),
      ),
    wrf: () =>
      acceptedData(service.getRainGaugeInfoAll()).then(
        drawing('wrf', (gauges) => kit.addOverlays(map, 'marker_rainfall_monitor', gauges, { replace: true })),
        failed('[错误]获取气象监测雨量', '获取气象监测雨量失败'),
      ),
    swrf: () =>
      monitorStatService.getCurrentUserFacilityMonitorByType({ facilityTypeName: 'RF' }).then(
        drawing('swrf', (stations) =>
          kit.addOverlays(map, 'marker_self_rainfall_monitor', stations?.map(ownGauge), { replace: true }),
        ),
        withReason('列表获取失败'),
      ),
  }

  function load(key: LayerKey) {
    if (!loaded.has(key)) void loaders[key]()
  }

  return {
    load,
    getCarOrgInfos,

    /** Follows the switches that differ from what they were. */
    switched(before: LayerSwitches) {
      const now = switches()
      for (const key of layerKeys) {
        if (now[key] === before[key] && now[`${key}Label`] === before[`${key}Label`]) continue
        applySwitches(key)
        // Only the names were switched, which needs neither a request nor a change to the duty
        // points.
        if (now[key] === before[key]) continue
        if (now[key]) load(key)
        if (key !== 'dp' && key !== 'pr') continue
        // The points and roads of the running warning go with the layer of their kind.
        for (const duty of overlaysOf(map, dutyType)) {
          // Lines go with 'pr' and points with 'dp': switching 'pr' off hides the duty roads and
          // leaves the duty points as they are.
          if (Boolean(duty.isLine) === (key === 'pr')) duty.setVisible(Boolean(now[key]))
        }
      }
    },

    /** After the map was cleared: fetches anew what was there. */
    reload() {
      // The keys are copied before the set is cleared, and it must be cleared before loading,
      // because load skips a key that is still in it. Layers switched off in the meantime are
      // fetched too, but stay hidden.
      const keys = [...loaded]
      loaded.clear()
      keys.forEach(load)
    },
  }
}
