import { expect, test } from 'vitest'
import { gaugesAmong, plantsAmong, pumpsAmong } from './checkPoints'

test('a plant with several measuring stations is one point, named after its system', () => {
  const stations = ['石井污', '石井污', '猎德'].map((district2) => ({ district2, UnitsName: `${district2}的厂` }))
  expect(plantsAmong(stations).map(({ checkPoint, title }) => [checkPoint, title])).toEqual([
    ['石井污', '石井污的厂'],
    ['猎德', '猎德的厂'],
  ])
})

test('a pump station bears its name in the plans, where it has one', () => {
  const stations = ['临江猎德2号泵站', '猎德3号泵站', '猎德涌水闸'].map((name) => ({ name, district2: '猎德' }))
  const planned = [{ name: '猎德1号泵站' }, { name: '猎德2号泵站' }]
  expect(pumpsAmong(stations, planned).map(({ checkPoint }) => checkPoint)).toEqual(['猎德2号泵站', '猎德3号泵站'])
})

test('gauges are due where somebody assesses them and the user may check in', () => {
  const gauges = [0, 1, 2, 3].map((checkPoint) => ({
    name: `${checkPoint}号井`,
    facilityTypeName: 'WD',
    checkPoint,
    district2: '猎德集水区',
  })) as Parameters<typeof gaugesAmong>[0]
  const dueFor = (role: string) => gaugesAmong(gauges, (code) => code === role).map(({ checkPoint }) => checkPoint)
  expect(dueFor('checkpoint-leader')).toEqual(['1号井', '2号井'])
  expect(dueFor('checkpoint-worker')).toEqual(['1号井', '2号井', '3号井'])
  expect(dueFor('')).toEqual([])
})
