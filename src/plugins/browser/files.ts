import { readAnswers } from './answers'
import { database } from './database'
import type { BrowserPlugin } from './plugin'

export const filesDatabase = 'phoneFiles'
const withStore = database(filesDatabase)

/** A file in the phone's storage, where the desk can look at it. */
export interface KeptFile {
  time: number
  folder: string
  name: string
  content: Blob
}

/** Whoever lists the files in another window looks again. */
export function tellNews() {
  const news = new BroadcastChannel(filesDatabase)
  news.postMessage('changed')
  news.close()
}

/** Newest first. */
export async function readFiles(): Promise<KeptFile[]> {
  const files: KeptFile[] = await withStore('readonly', (entries) => entries.getAll())
  return files.sort((one, other) => other.time - one.time)
}

export const files: BrowserPlugin = {
  missing: () => readAnswers().files.missing,
  actions: {
    async save(folder: string, name: string, content: Blob) {
      const { error } = readAnswers().files
      if (error) throw { msg: error }
      const file: KeptFile = { time: Date.now(), folder, name, content }
      await withStore('readwrite', (entries) => entries.put(file, `${folder}/${name}`))
      tellNews()
    },
  },
}
