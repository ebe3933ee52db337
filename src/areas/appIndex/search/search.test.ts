/*
 * Checks the search box of the map page: which texts are coordinates, whose hits are shown when
 * searches overlap, and what is said when one fails. Both search services are replaced and find
 * nothing unless a test says otherwise. Searches go through `setInputeValue`, and the tests look
 * at the state that it leaves on the page.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import type { FacilityHit, UnitHit } from '@/net/commonService'
import { RequestFailure } from '@/net/requestLayer'
import type { MapPage } from '../page/mapPage'
import { pageWithMap } from '../page/pageForTests'
import { readCoordinates } from '@/location/places'

// A third number is dropped after a plain comma, but not accepted after a full-width one. An empty
// half must give no place: `Number('')` is 0 in JavaScript, so '42795,' could otherwise pass for a
// point with y 0.
it.each([
  ['42795,30184', { x: 42795, y: 30184 }],
  [' 42795.5 , 30184 ', { x: 42795.5, y: 30184 }],
  ['42795，30184', { x: 42795, y: 30184 }],
  ['42795,30184,9.5', { x: 42795, y: 30184 }],
  ['42795 30184', undefined],
  ['42795,天河', undefined],
  ['42795，30184,1', undefined],
  [',', undefined],
  ['，', undefined],
  ['42795,', undefined],
])('reads %j as coordinates: %j', (text, place) => expect(readCoordinates(text)).toEqual(place))

const service = vi.hoisted(() => ({ getFuzzyNamesByFacility: vi.fn(), getUnitByKeyword: vi.fn() }))
vi.mock('@/net/commonService', () => ({ commonService: service }))

let page: MapPage
/**
 * Facilities carry their name in `value1` and units in `name`, so the field tells the two kinds of
 * hit apart.
 */
const found = () => page.searchResource.map((hit) => ('value1' in hit ? hit.value1 : hit.name))
const facilities = (...names: string[]) => ({ records: names.map((value1) => ({ value1 }) as FacilityHit) })
const units = (...names: string[]) => names.map((name) => ({ name }) as UnitHit)

beforeEach(() => {
  page = pageWithMap({ addMapPoint: vi.fn() })
  service.getFuzzyNamesByFacility.mockReset().mockResolvedValue(facilities())
  service.getUnitByKeyword.mockReset().mockResolvedValue(units())
})

/** Begins a search that is answered when the returned function is called. */
function slowly(text: string, name: string) {
  let answer = (_hits: object) => {}
  // The promise hands out its `resolve` at once, so `answer` is ready before the search begins.
  // The delay holds for one call only.
  service.getFuzzyNamesByFacility.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)))
  const search = page.setInputeValue(text)
  return async () => {
    answer(facilities(name))
    await search
  }
}

it('shows what the latest search has found, and nothing once the list was closed', async () => {
  const first = slowly('东', '东濠涌')
  const second = slowly('西', '西朗')
  // The later search is answered first; the older answer then arrives and must not replace 西朗.
  await second()
  await first()
  expect(found()).toEqual(['西朗'])

  const third = slowly('南', '南岗')
  // Closing makes the running search outdated, and its list was already emptied when it began.
  page.closeSearch()
  await third()
  expect([page.searchResourceVisible, found()]).toEqual([false, []])

  const fourth = slowly('北', '北亭')
  // Coordinates open no list, yet they too outdate the search before them.
  await page.setInputeValue('42795,30184')
  await fourth()
  expect([page.searchResourceVisible, found()]).toEqual([false, []])
  expect(page.addMapPoint).toHaveBeenCalledWith({ x: 42795, y: 30184 }, 1)
})

it('takes what one search finds when the other one fails, and says so when nothing is left', async () => {
  service.getFuzzyNamesByFacility.mockRejectedValue(new RequestFailure('地名服务维护中'))
  service.getUnitByKeyword.mockResolvedValueOnce(units('甲单元'))
  await page.setInputeValue('甲')
  expect(found()).toEqual(['甲单元'])

  // The single answer 甲单元 is used up, so units now give an empty list while facilities still fail.
  await page.setInputeValue('甲')
  expect([found(), page.searchFailure]).toEqual([[], '地名服务维护中'])
})

it('asks nothing for a blank text', async () => {
  await page.setInputeValue('  ')
  expect(service.getUnitByKeyword).not.toHaveBeenCalled()
  expect(page.searchResourceVisible).toBe(false)
})
