export const cleanSubjectDict = {
  pipeSorts: ['雨水', '污水', '雨污合流'],
  pipeAttrs: ['市政管网', '单元内部管网', '城中村（参照市政公共管网管理）', '农污管网'],
  cleanTypes: ['机械', '人工'],
  cleanLabels: ['政府周边', '学校', '城中村'],
  orderStatus: ['待下派', '待清疏', '待审核', '不通过', '已通过', '不达标', '已达标'],
}

/** States in which a crew has work to do. */
export const isToBeCleaned = (status: string) => ['待清疏', '不通过', '不达标'].includes(status)

/** Whether a running task is over, whoever has ended it. A state that nobody knows here says nothing. */
export const hasEnded = (status = '') => cleanSubjectDict.orderStatus.includes(status) && !isToBeCleaned(status)
