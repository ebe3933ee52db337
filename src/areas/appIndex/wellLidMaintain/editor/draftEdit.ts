import type { FileRecord } from '@/components/photos/storedFiles'
import { isSame } from '@/net/ownChanges'
import { createEdit, outdated, readNow } from '@/net/presentRecord'
import { RequestFailure } from '@/net/requestFailure'
import { hasStatus, splitCodes, type Order } from '../order'
import { orderNow } from '../orderNow'
import { createEditor, type Opening } from './editor'
import { draftFields, draftOf, type Draft } from './sending'

/** Pictures of a draft can only be laid over each other where all have the same fields. */
const blank = Object.fromEntries(draftFields.map((field) => [field, '']))
const withoutBlanks = (merged: Draft, entered: Draft) =>
  Object.fromEntries(Object.entries(merged).filter(([field, value]) => value !== '' || field in entered)) as Draft

/** For a stored draft, which a colleague may change or submit while the user edits it. */
export function createDraftEdit(opening: Opening) {
  const reopened = (originOrder: Order) => createEditor({ ...opening, originOrder })
  /** A draft as the untouched form would send it. */
  function untouched(stored: Order, isSubmit = false): Draft {
    const editor = reopened(stored)
    editor.updateAllData()
    return { ...blank, ...draftOf(editor.order, isSubmit) }
  }

  const edit = createEdit<Draft>({
    lists: ['lstFileUpload'],
    together: [
      ['orderType', 'timeLimit'],
      ['dispatchWay', 'section'],
      ['repairContent', 'sendOrderImg', 'needPhotograph', 'checkImg'],
      ['describeCode', 'describe'],
    ],
  })
  edit.begin(untouched(opening.originOrder))

  /** What to send: the user's own changes over the draft as it is now. `photos` are those in his form. */
  return async function over(entered: Draft, photos: FileRecord[]): Promise<Draft> {
    const isSubmit = entered.status === 4
    const now = await readNow(() => orderNow(opening.originOrder), '工单')
    if (!hasStatus(now, '2', '-3')) throw outdated('工单')
    const merged = withoutBlanks(
      await edit.over({ ...blank, ...entered }, async () => untouched(now, isSubmit)),
      entered,
    )
    if (!isSubmit || isSame(merged, entered)) return merged

    // What a colleague has saved may be incomplete. Nobody has looked at both together.
    const files = [...(now.uploadFileList ?? []), ...photos.map(({ id = '', bizType = '' }) => ({ id, bizType }))]
    const kept = splitCodes(merged.lstFileUpload)
    const uploadFileList = files.filter(({ id }, at) => {
      const isFirst = files.findIndex((file) => String(file.id) === String(id)) === at
      return isFirst && kept.includes(String(id))
    })
    const fault = reopened({ ...now, ...merged, status: now.status, uploadFileList }).checkAllData()
    // His own form is complete, so that he could not find out by himself.
    if (fault) throw new RequestFailure(`工单已更新，${fault.message}。请先保存，再打开补充`, { outdated: true })
    return merged
  }
}
