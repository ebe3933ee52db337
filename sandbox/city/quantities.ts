import { chance } from './readings'
import type { Station, StationType } from './stations'

/** Something that a device measures, and how much of it there usually is. */
export interface Quantity {
  /** With the device's number the name of its history. */
  itemTypeName: string
  itemName?: string
  name: string
  measureUnit?: string
  usual: number
  /** What the value is counted from, where that isn't 0. */
  datum?: number
  /** Taken by hand, once a day. */
  sampled?: boolean
  warningHeight?: number
  alarmHeight?: number
  controlHeight?: number
  /** In front of a plant: the point of the plant to which the value belongs. */
  monitorPosition?: string
}

/** The well in which a level gauge hangs, in metres. */
export const well = { diameter: 1, wellHeight: 6, elevation: 9.5, wellDepth: 3.5 }

const depth = { itemTypeName: 'ultrasoundWaterLine', name: '测量水深', measureUnit: 'm' }
const perLitre = 'mg/L'

/** No two stations are alike: a round figure a little above or below another. */
const near = (usual: number, name: string) => Math.round(usual * (0.85 + 0.3 * chance(name)))

export const quantitiesOf: Record<
  StationType,
  (usual: number, station: Pick<Station, 'name' | 'checkPoint'>) => Quantity[]
> = {
  WD: (usual, { checkPoint }) => [
    { ...depth, usual, warningHeight: 1.5, alarmHeight: 2.5, controlHeight: 2.1 },
    {
      itemTypeName: 'urbanWaterLine',
      name: '城建液位',
      measureUnit: 'm',
      usual,
      datum: 5.5,
      warningHeight: 7,
      alarmHeight: 8,
      controlHeight: 7.6,
    },
    { itemTypeName: 'voltage', name: '电压', measureUnit: 'V', usual: 3.6 },
    { itemTypeName: 'signalStrength', name: '信号强度', measureUnit: 'dBm', usual: -75 },
    // The company itself also takes samples where it assesses.
    ...(checkPoint === 1
      ? [
          { itemTypeName: 'cod', name: '化学需氧量', measureUnit: perLitre, usual: 182, sampled: true },
          { itemTypeName: 'ammonia', name: '氨氮浓度', measureUnit: perLitre, usual: 21, sampled: true },
        ]
      : []),
  ],
  RF: (usual) => [{ itemTypeName: 'rainfall', itemName: '降雨量', name: '降雨量', measureUnit: 'mm', usual }],
  WG: (usual) => [{ ...depth, name: '积水深度', usual }],
  Pressure: (usual) => [{ itemTypeName: 'pressure', name: '瞬时压力', measureUnit: 'Pa', usual }],
  'Pure-Pump': (usual, { name }) => [
    { itemTypeName: 'COD01', itemName: '进水', name: '进水COD', measureUnit: perLitre, usual: near(176, name) },
    { itemTypeName: 'LIT01', itemName: '集水池', name: '集水池水深', measureUnit: 'm', usual },
    { itemTypeName: 'FQIT01', itemName: '出水', name: '出水瞬时流量', measureUnit: 'm³/h', usual: near(2400, name) },
  ],
  'CSPS-Sewage': (usual, { name }) => {
    const [cod, ammonia] = name.includes('进水') ? [190, 20] : [16, 0.8]
    return [
      ...(usual
        ? [{ itemTypeName: 'Z10', itemName: '水流量', name: '水流量', measureUnit: 'L/s', usual: near(usual, name) }]
        : []),
      { itemTypeName: 'Z20', itemName: 'CODcr', name: 'COD', measureUnit: perLitre, usual: near(cod, name) },
      {
        itemTypeName: 'Z30',
        itemName: '氨氮',
        name: '氨氮',
        measureUnit: perLitre,
        usual: near(ammonia * 10, name) / 10,
      },
      { itemTypeName: 'Z60', itemName: 'pH', name: 'pH', usual: 7.1 },
    ]
  },
  'Pure-Sewage': (usual, { name }) => {
    const points = name === '大坦沙净水厂' ? ['大坦沙一二期进水', '大坦沙三期进水'] : [name.replace('净水厂', '进水')]
    return points.map((monitorPosition, at) => ({
      itemTypeName: `LIT0${at + 1}`,
      itemName: '进水',
      name: '进水水深',
      measureUnit: 'm',
      usual,
      monitorPosition,
    }))
  },
}
