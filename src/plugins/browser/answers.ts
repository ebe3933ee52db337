/**
 * What the stand-in phone of a desktop browser answers. The record lies in the browser's storage, so
 * it outlasts a reload, and a page of the same address can set it while the app runs.
 */
export interface PhoneAnswers {
  device: { platform: 'Android' | 'iOS'; missing?: boolean }
  /** One answer per permission: already granted, the user grants or refuses when asked, or the plug-in fails. */
  permissions: { missing?: boolean } & Record<Permission, 'granted' | 'ask' | 'refuse' | 'error'>
  /** `failures` counts the calls that still fail, with `text`; 99 and more never end. */
  vpn: { failures: number; text: string; missing?: boolean }
  contentUpdate: { answer: 'nothing' | 'loaded' | 'error' | 'silent'; code: number; storage?: boolean; missing?: boolean }
  /** `silent` never answers. */
  position: { answer: 'found' | 'failed' | 'silent'; longitude: number; latitude: number; address: string }
  network: { type: string }
  push: { missing?: boolean; alias?: 'accepted' | 'refused' }
}

export const permissions = ['WRITE_EXTERNAL_STORAGE', 'ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION'] as const
export type Permission = (typeof permissions)[number]

export const answersKey = 'browserPhone'

/** A phone on which everything works. */
export const goodAnswers: PhoneAnswers = {
  device: { platform: 'Android' },
  permissions: { WRITE_EXTERNAL_STORAGE: 'granted', ACCESS_COARSE_LOCATION: 'granted', ACCESS_FINE_LOCATION: 'granted' },
  vpn: { failures: 0, text: '' },
  contentUpdate: { answer: 'nothing', code: 0 },
  position: { answer: 'found', longitude: 113.2644, latitude: 23.1291, address: '广东省广州市越秀区府前路1号' },
  network: { type: 'wifi' },
  push: {},
}

export function readAnswers(): PhoneAnswers {
  const set = JSON.parse(localStorage.getItem(answersKey) ?? '{}') as Partial<PhoneAnswers>
  return { ...goodAnswers, ...set }
}

export function setAnswers(change: Partial<PhoneAnswers>) {
  localStorage.setItem(answersKey, JSON.stringify({ ...readAnswers(), ...change }))
}
