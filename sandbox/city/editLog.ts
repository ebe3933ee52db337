import dayjs from 'dayjs'
import { findAccount, type Account } from '../accounts'
import { now, timeText } from '../clock'
import { newId, remember } from '../state'
import { registered, type Feature } from './features'
import { featuresOf, newObjectId } from './network'
import { lengthOf, wktOf } from './shapes'

export type Editor = Pick<Account, 'id' | 'name'>

/** Without `before` a feature is new, without `after` it is gone. */
export interface Change {
  before?: Feature
  after?: Feature
}

/** One correction of the network. */
export interface Edit {
  id: string
  /** "YYYY-MM-DD HH:mm:ss". */
  time: string
  editor: Editor
  remark: string
  /** The feature that was meant comes first, then those that followed it. */
  changes: Change[]
  approved: boolean
}

export const newEdit = (editor: Editor, remark: string, changes: Change[], time = dayjs(now())): Edit => ({
  id: newId(),
  time: timeText(time.valueOf()),
  editor: { id: editor.id, name: editor.name },
  remark,
  changes,
  approved: false,
})

/** Every correction since the standard library was made, the newest last. */
export const edits = remember<Edit[]>(() => {
  const editor = findAccount('liwei')!
  const present = (usid: string) => featuresOf().find(({ fields }) => fields.usid === usid)!
  /** As the standard library still has it. */
  const since = (usid: string): Change => {
    const after = present(usid)
    const old = featuresOf('standard').find(({ table, fields }) => table === after.table && fields.usid === usid)!
    const { objectid = '' } = after.fields
    return { before: { ...old, schame: 'default', fields: { ...old.fields, objectid } }, after }
  }
  const lost: Feature = {
    table: 'PS_PIPE_ZY',
    schame: 'default',
    path: [present('I1').path[0]!, present('D1').path[0]!],
    fields: { usid: 'x1', start_usid: 'I1', end_usid: 'D1', sort: '污水', d_s: '300', grade: '支管' },
  }
  const today = dayjs(now()).startOf('day')
  // Colleagues of several branches have gone over pipes and found them right, so that the rankings have places.
  const pipes = featuresOf().filter(({ table, fields }) => table === 'PS_PIPE_ZY' && fields.usid!.includes('-'))
  const colleagues = ['bianjiyuan', 'ruomima', 'putong', 'bianjiyuan', 'dakazuzhang', 'wuhaoma', 'ruomima']
  const checked = pipes.slice(0, 40).map((pipe, at) => {
    const time = today.subtract(23 - Math.floor(at / 2), 'day').hour(9 + (at % 2))
    const colleague = findAccount(colleagues[at % colleagues.length]!)!
    return newEdit(colleague, `校核排水管道${pipe.fields.usid}`, [{ before: pipe, after: pipe }], time)
  })
  const earlier = [
    ...checked,
    newEdit(editor, '删除排水管道x1', [{ before: registered(lost, newObjectId()) }], today.subtract(3, 'day').hour(10)),
    ...Array.from({ length: 12 }, (_, index) => {
      const usid = `C${index + 1}`
      return newEdit(
        editor,
        `新增雨水口${usid}`,
        [{ after: present(usid) }],
        today.subtract(1, 'day').hour(9).minute(index),
      )
    }),
  ].map((edit) => ({ ...edit, approved: true }))
  return [
    ...earlier,
    newEdit(editor, '新增窨井M3', [{ after: present('M3') }], today),
    newEdit(editor, '排水管道s4：流向反转，管径（毫米）由500改为600', [since('s4')], today.second(1)),
    newEdit(editor, '窨井S6：移动1.5米', [since('S6'), since('s5'), since('s6')], today.second(2)),
  ]
})

/** The feature that an edit was about. */
export const main = ({ changes: [change] }: Edit) => ({ ...change, feature: (change!.after ?? change!.before)! })

export function operateOf(edit: Edit) {
  const { before, after } = main(edit)
  return !before ? '新增' : after ? '修改' : '删除'
}

/** The log of one day, "YYYY-MM-DD", the newest first, and the metres of pipe that it is about. */
export function changesOn(day: string) {
  const found = edits.value.filter(({ time }) => time.startsWith(day)).reverse()
  return {
    length: found.reduce((sum, edit) => sum + lengthOf(main(edit).feature.path), 0),
    details: found.map((edit) => ({
      operate: operateOf(edit),
      operater: edit.editor.name,
      operateTime: edit.time,
      remark: edit.remark,
      wkt: wktOf(main(edit).feature.path),
    })),
  }
}

export function approveDay(day: string) {
  for (const edit of edits.value) if (edit.time.startsWith(day)) edit.approved = true
}

const kinds: Record<string, string> = { 雨水: 'rain', 污水: 'dirty' }

/** What somebody has corrected and nobody has approved yet: each feature with its steps, the latest last. */
export function ownEdits({ id }: Editor) {
  const open = edits.value.filter(({ editor, approved }) => editor.id === id && !approved)
  const guidOf = (edit: Edit) => main(edit).feature.fields.cuuid ?? ''
  return [...new Set(open.map(guidOf))].map((guid) => ({
    guid,
    details: open
      .filter((edit) => guidOf(edit) === guid)
      .map((edit) => {
        const { table, path, fields } = main(edit).feature
        return {
          aimLayer: table,
          wkt: wktOf(path),
          operateTime: edit.time,
          operate: operateOf(edit),
          type: kinds[fields.sort ?? ''] ?? 'mix',
        }
      }),
  }))
}

/** What was deleted between two times and hasn't come back since. */
export function deletedBetween(from: string, to: string): Feature[] {
  // A feature may have been deleted, brought back and deleted again.
  const latest = new Map(edits.value.map((edit) => [main(edit).feature.fields.objectid, edit]))
  return [...latest.values()]
    .filter((edit) => operateOf(edit) === '删除' && edit.time >= from && edit.time <= to)
    .map((edit) => main(edit).feature)
}
