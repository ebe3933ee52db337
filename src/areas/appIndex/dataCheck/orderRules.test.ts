/*
 * Checks the rules by which a user sees and handles orders: the one action open to him, whether
 * the holder is shown, how the list is sorted and narrowed, and how raiser and subject are worded.
 * Orders are built by state and start without a holder. Each case adds rights to a reader who has
 * none, so a result can come only from the rights it names.
 */
import { expect, test } from 'vitest'
import { actionOn, listedOrders, raiserOf, showsHolder, type Reader } from './orderRules'
import { subjectOf, type CheckOrder, type DataCheckOrder } from './orders'

const me = 8
const nobody: Reader = { assgin: false, feedback: false, resend: false, createAndRead: false, userId: me }
/**
 * The id is the state as text, so a string of joined ids reads as a sequence of states.
 */
const order = (state: number, more: Partial<DataCheckOrder> = {}): DataCheckOrder => ({
  reportType: 'XZPipe',
  id: `${state}`,
  orderNo: `SJ${state}`,
  state,
  reportTime: '2024-05-06 10:00',
  problemType: '其他类型',
  description: '井盖位置不符',
  reportUser: '陈静',
  pqName: '片区1',
  district: '天河区',
  ...more,
})
/**
 * The last id given is the present holder, as the log is read from its end. Ids may be numbers or
 * text: '8' has to match user 8.
 */
const heldBy = (...ids: (number | string)[]) => ({
  insLog: ids.map((receiveUser) => ({ receiveUser, receviceUserName: `user${receiveUser}` })),
})
const question: CheckOrder = {
  id: 'q',
  orderNo: 'HC1',
  state: 2,
  distributionDate: '',
  questions: '管径?',
  leadName: '',
}

// The columns are the case, the order, the rights added, the action expected and whether the
// holder is shown. In the case with nobody, holder and reader are both undefined, and that must
// not count as a match.
test.each<[string, DataCheckOrder, Partial<Reader>, string | undefined, boolean]>([
  ['new, for who assigns', order(1), { assgin: true }, 'assign', false],
  ['new, for everybody else', order(1), { feedback: true, resend: true, createAndRead: true }, undefined, false],
  ['under way, for who has it', order(2, heldBy(3, '8')), { feedback: true }, 'answer', true],
  ['under way, for who had it', order(2, heldBy(8, 3)), { feedback: true }, undefined, true],
  ['under way, without the right to answer', order(2, heldBy(8)), { assgin: true, resend: true }, undefined, true],
  ['under way, with nobody', order(2), { feedback: true, userId: undefined }, undefined, true],
  ['answered', order(3, heldBy(8)), { assgin: true, feedback: true, resend: true }, undefined, true],
  ['to be passed on, for who does that', order(4), { resend: true }, 'transfer', false],
  ['to be passed on, for who assigned it', order(4), { assgin: true }, undefined, true],
  ['to be passed on, for who has it', order(4, heldBy(8)), { feedback: true }, undefined, false],
])('%s', (_, data, rights, action, holder) => {
  expect(actionOn(data, { ...nobody, ...rights })).toBe(action)
  expect(showsHolder(data, { ...nobody, ...rights })).toBe(holder)
})

const all = [order(3), order(1), question, order(4), order(2, heldBy(me))]
const ids = (rights: Partial<Reader>, filter = {}) =>
  listedOrders(all, { ...nobody, ...rights }, filter)
    .map(({ id }) => id)
    .join('')

test('every order is listed, what the user can do first', () => {
  // Ranks are 0 for 1, 1 for 4, 2 for both q and 2, and 5 for 3. Equal ranks keep the order of
  // `all`, where q stands before 2.
  expect(ids({ assgin: true, feedback: true, resend: true })).toBe('14q23')
  expect(ids({ feedback: true })).toBe('q2413')
  expect(ids({ assgin: true })).toBe('1q423')
  expect(ids({})).toBe('q4213')
})

test('the list is narrowed by what is done, who raised it, and what was typed', () => {
  expect(ids({}, { onlyOpen: true })).toBe('q421')
  // The blanks are trimmed, and the text is found in the holder's name.
  expect(ids({}, { text: ' user8 ' })).toBe('2')
  expect(ids({}, { text: '管径' })).toBe('q')
  // Only the part after the last slash counts as the post, so the second order, with the head's
  // title in front, drops out. A question never passes this filter.
  const heads = [order(1, { position: '分公司/片区负责人' }), order(2, { position: '片区负责人/巡查员' }), question]
  expect(listedOrders(heads, nobody, { onlyHeads: true })).toEqual([heads[0]])
})

// Without a department the post is left out too, and an empty post leaves no trailing slash.
test.each([
  [{}, '陈静'],
  [{ position: '总调度' }, '陈静'],
  [{ department: '工程部' }, '陈静(工程部)'],
  [{ department: '工程部', position: '分公司/' }, '陈静(工程部)'],
  [{ department: '工程部', position: '分公司/经理' }, '陈静(工程部/经理)'],
])('who raised it: %o', (known, text) => expect(raiserOf(order(1, known))).toBe(text))

test('an order without a description is named by its kind of problem alone', () => {
  expect(subjectOf(order(1))).toBe('其他类型-井盖位置不符')
  expect(subjectOf(order(1, { description: null }))).toBe('其他类型')
})
