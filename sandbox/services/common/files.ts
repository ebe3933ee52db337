import { extname } from 'node:path'
import { Raw, Refusal, takes, type Call, type Handler, type Handlers } from '../../handler'
import { newId, remember } from '../../state'

/** What an upload or a list tells of a file. */
interface FileRecord {
  id: string
  bizType: string
  bizId: string
  /** Without the ending, which stands in `fileExt`. */
  sourceFileName: string
  fileExt: string
}

interface StoredFile extends FileRecord {
  /** The server that keeps it. */
  server: string
  type: string
  bytes: Uint8Array
  /** Was there on the first morning. */
  seeded?: boolean
}

/** All files on all servers, in the order they came. */
export const storedFiles = remember<StoredFile[]>(() => [])

/** Those that somebody has uploaded since the first morning. */
export const uploads = () => storedFiles.value.filter(({ seeded }) => !seeded)

const megabyte = 1024 * 1024
const limit = 20 * megabyte

/** How files of a kind begin. What a sender calls a picture may be another kind of picture, or none. */
const pictures = [
  { fileExt: 'jpg', type: 'image/jpeg', beginning: /^\xff\xd8\xff/ },
  { fileExt: 'png', type: 'image/png', beginning: /^\x89PNG\r\n/ },
  { fileExt: 'gif', type: 'image/gif', beginning: /^GIF8[79]a/ },
  { fileExt: 'webp', type: 'image/webp', beginning: /^RIFF[^]{4}WEBP/ },
]

/** The others that a phone can open by itself. Any further kind is mere bytes to it. */
const types: Record<string, string> = { pdf: 'application/pdf', mp4: 'video/mp4', mp3: 'audio/mpeg', wav: 'audio/wav' }

const recordOf = ({ id, bizType, bizId, sourceFileName, fileExt }: StoredFile): FileRecord => ({
  id,
  bizType,
  bizId,
  sourceFileName,
  fileExt,
})

/** Whether the sender says that it is a picture. */
const claimsPicture = ({ type }: File, fileExt: string) =>
  type.startsWith('image/') || /^(jpe?g|png|gif|webp)$/i.test(fileExt)

const upload = (server: string, picturesOnly = false): Handler =>
  takes.multipart(async ({ files: [file], params }) => {
    if (!file?.size) throw new Refusal('请选择要上传的文件')
    if (file.size > limit) throw new Refusal(`文件过大，不能超过${limit / megabyte}MB`)
    const bytes = new Uint8Array(await file.arrayBuffer())
    const name = String(params.filename || file.name)
    const ending = extname(name)
    const fileExt = String(params.fileExt || ending.slice(1)).toLowerCase()

    const head = Buffer.from(bytes.subarray(0, 16)).toString('latin1')
    const picture = pictures.find(({ beginning }) => beginning.test(head))
    if (!picture && (picturesOnly || claimsPicture(file, fileExt))) throw new Refusal('该文件不是图片，请重新选择')

    const stored: StoredFile = {
      id: newId(),
      bizType: String(params.bizType ?? ''),
      bizId: String(params.bizId ?? ''),
      sourceFileName: ending ? name.slice(0, -ending.length) : name,
      fileExt: picture?.fileExt ?? fileExt,
      server,
      type: picture?.type ?? types[fileExt] ?? 'application/octet-stream',
      bytes,
    }
    storedFiles.value.push(stored)
    return recordOf(stored)
  })

function find(server: string, { params: { id } }: Call): StoredFile {
  const file = storedFiles.value.find((other) => other.server === server && other.id === id)
  if (!file) throw new Refusal('文件不存在或已被删除')
  return file
}

const download = (server: string): Handler =>
  takes.get((call) => {
    const { bytes, type, sourceFileName, fileExt } = find(server, call)
    const name = `${call.params.fileName || sourceFileName}${fileExt && `.${fileExt}`}`
    return new Raw(bytes, type, {
      'Content-Disposition': `attachment;fileName*=UTF-8''${encodeURIComponent(name)}`,
      'Access-Control-Expose-Headers': 'Content-Disposition',
    })
  })

const showPicture = (server: string): Handler =>
  takes.get((call) => {
    const { bytes, type } = find(server, call)
    if (!type.startsWith('image/')) throw new Refusal('该文件不是图片')
    return new Raw(bytes, type)
  })

const remove = (server: string): Handler =>
  takes.get((call) => {
    const file = find(server, call)
    storedFiles.value = storedFiles.value.filter((other) => other !== file)
  })

/** Kinds of photos that are stored under one name and looked for under another. */
const otherNames: Record<string, string> = {
  assistApply_processCompleted: 'assistApply_processCompleted_xz',
  dataError_processCompleted: 'deviceError_processCompleted_gz',
}
const kindOf = (bizType: string) => otherNames[bizType] ?? bizType

/** The files of one record; without a `bizType` those of every kind. */
const belongsTo =
  (server: string, { bizId = '', bizType }: Call['params']) =>
  (file: StoredFile) =>
    file.server === server && file.bizId === String(bizId) && (!bizType || kindOf(file.bizType) === kindOf(bizType))

const list = (server: string): Handler =>
  (server === 'emg' ? takes.getOrForm : takes.get)(({ params }) =>
    storedFiles.value.filter(belongsTo(server, params)).map(recordOf),
  )

const removeAll = (server: string): Handler =>
  takes.get(({ params }) => {
    const gone = belongsTo(server, params)
    storedFiles.value = storedFiles.value.filter((file) => !gone(file))
  })

/** The folder that most servers have. */
const uploadFile = (server: string): Handlers => ({
  [`/${server}/uploadFile/batchUploadFile`]: upload(server),
  [`/${server}/uploadFile/batchUploadFileCompressImage`]: upload(server, true),
  [`/${server}/uploadFile/downloadFileById`]: download(server),
  [`/${server}/uploadFile/deleteById`]: remove(server),
  [`/${server}/uploadFile/getUploadFilesByBizId`]: list(server),
})

/** Every server keeps its own files: an id of one means nothing to the others. */
export const fileServices: Handlers = {
  ...uploadFile('vrek'),
  ...uploadFile('gwxj'),
  ...uploadFile('iot'),
  ...uploadFile('emg'),
  ...uploadFile('basic'),

  // Signatures.
  '/vrek/dataUpdateCs/batchUploadFile': upload('vrek', true),
  '/vrek/pipeUploadFile/downloadFileByIdReName': download('vrek'),

  '/iot/sysUploadFile/uploadFile': upload('iot'),
  '/iot/sysUploadFile/downloadFileById': download('iot'),
  '/iot/sysUploadFile/deleteById': remove('iot'),
  '/iot/sysUploadFile/getUploadFilesByBizId': list('iot'),

  '/safeProduction/safeProdUploadFile/batchUploadFile': upload('safeProduction'),
  '/safeProduction/safeProdUploadFile/downloadFileById': download('safeProduction'),
  '/safeProduction/safeProdUploadFile/obtainPicStream': showPicture('safeProduction'),
  '/safeProduction/safeProdUploadFile/deleteUploadFile': remove('safeProduction'),
  '/safeProduction/safeProdUploadFile/deleteUploadFileByBizTypeAndBizId': removeAll('safeProduction'),
}
