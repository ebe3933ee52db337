import type { NativeShell } from '../bridge'
import { app } from './app'
import { camera, imagePicker } from './camera'
import { contentUpdate } from './contentUpdate'
import { credentials } from './credentials'
import { device, fingerprint, network } from './device'
import { listen, on } from './events'
import { files } from './files'
import { NotifysrvPlugin, push } from './notices'
import { inAppBrowser, installedApps } from './otherApps'
import { obeyNetwork } from './offline'
import { permissions } from './permissions'
import type { BrowserPlugin } from './plugin'
import { AndroidLocate } from './position'
import { record } from './recorded'
import { scanner } from './scanner'
import { vpnPlugin } from './vpn'

/** By the names that the app calls them by. */
const plugins: Record<string, BrowserPlugin> = {
  AndroidLocate,
  app,
  camera,
  contentUpdate,
  credentials,
  device,
  files,
  fingerprint,
  imagePicker,
  installedApps,
  network,
  permissions,
  scanner,
  vpnPlugin,
}

/** These do nothing that a desktop browser could show, so their calls are kept for the desk. */
const recorded: Record<string, BrowserPlugin> = { NotifysrvPlugin, inAppBrowser, push }

const all = { ...plugins, ...recorded }

/** The stand-in for a phone when the app runs in a desktop browser. */
export const browserPhone: NativeShell = {
  has: (plugin) => Object.hasOwn(all, plugin) && !all[plugin]!.missing?.(),
  exec(plugin, action, args, success, failure) {
    if (plugin in recorded) record(plugin, action, args)
    const answer = async () => all[plugin]!.actions[action]!(...args)
    answer().then(success, failure)
  },
  on,
}

listen()
obeyNetwork()
