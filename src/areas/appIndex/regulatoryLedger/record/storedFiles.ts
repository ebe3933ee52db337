import { inOwnWords } from '@/net/requestFailure'
import type { Id } from '@/net/serviceTable'
import { keepStoredPhotos } from '../rules/openRecord'
import { bizTypes } from '../rules/photoGroups'
import type { Photo, WorkingRecord } from '../rules/workingRecord'
import { unitRegulationService } from '../unitRegulationService'

/** Adds the files that a record does not bring along. Nobody waits for them: the record can be worked on meanwhile. */
export function loadStoredFiles(log: WorkingRecord, bizId: Id) {
  async function load(bizType: string, take: (photos: Photo[]) => void) {
    try {
      const files = (await unitRegulationService.getFileList({ bizId, bizType })) ?? []
      take(files.map(({ id }) => ({ id, bizType, status: 'success' })))
    } catch (error) {
      inOwnWords('获取附件列表失败')(error)
    }
  }

  if (log.profile.version < 3) return
  void load(bizTypes.scene, (stored) => {
    log.regulationScene.unshift(...stored.filter(({ id }) => !log.regulationScene.some((photo) => photo.id === id)))
  })
  void load(bizTypes.signature, ([stored]) => {
    // Whoever was quicker, and has signed meanwhile, keeps the new signature.
    log.signature ??= stored
    log.unlistedFiles = []
  })
  if (log.profile.version === 3) void load(bizTypes.item, (stored) => keepStoredPhotos(log, stored))
}
