/** What a message of safe production says, and the step of the work flow that it belongs to. */
type Words = [title: string, notice: string, taskName?: string]

const hazards: Record<number, Words> = {
  1: ['通知-新增隐患', '您负责的项目有新的隐患，请知悉。', '分公司分管领导 获取隐患通知'],
  2: ['待办-隐患整改', '请在时限内完成整改，并上传整改照片。'],
  3: ['待办-隐患整改', '隐患已指派给您所在的班组，请尽快整改。'],
  4: ['待办-整改审核', '整改已提交，请审核。', '整改人领导 整改审核'],
  5: ['待办-整改审核', '整改已提交，请审核。', '分公司安全部 整改审核'],
  6: ['待办-延期申请审批', '整改人申请延期48小时，请审批。'],
  7: ['待办-延期申请审批', '因连日降雨，整改人申请延期，请审批。'],
  8: ['通知-隐患整改审核通过', '整改已通过审核。'],
  9: ['通知-隐患整改完成', '隐患已整改完成。'],
  10: ['通知-隐患整改被退回', '整改照片不清晰，请重新整改。'],
  11: ['通知-延期申请已通过', '延期申请已通过，请在新的时限内完成。'],
  12: ['通知-隐患整改即将超时', '距离整改时限不足12小时。'],
}

/** What can be declared, with the push types of its messages: returned, filed, changed, to be audited. */
export const declarationMessages = [
  { what: '项目', types: [13, 14, 15, 22] },
  { what: '泵站', types: [16, 17, 18, 23] },
  { what: '闸站', types: [26, 27, 28, 24] },
  { what: '管养班组', types: [29, 30, 31, 25] },
]
const steps = (what: string): Words[] => [
  [`通知-${what}申报被退回`, '申报信息有误，请修改后重新提交。'],
  [`通知-${what}申报已通过`, '申报已通过审核。'],
  [`通知-${what}信息变动`, '申报信息有变动，请知悉。'],
  [`待办-${what}申报审核`, `有新的${what}申报等待您审核。`],
]

const study: Words = ['提醒-学习时长不足', '您本月的学习时长不足，请在月底前完成。']

/** By push type. */
export const messageWords: Record<number, Words> = {
  ...hazards,
  ...Object.fromEntries(
    declarationMessages.flatMap(({ what, types }) => steps(what).map((words, step) => [types[step]!, words])),
  ),
  19: study,
  20: study,
  21: study,
  32: ['提醒-竞赛答题', '竞赛即将开始，请准时参加。'],
}
