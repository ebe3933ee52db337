/*
 * Answers the app's questions about received pipes and edits to the chart, and ranks people and
 * companies by the metres they edited. Lists are filtered from the remembered receptions and
 * edits, then cut to a page by `pageFrom`. For the rankings `editedBy` measures any group of
 * accounts, so a single person and a whole company go through the same sum.
 */
import dayjs from 'dayjs'
import type { HandledLengthStatistics, RankedEditor, ReceiveLogEntry } from '../../../src/net/receiveLogService'
import { accounts, type Account } from '../../accounts'
import { approveDay, changesOn, edits, main } from '../../city/editLog'
import { metresOf, receptions } from '../../city/receptions'
import { dayText, now } from '../../clock'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { companyOfUnit } from '../../organisation'
import { pageOf } from '../../paging'

const pageFrom = <T>(found: T[], { pageNo, pageSize }: Call['params']) =>
  pageOf(found, { pageNumber: pageNo, pageSize }).records

function dayOf({ time }: Call['params']): string {
  // Only the form is tested, not whether the day exists. A missing `time` fails too, as it is
  // tested as the text 'undefined'.
  if (!/^\d{4}-\d\d-\d\d$/.test(time)) throw new Refusal('请选择日期')
  return time
}

/** Metres of pipe that these people have edited. */
function editedBy(name: string, loginName: string, people: Account[]): RankedEditor {
  const own = edits.value.filter(({ editor }) => people.some(({ id }) => id === editor.id))
  // Today counts as the first day, so 7 days are today and the six before it. Times begin with
  // their day, so comparing them as text with `firstDay` includes that whole day.
  const within = (days: number) => {
    const firstDay = dayText(
      dayjs(now())
        .subtract(days - 1, 'day')
        .valueOf(),
    )
    return own.reduce((sum, edit) => sum + (edit.time >= firstDay ? metresOf(main(edit).feature) : 0), 0)
  }
  return { name, loginName, length1d: within(1), length7d: within(7), length30d: within(30) }
}

type Span = 'length1d' | 'length7d' | 'length30d'

function rankings(all: RankedEditor[]) {
  // Whoever has no metres in the span is left out. The filter also makes a new array, so sorting
  // one span doesn't disturb `all`.
  const by = (span: Span) => all.filter((one) => one[span]).sort((one, other) => other[span] - one[span])
  return { oneDay: by('length1d'), sevenDay: by('length7d'), thirtyDay: by('length30d') }
}

export const logServices: Handlers = {
  '/vrek/receiveLog/getReceiveLog': takes.get(({ params }) => {
    // The end is a minute, and counts whole.
    const end = `${String(params.endDate).slice(0, 16)}:59`
    // Times are compared as text: an end of 10:30 becomes 10:30:59, and a reception at 10:30:40 is
    // still found.
    const found = receptions.value.filter(({ time }) => time >= params.startDate && time <= end)
    const details = pageFrom(found, params).map(({ time, length, line }): ReceiveLogEntry => ({
      receiveTime: time,
      length,
      objcectId: line.fields.usid!,
    }))
    return { details }
  }),

  '/vrek/pipeEditLog/appQueryChartLog': takes.get(({ params }) => {
    const { details, length } = changesOn(dayOf(params))
    // `totalElements` and `length` cover the whole day, whichever page is asked for.
    return { details: pageFrom(details, params), totalElements: details.length, length }
  }),
  '/vrek/pipeEditLog/checkChartLog': takes.get(({ params }) => approveDay(dayOf(params))),

  '/vrek/pipeEditLog/getChartStaticsList': takes.get(({ user }): HandledLengthStatistics => {
    const companyOf = ({ department }: Account) => companyOfUnit(department)
    const persons = accounts.value.map((one) => editedBy(one.name, one.loginName, [one]))
    const units = [...new Set(accounts.value.map(companyOf))].map((name) =>
      editedBy(
        name,
        '',
        accounts.value.filter((one) => companyOf(one) === name),
      ),
    )
    const own = editedBy(user.name, user.loginName, [user])
    const sum = (span: Span) => units.reduce((metres, unit) => metres + unit[span], 0)
    // One more than the number of people with strictly more metres, so equals share a place: 120,
    // 80 and 80 metres rank 1, 2 and 2.
    const rank = (span: Span) => persons.filter((other) => other[span] > own[span]).length + 1
    return {
      partOne: rankings(persons),
      partTwo: {
        ...rankings(units),
        sumLength1d: sum('length1d'),
        sumLength7d: sum('length7d'),
        sumLength30d: sum('length30d'),
      },
      loginUser: {
        ...own,
        date: dayText(),
        competition1d: rank('length1d'),
        competition7d: rank('length7d'),
        competition30d: rank('length30d'),
      },
    }
  }),
}
