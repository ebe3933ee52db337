/*
 * Checks how a scanned address or a typed code becomes a video number, or a fault to show.
 */
import deployment from '@settings'
import { expect, test } from 'vitest'
import { getVideoNoFromUrl, resolveCamera, videoField } from './bodyCamera'

const platform = deployment.bodyCameraUrlPrefix

// What follows a second "?" is dropped. The prefix must stand before the first one, and an empty
// `puid` counts as missing.
test.each([
  [`${platform}?domain=a&puid=b?x`, { videoNo: 'domain=a&puid=b' }],
  [`http://elsewhere/?domain=a&puid=b&from=${platform}`, { fault: '二维码格式不正确' }],
  [`${platform}?domain=a&puid=`, { fault: '二维码参数不正确' }],
  [platform, { fault: '二维码参数不正确' }],
])('a scan of %s', (text, reading) => expect(getVideoNoFromUrl(text, true)).toEqual(reading))

// "0012号" is read as 12. Camera 13 exists, but its address has no query; 99 matches no camera.
test.each([
  ['', { videoNo: 'scanned' }],
  ['0012号', { videoNo: 'domain=a&puid=b', equipmentId: 12 }],
  ['13', { fault: '视频编码参数不正确' }],
  ['99', { fault: '您所录入的视频编码不存在' }],
])('the typed code "%s"', (deviceCode, reading) => {
  const cameras = [
    { equipmentId: 12, videoOrder: `${platform}?domain=a&puid=b` },
    { equipmentId: 13, videoOrder: platform },
  ]
  expect(resolveCamera({ deviceCode, videoNo: 'scanned' }, cameras)).toEqual(reading)
})

test('a value ends at a second "="', () => expect(videoField('puid=1&GBtdid=44=01', 'GBtdid')).toBe('44'))
