/*
 * Checks that photos and their ids stay matched index for index while photos come and go. `shown`
 * reduces a group to one string of urls and its list of ids, so both can be compared at a glance.
 */
import { expect, test } from 'vitest'
import { addPhoto, removePhoto, type PhotoGroup } from './photoGroups'

const photo = (url: string) => ({ url, showDelOperation: false })
const group = (urls: string, ids?: string[]): PhotoGroup => ({ uploadImgs: [...urls].map(photo), imgIds: ids })
const shown = ({ uploadImgs, imgIds }: PhotoGroup) => [uploadImgs.map(({ url }) => url).join(''), imgIds]

test('an id stands where its photo stands, also behind photos that came without one', () => {
  const fresh = group('')
  addPhoto(fresh, photo('a'), '1')
  expect(shown(fresh)).toEqual(['a', ['1']])

  const older = group('ab')
  addPhoto(older, photo('c'), '3')
  expect(shown(older)).toEqual(['abc', ['', '', '3']])
})

test('a photo is taken out by its id, wherever the list has moved it since the tap', () => {
  const scene = group('abc', ['1', '2', '3'])
  const tapped = scene.uploadImgs[1]!
  // Meanwhile another photo goes, and the screen reads its list anew.
  scene.uploadImgs = [...'bc'].map(photo)
  scene.imgIds = ['2', '3']
  // `tapped` is no object of the new list any more, so only its id finds the photo, now at index
  // 0.
  removePhoto(scene, tapped, '2')
  expect(shown(scene)).toEqual(['c', ['3']])
  // The id is gone, so nothing is cut; a repeated removal must not take a neighbour.
  removePhoto(scene, tapped, '2')
  expect(shown(scene)).toEqual(['c', ['3']])
})

test('a photo that was never stored is found as itself', () => {
  const scene = group('abc', ['1'])
  // Index 1 lies behind the end of the one id, which therefore stays.
  removePhoto(scene, scene.uploadImgs[1]!)
  expect(shown(scene)).toEqual(['ac', ['1']])
})
