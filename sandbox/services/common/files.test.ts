// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { accounts } from '../../accounts'
import { answer } from '../../answer'
import { startSession } from '../../sessions'
import { resetSandbox } from '../../state'

let token: string
// The reset comes before the login, so the session belongs to an account of the fresh state.
beforeEach(() => {
  resetSandbox()
  token = startSession(accounts.value[0]!)
})

/**
 * Gives the answer as it is, which a download needs for its bytes and headers; `told` reads the
 * JSON of the other calls.
 */
const ask = (path: string, params = {}, files: File[] = []) => answer({ path, params, files, token })
const told = async (...call: Parameters<typeof ask>) => JSON.parse(String((await ask(...call)).body))

/**
 * A JPEG by its first three bytes, though its name and type say PNG. Latin-1 keeps each character
 * one byte; in UTF-8 `\xff` would take two and the beginning would no longer match.
 */
const photo = new File(
  ['\xff\xd8\xff', 'photo'].map((part) => Buffer.from(part, 'latin1')),
  '大井.png',
  { type: 'image/png' },
)

test('a photo is listed with its record, comes back as what it is, and goes', async () => {
  const record = { bizId: '987654', bizType: 'before' }
  const { data } = await told('/vrek/uploadFile/batchUploadFile', record, [photo])
  expect(data).toMatchObject({ ...record, id: expect.any(String), sourceFileName: '大井', fileExt: 'jpg' })
  // The id is sent as a number and without a `bizType`, yet finds the record stored under text.
  // The `emg` server, which keeps its own files, finds nothing.
  expect(await told('/vrek/uploadFile/getUploadFilesByBizId', { bizId: 987654 })).toMatchObject({ data: [data] })
  expect(await told('/emg/uploadFile/getUploadFilesByBizId', record)).toMatchObject({ data: [] })

  const { type, body, headers } = await ask('/vrek/uploadFile/downloadFileById', { id: data.id })
  expect({ type, size: body.length }).toEqual({ type: 'image/jpeg', size: photo.size })
  expect(headers!['Content-Disposition']).toContain(encodeURIComponent('大井.jpg'))

  await told('/vrek/uploadFile/deleteById', { id: data.id })
  expect(await told('/vrek/uploadFile/downloadFileById', { id: data.id })).toMatchObject({ success: false })
})

// The last file is over the 20 MB limit by one and is refused for its size before its content is
// looked at.
test.each([
  ['no file', '/vrek/uploadFile/batchUploadFile', [], '请选择要上传的文件'],
  [
    'a text that claims to be a picture',
    '/iot/sysUploadFile/uploadFile',
    [new File(['text'], 'a.png')],
    '该文件不是图片',
  ],
  [
    'a text where pictures belong',
    '/gwxj/uploadFile/batchUploadFileCompressImage',
    [new File(['text'], 'a.txt')],
    '该文件不是图片',
  ],
  [
    'too much',
    '/emg/uploadFile/batchUploadFile',
    [new File([new Uint8Array(21 * 1024 * 1024)], 'a.mp4')],
    '不能超过20MB',
  ],
])('%s is refused', async (_, path, files, msg) => {
  expect(await told(path, {}, files)).toMatchObject({ success: false, msg: expect.stringContaining(msg) })
})
