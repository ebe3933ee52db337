/*
 * Checks the pure conversion between a stored note and the form, in both directions and without a
 * server. A stored `mark` joins the ticked issues and the user's own words with ";", while
 * `problem` repeats only those words, so the first table is about telling the two apart again.
 */
import { expect, test } from 'vitest'
import { emptyForm, missingIn, readNote, writeNote, type MapNote, type NoteForm } from './notes'

const stored = (fields: Partial<MapNote>) =>
  ({ objectid: 1, spotNo: 'B1', x: 0, y: 0, spot: '紧急', address: '', mark: '', problem: '', ...fields }) as MapNote

// With `mark` "淤积;破损;严重" and `problem` "破损;严重", the words are cut off the end as one piece. Only
// "淤积" is left to tick, although "破损" is an issue of its own.
test.each<[string, Partial<MapNote>, Partial<NoteForm>]>([
  [
    'ticks, and words beside them',
    { problemtype: '雨水口', mark: '孔眼堵塞;积水;很臭', problem: '很臭' },
    { facilityType: '雨水口', issues: ['积水', '孔眼堵塞'], otherIssue: '很臭' },
  ],
  [
    'words that also stand in issues tick none',
    { problemtype: '窨井', mark: '井盖', problem: '井盖' },
    { issues: [], otherIssue: '井盖' },
  ],
  [
    'words with the sign between them',
    { problemtype: '管线', mark: '淤积;破损;严重', problem: '破损;严重' },
    { issues: ['淤积'], otherIssue: '破损;严重' },
  ],
  [
    'a part of several issues ticks them all',
    { problemtype: '窨井', mark: '挂牌;挂网' },
    { issues: ['挂牌缺失、损坏', '挂网缺失、损坏'] },
  ],
  ['no issue at all', { problemtype: '沟渠', mark: '长草' }, { facilityType: '沟渠', issues: [], otherIssue: '长草' }],
  [
    'a type of the user',
    { problemtype: '阀门', mark: '破损' },
    { facilityType: '其他', otherType: '阀门', issues: ['破损'] },
  ],
  ['no type', { mark: '淤积' }, { facilityType: '窨井', issues: [], otherIssue: '淤积' }],
])('a stored note: %s', (_, fields, form) => {
  expect(readNote(stored(fields))).toMatchObject(form)
})

test('a note comes back as it was filled in, however often it is saved', () => {
  const form = { ...emptyForm(), facilityType: '其他', otherType: '阀门', issues: ['破损', '淤积'], otherIssue: '废弃' }
  // `writeNote` says `type` where a stored note has `problemtype`. Without the new name `readNote`
  // would find no type and tick nothing.
  const { type: problemtype, ...fields } = writeNote(form)
  expect(fields).toMatchObject({ mark: '破损;淤积;废弃', problem: '废弃' })
  const again = readNote(stored({ problemtype, ...fields }))
  // `readNote` lists issues in the order of the groups, not of the ticks.
  expect(again.issues.toSorted()).toEqual(form.issues.toSorted())
  expect(again).toMatchObject({ otherType: '阀门', otherIssue: '废弃' })
})

test.each([
  [{}, '请选择至少一个问题类型或在【其他】栏目填写'],
  [{ otherIssue: '很臭', facilityType: '其他' }, '请填写其他设施的类型'],
  [{ otherIssue: '很臭' }, undefined],
])('with %j the user hears %s', (fields, words) => {
  expect(missingIn({ ...emptyForm(), ...fields })).toBe(words)
})
