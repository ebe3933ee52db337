import { getFile, showFailure } from './requestLayer'
import { PluginMissing } from '@/plugins/bridge'
import { saveFile } from '@/plugins/files'
import { notice, toast } from '@/shell/dialogs'

const folder = 'Velmora'

export interface DownLoadOptions {
  /** Without its ending. The server's name for the file when it is left out. */
  filename?: string
  /** The ending for `filename`, without a dot. */
  type?: string
  /** The time in the name keeps an older file of that name from being replaced. */
  addTimestamp?: boolean
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    // A plain name with a "%" in it.
    return text
  }
}

/** The name becomes a path on the phone, and it came from outside: nothing in it may lead elsewhere. */
const lastSegment = (name: string) =>
  name
    .replace(/[\p{Cc}\p{Cf}"]/gu, '')
    .split(/[\\/]/)
    .at(-1)!
    .trim()

/** What a reply calls its file. The form with a star is the one for names beyond ASCII. */
function nameInHeader(disposition: string): string {
  const [, value = ''] =
    /filename\*=([^;]*)/i.exec(disposition) ?? /filename=\s*("[^"]*"|[^;]*)/i.exec(disposition) ?? []
  return lastSegment(decode(value.replace(/^"?UTF-8''/i, '')))
}

/** Empty when neither the caller nor the reply tells a name with an ending. */
export function nameFile(disposition: string, { filename, type, addTimestamp = true }: DownLoadOptions = {}): string {
  const told = nameInHeader(disposition)
  const name = filename ? lastSegment(`${filename}.${type || /\.([^.]*)$/.exec(told)?.[1] || ''}`) : told
  const [, stem, ending] = /^(.*)(\.[^.]+)$/.exec(name) ?? []
  if (!ending) return ''
  return `${stem}${addTimestamp ? `_${Date.now()}` : ''}${ending}`
}

function saveByPage(name: string, content: Blob) {
  const href = URL.createObjectURL(content)
  const link = Object.assign(document.createElement('a'), { href, download: name, hidden: true })
  document.body.append(link)
  link.click()
  URL.revokeObjectURL(href)
  link.remove()
}

/** Keeps a file on the phone. Answers what to tell the user. */
export async function keepFile(name: string, content: Blob): Promise<string> {
  try {
    await saveFile(folder, name, content)
    return `文件已保存在【${folder}】文件夹下`
  } catch (error) {
    if (!(error instanceof PluginMissing)) throw error
    saveByPage(name, content)
    return '文件保存成功'
  }
}

/**
 * Fetches a file and keeps it on the phone, and tells the user how it goes and ends. The address carries
 * its token (`getVrekPicUrl` and its kin). Always fulfilled.
 */
export async function downLoad(url: string, options?: DownLoadOptions): Promise<void> {
  const progress = notice('文件下载中...')
  try {
    const { header, data } = await getFile(url, {
      onDownloadProgress: (share) => progress.update(`文件下载中(${Math.round(share * 100)}%)`),
    })
    const disposition = header('content-disposition')
    if (disposition === null) throw new Error('保存失败')
    const name = nameFile(disposition, options)
    if (!name) throw new Error('无法获取文件名或文件类型')
    if (!data.size) return
    progress.update('文件存储中...')
    void toast(await keepFile(name, data), { icon: 'success', place: 'top', duration: 3000 })
  } catch (error) {
    showFailure(error, '保存失败')
  } finally {
    progress.close()
  }
}
