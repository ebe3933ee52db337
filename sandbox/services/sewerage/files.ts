import { storedFiles } from '../common/files'

/** The files of a household or a report, as its record lists them. */
export const filesOf = (owner: string, kind?: string) =>
  storedFiles.value
    .filter(({ server, bizId, bizType }) => server === 'vrek' && bizId === owner && (!kind || bizType === kind))
    .map(({ id, bizType, sourceFileName, fileExt }) => ({ id, bizType, sourceFileName, fileExt }))

/**
 * Links these files to their record: those of a new one were stored before it had a number. What the record has besides
 * stays until it is deleted.
 */
export function attach(owner: string, ids: string) {
  for (const file of storedFiles.value) if (ids.split(',').includes(file.id)) file.bizId = owner
}
