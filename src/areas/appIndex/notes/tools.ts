import { dataOrRefusal } from '@/net/requestFailure'
import { gridCoordService } from '@/net/gridCoordService'
import { toast } from '@/shell/dialogs'
import { eventBus } from '@/shell/eventBus'
import type { MapPage } from '../page/mapPage'
import { modeAddNote, modeEditNote, type Mode } from '../page/modeNumbers'
import { questions } from '../query/questions'

/** Notes that people leave at a place of the map. */
export interface NoteTools {
  /** The tool "笔记". */
  operateMark: () => void
  /** Begins a note: first, where it belongs. */
  addMarkSelect: () => void
  /** The place is right. */
  addMarkInMap: () => void
  /** There will be no note after all. */
  closeMark: () => void
  /** From now on, a tap opens the notes that are there. */
  checkMarkSelect: () => void
  /** Opens the notes at a tapped place. */
  showMarkDetail: (x: number, y: number) => Promise<void>
}

/** So near, in pixels of the screen, a finger has to come. */
const reach = 30

export function noteTools(page: MapPage): NoteTools {
  const { ask } = questions(page)

  function begin(mode: Mode, title: string, then?: () => void) {
    void page.reset(() => {
      page.showMarkLayer(true)
      eventBus.emit('toggleLayerControlById', 'markLayer')
      page.mode = mode
      page.mapTitle = title
      void page.loadPanel('markDetail')
      then?.()
    })
  }
  const leave = () => void page.reset(() => page.showMarkLayer(false))

  return {
    operateMark: () => ([modeAddNote, modeEditNote].includes(page.mode) ? leave() : page.addMarkSelect()),
    addMarkSelect: () =>
      begin(modeAddNote, '新增标注', () => {
        page.addMapPoint(page.baseView.center)
        page.showMark = true
      }),
    addMarkInMap() {
      page.showMark = false
      const { x, y } = page.baseView.center
      void page.withPanel('markDetail', (panel) => panel.open(x, y))
    },
    closeMark: leave,
    checkMarkSelect: () => begin(modeEditNote, '修改标注'),

    showMarkDetail(x, y) {
      page.drawLayer.removeAll()
      const bufferDistance = page.apiInstance.screenLengthToMapLength(page.baseView, reach)
      return ask(
        gridCoordService.queryMarkInChart({ x, y, bufferDistance }).then(dataOrRefusal),
        (notes) => {
          if (notes?.length) void page.withPanel('markDetail', (panel) => panel.open(undefined, undefined, notes))
          else void toast('您无选中任何标注，请重新选择。', { duration: 1500 })
        },
        '标注查询失败，请稍后再试',
      )
    },
  }
}
