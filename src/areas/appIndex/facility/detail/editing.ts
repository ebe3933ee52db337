import { pipeService } from '@/net/pipeService'
import { RequestFailure, showFailure } from '@/net/requestFailure'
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
  sendEdit,
  typeChangeOf,
  type AttributeMode,
  type EditMode,
} from '../editRequests'
import { codeOf, placeOf, type FacilityEntry } from '../entries'
import { promptHookUp } from '../hookUp'
import { changedPlaceOf, redraw } from '../mapChanges'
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
export function useEditing({ page, state, makeCurrent, backToList }: FacilityPanel) {
  const send = useSend()

  /** Brings the list, the picture and the problem points up to date. */
  function showChange(entry: FacilityEntry) {
    const place = placeOf(entry)
    redraw(page)
    if (!place) {
      // It cannot be asked for again, and its old values must not be saved over the new ones. Ids repeat across tables.
      state.allFacilities = state.allFacilities.filter(
        ({ objectId, tableName }) => objectId !== entry.objectId || tableName !== entry.originTableName,
      )
      return
    }

    // Only the query tool answers a point with a list.
    if (page.mode === modeQuery) void page.queryFacility(place)
    else if (state.isLocation) void page.queryByCircle(page.currentLocation ?? place, state.distance)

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

  /** Answers whether it was stored. After a failure everything stays as the user left it. */
  async function save(entry: FacilityEntry, work: () => Promise<unknown>) {
    const sent = await send(work, {
      failed: '保存失败，请稍后再试',
      // What is being typed stays.
      readAnew: () => state.editMode === editModes.none && showChange(entry),
    })
    if (sent) submitCb(entry)
    return Boolean(sent)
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
      return void save(entry, async () =>
        sendEdit(moveOf(entry, { ...place, addr: await addressAt(place.x, place.y) })),
      )
    }
    const problem = editProblem(entry, mode)
    if (problem) return refuse(problem)
    // Nothing was typed into a list, so nothing is left to cancel there.
    if (!(await mayDropHookUps(entry))) return void (state.facilityListVisible && backToList())

    const isSaved = await save(entry, () => sendEdit(editOf(entry, mode satisfies AttributeMode)))
    if (isSaved && leadsToHookUp(entry, mode) && placeOf(entry)) {
      await promptHookUp('挂接排水单元', '请为该接驳井关联排水单元', wellOf(entry))
    }
  }

  function quickEdit(entry: FacilityEntry, { edit }: QuickEdit) {
    if (!edit) return
    makeCurrent({ ...entry, ...edit.change })
    state.editMode = edit.mode
    void submit()
  }

  const changeType = async (changed: FacilityEntry) =>
    (await mayDropHookUps(changed)) && save(changed, () => sendEdit(typeChangeOf(changed)))

  const revert = (line: FacilityEntry) => save(line, () => sendEdit(reversalOf(line)))

  async function updateFlow(line: FacilityEntry) {
    const message = `您确定要修改管线【编号：${codeOf(line)}】的流向？`
    if (await confirm({ title: '管线流向修改', message, confirmText: '确定修改', cancelText: '暂不' }))
      await revert(line)
  }

  async function deleteFacility(entry: FacilityEntry) {
    if (!(await confirm({ title: '删除警告', message: `确认删除该${entry.aliasName}？`, danger: true }))) return
    if ((await save(entry, () => sendEdit(deletionOf(entry)))) && entry.problem) page.showProblemList()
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
    const isRestored = await save(restored, async () => {
      for (const step of restorationOf(entry, standard.table, standard.record)) {
        await sendEdit(step)
        if (step.by === 'movePoint') restored.path = [[step.request.x, step.request.y]]
      }
    })
    // The move has gone through, and the attributes have not.
    if (!isRestored && restored.path !== entry.path) showChange(restored)
  }

  return { isFree, edit, submit, quickEdit, changeType, revert, updateFlow, deleteFacility, restoreFacility }
}
