import type { Coordinates, Path } from '../../src/map/geometry'
import { followed, registered, reversed, type Feature, type Sort, type Table } from './features'
import { featuresIn, quarters, type Quarter } from './quarters'

type Fields = Feature['fields']

const count = (last: number) => Array.from({ length: last }, (_, index) => index + 1)

/**
 * One small neighbourhood with everything that can be met in the street. Numbers name the features: S for sewage,
 * R for rain and M for combined wells, the pipe behind each well under the same letter in lower case.
 */
function neighbourhood(): Feature[] {
  const features: Feature[] = []
  const add = (table: Table, usid: string, path: Path, fields: Fields, schame: Feature['schame'] = 'default') =>
    features.push({ table, schame, path, fields: { usid, ...fields } })
  const find = (usid: string) => features.find(({ fields }) => fields.usid === usid)!

  /** Ground lies at 8 m. */
  const well = (usid: string, at: Coordinates, sort: Sort, bottom: number, fields: Fields = {}) =>
    add('PS_WELL_ZY', usid, [at], { sort, subtype: '检查井', sur_h: '8', bottom_h: bottom.toFixed(2), ...fields })
  /** Runs from point to point, with its ends on their bottoms. */
  const line = (table: Table, usid: string, from: string, to: string, fields: Fields) => {
    const [start, end] = [find(from), find(to)]
    const [beg_h = '', end_h = ''] = [start.fields.bottom_h, end.fields.bottom_h]
    const sort = start.fields.sort ?? ''
    const own = {
      start_usid: from,
      end_usid: to,
      sort,
      beg_h,
      end_h,
      material: '钢筋混凝土',
      grade: '支管',
      pipeType: '',
    }
    add(table, usid, [start.path[0]!, end.path[0]!], { ...own, ...fields }, start.schame)
  }
  const pipe = (usid: string, from: string, to: string, d_s: number, fields: Fields = {}) =>
    line('PS_PIPE_ZY', usid, from, to, { d_s: String(d_s), ...fields })

  // The sewer under the street, 360 m eastward into a pump well.
  for (const i of count(12)) well(`S${i}`, [42700 + 30 * (i - 1), 30184], '污水', 5 - i * 0.05)
  well('S13', [43060, 30184], '污水', 4.35, {
    subtype: '泵井',
    name: '猎德一号泵井',
    state: '按预警启闭',
    pump_purpost: '提升,排污',
    flow: '0.8',
    ...contacts,
  })
  for (const i of count(12)) pipe(`s${i}`, `S${i}`, `S${i + 1}`, 600, { grade: '主干管' })

  // The storm drain beside it, out to the canal.
  for (const i of count(12)) well(`R${i}`, [42715 + 30 * (i - 1), 30196], '雨水', 6 - i * 0.05)
  add('PS_SPOUT_ZY', 'O1', [[43097, 30196]], { sort: '雨水', runState: '畅通', sur_h: '7.5', bottom_h: '5.30' })
  add('PS_PM_ZY', 'F1', [[43090, 30196]], { sort: '雨水', sur_h: '7.5', bottom_h: '5.30' })
  for (const i of count(12)) pipe(`r${i}`, `R${i}`, i < 12 ? `R${i + 1}` : 'O1', 800, { grade: '干管' })
  add('PS_T_POINT_ZY', 'T1', [[42880, 30196]], { sort: '雨水', sur_h: '8', bottom_h: '5.68' })
  for (const i of count(12)) {
    const inlet = { sort: '雨水', subtype: '', sur_h: '8', bottom_h: '7.20' }
    add('PS_COMB_ZY', `C${i}`, [[42715 + 30 * (i - 1), 30202]], inlet)
    pipe(`c${i}`, `C${i}`, `R${i}`, 300, { grade: '收集管' })
  }

  // An old combined sewer from the north, wrongly joined to the sewage.
  for (const i of count(7)) well(`M${i}`, [42820, 30394 - 30 * (i - 1)], '雨污合流', 6.4 - i * 0.05)
  for (const i of count(7)) pipe(`m${i}`, `M${i}`, i < 7 ? `M${i + 1}` : 'S5', 500)

  // A branch that leads nowhere, and a well without pipes.
  well('D1', [42940, 30154], '污水', 4.5)
  well('D2', [42940, 30124], '污水', 4.45)
  pipe('d1', 'S9', 'D1', 400)
  pipe('d2', 'D1', 'D2', 400)
  well('I1', [42880, 30130], '污水', 5)

  // The canal, southward to a gate.
  for (const i of count(5)) {
    add('PS_DIR_POINT_ZY', `K${i}`, [[43100, 30350 - 50 * i]], {
      sort: '雨水',
      subtype: '',
      sur_h: '7.5',
      bottom_h: (4 - i * 0.05).toFixed(2),
    })
  }
  add('PS_P_DRAINGATE_ZY', 'G1', [[43100, 30050]], {
    sort: '雨水',
    name: '猎德涌一号闸',
    state: '常开',
    subtype: '手动控制',
    gate_property: '泄洪,防潮',
    canalBox: '猎德涌渠箱',
    riverName: '猎德涌',
    sur_h: '7.5',
    bottom_h: '3.70',
    ...contacts,
  })
  for (const i of count(5)) {
    line('PS_CANAL_ZY', `k${i}`, `K${i}`, i < 5 ? `K${i + 1}` : 'G1', { width: '2', height: '1.5', grade: '主干管' })
  }

  // Where the households of unit 甲 are joined to the sewers.
  const connections: [string, number, Sort, string][] = [
    ['JS1', 42790, '污水', 'S4'],
    ['JR1', 42775, '雨水', 'R3'],
    ['JH1', 42760, '雨污合流', 'S3'],
    ['JS2', 42800, '污水', 'S4'],
  ]
  for (const [usid, x, sort, to] of connections) {
    well(usid, [x, 30216], sort, 6.5, { subtype: '接驳井', error_mixed: usid === 'JH1' ? '是' : '否' })
    pipe(usid.toLowerCase(), usid, to, 300, { grade: '收集管' })
  }

  add(
    'GS_FNORTNLN_ZY',
    'w1',
    [
      [42700, 30181],
      [43060, 30181],
    ],
    { d_s: '400', material: '球墨铸铁' },
  )

  // What a unit has drawn itself and nobody has checked yet.
  for (const i of [1, 2]) {
    add(
      'PS_WELL_ZY',
      `TW${i}`,
      [[42780, 30250 - 10 * i]],
      {
        sort: '污水',
        subtype: '检查井',
        sur_h: '8',
        bottom_h: (7 - i * 0.05).toFixed(2),
      },
      'gzgxchartTemp',
    )
  }
  pipe('tw1', 'TW1', 'TW2', 200)

  for (const i of [1, 2]) {
    add('VILLAGEWU_FACILITIES_POINT', `V${i}`, [[42795, 30150 + 300 * i]], {
      name: `猎德村${i}号处理点`,
      facility_no: `NW-${i}`,
      facility_type: '污水处理设施',
      sewage_system: '猎德',
      current_village: '猎德村',
    })
  }
  return features
}

const contacts = {
  watchPerson: '吴刚',
  watchPhone: '13800001001',
  edgePerson: '郑洁',
  edgePhone: '13800001002',
  distirctPerson: '梁勇',
  distirctPhone: '13800001003',
}

/** The same neighbourhood in another place, under numbers of its own. */
const moved = (features: Feature[], dx: number, prefix: string): Feature[] =>
  features.map((feature) => {
    const fields = { ...feature.fields }
    for (const name of ['usid', 'start_usid', 'end_usid']) if (fields[name]) fields[name] = prefix + fields[name]
    return { ...feature, fields, path: feature.path.map(([x = 0, y = 0]) => [x + dx, y]) }
  })

/** The standard library is older than what people have found in the street since. */
function standardLibrary(working: Feature[]): Feature[] {
  return working
    .filter(({ schame, fields }) => schame === 'default' && fields.usid !== 'M3')
    .map((feature) => followed(feature, 'S6', [42850, 30182.5]))
    .flatMap((feature): Feature[] => {
      const { usid } = feature.fields
      if (usid === 's4') return [reversed({ ...feature, fields: { ...feature.fields, d_s: '500' } })]
      return usid === 'C4' ? [feature, { ...feature, table: 'PS_WELL_ZY' }] : [feature]
    })
    .map((feature) => ({ ...feature, schame: 'standard' }))
}

const farmFacility = (number: number, at: Coordinates, name: string, fields: Fields): Feature => ({
  table: 'VILLAGEWU_FACILITIES_POINT',
  schame: 'default',
  path: [at],
  fields: { usid: `V${number}`, facility_no: `NW-${number}`, name, facility_type: '污水处理设施', ...fields },
})

/** Beside V1 and V2: one with gaps in its record, one that cannot be reported on, and some in other villages. */
const farmFacilities = [
  farmFacility(3, [42740, 30100], '冼村提升泵站', {
    facility_type: '提升泵站',
    road: '',
    addr: '',
    current_area: '',
    current_town: '',
  }),
  farmFacility(4, [42850, 30090], '冼村旧处理点', { cuuid: '', current_village: '冼村' }),
  farmFacility(5, [42770, 30140], '冼村人工湿地', { facility_type: '人工湿地', current_village: '冼村' }),
  farmFacility(6, [43300, 31400], '棠下村处理点', { current_village: '棠下村' }),
  farmFacility(7, [42300, 31650], '登峰村处理点', { current_village: '登峰村' }),
]

export function seedFeatures(around: Quarter[] = quarters): Feature[] {
  const working = neighbourhood()
  const street = [...working, ...standardLibrary(working)]
  const features = [...street, ...moved(street, -2500, 'YX-'), ...around.flatMap(featuresIn)].map((feature, index) =>
    registered(feature, index + 1),
  )
  // Nobody has corrected anything in the quarters yet: the standard library holds them as they are.
  const copies = features.slice(street.length * 2).map((feature, index): Feature => ({
    ...feature,
    schame: 'standard',
    fields: { ...feature.fields, objectid: String(features.length + index + 1) },
  }))
  const all = [...features, ...copies]
  return [...all, ...farmFacilities.map((feature, index) => registered(feature, all.length + index + 1))]
}
