/** The sewage systems among which the user chooses, and where the map shows each whole. */
export interface System {
  text: string
  /** Part of the name under which stations know it; empty for all systems. */
  value: string
  /**
   * The place and zoom are left out where no single system is meant, as in the entry for the whole
   * city.
   */
  x?: number
  y?: number
  zoom?: number
}

/**
 * `value` is the bare name, without the suffix of `text`, because passes looks for it inside a
 * station's district2.
 */
const system = (value: string, x: number, y: number, zoom: number): System => ({
  text: `${value}系统`,
  value,
  x,
  y,
  zoom,
})

/**
 * Two systems begin with 石井, so each value must be long enough to tell them apart: 石井污水 finds
 * 石井污水集水区, and 石井 alone would find both.
 */
export const systems: System[] = [
  { text: '广州市', value: '' },
  system('京溪', 44435.48963373091, 37725.050294302004, 6),
  system('大观', 49741.07447113309, 35817.82783335475, 5),
  system('猎德', 42795.069686224335, 30184.41021302182, 6),
  system('竹料', 50388.62654000473, 53471.09741139623, 5),
  system('龙归', 41320.01465278092, 48212.493144187676, 5),
  system('江高', 31259.891675434166, 48259.88396746707, 5),
  system('健康城', 54688.79269990287, 57063.91199218993, 5),
  system('大坦沙', 33091.55652899806, 31090.609942087987, 5),
  system('大沙地', 56361.607235966105, 26969.716283633967, 6),
  system('沥滘', 44018.77005029181, 21863.247737363447, 6),
  system('西朗', 32284.475748369845, 22723.145290491884, 6),
  system('石井污水', 31897.3113364258, 43448.834035322594, 7),
  system('石井净水', 34152.888764247306, 37026.06077310945, 5),
]

export interface Choice {
  text: string
  value: string
}

/**
 * The values are strings because passes compares them as such. '0' is not empty and does narrow
 * the list; only '' asks for nothing.
 */
export const levelStates: Choice[] = [
  { text: '全部状态', value: '' },
  { text: '超控制水位', value: '2' },
  { text: '满管', value: '1' },
  { text: '低水位', value: '0' },
]

export const assessments: Choice[] = [
  { text: '本公司', value: '1' },
  { text: '水务局-排水', value: '2' },
  { text: '水务局-净水', value: '3' },
  { text: '全部测点', value: '' },
]
