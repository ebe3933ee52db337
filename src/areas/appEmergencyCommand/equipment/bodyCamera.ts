import deployment from '@settings'
import { accepted, emergencyService, type BodyCameraEntry } from '@/net/emergencyService'
import { orSay } from '../feedback'

/** A camera is named either by the code printed on it, or by the video number in its QR code. */
export interface CameraChoice {
  deviceCode: string
  videoNo: string
}

type Reading = { videoNo: string; equipmentId?: number; fault?: undefined } | { fault: string }

/** One of the pairs that a video number consists of. They are not encoded. */
export const videoField = (videoNo: string, name: string) =>
  videoNo
    .split('&')
    .map((pair) => pair.split('='))
    .find(([key]) => key === name)?.[1]

/** The video number is the query of a camera's address on the video platform. */
export function getVideoNoFromUrl(url: string, isScanned: boolean): Reading {
  const source = isScanned ? '二维码' : '视频编码'
  const [address = '', videoNo = ''] = url.split('?')
  if (!address.includes(deployment.bodyCameraUrlPrefix)) return { fault: `${source}格式不正确` }
  if (!videoField(videoNo, 'domain') || !videoField(videoNo, 'puid')) return { fault: `${source}参数不正确` }
  return { videoNo }
}

/** A typed code goes before a scan. Its leading digits count: "0012" is camera 12. */
export function resolveCamera({ deviceCode, videoNo }: CameraChoice, cameras: BodyCameraEntry[]): Reading {
  if (!deviceCode) return { videoNo }
  const camera = cameras.find(({ equipmentId }) => Number(equipmentId) === Number.parseInt(deviceCode))
  if (!camera) return { fault: '您所录入的视频编码不存在' }
  const reading = getVideoNoFromUrl(camera.videoOrder ?? '', false)
  return reading.fault === undefined ? { ...reading, equipmentId: camera.equipmentId } : reading
}

export const searchAllEquipment = () =>
  accepted(emergencyService.searchAllEquipment()).then((cameras) => cameras ?? [], orSay('获取执法仪编码列表失败'))
