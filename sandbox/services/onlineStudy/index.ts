/*
 * Bundles the study, exam, contest and video handlers into one area, with a desk that lists
 * running contests and can end one.
 */
import { addAccounts } from '../../accounts'
import type { Area } from '../../area'
import { contestServices, endContest, runningContests } from './contests'
import { examServices } from './exams'
import { studyServices } from './study'
import { videoServices } from './videos'

// Department 302 yields company 300 in learnerOf, the same as in the seeded attempt of this id.
addAccounts('学习考试', [
  {
    id: '2401',
    loginName: 'xueyuan',
    name: '方晴',
    department: 302,
    position: '分公司/巡查员',
    menus: ['aqsc/*', 'workVideo/*'],
  },
])

export const onlineStudy = {
  handlers: [studyServices, examServices, contestServices, videoServices],
  deskState: () => ({ runningContests: runningContests().map(({ id, name }) => ({ id, name })) }),
  deskActions: { endContest: ({ id }) => endContest(id) },
} satisfies Area
