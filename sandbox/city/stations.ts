import type { CheckPointClass } from '../../src/net/deviceIot/facilityRecords'
import type { Account } from '../accounts'

/** What is measured or run at a station, under the codes of the monitoring server. */
export const stationTypes = {
  WD: '窨井水位仪',
  RF: '雨量站',
  WG: '易涝点',
  Pressure: '压力表',
  'Pure-Pump': '泵站',
  'CSPS-Sewage': '净水厂',
}
export type StationType = keyof typeof stationTypes

/** A quantity that a device measures, and how much of it there usually is. */
export interface Quantity {
  itemTypeName: string
  itemName?: string
  name: string
  measureUnit?: string
  usual: number
  warningHeight?: number
  alarmHeight?: number
  controlHeight?: number
  /** At the inlet of a plant: the point that the value belongs to. */
  monitorPosition?: string
}

export interface Station {
  /** Number of its device. Those with a K belong to the city's water-purification company. */
  imei: string
  /** Its number in the register; 0 where it has never been registered. */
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
  /** Hours since the device was last heard of. */
  silent?: number
  /** Nothing comes from a silent device; a slow one is only late. */
  offline?: boolean
  /** Only who has this data role sees it. */
  dataRole?: number
}

/** Middles of the areas that drain into one plant. Two areas are called otherwise than their system. */
const middles: [system: string, x: number, y: number, catchment?: string, plant?: string][] = [
  ['猎德', 42795, 30184],
  ['大坦沙', 33092, 31091],
  ['沥滘', 44019, 21863],
  ['西朗', 32284, 22723],
  ['大沙地', 56362, 26970],
  ['石井污', 31897, 43449, '石井污水', '均禾净水厂'],
  ['龙归', 41320, 48212],
  ['竹料', 50389, 53471],
  ['京溪', 44435, 37725],
  ['石井净', 34153, 37026, '石井净水', '石井净水厂'],
  ['健康城', 54689, 57064],
  ['江高', 31260, 48260],
  ['大观', 49741, 35818],
]

export const systems = middles.map(([name, x, y, catchment = name, plant = `${name}净水厂`]) => ({
  name,
  catchment: `${catchment}集水区`,
  plant,
  x,
  y,
}))
export const systemOf = ({ system }: Pick<Station, 'system'>) => systems.find(({ name }) => name === system)!

type Line = [name: string, system: string, dx: number, dy: number, level: number, others?: Partial<Station>]

/** Level gauges, their places from the system's middle, and the water's depth. In 猎德 they hang in wells of the network. */
const gauges: Line[] = [
  ['滨江1号井', '猎德', -35, 0, 1.8, { checkPoint: 2, imei: '869029035142040' }],
  ['滨江2号井', '猎德', 85, 0, 0.6, { checkPoint: 1 }],
  ['滨江3号井', '猎德', 40, 12, 0.7],
  ['滨江3号井', '猎德', 145, 0, 0.9],
  ['北岸4号井', '猎德', 205, 0, 0.8, { silent: 26, offline: true }],
  ['石井5号井', '石井污', 20, 0, 0.75],
  ['大坦沙6号井', '大坦沙', 20, 0, 2.7, { checkPoint: 3 }],
  ['猎德7号井', '猎德', 115, 0, 0.65, { checkPoint: 4, silent: 3, imei: 'LDZG007' }],
  ['沥滘8号井', '沥滘', 20, 0, 0.85, { imei: 'LJZG010' }],
  ['西朗9号井', '西朗', 20, 0, 1.65, { facilityId: 0 }],
  ['大坦沙未知点', '大坦沙', 60, 0, 0.95, { imei: 'K0001' }],
  ['石井净未知点', '石井净', 20, 0, 1.1, { imei: 'K0002' }],
  ...['龙归', '竹料', '江高', '健康城', '大观'].map(
    (system, at): Line => [`${system}1号井`, system, 20, 0, 0.5 + at / 10, { ownership: 'Lumeno' }],
  ),
  ...systems
    .filter(({ name }) => !['大坦沙', '石井净', '猎德'].includes(name))
    .map(
      ({ name }, at): Line => [
        `${name}未知点`, name, 60, 0, 0.7 + at / 10, { imei: `K${String(at + 3).padStart(4, '0')}`, dataRole: 1 },
      ],
    ),
]

const rainGauges: Line[] = [
  ['东涌雨量站', '猎德', 0, 46, 0],
  ['大坦沙雨量站', '大坦沙', 0, 46, 0],
  ['沥滘雨量站', '沥滘', 0, 46, 0],
  ['京溪雨量站', '京溪', 0, 46, 0],
]

const waterLogging: Line[] = [
  ['东涌易涝点', '猎德', 5, 10, 0.12],
  ['西朗易涝点', '西朗', 5, 10, 0.08],
  ['大沙地易涝点', '大沙地', 5, 10, 0.3],
]

const pressures = systems.map(({ name }): Line => [`${name}压力表`, name, -20, -30, 60])

const pumps = [
  ...systems.flatMap(({ name }): Line[] => [
    [`${name}1号泵站`, name, 265, 0, 3.2],
    [`${name}2号泵站`, name, -400, 150, 2.8],
  ]),
  ['猎德涌水闸', '猎德', -420, 170, 2.1] as Line,
]

const plants = systems.map(({ name, plant }): Line => [plant, name, 700, -150, 0])

const depth = { itemTypeName: 'ultrasoundWaterLine', name: '测量水深', measureUnit: 'm' }

const quantitiesOf: Record<StationType, (level: number, others: Partial<Station>) => Quantity[]> = {
  WD: (level, { checkPoint }) => [
    { ...depth, usual: level, warningHeight: 1.5, alarmHeight: 2.5, controlHeight: 2.1 },
    {
      ...{ itemTypeName: 'urbanWaterLine', name: '城建液位', measureUnit: 'm', usual: level + 5.5 },
      ...{ warningHeight: 7, alarmHeight: 8, controlHeight: 7.6 },
    },
    { itemTypeName: 'voltage', name: '电压', measureUnit: 'V', usual: 3.6 },
    { itemTypeName: 'signalStrength', name: '信号强度', measureUnit: 'dBm', usual: -75 },
    ...(checkPoint === 1
      ? [
          { itemTypeName: 'cod', name: '化学需氧量', measureUnit: 'mg/L', usual: 182 },
          { itemTypeName: 'ammonia', name: '氨氮浓度', measureUnit: 'mg/L', usual: 21 },
        ]
      : []),
  ],
  RF: () => [{ itemTypeName: 'rainfall', itemName: '降雨量', name: '降雨量', measureUnit: 'mm', usual: 0 }],
  WG: (level) => [{ ...depth, name: '积水深度', usual: level }],
  Pressure: (level) => [{ itemTypeName: 'pressure', name: '瞬时压力', measureUnit: 'Pa', usual: level }],
  'Pure-Pump': (level) => [
    { itemTypeName: 'COD01', itemName: '进水', name: 'COD', measureUnit: 'mg/L', usual: 176 },
    { itemTypeName: 'LIT01', itemName: '集水池', name: '集水池水深', measureUnit: 'm', usual: level },
    { itemTypeName: 'FQIT01', itemName: '出水', name: '瞬时流量', measureUnit: 'm³/h', usual: 2400 },
  ],
  'CSPS-Sewage': () => [],
}

let lastNumber = 0

const build = (type: StationType, lines: Line[]) =>
  lines.map(([name, system, dx, dy, level, others = {}]): Station => {
    const middle = systemOf({ system })
    const number = ++lastNumber
    return {
      ...{ imei: String(869035000000000 + number), facilityId: number, name, type, system },
      ...{ x: middle.x + dx, y: middle.y + dy, ownership: '排水公司' },
      quantities: quantitiesOf[type](level, others),
      ...others,
    }
  })

/** Every station of the city: lists, map pictures and charts all stand on these. */
export const stations: Station[] = [
  ...build('WD', gauges),
  ...build('RF', rainGauges),
  ...build('WG', waterLogging),
  ...build('Pressure', pressures),
  ...build('Pure-Pump', pumps),
  ...build('CSPS-Sewage', plants),
]

/** What somebody may see, of the types asked for ("WD,RF,WG"). */
export const stationsFor = ({ dataRoles }: Account, types: string) =>
  stations.filter(
    ({ type, dataRole }) => types.split(',').includes(type) && (!dataRole || dataRoles.some(({ id }) => id === dataRole)),
  )
