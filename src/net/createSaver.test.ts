/*
 * Runs createSaver against an array that plays the server, where a record's number is its position
 * plus one. The tests vary the switches in `line` and the operations that the saver gets, then
 * look at what is answered, stored or told to the user. The switches are read at each call, so
 * they can change between saves.
 */
import { expect, test } from 'vitest'
import { createSaver } from './createSaver'
import { RequestFailure } from './requestFailure'

const lost = () => new RequestFailure('请求超时', { unanswered: true })

/** A server that can lose its answers, and can be out of reach when it is asked afterwards. */
function setUp({ canLook = true, canUpdate = true } = {}) {
  const records: string[] = []
  const line = { losesAnswer: false, isDown: false }
  const saver = createSaver<string, number>({
    async save(record) {
      // Stored before the answer is lost, so a failed save still leaves its record behind.
      records.push(record)
      if (line.losesAnswer) throw lost()
      return records.length
    },
    ...(canLook && {
      async find(record) {
        if (line.isDown) throw lost()
        // A missing record gives -1 + 1 = 0, turned into undefined, which the saver takes as not
        // stored.
        return records.indexOf(record) + 1 || undefined
      },
    }),
    ...(canUpdate && { update: async (record, number) => (records[number - 1] = record) }),
  })
  return { records, line, save: (record: string) => saver.save(record).catch(() => 'failed'), unsure: saver.unsure }
}

test('a record whose answer was lost is found again, and stored once', async () => {
  const { records, line, save } = setUp()
  line.losesAnswer = true
  expect(await save('hazard')).toBe(1)
  // Answers are still being lost here, so a second sending would show up as another record.
  expect([await save('hazard'), records]).toEqual([1, ['hazard']])
})

test.each([
  ['the same again is the record that is there', {}, 'hazard', 1, ['hazard']],
  ['what has changed since is brought up to date', {}, 'worse hazard', 1, ['worse hazard']],
  ['or stored as another', { canUpdate: false }, 'worse hazard', 2, ['hazard', 'worse hazard']],
])('while nobody can look, nothing is sent: %s', async (_, options, second, number, stored) => {
  const { records, line, save } = setUp(options)
  Object.assign(line, { losesAnswer: true, isDown: true })
  // The second save fails in its lookup, before anything is sent, and the saver still remembers
  // the first record as lost.
  expect([await save('hazard'), await save(second), records]).toEqual(['failed', 'failed', ['hazard']])
  Object.assign(line, { losesAnswer: false, isDown: false })
  expect([await save(second), records]).toEqual([number, stored])
})

test('where the server cannot be asked, the user hears that the photos are missing', async () => {
  const { line, save, unsure } = setUp({ canLook: false })
  line.losesAnswer = true
  expect(await save('hazard')).toBe('failed')
  expect(unsure(2)).toContain('照片还没有上传。请先查看')
  expect(setUp().unsure(2)).toContain('请再提交一次')
})
