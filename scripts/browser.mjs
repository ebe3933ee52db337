import { spawnSync } from 'node:child_process'
import { accessSync, constants, existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { run } from './run.mjs'

/** The headless shell first: it walks with little more than half the work of the whole browser. */
const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'chrome']

/** The browser in which the walks run: the one that CHROMIUM names, or the first on the PATH. */
export function findBrowser() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM
  const folders = (process.env.PATH ?? '').split(delimiter)
  return names.flatMap((name) => folders.map((folder) => join(folder, name))).find(isProgram)
}

/** @param {string} path */
function isProgram(path) {
  try {
    accessSync(path, constants.X_OK)
    return true
  } catch {
    return false
  }
}

/** Without a Chinese font the screens are full of boxes. Other systems bring one along. */
function hasChineseFont() {
  if (process.platform !== 'linux') return true
  return Boolean(spawnSync('fc-list', [':lang=zh', 'family'], { encoding: 'utf8' }).stdout?.trim())
}

/** Makes sure that walks can run, or says in one line what is missing. */
export function ensureBrowser() {
  const missing = []
  if (!findBrowser()) missing.push('chromium-headless-shell')
  if (!hasChineseFont()) missing.push('fontconfig', 'fonts-noto-cjk')
  if (!missing.length) return
  if (process.getuid?.() === 0 && existsSync('/etc/debian_version')) {
    process.env.DEBIAN_FRONTEND = 'noninteractive'
    run('apt-get', ['update', '-qq'])
    run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', ...missing])
    return
  }
  console.error(`The walks need ${missing.join(', ')}: install it, or name your browser in the setting CHROMIUM.`)
  process.exit(1)
}
