import { wait } from '@/shell/wait'
import { isSessionEnd, isUnanswered, RequestFailure, type ServiceReply } from './requestFailure'
import { get, type RequestOptions } from './requestLayer'
import { send } from './send'
import { serverConfig } from './serverConfig'
import type { ServiceKey } from './servicePaths'
import { repeatable, takeStep } from './steps'
import {
  getDefaultAjaxParam,
  getEmergencyFileUrl,
  getGwxjPicUrl,
  getIotPicUrl,
  getPath,
  getPicUrl,
  getSafeImgPrefix,
  getToken,
  getVrekPicUrl,
  withQuery,
  type Query,
} from './serviceUrl'

interface FileServer {
  folder: string
  upload: string
  remove: string
  /** Not every server can tell which files a record has. */
  list?: string
  /** It takes the name from the file's own part, and confirms with `success`. The others want `filename`. */
  isPlain?: boolean
}

const usual = (base: string): FileServer => ({
  folder: `${base}/uploadFile`,
  upload: 'batchUploadFile',
  remove: 'deleteById',
  list: 'getUploadFilesByBizId',
})

/** The servers that keep files. An id of one means nothing to the others. */
const servers = {
  vrek: usual(serverConfig.vrekUrl),
  gwxj: usual(serverConfig.gwxjUrl),
  basic: usual(serverConfig.basicURL),
  emg: { ...usual(serverConfig.emerCommandUrl), isPlain: true },
  iot: { ...usual(''), folder: `${serverConfig.iotUrl}/sysUploadFile`, upload: 'uploadFile', isPlain: true },
  /** The IoT server's second folder, where `InAppPictureUpload` stores. */
  iotBatch: usual(serverConfig.iotUrl),
  safeProduction: {
    folder: `${serverConfig.safeProdUrl}/safeProdUploadFile`,
    upload: 'batchUploadFile',
    remove: 'deleteUploadFile',
    isPlain: true,
  },
} satisfies Record<string, FileServer>
export type PhotoServer = keyof typeof servers

/** Where a stored picture is shown from, by its id. */
export const pictureUrl: Record<PhotoServer, (id: string | number) => string> = {
  vrek: getVrekPicUrl,
  gwxj: getGwxjPicUrl,
  basic: getPicUrl,
  emg: getEmergencyFileUrl,
  iot: getIotPicUrl,
  iotBatch: getIotPicUrl,
  safeProduction: getSafeImgPrefix,
}

const address = ({ folder }: FileServer, action: string, parameter: Query = {}) =>
  withQuery(`${folder}/${action}`, { ...getDefaultAjaxParam(), ...parameter })

export interface FileOwner {
  server: PhotoServer
  /** The record that the file belongs to. Empty or 0 while that has not been saved. */
  bizId?: string | number
  bizType?: string
  /** The server makes the picture smaller. */
  compress?: boolean
  /** Another upload address than the server's usual one. */
  key?: ServiceKey
  /** Makes the name from milliseconds that no other photo has. They must show in it: the name finds the photo. */
  name?: (time: number) => string
  /** Sent as a field of its own, to the operations that want it. */
  fileExt?: string
}

export interface StoredFile {
  id: string
  bizType?: string
  sourceFileName?: string
  fileExt?: string
}

/** One file on its way to one record. */
interface Upload {
  name: string
  id?: string
  /** An answer was lost, so the server may have it. */
  mayBeStored?: boolean
  underWay?: Promise<string>
}

const uploads = new WeakMap<Blob, Map<string, Upload>>()
const deleted = new Set<string>()
/** The answer to their deletion was lost. */
const perhapsDeleted = new Set<string>()
let lastTime = 0

/** A file that the user chose keeps its own name and type. */
const isAttachment = (file: Blob, { name }: FileOwner): file is File => file instanceof File && !name

function uploadOf(file: Blob, owner: FileOwner): Upload {
  const ofFile = uploads.get(file) ?? new Map<string, Upload>()
  uploads.set(file, ofFile)
  const place = [owner.server, owner.bizId, owner.bizType].join()
  const known = ofFile.get(place)
  if (known && !deleted.has(`${owner.server},${known.id}`)) return known

  lastTime = Math.max(lastTime + 1, Date.now())
  const { isPlain }: FileServer = servers[owner.server]
  const photoName = owner.name?.(lastTime) ?? `${lastTime}.${isPlain ? 'jpg' : 'png'}`
  const upload = { name: isAttachment(file, owner) ? file.name : photoName }
  ofFile.set(place, upload)
  return upload
}

async function post(file: Blob, name: string, owner: FileOwner, options?: RequestOptions): Promise<string> {
  const server: FileServer = servers[owner.server]
  const { bizId = '', bizType = '', fileExt, key, compress } = owner
  const isPlain = server.isPlain && !fileExt
  const isPhoto = !isAttachment(file, owner)

  const data = new FormData()
  if (isPlain) data.append('file_data', new File([file], name, { type: file.type }))
  // These operations expect a photo under this type whatever its real format.
  else data.append('file_data', isPhoto ? new Blob([file], { type: 'image/png' }) : file)
  const token = getToken()
  const fields = isPlain ? { bizType, bizId, token } : { token, bizId, bizType, fileExt, filename: name }
  for (const [field, value] of Object.entries(fields)) if (value !== undefined) data.append(field, String(value))

  const url = key ? getPath(key) : address(server, compress ? 'batchUploadFileCompressImage' : server.upload)
  const idOf = ({ data }: ServiceReply) => (data as Partial<StoredFile> | undefined)?.id
  // The others may call it a success though nothing was stored.
  const succeeds = (reply: ServiceReply) => (isPlain ? reply.success === true : Boolean(idOf(reply)))
  const timeout = isPhoto ? 120_000 : 600_000
  const answer = await send<ServiceReply>({ url, method: 'POST', data }, { timeout, ...options }, { succeeds })
  return idOf(answer.data) ?? ''
}

async function listFiles({ server, bizId, bizType }: FileOwner): Promise<StoredFile[]> {
  const { list }: FileServer = servers[server]
  if (!list) throw new TypeError(`${server} cannot list files`)
  return (await get<StoredFile[]>(address(servers[server], list, { bizId, bizType }))).data ?? []
}

async function store(file: Blob, upload: Upload, owner: FileOwner, options?: RequestOptions): Promise<string> {
  // A spare copy that belongs to no record shows nowhere.
  const hasRecord = Boolean(owner.bizId) && owner.bizId !== '0'
  const canLook = hasRecord && 'list' in servers[owner.server] && !isAttachment(file, owner)
  const names = [upload.name, upload.name.replace(/\.\w+$/, '')]
  const find = async () =>
    (await listFiles(owner)).find(({ sourceFileName = '' }) => names.includes(sourceFileName))?.id
  // What has just been put on the screen shows, and taps are heard, before the sending begins.
  await wait(0)
  try {
    const found = upload.mayBeStored && canLook ? await find() : undefined
    const run = () => post(file, upload.name, owner, options)
    return (upload.id = found ?? (await takeStep({ run, find: canLook ? find : undefined })))
  } catch (error) {
    if (!isUnanswered(error)) throw error
    upload.mayBeStored = true
    // Where sending again cannot double it, callers may treat it as any other failure.
    throw hasRecord && !canLook ? error : new RequestFailure(error.msg, { status: error.status })
  } finally {
    upload.underWay = undefined
  }
}

/** Answers the reply's data. */
async function deleteFile(server: PhotoServer, id: string | number) {
  const file = `${server},${id}`
  const headers = (servers[server] as FileServer).isPlain ? undefined : { hmtkn: getToken() }
  try {
    await get(address(servers[server], servers[server].remove, { id }), { headers })
  } catch (error) {
    const isRefused = !isUnanswered(error) && !isSessionEnd(error)
    if (isUnanswered(error)) perhapsDeleted.add(file)
    // A server refuses to delete what has gone. Without this, the photo could never leave its form.
    if (!isRefused || !perhapsDeleted.has(file)) throw error
  }
  deleted.add(file)
}

const deleteAt =
  (server: PhotoServer) =>
  ({ id }: { id: string }) =>
    deleteFile(server, id)

/** Keeps the photos and other files of records. */
export const photoFileService = {
  /**
   * The one upload routine; answers the id under which the server keeps the file. It may be called again with the
   * same `Blob` and owner: what is stored is not sent twice, and after a lost answer it looks for the photo's name
   * among the record's files.
   */
  async uploadFile(file: Blob, owner: FileOwner, options?: RequestOptions): Promise<string> {
    const upload = uploadOf(file, owner)
    return upload.id ?? (upload.underWay ??= store(file, upload, owner, options))
  },

  /** The files of a record. The safe-production server cannot list them. */
  listFiles,
  deleteFile,

  /**
   * Deletes what the user has taken off a record, once that is saved without it. A file that could not be deleted must
   * not make a failure of what was saved.
   */
  async deleteRemoved(server: PhotoServer, ids: string[]) {
    const present = ids.filter((id) => !deleted.has(`${server},${id}`))
    const deletions = present.map((id) => takeStep(repeatable(() => deleteFile(server, id))))
    for (const result of await Promise.allSettled(deletions))
      if (result.status === 'rejected') console.error('[失败]删除附件', result.reason)
  },

  deleteFile_vrek: deleteAt('vrek'),
  deleteFile_gwxj: deleteAt('gwxj'),
  deleteFile_iot: deleteAt('iotBatch'),
  deleteFile_basic: deleteAt('basic'),
}
