import type { GraphicsLayer, TapEvent } from '@/map/contract'
import { fieldOf } from '@/net/pipe/fieldOf'
import type { PipeFeature } from '@/net/pipeTypes'
import { readNow } from '@/net/presentRecord'
import { showFailure } from '@/net/requestFailure'
import { sewerageService, type SewageUserWellRlt } from '@/net/sewerageService'
import { takeStep, type KeptStep, type Step } from '@/net/steps'
import { useSend } from '@/net/useSend'
import { confirm, spin, toast } from '@/shell/dialogs'
import { useLatest } from '@/shell/latest'
import { useScreen } from '@/shell/navigation'
import { picture } from '@/shell/pictures'
import { useMapPage, type PanelPage } from '../../page/mapPage'

const wellLayer = 'PS_WELL_ZY'

function wellOf(feature: PipeFeature): SewageUserWellRlt {
  const column = (name: string) => feature.fieldDetails.find(({ fieldName }) => fieldName === name)?.value ?? ''
  return {
    wellLayer,
    wellCuuid: fieldOf(feature, 'cuuid'),
    x: column('x'),
    y: column('y'),
    wellSort: column('subtype'),
  }
}

export const without = (wells: SewageUserWellRlt[], { wellCuuid }: SewageUserWellRlt) =>
  wells.filter((other) => other.wellCuuid !== wellCuuid)

/** In place of what the layer showed. */
export function markWells(page: PanelPage, layer: GraphicsLayer, wells: Pick<SewageUserWellRlt, 'x' | 'y'>[]) {
  layer.removeAll()
  if (!page.isReady) return
  const sign = { url: picture('markerPoint'), width: 20, height: 20 }
  for (const { x, y } of wells) page.apiInstance.createPictureMarkSymbol(layer, x, y, sign)
}

export const tellNoWell = () => void toast('请选择接驳井', { duration: 1500 })

/**
 * Finds the well under a tap. Where there is none, or one that is `taken` already, it says so and answers nothing.
 * Where wells are collected every tap counts, otherwise the last one alone.
 */
export function useWellAtTap(taken: () => SewageUserWellRlt[], collects = false) {
  const page = useMapPage()
  const begin = useLatest()
  let isWanted = begin()
  const forget = () => void (isWanted = begin())
  useScreen({ left: forget })

  async function wellAt({ mapPoint: { x, y } }: TapEvent): Promise<SewageUserWellRlt | undefined> {
    if (!collects) forget()
    const counts = isWanted
    const stop = spin('正在查询设施')
    try {
      const bufferDistance = page.apiInstance.screenLengthToMapLength(page.baseView, 20)
      const groups = await sewerageService.queryPipeByGeometry({ x, y, bufferDistance })
      if (!counts()) return
      const feature = groups?.find(({ tableName }) => tableName === wellLayer)?.features[0]
      const well = feature && wellOf(feature)
      if (well && !taken().some(({ wellCuuid }) => wellCuuid === well.wellCuuid)) return well
      void toast(well ? '该接驳井已选择' : '请点击接驳井', { duration: 1500 })
    } catch (error) {
      if (counts()) showFailure(error, '查询设施失败')
    } finally {
      stop()
    }
  }

  return { wellAt, forget }
}

const storedWells = async (sewageCuuid: string) => (await sewerageService.listBySewage({ sewageCuuid })) ?? []

type PickedWell = Partial<SewageUserWellRlt> & { wellCuuid: string }
const isAmong = (wells: PickedWell[]) => (well: PickedWell) =>
  wells.some(({ wellCuuid }) => wellCuuid === well.wellCuuid)

/**
 * The step that hooks a household up to the picked wells, and answers them. Where an earlier try has stored others, the
 * difference is made up.
 */
export function hookingUp(sewageCuuid: string, picked: PickedWell[]): KeptStep<PickedWell[]> {
  async function save(sewageRlts: PickedWell[]) {
    if (sewageRlts.length) await sewerageService.saveRltSewageUser({ sewageRlts })
  }
  return {
    entered: picked,
    async run() {
      // A colleague may have stored one of them meanwhile.
      const stored = await readNow(() => storedWells(sewageCuuid)).catch(() => [])
      await save(picked.filter((well) => !isAmong(stored)(well)))
      return picked
    },
    find: async () => (picked.every(isAmong(await storedWells(sewageCuuid))) ? picked : undefined),
    async update(earlier) {
      const stored = await storedWells(sewageCuuid)
      const dropped = stored.filter((well) => isAmong(earlier)(well) && !isAmong(picked)(well))
      if (dropped.length) await sewerageService.deleteRlt({ sewageRlts: dropped })
      await save(picked.filter((well) => !isAmong(stored)(well)))
    },
  }
}

/** Asks, deletes a stored hook-up on the server at once, and answers whether the well is gone. */
export function useWellRemoval() {
  const send = useSend()
  return async (well: SewageUserWellRlt, sewageCuuid = '') => {
    if (!(await confirm({ message: '是否删除接驳井', danger: true }))) return false
    const deletion: Step<unknown> = {
      run: () => sewerageService.deleteRlt({ sewageRlts: [well] }),
      find: async () =>
        !(await storedWells(sewageCuuid)).some(({ objectId }) => objectId === well.objectId) || undefined,
    }
    const work = async () => well.objectId && takeStep(deletion)
    return Boolean(await send(work, { done: '删除成功', failed: '删除失败', unsure: false }))
  }
}
