import { computed, reactive, toRaw } from 'vue'
import { photoFileService, type PhotoServer } from '@/net/photoFileService'
import { discard, showFromMemory, showRefusal, type FileWord } from './photos'

/** A file of a record, as screens hand it over and read it back. */
export interface FileRecord {
  /** Present once the file is stored. */
  id?: string
  /** The same id, by another name. */
  fileId?: string
  /** Where it can be seen. */
  url?: string
  status?: 'uploading' | 'success' | 'failed'
  /** How much has been sent, from 0 to 100. */
  percentage?: number
  bizType?: string
  /** Belongs to an earlier record, which keeps the file. */
  isNotDelete?: boolean
  /** The file's own name, without the ending that stands in `fileExt`. */
  sourceFileName?: string
  fileExt?: string
}

type Content = { file: Blob } & Pick<FileRecord, 'sourceFileName' | 'fileExt'>

/** What is being done to a record. A widget that is built anew for the same list finds it here. */
const underWay = new WeakMap<FileRecord, Promise<void>>()
const contents = new WeakMap<FileRecord, Blob>()
const discarded = new WeakSet<FileRecord>()

/** How the widget that took a record stores it. */
const finishers = new WeakMap<FileRecord, () => Promise<void>>()

export const isUploading = (records: FileRecord[]) => records.some(({ status }) => status === 'uploading')

/**
 * The ids of a widget's files, for the record that is about to be saved. It waits for uploads that are under way
 * and sends what is not stored yet. Rejects when one of them fails; the user knows then.
 */
export async function storedIds(records: FileRecord[]): Promise<string[]> {
  await allEnded(records.map(async (record) => finishers.get(toRaw(record))?.()))
  return records.flatMap(({ id }) => (id ? [id] : []))
}

/** Rejects with the first failure, but not while others are still under way. */
async function allEnded(works: Promise<void>[]) {
  await Promise.allSettled(works)
  await Promise.all(works)
}

/**
 * For a form that changes a record with files: what its user takes off stays until the record is saved without it. Keep
 * it with the form, and `begin` it with the files that each record has.
 */
export function createFileKeeper() {
  let kept = new Set<string>()
  /** The record may have these by now: from here on only a save takes one off. */
  function keep(files: FileRecord[]) {
    for (const file of files) {
      file.isNotDelete = true
      if (file.id) kept.add(file.id)
    }
  }
  return {
    keep,
    begin(files: FileRecord[] = []) {
      kept = new Set()
      keep(files)
    },
    /** What is to be deleted once the record is saved with these. */
    removed: (ids: string[]) => [...kept].filter((id) => !ids.includes(id)),
  }
}

/** Without a limit there may be any number. Some screens write it as text. */
export const hasRoom = (count: number, limit?: number | string) => (limit ?? '') === '' || count < Number(limit)

/** What every widget that shows such a list is given. */
export interface FileListProps {
  modelValue?: FileRecord[]
  /** The one that keeps the files. */
  server: PhotoServer
  bizType?: string
  /** Empty or 0 while the screen's record has not been saved. */
  bizId?: string | number
  /** With "view" nothing can be added or removed. */
  type?: 'edit' | 'view'
  /** The most files. */
  limit?: number | string
}

/**
 * A list of files that belongs to the screen and changes where it lies. A file stands in it from the moment
 * it was chosen, and stays until it is stored or thrown away.
 */
export function useStoredFiles(
  props: FileListProps,
  /** Files have come or gone. */
  changed: (records: FileRecord[]) => void,
  what: FileWord,
) {
  /** Changes show whatever the screen holds its list in. */
  const records = computed(() => reactive(props.modelValue ?? []))

  function work(record: FileRecord, task: () => Promise<void>) {
    const done = task().finally(() => underWay.delete(toRaw(record)))
    underWay.set(toRaw(record), done)
    // Who waits for it hears of a failure. Everybody else sees it.
    done.catch(() => {})
    return done
  }

  async function send(record: FileRecord) {
    Object.assign(record, { status: 'uploading', percentage: 0 })
    try {
      const file = contents.get(toRaw(record)) ?? (await (await fetch(record.url!)).blob())
      contents.set(toRaw(record), file)
      const { server, bizId, bizType } = props
      const id = await photoFileService.uploadFile(
        file,
        { server, bizId, bizType },
        {
          onUploadProgress: (share) => (record.percentage = Math.round(share * 100)),
        },
      )
      contents.delete(toRaw(record))
      // It was thrown away on its way there.
      if (discarded.has(toRaw(record))) await photoFileService.deleteFile(server, id)
      else Object.assign(record, { id, fileId: id, status: 'success' })
    } catch (error) {
      record.status = 'failed'
      if (!discarded.has(toRaw(record))) showRefusal(error, `${what}上传失败，请稍后再试`)
      throw error
    }
  }

  async function finish(record: FileRecord) {
    await underWay.get(toRaw(record))
    if (!record.id && !discarded.has(toRaw(record))) await work(record, () => send(record))
  }

  function leave(record: FileRecord) {
    discarded.add(toRaw(record))
    // The screen may have read its list again meanwhile.
    const at = records.value.findIndex((other) => other === record || (record.id && other.id === record.id))
    if (at < 0) return
    records.value.splice(at, 1)
    changed(records.value)
  }

  return {
    records,
    canAdd: computed(() => props.type !== 'view' && hasRoom(records.value.length, props.limit)),

    /** Puts a file into the list while it is still being made ready, which may come to nothing. */
    add(content: Promise<Content | undefined>, autoUpload: boolean) {
      records.value.push({ status: 'uploading', bizType: props.bizType })
      changed(records.value)
      const record = records.value.at(-1)!
      finishers.set(toRaw(record), () => finish(record))
      void work(record, async () => {
        const ready = await content
        if (!ready) return leave(record)
        if (discarded.has(toRaw(record))) return
        const { file, sourceFileName, fileExt } = ready
        contents.set(toRaw(record), file)
        Object.assign(record, { sourceFileName, fileExt, status: undefined })
        if (what === '图片') showFromMemory(record, file)
        if (autoUpload) await send(record)
      })
    },

    retry: (record: FileRecord) => work(record, () => send(record)),

    async remove(record: FileRecord) {
      if (await discard({ id: () => (record.isNotDelete ? undefined : record.id), server: props.server, what }))
        leave(record)
    },

    /** Stores what is not stored yet. Rejects when one of them fails; the user knows then. */
    upload: () => allEnded(records.value.filter(({ id }) => !id).map(finish)),
  }
}
