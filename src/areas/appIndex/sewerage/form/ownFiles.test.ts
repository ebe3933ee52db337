/*
 * Checks that a form still knows its own files after they were taken off, by their id or, for a
 * failed upload, by business type and file name.
 */
import { expect, it } from 'vitest'
import { nextTick, ref } from 'vue'
import type { FileRecord } from '@/components/photos/storedFiles'
import { useOwnFiles } from './ownFiles'

it('tells what was taken off again from what a colleague has added', async () => {
  const photo = { bizType: 'suScenePicture' }
  const sheet = { bizType: 'sewagegwt', sourceFileName: '管网图' }
  const files = ref<Record<string, FileRecord[]>>({ all: [{ ...photo, id: 'a' }] })
  const { isOwn } = useOwnFiles(files)
  files.value.all!.push({ ...photo, id: 'b' }, { ...photo, status: 'failed' }, { ...sheet, status: 'failed' })
  // Lets the watcher see the added files. Without this wait it would run once, after the list was
  // emptied, and learn nothing.
  await nextTick()
  files.value.all = []
  await nextTick()

  const found = [
    { ...photo, id: 'b' },
    { ...sheet, id: 'lost' },
    { ...photo, id: 'c' },
    { ...sheet, sourceFileName: '检查表', id: 'd' },
  ]
  expect(found.filter(isOwn).map(({ id }) => id)).toEqual(['b', 'lost'])
})
