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

/** Puts beside the page what the phone's content update reads: where new releases are, and what this one is. */
export function contentFiles(settings: string): Plugin {
  return {
    name: 'content-files',
    apply: 'build',
    async generateBundle() {
      const { module } = await runnerImport<{ default: Deployment }>(settings)
      const update = {
        name: 'velmora-app',
        ios_identifier: '',
        android_identifier: '',
        update: 'resume',
        min_native_interface: 2,
        content_url: module.default.contentUrl,
        release: releaseStamp(),
      }
      const { version, versionAndroid, versionIos, description } = manifest
      const files = {
        'content-update.json': update,
        'package.json': { version, versionAndroid, versionIos, description },
      }
      for (const [fileName, record] of Object.entries(files)) {
        this.emitFile({ type: 'asset', fileName, source: JSON.stringify(record, null, 2) })
      }
    },
  }
}
