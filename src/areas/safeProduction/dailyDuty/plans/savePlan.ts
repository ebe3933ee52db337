import { nowAs } from '@/components/form/dates'
import { sameCode } from '@/components/form/options'
import { readNow } from '@/net/presentRecord'
import { dataOrRefusal, RequestFailure } from '@/net/requestFailure'
import { safeProdService, type PlanChoice, type PlanForm, type PlanProject } from '@/net/safeProdService'
import { createSteps, tooLate } from '@/net/steps'
import { ownUserId } from '../ownUserId'
import { isPlanned, type OwnProject } from './plan'

type Project = PlanProject | OwnProject

export const repeated = '您已上报次日计划，请勿重复操作'

/** The projects for which the user may file a plan. */
export const findProjects = async () =>
  (await safeProdService.getNextDayPlanProjectInfo({ pageNumber: 1, pageSize: 100 }))?.projectList ?? []

/** One plan is enough for a declared project, whoever of its people files it. */
async function permit(project: Project) {
  if ('contactPerson' in project) return
  const { infoId, infoType } = project
  const now = (await readNow(findProjects)).find((one) => sameCode(one.infoId, infoId) && one.infoType === infoType)
  if (now && isPlanned(now)) throw new RequestFailure(repeated)
}

function send(form: PlanForm, project: Project) {
  if ('contactPerson' in project)
    return safeProdService.saveNextDayPlanCustomProject({ ...form, ...project, planType: 0 })
  const { infoId, infoType, declareChildType } = project
  return safeProdService.saveNextDayPlan({ ...form, infoId, infoType, declareChildType, planType: 1 })
}

const textOf = (jobs: PlanChoice[]) => jobs.map(({ id, customOptionText }) => id || customOptionText).join()

/** Whether the user's new plan for this project, with the same work, is there. */
async function find({ nextDayMajorJobContent }: PlanForm, { projectName }: Project, since: string) {
  const days = { startTime: since.slice(0, 10), endTime: nowAs('date') }
  const page = await safeProdService.getScreenNextDayPlan({
    ...days,
    userId: ownUserId(),
    pageNumber: 1,
    pageSize: 100,
  })
  const jobs = textOf(JSON.parse(nextDayMajorJobContent))
  const isSame = (plan: NonNullable<typeof page>['records'][number]) =>
    plan.infoName === projectName && plan.reportTime >= since && textOf(plan.nextDayMajorJobContent) === jobs
  return page?.records.some(isSame) || undefined
}

/** Files one plan, however many tries it takes: the server would keep each of them for a project of the user's own. */
export function createPlanSaver() {
  const steps = createSteps()
  return (form: PlanForm, project: Project) =>
    steps.take('plan', {
      entered: { form, project },
      async run() {
        await permit(project)
        dataOrRefusal(await send(form, project))
        return true
      },
      find: (since) => find(form, project, since),
      update: tooLate,
    })
}
