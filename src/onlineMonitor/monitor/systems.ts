/** The sewage systems among which the user chooses, and where the map shows each whole. */
export interface System {
  text: string
  /** Part of the name under which stations know it; empty for all systems. */
  value: string
  /**
   * `x`, `y` and `zoom` come together or not at all: the entry for the whole city has none, so
   * whoever moves the map must expect them to be undefined.
   */
  x?: number
  y?: number
  zoom?: number
}

/**
 * Each part must fit one system only. 石井污水 and 石井净水 are therefore written out, as 石井 alone would
 * fit both.
 */
export const systems: System[] = [
  { text: '广州市', value: '' },
  { text: '京溪系统', value: '京溪', x: 44435.48963373091, y: 37725.050294302004, zoom: 6 },
  { text: '大观系统', value: '大观', x: 49741.07447113309, y: 35817.82783335475, zoom: 5 },
  { text: '猎德系统', value: '猎德', x: 42795.069686224335, y: 30184.41021302182, zoom: 6 },
  { text: '竹料系统', value: '竹料', x: 50388.62654000473, y: 53471.09741139623, zoom: 5 },
  { text: '龙归系统', value: '龙归', x: 41320.01465278092, y: 48212.493144187676, zoom: 5 },
  { text: '江高系统', value: '江高', x: 31259.891675434166, y: 48259.88396746707, zoom: 5 },
  { text: '健康城系统', value: '健康城', x: 54688.79269990287, y: 57063.91199218993, zoom: 5 },
  { text: '大坦沙系统', value: '大坦沙', x: 33091.55652899806, y: 31090.609942087987, zoom: 5 },
  { text: '大沙地系统', value: '大沙地', x: 56361.607235966105, y: 26969.716283633967, zoom: 6 },
  { text: '沥滘系统', value: '沥滘', x: 44018.77005029181, y: 21863.247737363447, zoom: 6 },
  { text: '西朗系统', value: '西朗', x: 32284.475748369845, y: 22723.145290491884, zoom: 6 },
  { text: '石井污水系统', value: '石井污水', x: 31897.3113364258, y: 43448.834035322594, zoom: 7 },
  { text: '石井净水系统', value: '石井净水', x: 34152.888764247306, y: 37026.06077310945, zoom: 5 },
]

export interface Choice {
  text: string
  value: string
}

/**
 * The values are the results of `levelState` as text. With `warningHeight` 2 and `alarmHeight` 4,
 * a `dValue` of 3 gives 1 and so '1', while 5 gives '2'. Positions in the list are no values: '2'
 * stands before '1'.
 */
export const levelStates: Choice[] = [
  { text: '全部状态', value: '' },
  { text: '超控制水位', value: '2' },
  { text: '满管', value: '1' },
  { text: '低水位', value: '0' },
]

/**
 * Same keys and words as `checkPointNames` in facilityModel.ts, so a change there belongs here
 * too.
 */
export const assessments: Choice[] = [
  { text: '本公司', value: '1' },
  { text: '水务局-排水', value: '2' },
  { text: '水务局-净水', value: '3' },
  { text: '全部测点', value: '' },
]
