/*
 * Serves relocation projects, the pipes linked to them and the visits to their sites. Each entry
 * holds a project, its pipe numbers and its visits; the services find the entry by project id and
 * change it in place. Whether a project counts as linked is derived from the pipe numbers whenever
 * projects are listed.
 */
import type {
  RelocationPatrolRecord,
  RelocationProject,
} from '../../../src/areas/appPipeInspect/relocation/relocationService'
import { addressText } from '../../city/addresses'
import { isLine } from '../../city/features'
import { branchAt } from '../../city/places'
import { quarters } from '../../city/quarters'
import { areaWkt, boxRing } from '../../city/shapes'
import { day, dayText, now, timeText } from '../../clock'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { remember } from '../../state'
import { seedPhotos } from '../common/seedPhotos'
import { countedGroupsOf, featuresNumbered } from './facilities'

/** The newest first. */
const visits = (projectId: number, count: number): RelocationPatrolRecord[] =>
  Array.from({ length: count }, (_, at) => {
    const photos = (bizType: string, first: number) => seedPhotos({ server: 'vrek', bizId: projectId, bizType, first })
    const hasProblem = at % 3 === 1
    // Position 0 is the latest visit, one day ago, and each further one lies four days earlier.
    // Progress falls by 12 with each step back: six visits run from 60 down to 0. More than nine
    // would pass 100.
    return {
      reporterDate: timeText(now() - (at * 4 + 1) * day),
      reporterUserName: at % 2 ? '何小燕' : '罗志强',
      migrationProgress: (count - at - 1) * 12,
      migrationProgressDescription: at === count - 1 ? '围蔽完成，尚未开挖' : '沟槽开挖，新管敷设中',
      buildingSiteFileList: photos('buildingSiteFileList', 0),
      pipeCctvFileList: photos('pipeCctvFileList', 2),
      problemSituation: hasProblem ? '施工泥浆排入雨水口' : '无',
      rectificationStatus: hasProblem ? '已增设沉淀池并清理雨水口' : '',
      rectificationFileList: hasProblem ? photos('rectificationFileList', 1) : [],
      remark: '',
    }
  })

interface Entry {
  /**
   * The link state is left out because asked derives it from usids, so the two cannot disagree.
   */
  project: Omit<RelocationProject, 'pipeRelateState'>
  usids: string[]
  patrols: RelocationPatrolRecord[]
}

const sites = [
  { name: '泰城路地铁站', x: 42690, y: 30184, usids: [] },
  ...quarters.map(({ name, code, west, south }, at) => ({
    name: `${name}道路扩建`,
    x: west,
    y: south,
    usids: at % 2 ? [] : [`${code}-S101`, `${code}-s101`, `${code}-S102`],
  })),
]

export const relocations = remember<Entry[]>(() =>
  sites.map(({ name, x, y, usids }, at) => {
    // Goes by position and repeats every four projects: the third is 方案审查, the fourth 已完工, the
    // fifth 实施期 again.
    const stage = ['实施期', '实施期', '方案审查', '已完工'][at % 4]!
    // The dates follow the stage: a project under review starts 30 days from now, a completed one
    // ended 10 days ago, and one being built began 90 days ago and has 120 to go.
    const project = {
      id: at + 1,
      number: `QG-${String(at + 1).padStart(3, '0')}`,
      name: `${name}排水管线迁改工程`,
      stage,
      builder: '安渠市政工程有限公司',
      contact: '梁文杰',
      company: branchAt({ x, y }),
      address: addressText({ x, y }),
      startDate: dayText(now() + (stage === '方案审查' ? 30 : -90) * day),
      endDate: dayText(now() + (stage === '已完工' ? -10 : 120) * day),
      wkt: areaWkt(boxRing(x, y - 25, x + 110, y + 25)),
    }
    // Only the first two projects get visits, six and two. Both are in 实施期, the one stage in which
    // savePatrol accepts a visit.
    return { project, usids, patrols: visits(project.id, [6, 2][at] ?? 0) }
  }),
)

/** The pipes and canals that are linked to a project, for the map server. */
export const relocatedLines = () => featuresNumbered(relocations.value.flatMap(({ usids }) => usids)).filter(isLine)

/**
 * Shared by the count and the list, so both apply the same filter. A missing stage or keyword
 * leaves that condition open.
 */
const asked = ({ stage, keyWord = '' }: Call['params']) =>
  relocations.value
    .filter(({ project }) => (!stage || project.stage === stage) && project.name.includes(keyWord))
    .map(({ project, usids }) => ({ ...project, pipeRelateState: usids.length ? '已关联' : '未关联' }))

/**
 * Returns the stored entry itself, so what callers change on it is kept.
 */
function entryOf({ projectId }: Call['params']) {
  const entry = relocations.value.find(({ project }) => project.id === Number(projectId))
  if (!entry) throw new Refusal('迁改项目不存在')
  return entry
}

export const relocationServices: Handlers = {
  '/vrek/pipeModifyProject/appCount': takes.get(({ params }) => asked(params).length),
  '/vrek/pipeModifyProject/appList': takes.get(({ params }) => pageOf(asked(params), params)),
  '/vrek/pipeModifyProject/relatedPipes': takes.get(({ params }) =>
    countedGroupsOf(featuresNumbered(entryOf(params).usids)),
  ),
  '/vrek/pipeModifyProject/relatePipes': takes.json(({ params }) => {
    // At least one number must belong to a known feature. The list sent then replaces the earlier
    // links as a whole, so a caller has to include those that should stay.
    if (!featuresNumbered(params.usids).length) throw new Refusal('请选择要关联的管网')
    entryOf(params).usids = params.usids
  }),
  '/vrek/pipeModifyProject/patrolList': takes.get(({ params }) => pageOf(entryOf(params).patrols, params)),
  '/vrek/pipeModifyProject/savePatrol': takes.json(({ user, params }) => {
    const { project, patrols } = entryOf(params)
    if (project.stage !== '实施期') throw new Refusal('项目不在实施期')
    // Written as a negated range on purpose of the comparison: a missing value fails both tests
    // and is refused, while 0 and 100 themselves pass.
    if (!(params.migrationProgress >= 0 && params.migrationProgress <= 100)) throw new Refusal('进度应在0到100之间')
    // Date and reporter come after the spread, so they replace whatever the client sent under
    // those names.
    patrols.unshift({ ...(params as RelocationPatrolRecord), reporterDate: timeText(), reporterUserName: user.name })
  }),
}
