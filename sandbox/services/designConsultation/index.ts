/*
 * Serves requests for advice on the drainage of building projects: listing them, writing an
 * opinion, replying, and downloading the request as a text. The seeded applications are shared
 * state that the handlers change in place. One goes from state 1 (no opinion) to 2 (opinion
 * written) to 3 (replied), and saveForm is what moves it on. Photos are kept in the opinion as
 * mere ids and are compared with the stored files whenever the list is read.
 */
import type { DesignAskApply } from '../../../src/areas/appIndex/designConsultation/designConsultService'
import type { Area } from '../../area'
import { addressText } from '../../city/addresses'
import { districtAt } from '../../city/places'
import { quarters } from '../../city/quarters'
import { day, now, timeText } from '../../clock'
import { Raw, Refusal, takes, type Handlers } from '../../handler'
import { among, pageOf } from '../../paging'
import { remember } from '../../state'
import { countInBacklog } from '../appHome/backlog'
import { storedFiles } from '../common/files'
import { byWriter } from '../siteSupervision'

const planned = [
  { projectName: '泰城路社区卫生中心', x: 42900, y: 30150 },
  ...['人才公寓', '文体中心', '科创园', '养老院'].flatMap((kind, street) =>
    quarters.map(({ name, west, south }) => ({
      projectName: name + kind,
      x: west + 300,
      y: south + street * 250 - 40,
    })),
  ),
].map((project) => ({ ...project, address: addressText(project), company: districtAt(project)?.zone }))

/** 24 wait for an opinion, 7 for the reply, and the rest are answered. */
export const applications = remember(() =>
  planned.map((project, at): DesignAskApply => {
    // The position decides state and age alike. Number 31 was created 32 days ago, got its opinion
    // 28 days ago and its reply 26 days ago, so the steps stay in order. For the first three, at -
    // 3 would give a time to come, but an opinion is attached only from state 2 on.
    const applyState = at < 24 ? 1 : at < 31 ? 2 : 3
    const daysAgo = (days: number) => timeText(now() - days * day)
    const opinion = {
      ...{
        opinionId: at + 1,
        opinionType: '公共污水管网覆盖地区',
        pipeCurStatus: '地块北侧道路有d500污水管和d500雨水管',
      },
      ...{ psWhereabouts: '污水接入北侧污水管，雨水接入北侧雨水管', remark: '就近接入现状检查井', connectwellrlt: [] },
      ...{ writePerson: '罗建', writeTime: daysAgo(at - 3) },
    }
    return {
      ...{
        ...project,
        id: at + 1,
        applyState,
        createTime: daysAgo(at + 1),
        askContent: '咨询项目雨水、污水的接驳位置及管径',
      },
      ...{ applyUnit: '穗安城建投资有限公司', contactPerson: '何工', contactTel: '13800002003' },
      ...(applyState > 1 && { opinion }),
      ...(applyState > 2 && { replyTime: daysAgo(at - 5) }),
    }
  }),
)

// Handed over as a function, so that it can be counted anew after an opinion or a reply has
// changed a state.
countInBacklog(() => ({ designAskNum: applications.value.filter(({ applyState }) => applyState === 2).length }))

/** As it is listed: with the photos that have not been deleted. */
function asRead({ opinion, ...application }: DesignAskApply) {
  // The stored opinion keeps its links; just the copy that is returned loses the photos whose
  // files are gone. Without an opinion there is nothing linked, and it stays undefined.
  const linked = opinion?.photos?.map(({ id }) => id) ?? []
  const photos = storedFiles.value.flatMap(({ id }) => (linked.includes(id) ? { id } : []))
  return { ...application, opinion: opinion && { ...opinion, photos } }
}

/**
 * Ids may come as text or as number. One that is unknown or no number ends in the refusal.
 */
function applicationOf(id: unknown) {
  const application = applications.value.find((other) => other.id === Number(id))
  if (!application) throw new Refusal('咨询申请不存在')
  return application
}

const handlers: Handlers = {
  '/vrek/designAskApply/query': takes.get(({ params }) => {
    const found = applications.value.filter(
      ({ applyState, projectName }) =>
        among(params.applyState, applyState) && projectName!.includes(params.search ?? ''),
    )
    return pageOf(found.map(asRead), params)
  }),
  '/vrek/designAskApply/saveForm': takes.json(
    byWriter(({ user, params }) => {
      const { applyState, opinionType, pipeCurStatus, psWhereabouts, remark, connectwellrlt, fileIds } = params
      const application = applicationOf(params.applyId)
      if (application.applyState === 3) throw new Refusal('该申请已回复')
      // Asked of a reply too, although a reply stores none of these texts.
      if (!opinionType || !pipeCurStatus || !psWhereabouts || !remark) throw new Refusal('意见填写不完整')
      if (applyState === 3) {
        if (!application.opinion) throw new Refusal('请先填写意见')
        // The opinion stays as it was last saved; a reply adds just its state and time.
        return void Object.assign(application, { applyState, replyTime: timeText() })
      }
      // What the opinion has besides stays linked until it is deleted.
      const photos = [...(application.opinion?.photos ?? []), ...fileIds.map((id: string) => ({ id }))]
      // Saving again before the reply replaces the opinion under the same id, with the new writer
      // and time, and leaves the state at 2.
      application.applyState = 2
      application.opinion = {
        ...{ opinionId: application.id, opinionType, pipeCurStatus, psWhereabouts, remark, connectwellrlt },
        ...{ photos, writePerson: user.name, writeTime: timeText() },
      }
    }),
  ),
  '/vrek/designAskApply/downloadApplyById': takes.get(({ params }) => {
    const { projectName, applyUnit, address, askContent } = applicationOf(params.id)
    // A header cannot carry Chinese characters as they are, so the file name is percent-encoded in
    // the filename* form. Browsers hide Content-Disposition from scripts of another origin unless
    // it is exposed.
    return new Raw(
      ['排水设计条件咨询申请表', projectName, applyUnit, address, askContent].join('\n'),
      'text/plain; charset=utf-8',
      {
        'Content-Disposition': `attachment;fileName*=UTF-8''${encodeURIComponent(`${projectName}申请表.txt`)}`,
        'Access-Control-Expose-Headers': 'Content-Disposition',
      },
    )
  }),
}

export const designConsultation: Area = { handlers: [handlers] }
