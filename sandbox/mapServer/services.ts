/*
 * Assembles the table from a service's path to the sublayers drawn for it, joining features from
 * the city's data with styles that turn them into SVG. `features` are callbacks, run by `draw` for
 * each picture, which then drops what lies outside the frame or fails the layer's condition before
 * the style sees it. `rowsOf` numbers sublayers by position, so reordering a list changes which
 * one `show:1` or a condition means. In `vrek/districts_mask`, 北 is 0 and 西 is 4.
 */
import { unitColours } from '../../src/map/legend/planSymbols'
import { households } from '../city/households'
import { featuresOf } from '../city/network'
import { districts, subZones } from '../city/places'
import { receivedLines } from '../city/receptions'
import { boxRing } from '../city/shapes'
import { stations, type StationType } from '../city/stations'
import { units } from '../city/units'
import { earthRiskService, orderLinesService, orderPositionsService } from '../services/appClearDredge/layers'
import { relocatedLines } from '../services/appPipeInspect/relocation'
import { problemLayer } from '../services/problemPointCheck/problems'
import { unitMarksService } from '../services/regulatoryLedger/marksLayer'
import { coverRepairsService } from '../services/wellLidMaintain/onMap'
import { siteLayer } from '../services/siteSupervision/sites'
import { drawBaseMap } from './baseMaps/draw'
import { aerial, terrain } from './baseMaps/palettes'
import { networkService, temporaryChart, wellStyle } from './network'
import { noteFeatures } from './notes'
import type { MapFeature, MapService, Style, Sublayer } from './service'
import { areas, bands, marks } from './styles'

type Box = { xmin: number; ymin: number; xmax: number; ymax: number }
/**
 * Turns an extent into the ring that `areas` closes and fills.
 */
const boxed = ({ xmin, ymin, xmax, ymax }: Box) => boxRing(xmin, ymin, xmax, ymax)

/** Hides what isn't the user's: pale enough to find one's way, too pale to work on. */
const mask = areas({ colour: '#dfe5ea', opacity: 0.8, outline: 0 })

/** Covers a zone, 片区 by 片区. */
const zoneMask = (zone: string): Sublayer => ({
  title: zone,
  // `ZONE` holds the name of the single part, not the zone, so a condition on it can take parts
  // out of the mask one at a time. If none is left, `draw` skips the style and nothing is covered.
  features: () =>
    subZones
      .filter((part) => part.zone === zone)
      .map(({ name, extent }) => ({ path: boxed(extent), fields: { ZONE: name } })),
  style: mask,
})

/**
 * Returns a function, so the stations are filtered when a picture is drawn, not when this table is
 * built. The path has one vertex, which makes each station a point.
 */
const stationsOf = (type: StationType) => () =>
  stations
    .filter((station) => station.type === type)
    .map(({ x, y, name, imei, system }): MapFeature => ({ path: [[x, y]], fields: { name, imei, system } }))

/** In the legend's colours. */
const unitStyle: Style = (features, frame) =>
  Object.entries(unitColours)
    .map(([kind, colour]) => {
      // `includes` looks for the kind anywhere in `road`: a unit that names two kinds is painted
      // once in each colour, the later over the earlier, and one that names none gets no fill
      // here.
      const alike = features.filter(({ fields }) => fields.road?.includes(kind))
      return areas({ colour, name: 'name', namedBelow: 1.5 })(alike, frame)
    })
    .join('')

/**
 * Passed for 雨水, 污水 and 雨污合流 alike in `standardCache`, whereas `standard` gives no colours of its
 * own.
 */
const grey = '#7d8790'

/** What the map server draws, by the path of each service. An area adds its own here. */
export const services: Record<string, MapService> = {
  terrain: [{ title: '广州地形图', style: (_, frame) => drawBaseMap(frame, terrain) }],
  aerial: [{ title: '影像图', style: (_, frame) => drawBaseMap(frame, aerial) }],

  run: networkService('default'),
  standard: networkService('standard'),
  standardCache: networkService('standard', { 雨水: grey, 污水: grey, 雨污合流: grey }),

  received: [{ title: '已接收管线', features: () => receivedLines(false), style: bands('#17a35a') }],
  extraReceived: [{ title: '额外接收管线', features: () => receivedLines(true), style: bands('#e08a00') }],

  drainageUnits: [
    {
      title: '排水单元',
      // `road` has to be among the fields, because `unitStyle` picks the colour by it.
      features: () =>
        units.map(({ ring, cuuid, name, road, zone }) => ({ path: ring, fields: { cuuid, name, road, zone } })),
      // SVG paints in document order, so the chart comes second to lie over the coloured units.
      // Both get the same features, already narrowed to the frame and the condition.
      style: (features, frame) => unitStyle(features, frame) + temporaryChart(features, frame),
    },
  ],
  subZones: [
    {
      title: '片区',
      // The zone is put before the name because this text is written on the map. It shows while a
      // pixel covers less than 100 metres and is gone at exactly 100.
      features: () =>
        subZones.map(({ name, zone, extent }) => ({ path: boxed(extent), fields: { name: `${zone}${name}`, zone } })),
      style: areas({ colour: '#8a5a00', opacity: 0.06, outline: 2, name: 'name', namedBelow: 100 }),
    },
  ],
  connectionWells: [
    {
      title: '接户井',
      // This choice by subtype comes before any condition of the request, which can only narrow it
      // further.
      features: () => featuresOf().filter(({ fields }) => fields.subtype === '接驳井'),
      style: wellStyle,
    },
  ],
  sewageUsers: [
    {
      title: '排水户',
      // `households.value` is read inside the callback, so each picture shows the current list.
      // There is no `name` field, so `marks` falls back to an empty text and only the sign 户 is
      // seen.
      features: () => households.value.map(({ x, y, cuuid }) => ({ path: [[x, y]], fields: { cuuid } })),
      style: marks('#17804a', '户'),
    },
  ],

  sites: siteLayer,
  coverRepairs: coverRepairsService,
  earthRisk: earthRiskService,
  problems: problemLayer,

  pumpStations: [{ title: '泵站', features: stationsOf('Pure-Pump'), style: marks('#0a5c8f', '泵') }],
  plants: [{ title: '净水厂', features: stationsOf('CSPS-Sewage'), style: marks('#0b7a6f', '净') }],
  branches: [
    {
      title: '管理单元',
      features: () => districts.map(({ name, zone, extent }) => ({ path: boxed(extent), fields: { name, zone } })),
      style: areas({ colour: '#0a3c63', opacity: 0.05, outline: 2.5, name: 'name', namedBelow: 100 }),
    },
  ],

  // The app knows these by their addresses, and their sublayers by place.
  'vrek/districts_mask': ['北', '中', '东', '南', '西'].map(zoneMask),
  'vrek/country_region_mask': [
    {
      title: '行政区',
      // The field is called 名称 here, unlike `name` in `branches`, so conditions on this layer must
      // use that key. `mask` writes no names and doesn't need it.
      features: () => districts.map(({ name, extent }) => ({ path: boxed(extent), fields: { 名称: name } })),
      style: mask,
    },
  ],
  'vrek/qs_line': orderLinesService,
  'vrek/qs_position': orderPositionsService,
  'vrek/UNIT_MARK': unitMarksService,
  'ulvo/chart_remark_test': [{ title: '标注', features: noteFeatures, style: marks('#b4232a', '注', 'mark') }],
  'ulvo/modify_state': [{ title: '迁改管线', features: relocatedLines, style: bands('#8a3ffc') }],
  'vrek/chart_remark': [
    {
      title: '运行图标注',
      sublayers: [{ title: '标注', features: noteFeatures, style: marks('#b4232a', '注', 'mark') }],
    },
  ],
}
