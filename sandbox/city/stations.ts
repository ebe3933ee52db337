import type { CheckPointClass } from '../../src/net/deviceIot/facilityRecords'
import { quantitiesOf, type Quantity } from './quantities'

/** What is measured or run at a station, under the codes of the monitoring server. */
export const stationTypes = {
  WD: '窨井水位仪',
  RF: '雨量站',
  WG: '易涝点',
  Pressure: '压力表',
  'Pure-Pump': '泵站',
  'CSPS-Sewage': '净水厂',
  'Pure-Sewage': '净水厂进水',
}
export type StationType = keyof typeof stationTypes

export interface Station {
  /** Number of the device. Those with a K belong to the city's water-purification company. */
  imei: string
  /** Id in the register. */
  facilityId: number
  name: string
  type: StationType
  /** Short name of the sewage system that it lies in. */
  system: string
  x: number
  y: number
  quantities: Quantity[]
  /** By whom it is assessed. */
  checkPoint?: CheckPointClass
  ownership: string
  /** Whose pumps or plant it watches, as the monitoring server calls them. */
  unit?: string
  /** Its name in the plans, where that is another one. */
  planned?: string
  /** The register has lost its record. */
  unregistered?: boolean
  /** How many hours before the first morning the device measured for the last time. */
  silent?: number
  /** Its silence has been noticed. */
  offline?: boolean
  /** Only people with this data role see it. */
  dataRole?: number
}

type Middle = [
  system: string,
  x: number,
  y: number,
  plantId: number,
  capacity: number,
  names?: { catchment: string; plant: string; short: string },
]

/** Middles of the areas that drain into one plant, and what that can treat in 10,000 tonnes a day. */
const middles: Middle[] = [
  ['猎德', 42795, 30184, 1, 120],
  ['大坦沙', 33092, 31091, 2, 55],
  ['沥滘', 44019, 21863, 3, 75],
  ['西朗', 32284, 22723, 4, 50],
  ['大沙地', 56362, 26970, 5, 45],
  ['石井污', 31897, 43449, 6, 30, { catchment: '石井污水', plant: '均禾净水厂', short: '均禾' }],
  ['龙归', 41320, 48212, 8, 29],
  ['竹料', 50389, 53471, 9, 6],
  ['京溪', 44435, 37725, 10, 10],
  ['石井净', 34153, 37026, 11, 30, { catchment: '石井净水', plant: '石井净水厂', short: '石井净' }],
  ['健康城', 54689, 57064, 15, 10],
  ['江高', 31260, 48260, 16, 16],
  ['大观', 49741, 35818, 17, 20],
]

/** Each server has its own names for what belongs to a system; two of them fit no rule. */
export const systems = middles.map(([name, x, y, plantId, capacity, names]) => ({
  name,
  x,
  y,
  plantId,
  capacity,
  catchment: `${names?.catchment ?? name}集水区`,
  plant: names?.plant ?? `${name}净水厂`,
  /** How plants are listed, and named in their limits. */
  shortPlant: names?.short ?? name,
  /** How plants were called when their pumps were connected. */
  formerPlant: names ? `${names.catchment}处理厂` : `${name}污水处理厂`,
}))
export type System = (typeof systems)[number]

export const systemOf = ({ system }: Pick<Station, 'system'>) => systems.find(({ name }) => name === system)!

type Line = [name: string, system: string, dx: number, dy: number, usual: number, others?: Partial<Station>]

/** Level gauges, how far from the system's middle, and the water's usual depth. In 猎德 they hang in wells of the network. */
const gauges: Line[] = [
  ['滨江1号井', '猎德', -35, 0, 1.8, { checkPoint: 2, imei: '869029035142040' }],
  ['滨江2号井', '猎德', 85, 0, 0.6, { checkPoint: 1 }],
  ['滨江3号井', '猎德', 40, 12, 0.7],
  ['滨江3号井', '猎德', 145, 0, 0.9],
  ['北岸4号井', '猎德', 205, 0, 0.8, { silent: 26, offline: true }],
  ['石井5号井', '石井污', 20, 0, 0.75, { checkPoint: 1 }],
  ['猎德6号井', '猎德', 115, 0, 0.65, { checkPoint: 4, silent: 3, imei: 'LDZG007' }],
  ['大坦沙7号井', '大坦沙', 20, 0, 2.8, { checkPoint: 3 }],
  ['沥滘8号井', '沥滘', 20, 0, 0.85, { imei: 'LJZG010' }],
  ['西朗9号井', '西朗', 20, 0, 1.75, { unregistered: true }],
  ['大坦沙厂前井', '大坦沙', 60, 0, 0.95, { imei: 'K0001' }],
  ['石井净厂前井', '石井净', 60, 0, 1.1, { imei: 'K0002' }],
  ...['龙归', '竹料', '江高', '健康城', '大观'].map((system, at): Line => [
    `${system}1号井`,
    system,
    20,
    0,
    0.5 + at / 10,
    { ownership: 'Lumeno' },
  ]),
  ...['猎德', '沥滘', '西朗', '大沙地', '石井污', '龙归', '竹料', '京溪', '健康城', '江高'].map((system, at): Line => [
    `${system}厂前井`,
    system,
    60,
    0,
    0.7,
    { imei: `K${String(at + 3).padStart(4, '0')}`, dataRole: 1 },
  ]),
]

const rainGauges = [['东涌', '猎德'], ['大坦沙'], ['沥滘'], ['京溪']].map(([place = '', system = place]): Line => [
  `${place}雨量站`,
  system,
  0,
  46,
  0,
])

const waterLogging: Line[] = [
  ['东涌易涝点', '猎德', 5, 10, 0.12],
  ['西朗易涝点', '西朗', 5, 10, 0.08],
  ['大沙地易涝点', '大沙地', 5, 10, 0.3],
]

const pressureGauges = systems.map(({ name }): Line => [`${name}压力表`, name, -20, -30, 60])

/** The pumps of 大观 are not connected yet. */
const pumps = systems
  .filter(({ name }) => name !== '大观')
  .flatMap(({ name, formerPlant: unit }): Line[] => [
    [`${name}1号泵站`, name, 265, 0, 3.2, { unit }],
    name === '猎德'
      ? ['临江猎德2号泵站', name, -400, 150, 2.8, { unit, planned: '猎德2号泵站' }]
      : [`${name}2号泵站`, name, -400, 150, 2.8, { unit }],
    ...(name === '猎德' ? [['猎德涌水闸', name, -420, 170, 2.1, { unit }] as Line] : []),
  ])

/** Where a plant measures its water: litres a second. */
const plantPoints = systems.flatMap(({ name, plant: unit, capacity }): Line[] => {
  const flow = capacity / 0.00864
  const inlets = name === '大坦沙' ? ['一二期进水', '三期进水'] : ['进水']
  return [
    ...inlets.map((inlet): Line => [name + inlet, name, 700, -150, flow / inlets.length, { unit }]),
    // Its flow meter waits to be connected.
    [`${name}出水`, name, 700, -150, name === '竹料' ? 0 : flow, { unit }],
  ]
})

/** Depths in front of some plants' inlets, with devices of their own. */
const inlets = [
  ['猎德', 'LD01C'],
  ['大坦沙', 'DTS01C'],
  ['沥滘', 'LJ01C'],
].map(([system = '', imei]): Line => {
  const { plant } = systemOf({ system })
  return [plant, system, 700, -150, 4.2, { imei, unit: plant }]
})

let lastId = 0
const build = (type: StationType, lines: Line[]) =>
  lines.map(([name, system, dx, dy, usual, others = {}]): Station => {
    const { x, y } = systemOf({ system })
    const facilityId = ++lastId
    return {
      imei: String(869035000000000 + facilityId),
      facilityId,
      name,
      type,
      system,
      x: x + dx,
      y: y + dy,
      ownership: '排水公司',
      quantities: quantitiesOf[type](usual, { name, ...others }),
      ...others,
    }
  })

/** Everything in the city that measures: lists, map pictures, tables and charts all stand on these. */
export const devices: Station[] = [
  ...build('WD', gauges),
  ...build('RF', rainGauges),
  ...build('WG', waterLogging),
  ...build('Pressure', pressureGauges),
  ...build('Pure-Pump', pumps),
  ...build('CSPS-Sewage', plantPoints),
  ...build('Pure-Sewage', inlets),
]

const isPlant = ({ type }: Station) => type === 'CSPS-Sewage' || type === 'Pure-Sewage'

/** The same as places of the city: a plant is one, however much is measured there. */
export const stations: Station[] = [
  ...devices.filter((device) => !isPlant(device)),
  ...systems.map(({ name, plant }) => ({
    ...devices.find((device) => isPlant(device) && device.system === name)!,
    name: plant,
  })),
]
