/*
 * Defines the filters and the requests behind two lists, one of check-ins and one of plans. For
 * each, a function makes the empty filters, an array lays out their rows, and `useFilteredList`
 * gets an `ask` that turns the chosen values into a query. Lists of ids leave as comma-separated
 * text, and the page that comes back goes through `newestOnTop` before it is shown. The field
 * names tie these parts together: a row writes the field that `ask` reads.
 */
import { computed } from 'vue'
import { cachedDictionary } from '@/components/lists/dictionary'
import { useFilteredList } from '@/components/lists/filteredList'
import { safeProdService } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'
import { ascending, newestOnTop } from '../../listing'
import { byKeyword, companyRow, kinds, noPeriod, period, several, workDictionary, workProjects } from './filters'
import type { FilterRow } from './filters'

/* The two tabs of the summary: everybody's check-ins, and everybody's plans. */

const noCheckFilters = () => ({ ...noPeriod, companyIds: [] as Id[], checkType: [] as Id[], infoId: '', userId: '' })

export const checkFilters: FilterRow<ReturnType<typeof noCheckFilters>>[] = [
  companyRow(
    'companyIds',
    workDictionary.options((all) => all.companyList, 'id', 'name'),
  ),
  ...period('上报时间'),
  several('打卡类型', 'checkType', kinds),
  byKeyword('项目', 'infoId', workProjects),
  byKeyword(
    '打卡人',
    'userId',
    workDictionary.options((all) => all.userList, 'id', 'name'),
  ),
]

export const useChecks = () =>
  useFilteredList({
    filters: noCheckFilters,
    // The keyword is taken out here so that it does not travel with `...query`; the remaining
    // single fields pass through unchanged.
    async ask({ keyword: _keyword, companyIds, checkType, ...query }) {
      const lists = { companyIds: companyIds.join(), checkType: ascending(checkType) }
      // `lists` is spread after `query` and holds the joined texts. Only the rows of this page are
      // arranged, not those of other pages.
      return newestOnTop(await safeProdService.getCheckHistory({ ...query, ...lists, reportType: '' }), 'checkTime')
    },
  })

export const planDictionary = cachedDictionary(() => safeProdService.getAllNextPlanDict())
export const jobs = planDictionary.options((all) => all.nextDayMajorJobContent, 'id', 'dictName')

/** Declared projects and the users' own are numbered apart, so an option's code holds both type and id. */
const projects = computed(() =>
  (planDictionary.data.value?.project ?? []).map(({ planType, projectId, projectName }) => ({
    code: `${planType}/${projectId}`,
    label: projectName ?? '',
  })),
)

/**
 * A function, so that each call gives new arrays and one set of filters cannot change another's.
 */
const noPlanFilters = () => ({
  ...noPeriod,
  project: '',
  companyId: [] as Id[],
  declareChildType: [] as Id[],
  nextDayMajorJobContent: [] as Id[],
  riskPoint: [] as Id[],
  hazardousFactors: [] as Id[],
})

export const planFilters: FilterRow<ReturnType<typeof noPlanFilters>>[] = [
  companyRow(
    'companyId',
    planDictionary.options((all) => all.company, 'companyId', 'companyName'),
  ),
  ...period('上报时间'),
  several('项目类型', 'declareChildType', kinds),
  byKeyword('项目', 'project', projects),
  several('主要作业内容', 'nextDayMajorJobContent', jobs),
  several(
    '风险点',
    'riskPoint',
    planDictionary.options((all) => all.riskPoint, 'id', 'dictName'),
  ),
  several(
    '危害因素',
    'hazardousFactors',
    planDictionary.options((all) => all.hazardousFactors, 'id', 'dictName'),
  ),
]

export const usePlans = () =>
  useFilteredList({
    filters: noPlanFilters,
    async ask({ keyword: _keyword, project, ...query }) {
      // Undoes the code built in `projects`: '1/42' gives planType '1' and projectId '42'. With no
      // project chosen, '' splits into one empty text, so projectId needs its default and both go
      // out empty.
      const [planType = '', projectId = ''] = project.split('/')
      // The joined texts come after `...query` because they must replace the arrays of the same
      // names: [3, 7] becomes '3,7', and an empty choice becomes ''.
      const page = await safeProdService.getScreenNextDayPlan({
        ...query,
        planType,
        projectId,
        companyId: query.companyId.join(),
        declareChildType: ascending(query.declareChildType),
        nextDayMajorJobContent: query.nextDayMajorJobContent.join(),
        riskPoint: query.riskPoint.join(),
        hazardousFactors: query.hazardousFactors.join(),
      })
      return newestOnTop(page, 'reportTime')
    },
  })
