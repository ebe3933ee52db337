/*
 * Exercises `useStoredFiles` and `hasRoom` with the upload and deletion calls replaced by spies.
 * `useList` plays the parent component: it passes reactive props and writes each new list back to
 * `modelValue`. The tests then follow records from uploading to success or failure, and check what
 * would reach the server.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { photoFileService } from '@/net/photoFileService'
import { RequestFailure } from '@/net/requestLayer'
import { shown } from '@/shell/dialogs'
import { hasRoom, useStoredFiles, type FileRecord } from './storedFiles'

const uploads = vi.spyOn(photoFileService, 'uploadFile')
/**
 * Clearing the mocks forgets their calls but keeps this answer, so deletions succeed unless a test
 * rejects one.
 */
const deletions = vi.spyOn(photoFileService, 'deleteFile').mockResolvedValue()
const refusal = new RequestFailure('', { reply: { success: false, msg: '磁盘已满' } })

const settled = () => new Promise((done) => setTimeout(done))
const content = () => Promise.resolve({ file: new Blob(['photo']) })

function useList(records: FileRecord[] = []) {
  // Reactive, so that a list written back by the update callback is the one that is read next.
  const props = reactive({ modelValue: records, server: 'vrek' as const, bizId: 7, bizType: 'scene' })
  return { ...useStoredFiles(props, (list) => (props.modelValue = list), '图片'), props }
}

/**
 * For a `remove` that was started without awaiting it: it cannot finish before its question is
 * answered here.
 */
async function answer(confirmed: boolean) {
  await vi.waitFor(() => expect(shown.dialogs).toHaveLength(1))
  shown.dialogs[0]!.answer(confirmed)
  await settled()
}

beforeEach(() => {
  vi.clearAllMocks()
  shown.toasts = []
  // A full reset, because some tests leave an implementation behind whose promise waits for a call
  // by hand. Afterwards each upload answers the id '1'.
  uploads.mockReset().mockResolvedValue('1')
})

test('a photo stands in the list while it is stored, and carries its id afterwards', async () => {
  let stored = (_id: string) => {}
  uploads.mockImplementation((_file, _owner, options) => {
    options!.onUploadProgress!(0.414)
    return new Promise((done) => (stored = done))
  })
  const { records, add } = useList()
  add(content(), true)
  // Checked before any promise has run: the record is in the list at once, while its content is
  // still being made ready.
  expect(records.value).toMatchObject([{ status: 'uploading' }])
  await settled()
  // The progress comes as a fraction and is shown in whole percent: 0.414 becomes 41.
  expect(records.value).toMatchObject([{ status: 'uploading', percentage: 41, url: expect.stringMatching(/^blob:/) }])
  stored('5')
  await settled()
  expect(records.value).toMatchObject([{ status: 'success', id: '5', fileId: '5', bizType: 'scene' }])
  expect(uploads.mock.calls[0]![1]).toEqual({ server: 'vrek', bizId: 7, bizType: 'scene' })
})

test('a refused photo stays, says why, and can be tried again', async () => {
  // Refuses only the first upload, so that the retry gets the usual id.
  uploads.mockRejectedValueOnce(refusal)
  const { records, add, retry } = useList()
  add(content(), true)
  await settled()
  expect(records.value).toMatchObject([{ status: 'failed' }])
  expect(shown.toasts.map(({ text }) => text)).toEqual(['磁盘已满'])
  await retry(records.value[0]!)
  expect(records.value).toMatchObject([{ status: 'success', id: '1' }])
})

test('what waits for the screen is stored at its call, which fails when one photo does', async () => {
  const { records, add, upload } = useList([{ id: 'old', url: 'x' }])
  // With `false` the photo is not sent by itself but waits for `upload`.
  add(content(), false)
  add(content(), false)
  // The second is called for while it is still being made ready.
  uploads.mockRejectedValueOnce(refusal)
  // The refusal hits one photo only. `upload` rejects with that error, yet the other photo is
  // still stored.
  await expect(upload()).rejects.toBe(refusal)
  await settled()
  expect(records.value.map(({ status }) => status)).toEqual([undefined, 'failed', 'success'])
  await upload()
  expect(records.value.every(({ id }) => id)).toBe(true)
  // Two calls in the first round and one for the photo that failed. The record 'old' has an id
  // already and is not sent.
  expect(uploads).toHaveBeenCalledTimes(3)
})

test('a photo that is thrown away on its way leaves nothing on the server', async () => {
  let stored = (_id: string) => {}
  uploads.mockImplementation(() => new Promise((done) => (stored = done)))
  const { records, add, remove } = useList()
  add(content(), true)
  await settled()
  void remove(records.value[0]!)
  await answer(true)
  expect(records.value).toEqual([])
  // The id becomes known only after the record has left the list, so the file can be deleted no
  // earlier than now.
  stored('9')
  await settled()
  expect(deletions.mock.calls).toEqual([['vrek', '9']])
})

test('removing asks, deletes the file, and leaves that of an earlier record alone', async () => {
  const { records, remove } = useList([{ id: '1' }, { id: '2', isNotDelete: true }, { id: '3' }])
  void remove(records.value[0]!)
  await answer(false)
  expect(records.value).toHaveLength(3)
  // `isNotDelete` takes the record off the list but keeps its file: no deletion is sent.
  void remove(records.value[1]!)
  await answer(true)
  expect(deletions).not.toHaveBeenCalled()

  deletions.mockRejectedValueOnce(refusal)
  void remove(records.value[0]!)
  await answer(true)
  // A refused deletion keeps record '1' in the list, and it can be removed by another attempt.
  expect(records.value.map(({ id }) => id)).toEqual(['1', '3'])
  void remove(records.value[0]!)
  await answer(true)
  expect(records.value.map(({ id }) => id)).toEqual(['3'])
})

// The limit may be a number or a string, and undefined or '' sets none. Room ends when the count
// reaches the limit: one photo with '1' is full, and a limit of 0 has no room even for the first.
test.each([
  [5, undefined, true],
  [5, '', true],
  [1, '1', false],
  [1, '2', true],
  [9, 9, false],
  [0, 0, false],
])('with %i photos and the limit %j there is room: %j', (count, limit, room) => {
  expect(hasRoom(count, limit)).toBe(room)
})
