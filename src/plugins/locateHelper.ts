import { AndroidLocate } from './native'

export interface LocateInfo {
  /** In the city's own grid; empty when the position could not be had or converted. */
  x: number | ''
  y: number | ''
  /** Empty when nobody asked for it, or when there is none. */
  address: string
}

/** Where the phone is. Always answers: a failed positioning leaves all fields empty. */
export async function getLocateInfo(withAddress = false): Promise<LocateInfo> {
  const answer = await AndroidLocate.locate().catch(() => '')
  const [, , address = ''] = answer.includes('定位失败') ? [] : answer.split(',')
  return { x: '', y: '', address: withAddress ? address : '' }
}
