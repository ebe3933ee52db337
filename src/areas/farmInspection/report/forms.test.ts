/*
 * Checks the rules of the daily record and the problem report without rendering a form. Forms are
 * built by the same factories that the app uses, then overlaid with the values of a case. Covered
 * are the first fault that is told, the region that a position adds, the recognition of a record
 * that was already stored, and the request that a problem turns into. Only the last test fills the
 * store, through a mocked service.
 */
import { expect, test, vi } from 'vitest'
import { farmInspectionService } from '../farmInspectionService'
import { farmStore } from '../farmStore'
import type { PickedFacility } from '../map/pickedFacility'
import type { FarmInspectionRecord } from '../types'
import { newProblemForm, problemFault, problemRequest } from './problemForm'
import { isStoredAs, newRecordForm, recordFault, recordOf } from './recordForm'
import { addFoundRegion } from './region'

/**
 * A cast stub: only `facilityInfo` is there, so every other property of the facility is undefined
 * in these tests.
 */
const facility = (facilityInfo = {}) => ({ facilityInfo }) as PickedFacility
const running = { waterOut: '正常出水', waterIn: '正常进水', equipment: '正常', runStatus: '正常运行' }

// Each row changes only what it names, on top of findings that are all in order. In the second row
// two findings are blank and the one higher up the form is told.
test.each([
  [{}, undefined],
  [{ waterIn: '', runStatus: '' }, '请把进水口填写完毕'],
  [{ equipment: '无电' }, '机电设备无电应选"未运行"'],
  [{ waterOut: '无出水' }, undefined],
  [{ waterOut: '无出水', waterIn: '无进水', runStatus: '带病运行' }, '既无进水又无出水应选"未运行"'],
  [{ waterOut: '无出水', waterIn: '无进水', equipment: '无电', runStatus: '未运行', hasProblem: true }, undefined],
  [{ hasProblem: true }, '存在未办结问题应选"未运行"或"带病运行"'],
  [{ hasProblem: true, runStatus: '带病运行' }, undefined],
])('a daily record with %o: %s', (findings, fault) => {
  expect(recordFault({ ...newRecordForm(facility()), ...running, ...findings })).toBe(fault)
})

test('the position only adds what the facility does not tell', () => {
  const form = newRecordForm(facility({ district: '白云区' }))
  form.village = '冼村'
  addFoundRegion(form, { countryRegionName: '天河区', town: '石井镇', villageName: '' })
  expect(form).toMatchObject({ district: '白云区', townStreet: '石井镇', village: '冼村' })
})

test.each([
  ['another town takes the village along', {}, { town: '石井镇' }, { townStreet: '石井镇', village: '' }],
  ['the same town leaves it', {}, { town: '冼村镇' }, { townStreet: '冼村镇', village: '冼村' }],
  [
    'a village brings its town',
    {},
    { town: '石井镇', villageName: '石井村' },
    { townStreet: '石井镇', village: '石井村' },
  ],
  ['no village of another town', { town: '冼村镇' }, { town: '石井镇', villageName: '石井村' }, { village: '冼村' }],
])('a region that is found after the user has chosen: %s', (_, known, found, expected) => {
  // `known` is what the facility tells; the town and village assigned here stand for the user's
  // later choice. The last case shows the difference: a town told by the facility stays, so a
  // village found in another town is not taken.
  const form = Object.assign(newRecordForm(facility(known)), { townStreet: '冼村镇', village: '冼村' })
  addFoundRegion(form, found)
  expect(form).toMatchObject(expected)
})

test('only a new record with the same findings is the one that was sent', () => {
  const form = { ...newRecordForm({ facilityUsid: 'V1', facilityInfo: {} } as PickedFacility), ...running }
  const sent = recordOf(form, { id: '1', name: '田野', unitName: '巡查班' })
  const stored = (change = {}): FarmInspectionRecord => ({
    id: 1,
    nwxjFacility: { usid: 'V1' },
    patrolRecordImport: {
      outletCheckItemDescription: '正常出水',
      intakeCheckItemDescription: '正常进水',
      equipmentCheckItemDescription: '正常',
      runningState: '正常运行',
      reportDate: '2026-12-27 10:00:30',
      ...change,
    },
  })
  // One record matches, one differs in a finding, and one has the same findings but was reported a
  // second before the given time.
  const records = [stored(), stored({ runningState: '未运行' }), stored({ reportDate: '2026-12-27 09:59:59' })]
  expect(records.map(isStoredAs(sent, '2026-12-27 10:00:00'))).toEqual([true, false, false])
})

/**
 * Complete but for the next handler and the handling photos, so each test can provoke one fault.
 * The region comes from the facility, and the problem type is only typed, not chosen from the
 * chips.
 */
function filledProblem(reportType?: string) {
  const form = newProblemForm(facility({ lane_way: '村道', district: '区', town: '镇', village: '村' }), { reportType })
  form.picList[0]!.imgIds.push('a', 'b')
  const filled = {
    urgencyLevel: '一般',
    facilityType: '人工湿地',
    problemTypeOther: '异味',
    problemClassify: '运维问题',
    problemDesc: '有异味',
  }
  return Object.assign(form, filled, { dealWay: '上报问题' })
}

test('a problem needs what its way of dealing asks for', () => {
  expect(problemFault(filledProblem())).toBe('请选择下一环处理人')
  expect(problemFault({ ...filledProblem(), dealWay: '自行处理' })).toBe('请上传处理图片')
  // A typed type of blanks alone counts as missing, since no chip is chosen either.
  expect(problemFault({ ...filledProblem(), problemTypeOther: ' ' })).toBe('请把问题类型填写完毕')
})

test('an assessment names no next handler', () => {
  const form = { ...filledProblem('考核问题'), problemType: ['填料堵塞'] }
  expect(problemFault(form)).toBeUndefined()
  // The chosen type and the typed one end up in one field, joined by 、, and the ids of the photos
  // are joined by commas.
  expect(problemRequest(form)).toMatchObject({
    key: 'problemCheckImport',
    fields: { onSitePic: 'a,b', 'problemImport.problemClassification': '填料堵塞、异味' },
  })
})

test('a village is asked for only where the town has any', async () => {
  const towns = [
    { label: '冼村镇', value: [{ label: '冼村', value: '冼村' }] },
    { label: '安隆街道', value: [] },
  ]
  // The spy has to be in place before `need` asks for the districts.
  vi.spyOn(farmInspectionService, 'findAllDisAndTownStreetAndVillageDict').mockResolvedValue({ 镇街单位: towns })
  await farmStore.need('districts')
  const fault = (townStreet: string) =>
    problemFault({ ...filledProblem(), townStreet, village: '', known: { district: '区', townStreet, village: '' } })
  // Being asked for the next handler proves that the village was passed over, as that check comes
  // later. The third town is not in the dictionary at all and is treated like one without
  // villages.
  expect([fault('冼村镇'), fault('安隆街道'), fault('别处街道')]).toEqual([
    '请把所在行政村填写完毕',
    '请选择下一环处理人',
    '请选择下一环处理人',
  ])
})
