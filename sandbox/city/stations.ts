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

export interface Station {
  /** Number of its device. The twelve with a K belong to the city's water-purification company. */
  imei: string
  name: string
  type: StationType
  /** Short name of the sewage system that it lies in. */
  system: string
  x: number
  y: number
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

/** What each system has, and how far from its middle. In 猎德 the gauges hang in wells of the network: S3, S7 and R5. */
const equipment: [type: StationType, name: string, dx: number, dy: number][] = [
  ['WD', '一号窨井', -35, 0],
  ['WD', '二号窨井', 85, 0],
  ['WD', '三号窨井', 40, 12],
  ['RF', '雨量站', 0, 46],
  ['WG', '易涝点', 5, 10],
  ['Pressure', '压力表', -20, -30],
  ['Pure-Pump', '一号泵站', 265, 0],
  ['Pure-Pump', '二号泵站', -400, 150],
  ['CSPS-Sewage', '', 700, -150],
]

const first = 869035000000001

/** Every station of the city: lists, map pictures and charts all stand on these. */
export const stations: Station[] = systems.flatMap((system, place) =>
  equipment.map(([type, name, dx, dy], index) => ({
    imei: index === 2 && place < 12 ? `K${String(place + 1).padStart(4, '0')}` : String(first + place * 100 + index),
    name: name ? system.name + name : system.plant,
    type,
    system: system.name,
    x: system.x + dx,
    y: system.y + dy,
  })),
)
