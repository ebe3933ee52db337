import { storedFiles } from '../common/files'

const filesAt = (owner: string, kind?: string) =>
  storedFiles.value.filter(
    ({ server, bizId, bizType }) => server === 'vrek' && bizId === owner && (!kind || bizType === kind),
  )

/** The files of a household or a report, as its record lists them. */
export const filesOf = (owner: string, kind?: string) =>
  filesAt(owner, kind).map(({ id, bizType, sourceFileName, fileExt }) => ({ id, bizType, sourceFileName, fileExt }))

/** Makes exactly these the record's files. Those of a new record were stored before it had a number. */
export function attach(owner: string, ids: string, kind?: string) {
  for (const file of filesAt(owner, kind)) file.bizId = ''
  for (const file of storedFiles.value) if (ids.split(',').includes(file.id)) file.bizId = owner
}
