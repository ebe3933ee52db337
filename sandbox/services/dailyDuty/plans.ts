/*
 * Takes in what users plan for the next day and reads it back. A plan belongs either to a declared
 * object or to a project that the user describes; both ways end in `store`, which checks the
 * choices and keeps the plan with the project's details as they were then. Reading starts from
 * `readable`, so filters and lookups only ever see plans of companies open to the user.
 */
import { objectKinds } from '../../../src/areas/safeProduction/objectKinds'
import type { DeclareChildType, PlanChoice } from '../../../src/net/safeProdService'
import type { Account } from '../../accounts'
import { now, timeText } from '../../clock'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { among, pageOf } from '../../paging'
import { remember } from '../../state'
import { known, listIn, texts } from '../declarations/forms'
import { findDeclaration, objectOf, type Declaration } from '../declarations/record'
import { companyIdOf, userById } from '../safeProduction/companies'
import { planDictionary, planLists, type PlanList } from './planDictionary'
import { nextId, ofToday, workplacesOf } from './record'
import { companiesOf, isInPeriod, mayRead, newestFirst } from './scope'

interface Project {
  /** 1 a declared object, 0 one that the user has described. */
  planType: 0 | 1
  /**
   * The declaration's id, or for a described project a number from `nextId`. The two can coincide,
   * so only together with `planType` does it name one project.
   */
  projectId: number
  declareChildType: DeclareChildType
  projectName: string
  projectAddress: string
  userName: string
  phoneNumber: string
}

type Work = Record<PlanList, PlanChoice[]> & { ownUnitWorkerNum: string; outerUnitWorkNum: string; remark: string }

export interface Plan {
  id: number
  user: Account
  time: number
  project: Project
  work: Work
}

export const plans = remember<Plan[]>(() => [])

/**
 * The contact is the first of the declaration's `people`, so that list must not be empty and its
 * first id must belong to an account.
 */
export function projectOf({ id, kind, name, address, people }: Declaration): Project {
  const { name: userName, phone: phoneNumber } = userById(people[0]!)!
  const place = { projectName: name, projectAddress: address }
  return { planType: 1, projectId: id, declareChildType: kind, ...place, userName, phoneNumber }
}

/** Ids arrive as texts and are kept as the numbers of the dictionary. */
const readChoices = (list: PlanList, text: string): PlanChoice[] =>
  listIn(text, list).map(({ id, customOptionText }) => {
    // An empty id stands for a choice in the user's own words and is kept as it is, with its text.
    // Any other id has to be in the dictionary of this very list: 701 is a risk point but no
    // hazard.
    const option = planDictionary[list].find((one) => one.id === Number(id))
    return { id: id ? known(option, '所选内容').id : '', customOptionText }
  })

function store({ params, user }: Call, project: Project) {
  const { ownUnitWorkerNum = '', outerUnitWorkNum = '', remark = '' } = params
  const choices = Object.fromEntries(planLists.map((list) => [list, readChoices(list, params[list])]))
  // `Object.fromEntries` loses the names of the lists, so the type has to be asserted; `planLists`
  // supplies each of them.
  const work = { ...choices, ownUnitWorkerNum, outerUnitWorkNum, remark } as Work
  // Checked before the push, so a refused plan leaves nothing behind.
  if (!work.nextDayMajorJobContent.length) throw new Refusal('作业内容不能为空')
  plans.value.push({ id: nextId(), user, time: now(), project, work })
}

/**
 * The test of `planType` keeps a described project with the same number from passing for this
 * declaration's plan.
 */
const todaysPlan = ({ id }: Declaration) =>
  ofToday(plans.value).find(({ project }) => project.planType === 1 && project.projectId === id)

/**
 * Goes by the company of whoever reported the plan, not by the one that declared the object.
 */
const readable = (user: Account) => plans.value.filter((plan) => mayRead(user, companyIdOf(plan.user)))

const recordOf = ({ id, user, time, project, work }: Plan) => ({
  ...project,
  ...work,
  id,
  infoName: project.projectName,
  reportTime: timeText(time),
  reportUserName: user.name,
})

/**
 * Takes the filters first and then serves as the test for each plan. Within a list one fitting
 * choice is enough, but all the filters given have to fit. For a described project `infoId` is
 * compared with `false`, as its number could be that of a declaration.
 */
const matches =
  (filters: Call['params']) =>
  ({ user, time, project, work }: Plan) =>
    among(filters.userId, user.id) &&
    among(filters.companyId, companyIdOf(user)) &&
    among(filters.declareChildType, project.declareChildType) &&
    among(filters.infoId, project.planType === 1 && project.projectId) &&
    among(filters.projectId, project.projectId) &&
    among(filters.planType, project.planType) &&
    planLists.every((list) => !filters[list] || work[list].some(({ id }) => among(filters[list], id))) &&
    isInPeriod(filters, time)

const folder = '/safeProduction/nextDayPlan'

export const planServices: Handlers = {
  [`${folder}/getNextDayPlanDict`]: takes.get(() => planDictionary),

  [`${folder}/getAllNextPlanDict`]: takes.get(({ user }) => {
    const projects = readable(user).map(({ project: { projectId, projectName, planType } }) => {
      // The key joins both parts, so "1 110" and "0 110" stay two projects. The map below keeps
      // one entry for each key, with the name from the last plan that had it.
      return [`${planType} ${projectId}`, { projectId, projectName, planType }] as const
    })
    const company = companiesOf(user).map(({ id, name }) => ({ companyId: id, companyName: name }))
    return { ...planDictionary, company, project: [...new Map(projects).values()] }
  }),

  [`${folder}/getNextDayPlanProjectInfo`]: takes.get(({ params, user }) => ({
    projectList: pageOf(workplacesOf(user), params).records.map((declaration) => {
      const { infoId, infoType } = objectOf(declaration)
      // `checkId` is the id of today's plan, whoever reported it, or 0 while there is none.
      return { ...projectOf(declaration), id: infoId, infoId, infoType, checkId: todaysPlan(declaration)?.id ?? 0 }
    }),
  })),

  [`${folder}/saveNextDayPlan`]: takes.form((call) => {
    const declaration = findDeclaration(call.params.infoId, call.params.infoType)
    if (!workplacesOf(call.user).includes(declaration)) throw new Refusal('您不属于该项目')
    // One plan a day for each object, not for each person: once a colleague has reported, the
    // others are refused.
    if (todaysPlan(declaration)) throw new Refusal('该项目已上报次日计划')
    store(call, projectOf(declaration))
  }),

  [`${folder}/saveNextDayPlanCustomProject`]: takes.form((call) => {
    const { params } = call
    const { contactPerson: userName, contactPhone: phoneNumber } = texts(params, 'contactPerson', 'contactPhone')
    const place = texts(params, 'projectName', 'projectAddress')
    // Kinds count from 1. A missing or zero type gives the index NaN or -1, where the array holds
    // nothing.
    const declareChildType = known(objectKinds[Number(params.declareChildType) - 1], '项目类型').kind
    // A described project is recognised by its exact name among the plans of all days, and keeps
    // its number; a new name gets the next one. This lets `projectId` filter its plans over time.
    const earlier = plans.value.find(({ project }) => !project.planType && project.projectName === place.projectName)
    const projectId = earlier?.project.projectId ?? nextId()
    store(call, { planType: 0, projectId, declareChildType, ...place, userName, phoneNumber })
  }),

  [`${folder}/getScreenNextDayPlan`]: takes.get(({ params, user }) => {
    // Filtered and sorted before the page is cut, so the first page holds the newest matches; only
    // its rows are then converted.
    const page = pageOf(newestFirst(readable(user).filter(matches(params))), params)
    return { ...page, records: page.records.map(recordOf) }
  }),

  [`${folder}/getOneNextDayPlanInfo`]: takes.get(({ params, user }) => {
    // `checkId` is the plan's own id. Searching only what the user may read gives another
    // company's plan the same refusal as a missing one.
    const plan = readable(user).find(({ id }) => id === Number(params.checkId))
    if (!plan) throw new Refusal('计划不存在')
    return recordOf(plan)
  }),
}
