/*
 * Stored answers decide which map apps count as installed and whether the in-app browser exists.
 */
import { readAnswers, type MapApp } from './answers'
import type { BrowserPlugin } from './plugin'

/** By package and by the beginning of their addresses. */
const apps: Record<string, MapApp> = {
  'com.autonavi.minimap': '高德地图',
  'iosamap://': '高德地图',
  'com.baidu.BaiduMap': '百度地图',
  'baidumap://': '百度地图',
}

export const installedApps: BrowserPlugin = {
  actions: {
    check: (app: string) => Boolean(apps[app] && readAnswers().otherApps[apps[app]]),
  },
}

export const inAppBrowser: BrowserPlugin = {
  missing: () => readAnswers().otherApps.missing,
  actions: {
    open() {},
  },
}
