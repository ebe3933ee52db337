import { photoFileService } from '@/net/photoFileService'
import { inOwnWords } from '@/net/requestFailure'
import type { Id } from '@/net/serviceTable'
import { below } from '../rules/checkList'
import { keepStoredPhotos } from '../rules/openRecord'
import { bizTypes } from '../rules/photoGroups'
import { activeWells, ammoniaFinding, findingsOf, type PlacedWell } from '../rules/wells'
import {
  idsOf,
  photosOf,
  storedPhoto,
  type Photo,
  type UnitCheckItem,
  type WorkingRecord,
} from '../rules/workingRecord'
import { unitRegulationService } from '../unitRegulationService'

/** No save names the scene photos, so those that were taken from their list are deleted one by one. */
export async function dropRemovedScenes(log: WorkingRecord) {
  const kept = idsOf(log.regulationScene)
  for (const id of (log.storedScenes ?? []).filter((stored) => !kept.includes(stored))) {
    await photoFileService.deleteFile('vrek', id)
    log.storedScenes = log.storedScenes!.filter((stored) => stored !== id)
  }
}

/** The server may have the record by now, with its files: from here on only a save takes one off. */
export function keepSentFiles(log: WorkingRecord) {
  const photosUnder = (item: UnitCheckItem): Photo[] => [...photosOf(item), ...below(item).flatMap(photosUnder)]
  const items = Object.values(log.sections).flat().flatMap(photosUnder)
  const findings = (placed: PlacedWell) => [...findingsOf(log.profile, placed.group), ammoniaFinding(log.profile)]
  const slots = activeWells(log).flatMap((placed) =>
    findings(placed).flatMap((finding) => finding.slots.flatMap(({ field }) => placed.well[field] ?? [])),
  )
  for (const photo of [...items, ...slots, ...log.regulationScene]) photo.isNotDelete = true
  log.storedScenes = [...new Set([...(log.storedScenes ?? []), ...idsOf(log.regulationScene)])]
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
