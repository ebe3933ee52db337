import type { OwnEdit } from '@/net/pipeTypes'

/** The last thing that the user has done to a feature. */
export type LatestEdit = OwnEdit['details'][number] & Pick<OwnEdit, 'guid'>

/** One entry for each feature, the newest first. */
export const latestEdits = (edits: OwnEdit[]): LatestEdit[] =>
  edits
    .flatMap(({ guid, details }) => details.slice(-1).map((step) => ({ ...step, guid })))
    .sort((one, other) => other.operateTime.localeCompare(one.operateTime))

const waters: Record<string, string> = { rain: 'yushui', dirty: 'wushui' }

const drawings: Record<string, (water: string) => string> = {
  PS_PIPE_ZY: (water) => `guandao-${water}`,
  PS_CANAL_ZY: (water) => `gouqu-${water}`,
  PS_WELL_ZY: (water) => `jianchajing-${water}`,
  PS_COMB_ZY: () => 'ssk_yushui',
  PS_DIR_POINT_ZY: () => 'gxad',
}

/** Stem of the picture that the map's legend shows for such a feature. Rare ones have none. */
export function pictureOf({ aimLayer, type }: LatestEdit): string | undefined {
  const drawing = drawings[aimLayer]?.(waters[type] ?? 'heliu')
  return drawing && `legend/${drawing}`
}
