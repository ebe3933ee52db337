/*
 * Fills the sandbox with sample check-ins, work plans and daily reports, counted back from the
 * midnight before the sandbox clock's present. The callback at the end runs the three seeders one
 * after another. They walk the workplaces or a fixed list of users and push records into the
 * shared lists. Variety comes from remainders of ids, days and places, so changing a divisor
 * reshapes the sample.
 */
import dayjs from 'dayjs'
import { infoTypeOf } from '../../../src/areas/safeProduction/objectKinds'
import type { DailyReportSection } from '../../../src/net/safeProdService'
import type { Account } from '../../accounts'
import { day, minute, now } from '../../clock'
import { remember } from '../../state'
import { seedPhotos } from '../common/seedPhotos'
import type { Declaration } from '../declarations/record'
import '../declarations/seeds'
import { companyIdOf, userById } from '../safeProduction/companies'
import { planDictionary, related } from './planDictionary'
import { plans, projectOf } from './plans'
import { checkPhotos, checks, nextId, workplaces, type Check } from './record'
import { reports } from './reports'

/**
 * The id decides the content: multiples of 23 are on leave and other multiples of 4 get a remark.
 * Id 46 is a leave with one photo due, 48 has a remark and one photo, 49 no remark and two photos.
 */
export function seedCheck(declaration: Declaration, user: Account, time: number): Check {
  const id = nextId()
  const isOnLeave = id % 23 === 0
  const remark = isOnLeave ? '休假' : id % 4 ? '' : '现场围挡完好，班前交底已完成。'
  const address = isOnLeave ? '' : declaration.address
  const check: Check = { id, declaration, user, covers: [user.id], time, address, remark, needUpdate: 0 }
  check.photosToSeed = 1 + (id % 2)
  checks.value.push(check)
  return check
}

/** Five weeks. Most people miss a day now and then, some places most days; today only a few have been early. */
function seedChecks(midnight: number) {
  workplaces().forEach((declaration, place) => {
    for (const user of declaration.people.map((id) => userById(id)!)) {
      for (let daysAgo = 35; daysAgo >= 0; daysAgo--) {
        const turn = daysAgo + place + Number(user.id)
        // On past days every sixth place, from index 3 on, misses two turns of three, the others
        // one of nine. Today all places of companies up to 200 miss.
        const isMissed = daysAgo ? (place % 6 === 3 ? turn % 3 > 0 : turn % 9 === 0) : declaration.companyId <= 200
        // Minute 450 is 7:30, and the remainder spreads check-ins up to 9:29. Turn 40 gives 1480 %
        // 120 = 40, so 8:10.
        const time = midnight - daysAgo * day + (450 + ((turn * 37) % 120)) * minute
        // The clock may still stand before a time computed for today, and such a check-in has not
        // happened yet.
        if (!isMissed && time < now()) seedCheck(declaration, user, time)
      }
    }
  })
}

function seedPlans(midnight: number) {
  const chosen = (ids: number[]) => ids.map((id) => ({ id }))
  workplaces().forEach((declaration, place) => {
    const user = userById(declaration.people[0]!)!
    for (let daysAgo = user.id === '2001' ? 14 : 2; daysAgo > 0; daysAgo--) {
      const turn = daysAgo + place
      const job = planDictionary.nextDayMajorJobContent[turn % 7]!.id
      const risk = 701 + (turn % 4)
      // Turn 5 takes job 5 of the dictionary and risk 702, with 3 own and 5 outside workers. The
      // ids related to a risk are split at 900: those below are hazards, those above are measures.
      const work = {
        nextDayMajorJobContent: [{ id: job }, ...(turn % 3 ? [] : [{ id: '', customOptionText: '材料进场' }])],
        riskPoint: chosen([risk]),
        hazardousFactors: chosen(related[risk]!.filter((id) => id < 900)),
        riskControlMeasures: [...chosen(related[risk]!.filter((id) => id > 900)), { id: '' }],
        ownUnitWorkerNum: String(2 + (turn % 4)),
        outerUnitWorkNum: String(turn % 6),
        remark: turn % 2 ? '' : '如遇降雨则顺延。',
      }
      const time = midnight - daysAgo * day + (960 + place * 3) * minute
      plans.value.push({ id: nextId(), user, time, project: projectOf(declaration), work })
    }
  })
}

function sectionOf(workType: DailyReportSection['workType'], id: number, companyId: number): DailyReportSection {
  if (workType === 1) return { workType, remark: '全员参加防汛值守。' }
  const photos = seedPhotos({ server: checkPhotos.server, bizId: id, bizType: 'dailyReport', count: 2, first: id })
  const section = { workType, contentPicIds: photos.map((photo) => photo.id), remark: id % 2 ? '' : '已按计划完成。' }
  const topics = {
    3: [
      { topicName: '有限空间作业安全', personNum: 12 },
      { topicName: '气体检测仪使用', personNum: 8 },
    ],
    4: [{ topicName: '井下中毒救援演练', personNum: 15 }],
    5: [{ topicName: '安全会议', subtopicName: '月度安全生产例会' }],
  }
  if (workType !== 2) return { ...section, topicRelList: topics[workType] }
  const places = workplaces().filter((place) => place.companyId === companyId)
  // Takes up to two neighbouring places of the company: id 7 skips one and takes the next two. A
  // company with few places may get a shorter or empty list.
  const inspected = places.slice(id % 3, (id % 3) + 2)
  const projectRelateList = inspected.map(({ id: infoId, kind }) => ({ infoId, infoType: infoTypeOf(kind) }))
  return { ...section, projectRelateList, findRiskNum: id % 3 }
}

function seedReports(midnight: number) {
  const days: DailyReportSection['workType'][][] = [[2, 3], [1], [2, 2], [5, 4, 2], [3]]
  for (let at = 0; at < 36; at++) {
    const id = nextId()
    const user = userById(['2002', '2001', '1511'][at % 3]!)!
    const contentRelateList = days[at % days.length]!.map((workType) => sectionOf(workType, id, companyIdOf(user)))
    // Three reports share a day, one for each user: at 0 to 2 fall on yesterday and at 35 twelve
    // days back, at 17:35.
    const time = midnight - Math.floor(at / 3 + 1) * day + (1020 + at) * minute
    reports.value.push({ id, user, time, contentRelateList })
  }
}

// All three draw ids from nextId, and remarks and numbers hang on those ids, so another order can
// change the sample.
remember(() => {
  const midnight = dayjs(now()).startOf('day').valueOf()
  seedChecks(midnight)
  seedPlans(midnight)
  seedReports(midnight)
})
