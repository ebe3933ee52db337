import { fileURLToPath } from 'node:url'
import { runnerImport, type Plugin } from 'vite'
import type { Deployment } from '../settings/deployment'
import manifest from '../package.json' with { type: 'json' }

/** When this content was made: year.month.day-hour.minute.second. */
const releaseStamp = (now = new Date()) => {
  const two = (part: number) => String(part).padStart(2, '0')
  const date = [now.getFullYear(), two(now.getMonth() + 1), two(now.getDate())]
  const time = [two(now.getHours()), two(now.getMinutes()), two(now.getSeconds())]
  return `${date.join('.')}-${time.join('.')}`
}

/** A phone runs what it fetches from there, so nobody on the way may be able to change it. */
export function checkContentUrl(record: string, contentUrl = '') {
  if (record === 'sandbox' || contentUrl.startsWith('https://')) return
  throw new Error(`settings/${record}.ts: contentUrl must begin with https://`)
}

/** The record that a module of `settings/` holds, if an app may be built with it. */
export function checkedRecord(name: string, module: { default?: Deployment }): Deployment {
  if (!module.default) throw new Error(`settings/${name}.ts holds no record: it has no default export`)
  checkContentUrl(name, module.default.contentUrl)
  return module.default
}

/** Puts beside the page what the phone's content update reads: where new releases are, and what this one is. */
export function contentFiles(record: string): Plugin {
  const settings = fileURLToPath(new URL(`../settings/${record}.ts`, import.meta.url))
  let deployment: Deployment
  return {
    name: 'content-files',
    apply: 'build',
    async buildStart() {
      deployment = checkedRecord(record, (await runnerImport<{ default?: Deployment }>(settings)).module)
    },
    generateBundle() {
      const update = {
        name: 'velmora-app',
        ios_identifier: '',
        android_identifier: '',
        update: 'resume',
        min_native_interface: 2,
        content_url: deployment.contentUrl,
        release: releaseStamp(),
      }
      const { version, versionAndroid, versionIos, description } = manifest
      const files = {
        'content-update.json': update,
        'package.json': { version, versionAndroid, versionIos, description, deployment: record },
      }
      for (const [fileName, record] of Object.entries(files)) {
        this.emitFile({ type: 'asset', fileName, source: JSON.stringify(record, null, 2) })
      }
    },
  }
}
