/*
 * Reads the mask's `hidden` flag and text after events on the bus and after holds that are
 * released out of order. The holders are shared by the whole module, so each test has to give back
 * every hold it takes.
 */
import { expect, it } from 'vitest'
import { eventBus } from './eventBus'
import { driveLoadingMask, holdMask } from './loadingMask'

it('is a plain switch with a text', () => {
  const mask = document.createElement('div')
  mask.innerHTML = '<p class="loadingText"></p>'
  driveLoadingMask(mask)
  const state = () => [mask.hidden, mask.textContent]
  expect(state()).toEqual([false, ''])

  eventBus.emit('loading-start', '正在获取定位信息')
  eventBus.emit('loading-start')
  expect(state()).toEqual([false, '正在获取定位信息'])

  // One end is enough for two starts.
  eventBus.emit('loading-end')
  expect(state()).toEqual([true, ''])
  eventBus.emit('loading-start')
  expect(state()).toEqual([false, ''])
})

it('says nothing of work that is over, while other work keeps it up', () => {
  const mask = document.createElement('div')
  mask.innerHTML = '<p class="loadingText"></p>'
  driveLoadingMask(mask)
  const state = () => [mask.hidden, mask.textContent]

  const endReview = holdMask()
  const endPhotos = holdMask('图片上传中')
  const endSearch = holdMask('正在定位')
  // Review and search still hold. The newest text left, that of the search, is sent again.
  endPhotos()
  expect(state()).toEqual([false, '正在定位'])
  endSearch()
  // Review holds without a text, so an empty one is sent.
  expect(state()).toEqual([false, ''])
  endReview()
  expect(state()).toEqual([true, ''])
})
