import { effect, onScopeDispose } from 'vue'
import { userStore } from '@/session/userStore'
import { confirm } from '@/shell/dialogs'
import type { DrainageUnit } from '../records'
import { regulationAdviceChange } from '../rules/conclusions'
import { clearDraft, getInLocate, saveInLocate } from '../rules/draft'
import type { WorkingRecord } from '../rules/workingRecord'

/** Milliseconds without input after which the draft is written. */
const pause = 500

/** Keeps the check sections of a new record on the phone, so that they outlast a call or an empty battery. */
export function useDraft(unit: DrainageUnit) {
  const userId = userStore.getUserInfo()?.id
  let isOver = false
  let stop: (() => void) | undefined
  let write: (() => void) | undefined
  let timer: ReturnType<typeof setTimeout> | undefined

  function finish() {
    isOver = true
    clearTimeout(timer)
    stop?.()
  }
  onScopeDispose(() => {
    if (!isOver) write?.()
    finish()
  })

  return {
    /** Offers the draft of this unit, if there is one, and writes a new one from the first change on. */
    async begin(log: WorkingRecord) {
      const sections = getInLocate(log, unit, userId)
      const message = '该单元有上次没有保存的检查项，是否恢复？检测井、四人信息和签名需要重新填写。'
      if (sections && (await confirm({ title: '提示', message, confirmText: '恢复', cancelText: '重新填写' }))) {
        Object.assign(log.sections, sections)
        // The draft's conclusion spoke of wells that are empty again.
        regulationAdviceChange(log)
      } else if (sections) clearDraft()
      if (isOver) return
      // A deep watcher would walk the whole check list at every keystroke. This walks it once the input rests.
      const track = effect(() => JSON.stringify(log.sections), {
        scheduler() {
          write = () => saveInLocate(log, unit, userId)
          clearTimeout(timer)
          timer = setTimeout(() => {
            track()
            write?.()
          }, pause)
        },
      })
      stop = () => track.effect.stop()
    },
    end() {
      finish()
      clearDraft()
    },
  }
}
