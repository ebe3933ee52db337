import { photoFileService } from '@/net/photoFileService'
import { inOwnWords } from '@/net/requestFailure'
import type { Id } from '@/net/serviceTable'
import { keepStoredPhotos } from '../rules/openRecord'
import { bizTypes } from '../rules/photoGroups'
import { idsOf, storedPhoto, type Photo, type WorkingRecord } from '../rules/workingRecord'
import { unitRegulationService } from '../unitRegulationService'

/** No save names the scene photos, so those that were taken from their list are deleted one by one. */
export async function dropRemovedScenes(log: WorkingRecord) {
  const kept = idsOf(log.regulationScene)
  for (const id of (log.storedScenes ?? []).filter((stored) => !kept.includes(stored))) {
    await photoFileService.deleteFile('vrek', id)
    log.storedScenes = log.storedScenes!.filter((stored) => stored !== id)
  }
}

/** Adds the files that a record does not bring along. Nobody waits for them: the record can be worked on meanwhile. */
export function loadStoredFiles(log: WorkingRecord, bizId: Id) {
  async function load(bizType: string, take: (photos: Photo[]) => void) {
    try {
      const files = (await unitRegulationService.getFileList({ bizId, bizType })) ?? []
      take(files.map(({ id }) => storedPhoto({ id, bizType })))
    } catch (error) {
      inOwnWords('获取附件列表失败')(error)
    }
  }

  if (log.profile.version < 3) return
  void load(bizTypes.scene, (stored) => {
    const known = [...(log.storedScenes ?? []), ...idsOf(log.regulationScene)]
    log.regulationScene.unshift(...stored.filter(({ id }) => !known.includes(id!)))
    log.storedScenes = idsOf(stored)
  })
  void load(bizTypes.signature, ([stored]) => {
    // Whoever was quicker, and has signed meanwhile, keeps the new signature.
    log.signature ??= stored
    log.unlistedFiles = []
  })
  if (log.profile.version === 3) void load(bizTypes.item, (stored) => keepStoredPhotos(log, stored))
}
