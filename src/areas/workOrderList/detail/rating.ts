/** What a score from 1 to 5 says. */
export const scoreTexts = ['很差', '较差', '待提升', '中等', '良好']

/** Remarks to pick from when something was not good. */
export const remarks = ['超出时效要求', '工单信息不完整，欠真实', '故障处理缓慢', '未按照甲方要求存放设备']
