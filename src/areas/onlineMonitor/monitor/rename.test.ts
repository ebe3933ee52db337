/*
 * Runs renameStation from its first read to the save, with the service mocked and the prompt
 * answered through `shown.dialogs`. Each row of the table gives what the service answers, the name
 * that the caller knew, the value that the prompt must be filled with, what is typed, and the name
 * that must be sent.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { MonitoredFacility } from '@/net/deviceIotService'
import { shown } from '@/shell/dialogs'
import { renameStation } from './rename'

const service = vi.hoisted(() => ({ getFacilityRealTimeDataByImei: vi.fn(), saveInformation: vi.fn() }))
vi.mock('@/net/deviceIotService', () => ({ deviceIotService: service }))
afterEach(() => void vi.clearAllMocks())

/**
 * Such a row has no aliasName of its own, so askAlias has to fall back on the information item.
 */
const inRegister = (aliasName: string) => ({ items: [{ itemTypeName: 'information', aliasName }] })

test.each<
  [string, answered: Partial<MonitoredFacility>, known?: string, filled?: string, typed?: string, sent?: string]
>([
  ['the answer tells its name', { aliasName: '桥头' }, '桥东', '桥头', undefined, '桥头'],
  ['only its register item does', inRegister('桥头'), '桥东', '桥头', undefined, '桥头'],
  ['the answer leaves it out', {}, '桥东', '桥东', undefined, '桥东'],
  ['a colleague has emptied it', { aliasName: '' }, '桥东', '', undefined, ''],
  ['the user empties it', {}, '桥东', '桥东', '', ''],
  ['nobody knows it', {}, undefined, '', undefined, undefined],
  ['nobody knew it', {}, undefined, '', '桥西', '桥西'],
])('a station is renamed from the name that it has: %s', async (_, answered, aliasName, filled, typed, sent) => {
  service.getFacilityRealTimeDataByImei.mockResolvedValue([{ imei: '1', ...answered }])
  const renamed = renameStation({ imei: '1', aliasName })
  await vi.waitFor(() => expect(shown.dialogs).toHaveLength(1))
  const [dialog] = shown.dialogs
  expect(dialog!.field!.value).toBe(filled)
  // Undefined leaves the prompt as it was filled, while '' is typed and empties it.
  if (typed !== undefined) dialog!.field!.value = typed
  dialog!.answer(true)
  expect(await renamed).toBe(sent)
  // An empty name is sent where one was known. Where none was, confirming an empty prompt must not
  // save at all.
  expect(service.saveInformation.mock.calls.map(([{ infoValue }]) => infoValue)).toEqual(
    sent === undefined ? [] : [sent],
  )
})
