/*
 * Merges two people's entries in one draft and checks that neither loses what the other left
 * alone. Both sides open the same stored draft and change their own copy, then one side's changes
 * are laid over the other's saved result. Records pass through saveBody and open on the way, so
 * the colleague's entries count only as far as they survive saving. Further checks compare a sent
 * body with the server's answer, and show when the concluding texts are written anew.
 */
import { expect, test } from 'vitest'
import type { UnitRegulationRecord } from '../records'
import { regulationAdviceChange } from './conclusions'
import { entriesNow, isStillAs, withOwnEntries } from './ownEntries'
import { answer, item, open, unit, well } from './recordForTests'
import { saveBody } from './saveBody'
import { photosOf, textOf, type WorkingRecord } from './workingRecord'

const wells = { wsWellRlt: [well('w')] }
const stored = (log: WorkingRecord) => ({ ...saveBody(log, unit, undefined, false), id: 'r' }) as UnitRegulationRecord

/** Both begin with a draft that counts two puddles. */
function merge(colleague: (log: WorkingRecord) => void, own: (log: WorkingRecord) => void) {
  const first = open(5, wells)
  answer(first, 2660, true)
  // The count comes before the places: answering it creates the groups, and item() finds no second
  // 2662 until 2661 says 2.
  answer(first, 2661, '2')
  answer(first, 2662, '北门', 0)
  answer(first, 2662, '南门', 1)
  answer(first, 2663, [{ id: 'a' }], 0)
  regulationAdviceChange(first)
  const begin = () => open(5, wells, stored(first))
  const [theirs, mine] = [begin(), begin()]
  // Taken as a copy before own() runs. Taken later, it would already hold the user's changes, and
  // none would be recognised as his.
  const before = [entriesNow(mine)]
  colleague(theirs)
  own(mine)
  return withOwnEntries(before, mine, open(5, wells, stored(theirs)))
}
/**
 * Stops at the count, because item() gives undefined for a group that does not exist: with '2',
 * only places 0 and 1 are read.
 */
const places = (log: WorkingRecord) =>
  [0, 1, 2].flatMap((at) => (Number(textOf(item(log, 2661))) > at ? textOf(item(log, 2662, at)) : []))

test('what either has entered counts: answers, places and readings', () => {
  const merged = merge(
    (log) => {
      answer(log, 2661, '3')
      answer(log, 2662, '车库', 2)
      log.wsWellRlt[0]!.nh = '30'
    },
    (log) => {
      answer(log, 2662, '西门', 0)
      answer(log, 2670, true)
      log.wsWellRlt[0]!.waterContent = '12'
    },
  )
  expect(places(merged)).toEqual(['西门', '南门', '车库'])
  expect([item(merged, 2660).checked, item(merged, 2670).checked]).toEqual([true, true])
  expect(merged.wsWellRlt[0]).toMatchObject({ nh: '30', waterContent: '12' })
})

test('a place that only one of them has dropped keeps its text for the other', () => {
  // Both move the count away from 2, and the user's 3 wins over the colleague's 1. 南门 comes back
  // from the user's copy.
  const merged = merge(
    (log) => answer(log, 2661, '1'),
    (log) => {
      answer(log, 2661, '3')
      answer(log, 2662, '车库', 2)
    },
  )
  expect(places(merged)).toEqual(['北门', '南门', '车库'])
})

test('photos of one place come and go one by one', () => {
  // Both start from [a]. The colleague adds b, the user replaces a by c, so a goes while b and c
  // stay.
  const merged = merge(
    (log) => answer(log, 2663, [{ id: 'a' }, { id: 'b' }]),
    (log) => answer(log, 2663, [{ id: 'c' }]),
  )
  expect(photosOf(item(merged, 2663)).map(({ id }) => id)).toEqual(['b', 'c'])
})

test('a draft that nobody else has changed is known by what was sent', () => {
  const log = open(5, wells)
  answer(log, 2660, true)
  const sent = saveBody(log, unit, undefined, false)
  // The server answers in texts, and adds fields of its own.
  const asText = (_: string, value: unknown) => (typeof value === 'boolean' ? String(value) : (value ?? null))
  // isStillAs walks the fields of what was sent, so the added cuuid does not matter, but true has
  // to match 'true'.
  const now = { ...JSON.parse(JSON.stringify(sent, asText)), cuuid: 'JG1' }
  expect(isStillAs(sent, now)).toBe(true)
  now.wsWellRlt[0].nh = '30'
  expect(isStillAs(sent, now)).toBe(false)
})

test('the conclusion is written from the findings of both, unless the user has typed his own', () => {
  const finds = (id: number) => (log: WorkingRecord) => {
    answer(log, id, true)
    regulationAdviceChange(log)
  }
  const conclusion = (...[colleague, own]: Parameters<typeof merge>) => {
    const merged = merge(colleague, own)
    return [2516, 2517].map((id) => textOf(item(merged, id)))
  }
  const advise = (text: string) => (log: WorkingRecord) => {
    finds(2690)(log)
    answer(log, 2517, text)
  }
  // Each side's text knows just its own finding, so the merged text has to be written again from
  // the combined answers.
  const [both] = conclusion(finds(2670), finds(2690))
  expect(both).toContain('存在污水溢流')
  expect(both).toContain('存在向雨水口倾倒污水')
  expect(conclusion(finds(2670), advise('立即停排'))).toEqual([both, '立即停排'])
  expect(conclusion(advise('立即停排'), finds(2670))).toEqual([both, '立即停排'])
  // A typed 2516 stops the rewriting altogether, whereas a typed 2517 above is put back after it.
  expect(conclusion(finds(2670), (log) => answer(log, 2516, '另见附件'))[0]).toBe('另见附件')
  expect(conclusion(finds(2670), () => {})[0]).toContain('存在污水溢流')
})
