/**
 * What the stand-in phone of a desktop browser answers. The record lies in the browser's storage, so
 * it outlasts a reload, and a page of the same address can set it while the app runs.
 */
export interface PhoneAnswers {
  device: { platform: 'Android' | 'iOS'; missing?: boolean }
  permissions: { missing?: boolean } & Record<Permission, PermissionAnswer>
  /** `failures` counts the calls that still fail, with `text`; 99 and more never end. */
  vpn: { failures: number; text: string; missing?: boolean }
  /**
   * What `fetch` finds; a loaded release counts as nothing new once it is installed. `notReady` and
   * `notInstalled` load one too, and fail at the step after.
   */
  contentUpdate: {
    answer: 'nothing' | 'loaded' | 'error' | 'silent' | 'notReady' | 'notInstalled'
    code: number
    storage?: boolean
    missing?: boolean
  }
  /** `silent` never answers. */
  position: { answer: 'found' | 'failed' | 'silent'; longitude: number; latitude: number; address: string }
  /**
   * What camera and album hand over: `picture`, an address or data URL (empty: a manhole), or a file that the
   * user chooses.
   */
  camera: { answer: 'picture' | 'file' | 'cancelled' | 'error'; picture: string; missing?: boolean }
  network: { type: string }
  push: { missing?: boolean; alias?: 'accepted' | 'refused' }
  /** `code` is what lies before the camera; a scan waits until there is something. */
  scanner: {
    permission: 'granted' | 'refused' | 'refusedForGood' | 'error'
    code: string
    torch: 'off' | 'on' | 'broken'
    missing?: boolean
  }
  /** With an `error` nothing can be kept. */
  files: { error: string; missing?: boolean }
  /** The text that tells this phone from others. Empty until it is asked for the first time. */
  fingerprint: { text: string }
  /** Which of them are on the phone. With `missing` it can open none. */
  otherApps: { missing?: boolean } & Record<MapApp, boolean>
}

export type MapApp = '高德地图' | '百度地图'

/**
 * Already granted; asks the user, with the buttons "允许" and "拒绝" over the page; refused without a
 * question; or the plug-in fails.
 */
export type PermissionAnswer = 'granted' | 'ask' | 'refuse' | 'error'

export const permissions = ['WRITE_EXTERNAL_STORAGE', 'ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION'] as const
export type Permission = (typeof permissions)[number]

/** Only what shall change: the rest of a group stays as it is. */
export type AnswersChange = { [Group in keyof PhoneAnswers]?: Partial<PhoneAnswers[Group]> }

export const answersKey = 'browserPhone'

/** A phone on which everything works. */
export const goodAnswers: PhoneAnswers = {
  device: { platform: 'Android' },
  permissions: {
    WRITE_EXTERNAL_STORAGE: 'granted',
    ACCESS_COARSE_LOCATION: 'granted',
    ACCESS_FINE_LOCATION: 'granted',
  },
  vpn: { failures: 0, text: '' },
  contentUpdate: { answer: 'nothing', code: 0 },
  position: {
    answer: 'found',
    longitude: 113.322456,
    latitude: 23.116094,
    address: '广东省广州市天河区安隆街道泰城路160号',
  },
  camera: { answer: 'picture', picture: '' },
  network: { type: 'wifi' },
  push: {},
  scanner: { permission: 'granted', code: '', torch: 'off' },
  files: { error: '' },
  fingerprint: { text: '' },
  otherApps: { 高德地图: true, 百度地图: true },
}

/** Whatever lies in the storage, the phone has an answer to everything. */
function readStored(): AnswersChange {
  try {
    return (JSON.parse(localStorage.getItem(answersKey) ?? '{}') ?? {}) as AnswersChange
  } catch {
    return {}
  }
}

const merge = (answers: PhoneAnswers, change: AnswersChange) =>
  Object.fromEntries(
    Object.entries(answers).map(([group, values]) => [group, { ...values, ...change[group as keyof PhoneAnswers] }]),
  ) as unknown as PhoneAnswers

export const readAnswers = (): PhoneAnswers => merge(goodAnswers, readStored())

export function setAnswers(change: AnswersChange) {
  localStorage.setItem(answersKey, JSON.stringify(merge(readAnswers(), change)))
}
