import { afterAll, expect, test, vi } from 'vitest'
import { startBackEnd } from './backEndForTests'
import type { RequestFailure } from './requestFailure'

const backEnd = await startBackEnd()
const { photoFileService } = await import('./photoFileService')
const { setToken } = await import('./requestLayer')
setToken('T')
afterAll(backEnd.stop)

test('a photo travels under the type and name that the servers expect', async () => {
  backEnd.answers({ body: { success: true, data: { id: '7' } } })
  const photo = new Blob(['jpeg'], { type: 'image/jpeg' })
  const owner = { server: 'gwxj', compress: true, bizId: 0, bizType: '现场' } as const
  expect(await photoFileService.uploadFile(photo, owner)).toBe('7')
  const { url, body } = backEnd.last()
  expect(url).toMatch(/^\/srv\/gwxj\/uploadFile\/batchUploadFileCompressImage\?token=T&r=0\.\d+$/)
  expect(body).toContain('Content-Type: image/png')
  const fields = body.matchAll(/name="(\w+)"(?:;[^\r]*)?\r\n(?:Content-Type[^\r]*\r\n)?\r\n([^\r]*)/g)
  expect([...fields].map(([, ...field]) => field)).toEqual([
    ['file_data', 'jpeg'],
    ['token', 'T'],
    ['bizId', '0'],
    ['bizType', '现场'],
    ['filename', expect.stringMatching(/^\d{13}\.png$/)],
  ])
})

test('a reply without an id has stored nothing, whatever else it says', async () => {
  backEnd.answers({ body: { success: true, msg: '磁盘已满', data: {} } })
  await expect(photoFileService.uploadFile(new Blob(['x']), { server: 'vrek' })).rejects.toMatchObject({
    reply: { msg: '磁盘已满' },
  })
})

test('a photo is deleted where it is kept', async () => {
  backEnd.answers({ body: { code: 200 } })
  await photoFileService.deleteFile_iot({ id: '7' })
  const { url, headers } = backEnd.last()
  expect(url).toMatch(/^\/srv\/iot\/uploadFile\/deleteById\?token=T&r=[\d.]+&id=7$/)
  expect(headers.hmtkn).toBe('T')
})

test('a photo whose deletion was not answered is gone once the server does not find it', async () => {
  const refusal = { body: { success: false, msg: '文件不存在或已被删除' } }
  backEnd.answers(refusal)
  await expect(photoFileService.deleteFile('gwxj', '8')).rejects.toMatchObject({ reply: { msg: refusal.body.msg } })
  backEnd.answers({})
  await expect(photoFileService.deleteFile('gwxj', '8')).rejects.toMatchObject({ unanswered: true })
  backEnd.answers(refusal)
  await photoFileService.deleteFile('gwxj', '8')
})

test.each([
  ['was stored', true, 1],
  ['did not arrive', false, 2],
])('after a lost answer a photo that %s ends up stored once', async (_, arrived, uploads) => {
  const names: string[] = []
  backEnd.answers((url) => {
    if (url.includes('getUploadFilesByBizId')) {
      const own = arrived ? [{ id: '7', sourceFileName: names[0] }] : []
      return { body: { success: true, data: [{ id: '6', sourceFileName: 'older' }, ...own] } }
    }
    names.push(/filename="(\d+)\.jpg"/.exec(backEnd.last().body)![1]!)
    return names.length === 1 ? {} : { body: { success: true, data: { id: '7' } } }
  })
  const photo = new Blob(['x'])
  const store = () => photoFileService.uploadFile(photo, { server: 'iot', bizId: 'G1', bizType: 'zb' })
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const passing = setInterval(() => vi.advanceTimersByTime(1000), 20)
  const first = await store().catch((error: RequestFailure) => error.unanswered)
  clearInterval(passing)
  vi.useRealTimers()
  expect([first, await store(), await store()]).toEqual([arrived ? '7' : false, '7', '7'])
  expect(names).toEqual(Array(uploads).fill(names[0]))
})

test('where the files cannot be listed, a lost answer is told as one', async () => {
  backEnd.answers({})
  const stored = photoFileService.uploadFile(new Blob(['x']), { server: 'safeProduction', bizId: 3, bizType: 'risk' })
  await expect(stored).rejects.toMatchObject({ unanswered: true })
})
