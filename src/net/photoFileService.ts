import { wait } from '@/shell/wait'
import {
  get,
  getBasicPath,
  getGwxjPicUrl,
  getGwxjUrl,
  getIotPicUrl,
  getIOTPath,
  getPicUrl,
  getToken,
  getVrekPicUrl,
  getVrekUrl,
  withQuery,
  type Query,
  type RequestOptions,
  type ServiceReply,
} from './requestLayer'
import { send } from './send'

/** The servers that keep photos. An id of one means nothing to the others. */
const servers = { vrek: getVrekUrl(), gwxj: getGwxjUrl(), iot: getIOTPath(), basic: getBasicPath() }
export type PhotoServer = keyof typeof servers

/** Where a stored picture is shown from, by its id. */
export const pictureUrl = { vrek: getVrekPicUrl, gwxj: getGwxjPicUrl, iot: getIotPicUrl, basic: getPicUrl }

const actions = {
  batchUploadFile: 'batchUploadFile',
  /** There the server makes the picture smaller. */
  compress: 'batchUploadFileCompressImage',
  deleteFile: 'deleteById',
}

const getPath = (server: PhotoServer, action: keyof typeof actions, parameter: Query = {}) =>
  withQuery(`${servers[server]}/uploadFile/${actions[action]}`, { token: getToken(), r: Math.random(), ...parameter })

/** Answers the reply's data. */
const deleteFile = (server: PhotoServer) => async (parameter: { id: string }) =>
  (await get(getPath(server, 'deleteFile', parameter), { headers: { hmtkn: getToken() } })).data

export interface FileOwner {
  server?: PhotoServer
  compress?: boolean
  /** The record that the file belongs to. Empty or 0 while that has not been saved. */
  bizId?: string | number
  bizType?: string
}

/** Keeps the photos and other files of records. */
export const photoFileService = {
  /** Answers the id under which the server keeps the file. */
  async uploadFile(file: Blob, owner: FileOwner, options?: RequestOptions): Promise<string> {
    const { server = 'vrek', compress, bizId = '', bizType = '' } = owner
    // What has just been put on the screen shows, and taps are heard, before the sending begins.
    await wait(0)
    const data = new FormData()
    const isPhoto = !(file instanceof File)
    // The servers expect a photo under this type and name whatever its real format.
    data.append('file_data', isPhoto ? new Blob([file], { type: 'image/png' }) : file)
    const filename = isPhoto ? `${Date.now()}.png` : file.name
    for (const [name, value] of Object.entries({ token: getToken(), bizId, bizType, filename })) {
      data.append(name, String(value))
    }
    // A reply may call it a success though nothing was stored.
    const succeeds = (reply: ServiceReply) => Boolean((reply as ServiceReply<{ id?: string }>).data?.id)
    // Somebody may be waiting behind the loading mask. Other files are large, and have a line of their own.
    const timeout = isPhoto ? 120_000 : undefined
    const request = { url: getPath(server, compress ? 'compress' : 'batchUploadFile'), method: 'POST', data } as const
    const answer = await send<{ data: { id: string } }>(request, { timeout, ...options }, { succeeds })
    return answer.data.data.id
  },

  deleteFile_vrek: deleteFile('vrek'),
  deleteFile_gwxj: deleteFile('gwxj'),
  deleteFile_iot: deleteFile('iot'),
  deleteFile_basic: deleteFile('basic'),
}
