/*
 * Checks where the watermark's lines stand and how the uploader spends its retries. A spy stands
 * in for the file service, so no photo leaves the test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { photoFileService } from '@/net/photoFileService'
import { shown } from '@/shell/dialogs'
import { createUploader, watermark } from './photoSet'

afterEach(() => void vi.restoreAllMocks())

test('without a position the task and the time keep their lines', () => {
  // The task is the fourth of five values, so y = -150 + 3 * 30 = -60. The time follows at -30.
  expect(watermark(null, '市场', '2026-06-01 10:00:00').lines).toEqual([
    { text: '任务：市场', x: 10, y: -60 },
    { text: '时间：2026-06-01 10:00:00', x: 10, y: -30 },
  ])
})

test('a screen has three retries in all; then the first failure is told', async () => {
  const upload = vi.spyOn(photoFileService, 'uploadFile').mockRejectedValue(new Error('断线'))
  const uploadImg = createUploader('problemreport')
  const photos = [{ url: 'data:image/png;base64,AAAA' }]
  await expect(uploadImg(photos)).rejects.toMatchObject({ shown: true })
  expect(upload).toHaveBeenCalledTimes(4)
  await expect(uploadImg(photos)).rejects.toThrow()
  // The first call made one try and three retries. The second finds the retries spent and makes a
  // single try: 4 + 1 = 5.
  expect(upload).toHaveBeenCalledTimes(5)
  // The file service knows a stored photo by its Blob.
  expect(new Set(upload.mock.calls.map(([file]) => file)).size).toBe(1)
  expect(shown.dialogs[0]?.message).toBe('网络异常，上传图片失败')
})
