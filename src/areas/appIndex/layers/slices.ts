import { pipeService, type DrainageSlice, type GridPoint } from '@/net/pipeService'
import { toast } from '@/shell/dialogs'
import { readNow } from '@/net/presentRecord'
import { withReason } from '@/net/requestLayer'
import { takeStep } from '@/net/steps'
import { useSend } from '@/net/useSend'
import { picture } from '@/shell/pictures'
import type { MapPage } from '../page/mapPage'
import { modeIdle, modeSliceHookUp } from '../page/modeNumbers'
import { questions } from '../query/questions'

/** A well that is to be tied to the drainage slice around it. */
export interface ConnectionWell extends GridPoint {
  objectId: string | number
  tableName: string
  /** Runs when the user has tied it to a slice, or has decided against that. */
  done?: () => void
}

export interface SliceTools {
  /** A well begins its way to a slice. */
  connectPipeUser: (well: ConnectionWell) => void
  /** Shows the slice at a tapped point. */
  getPolygonByPoint: (point: GridPoint) => Promise<void>
  /** What was found there, empty where nobody's premises are. Nothing while nobody has looked. */
  sliceFound?: DrainageSlice
  /** Ties the well to the slice that was found. */
  savePipeUsage: () => Promise<void>
  /** The well stays without a slice. */
  stopSavePipeUsage: () => void
}

const street = '市政道路'

export function sliceTools(page: MapPage): SliceTools {
  let well: ConnectionWell | undefined
  const { ask } = questions(page)
  const end = () =>
    void page.reset(() => {
      page.mode = modeIdle
      const { done } = well ?? {}
      well = undefined
      done?.()
    })

  const send = useSend()

  return {
    sliceFound: undefined,
    connectPipeUser: (given) =>
      void page.reset(() => {
        page.showToast('请在地图上点击查询区块')
        well = given
        page.sliceFound = undefined
        page.mode = modeSliceHookUp
        const symbol = { type: 'picture-marker', url: picture('facility/normalPipe'), width: 20, height: 20 } as const
        page.apiInstance.createPictureMarkSymbol(page.drawLayer, given.x, given.y, symbol, { type: 'userPipe' })
        void page.getPolygonByPoint(given)
        page.showToast('请点击地图上的排水单元')
      }),

    getPolygonByPoint({ x, y }) {
      page.resetPositionLayer()
      return ask(
        pipeService.getPolygonByPoint({ x, y }),
        (slice) => {
          const isPremises = slice?.rings && slice.road !== street
          page.sliceFound = isPremises ? slice : {}
          if (isPremises) page.addMapSurface(slice.rings!, 1)
          else void toast('该地方暂无排水切片信息，请人工点击其他排水切片', { duration: 2000 })
        },
        '系统错误,请稍后再试',
        () => (page.sliceFound = undefined),
      )
    },

    async savePipeUsage() {
      const { cuuid: unitCuuid } = page.sliceFound ?? {}
      if (!well || !unitCuuid) return
      const { objectId: wellId, tableName } = well
      const findTied = async () => {
        const slices = (await pipeService.queryPipeUsage({ wellId, layer: tableName })) ?? []
        return slices.find((slice) => slice.unitCuuid === unitCuuid)
      }
      const tie = async () => {
        // A colleague may have been quicker, or the answer to an earlier try was lost. One tie is enough.
        const { tied } = await readNow(async () => ({ tied: await findTied() }))
        const run = () => pipeService.savePipeUsage({ wellId, tableName, unitCuuid })
        if (!tied) await takeStep<unknown>({ run, find: findTied })
      }
      const options = { done: '排水切片挂接成功', failed: withReason('排水切片挂接失败'), unsure: false } as const
      // After a failure the slice stays in sight, to be tried again.
      if (await send(tie, options)) end()
    },
    stopSavePipeUsage: end,
  }
}
