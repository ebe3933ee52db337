import { pipeService, type GridPoint } from '@/net/pipeService'
import { isOutdated, RequestFailure, showFailure } from '@/net/requestFailure'
import { useSend } from '@/net/useSend'
import { confirm, toast } from '@/shell/dialogs'
import { eventBus } from '@/shell/eventBus'
import { behindMask } from '@/shell/loadingMask'
import { modeQuery } from '../../page/modeNumbers'
import { addressAt } from '../../page/watchView'
import { askToProceed } from '../askToProceed'
import {
  deletionOf,
  dropsHookUps,
  editModes,
  editOf,
  editProblem,
  leadsToHookUp,
  moveOf,
  reversalOf,
  typeChangeOf,
  type AttributeMode,
  type EditMode,
} from '../editRequests'
import { codeOf, pathOf, placeOf, type FacilityEntry } from '../entries'
import { promptHookUp } from '../hookUp'
import { changedPlaceOf, redraw } from '../mapChanges'
import { mustBeAsShown, saveEdit, takeEdit } from '../takeEdit'
import { numberOr } from '../worksForms'
import type { FacilityPanel } from './panelState'
import type { QuickEdit } from './quickEdits'
import { restorationOf, standardRecords } from './restore'

const say = (text: string) => void toast(text, { duration: 1500 })
const refuse = (text: string) => void toast(text, { icon: 'error' })

const wellOf = (entry: FacilityEntry) => ({
  objectId: entry.objectId ?? '',
  tableName: entry.tableName,
  ...placeOf(entry)!,
})

const mayDropHookUps = async (entry: FacilityEntry) =>
  !dropsHookUps(entry) ||
  askToProceed('取消接驳关系', '更改接驳井为其他窨井类型后，其对应的接驳关系将会全部取消, 是否继续?', {
    cancelText: '暂不',
  })

export type Editing = ReturnType<typeof useEditing>

/** Every change to a feature that is there already. */
export function useEditing({ page, state, makeCurrent, backToList, reset }: FacilityPanel) {
  const send = useSend()

  /** The old values of the list must not be saved over the new ones. */
  async function listAnew(entry: FacilityEntry, place?: GridPoint) {
    const listed = state.allFacilities
    // Only the query tool answers a point with a list.
    if (place && page.mode === modeQuery) await page.queryFacility(place)
    else if (place && state.isLocation) await page.queryByCircle(page.currentLocation ?? place, state.distance)
    else {
      // Ids repeat across tables.
      const isOther = ({ objectId, tableName }: FacilityEntry) =>
        objectId !== entry.objectId || tableName !== entry.originTableName
      state.allFacilities = listed.filter(isOther)
    }
    // There was no answer, so the user has to tap the map again.
    if (state.allFacilities === listed) reset()
  }

  /** Brings the list, the picture and the problem points up to date. */
  function showChange(entry: FacilityEntry) {
    const place = placeOf(entry)
    redraw(page)
    void listAnew(entry, place)
    if (!place) return

    const changed = changedPlaceOf(entry)
    setTimeout(() => {
      if (page.currentModuleId !== 'problemPointCheck') return eventBus.emit('refreshFacilityStatus-normal', changed)
      redraw(page)
      eventBus.emit('refreshFacilityStatus', { ...place, length: (numberOr(entry.length, 0) || 20) + 10 })
    }, 500)
  }

  function submitCb(entry: FacilityEntry) {
    backToList()
    void toast('保存成功', { icon: 'success', duration: 1500 })
    showChange(entry)
  }

  /** After a lost answer. What is being typed stays, and the list is asked for when the user goes back to it. */
  function doubt(entry: FacilityEntry) {
    if (state.facilityListVisible || state.editMode === editModes.none) {
      backToList()
      return showChange(entry)
    }
    state.inDoubt = { ...entry, path: pathOf(entry.wkt) }
  }

  function leave() {
    const { inDoubt } = state
    backToList()
    state.inDoubt = undefined
    if (inDoubt) showChange(inDoubt)
  }

  /**
   * After a failure everything stays as the user left it. Where a colleague has overtaken him, what he has typed is of no
   * use any more, and he sees what the feature is now.
   */
  async function save(entry: FacilityEntry, work: () => Promise<unknown>): Promise<'saved' | 'overtaken' | 'failed'> {
    let isOvertaken = false
    function readAnew(error: unknown) {
      isOvertaken = isOutdated(error)
      if (!isOvertaken) return doubt(entry)
      backToList()
      showChange({ ...entry, path: pathOf(entry.wkt) })
    }
    const sent = await send(work, { failed: '保存失败，请稍后再试', readAnew })
    if (sent) submitCb(entry)
    return sent ? 'saved' : isOvertaken ? 'overtaken' : 'failed'
  }

  /** False, with a word to the user, while another group of attributes holds unsaved input. */
  function isFree(mode: EditMode = editModes.none) {
    const isBusy = state.editMode !== editModes.none && state.editMode !== mode
    if (isBusy) say('请先保存或放弃已修改数据!')
    return !isBusy
  }

  function edit(mode: EditMode) {
    const entry = state.currentFacility
    if (!entry || !state.isEditMode || !isFree(mode)) return
    if (mode === editModes.hookUp) return eventBus.emit('connect-pipe-user', wellOf(entry))
    say('请修改后保存!')
    state.editMode = mode
    state.isRelocatePoint = mode === editModes.position
  }

  async function submit() {
    const { currentFacility: entry, editMode: mode } = state
    if (!entry || mode === editModes.none || mode === editModes.hookUp) return
    if (mode === editModes.position) {
      const place = placeOf(entry)!
      return void save(entry, async () => {
        const to = { ...place, addr: await addressAt(place.x, place.y) }
        await saveEdit(entry, (one) => moveOf(one, to))
      })
    }
    const problem = editProblem(entry, mode)
    if (problem) return refuse(problem)
    // Nothing was typed into a list, so nothing is left to cancel there.
    if (!(await mayDropHookUps(entry))) return void (state.facilityListVisible && backToList())

    const end = await save(entry, () => saveEdit(entry, (one) => editOf(one, mode satisfies AttributeMode)))
    if (end === 'saved' && leadsToHookUp(entry, mode) && placeOf(entry)) {
      await promptHookUp('挂接排水单元', '请为该接驳井关联排水单元', wellOf(entry))
    }
  }

  function quickEdit(entry: FacilityEntry, { edit }: QuickEdit) {
    if (!edit) return
    makeCurrent({ ...entry, ...edit.change })
    state.editMode = edit.mode
    void submit()
  }

  /** Answers whether nothing is left to type: it was stored, or the feature is another by now. */
  const changeType = async (changed: FacilityEntry) =>
    (await mayDropHookUps(changed)) && (await save(changed, () => saveEdit(changed, typeChangeOf))) !== 'failed'

  const revert = (line: FacilityEntry) => save(line, () => saveEdit(line, reversalOf))

  async function updateFlow(line: FacilityEntry) {
    const message = `您确定要修改管线【编号：${codeOf(line)}】的流向？`
    if (await confirm({ title: '管线流向修改', message, confirmText: '确定修改', cancelText: '暂不' }))
      await revert(line)
  }

  async function deleteFacility(entry: FacilityEntry) {
    if (!(await confirm({ title: '删除警告', message: `确认删除该${entry.aliasName}？`, danger: true }))) return
    const end = await save(entry, async () => {
      const [now] = await mustBeAsShown([entry])
      await takeEdit(deletionOf(now!), now!)
    })
    if (end === 'saved' && entry.problem) page.showProblemList()
  }

  async function restoreFacility(entry: FacilityEntry) {
    const title = '还原标准库状态'
    const cannot = () => refuse('设施无法还原至标准库版本，请手动修改属性。')
    const query = { layerName: entry.originTableName, usid: entry.usid ?? '' }
    let answer
    try {
      answer = await behindMask(() => pipeService.queryFacilityByUsid(query))
    } catch (error) {
      return error instanceof RequestFailure && Number(error.reply?.code) === 200 ? cannot() : showFailure(error)
    }

    const [standard, ...others] = standardRecords(answer ?? {})
    if (others.length) return cannot()
    if (!standard) {
      if (await askToProceed(title, '该设施为运行图新增设施，是否删除该设施?', { danger: true }))
        await deleteFacility(entry)
      return
    }
    if (!(await askToProceed(title, '系统将还原该设施至标准库状态，是否继续?'))) return

    const restored = { ...entry }
    const end = await save(restored, async () => {
      const [now] = await mustBeAsShown([entry])
      for (const step of restorationOf(now!, standard.table, standard.record)) {
        await takeEdit(step, restored)
        if (step.by === 'movePoint') restored.path = [[step.request.x, step.request.y]]
      }
    })
    // The move has gone through, and the attributes have not.
    if (end === 'failed' && restored.path !== entry.path) showChange(restored)
  }

  return { isFree, edit, leave, submit, quickEdit, changeType, revert, updateFlow, deleteFacility, restoreFacility }
}
