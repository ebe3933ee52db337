import { watch, type Ref } from 'vue'
import { isUploading, storedIds, type FileRecord } from '@/components/photos/storedFiles'
import { photoFileService } from '@/net/photoFileService'

const nameOf = ({ bizType, sourceFileName }: FileRecord) => `${bizType}/${sourceFileName}`

/**
 * Knows the files that have stood in a form. Its record has each of them as soon as it is picked, so that one that was
 * taken off again would look like a colleague's. Of an upload whose answer was lost only the name is known.
 */
export function useOwnFiles(files: Ref<Record<string, FileRecord[]>>) {
  const known = new Set<string>()
  function learn(file: FileRecord) {
    if (file.id) known.add(file.id)
    else if (file.status === 'failed' && file.sourceFileName) known.add(nameOf(file))
  }
  watch(files, (groups) => Object.values(groups).flat().forEach(learn), { deep: true })
  return { isOwn: (file: FileRecord) => known.has(file.id!) || known.has(nameOf(file)), forget: () => known.clear() }
}

/** Of files that nobody wants any more: what is still on its way would be the record's when it arrives. */
export function dropUploads(files: FileRecord[]) {
  async function drop(file: FileRecord) {
    const [id] = await storedIds([file])
    if (id) await photoFileService.deleteFile('vrek', id)
  }
  for (const file of files) if (isUploading([file])) drop(file).catch(() => {})
}
