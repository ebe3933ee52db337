/** What can be wrong with a facility, as map notes and dredging orders offer it to tick. */

export const wellProblems = {
  外部: [
    '废弃',
    '井盖损坏',
    '井盖跳动、异响',
    '插销损坏缺失',
    '井盖缺失',
    '井盖打不开',
    '井盖被压、被埋',
    '标识错误',
    '周边施工',
    '凸起、沉陷',
    '污水冒溢',
  ],
  内部: [
    '淤积',
    '错混接',
    '偷排',
    '浮渣和沉积物',
    '水位高',
    '挂牌缺失、损坏',
    '一井多牌',
    '挂网缺失、损坏',
    '异物入侵',
    '树根',
  ],
}

export const inletProblems = {
  外部: ['废弃', '雨水篦丢失、破损', '雨水口框破损', '孔眼堵塞', '凸出、凹陷', '雨水口框跳动', '周边施工', '水溢出'],
  内部: ['铰、链损坏', '裂缝、渗漏', '抹面剥落', '积泥或杂物', '积水', '偷排', '网篮破损'],
}

/** Of pipes, ditches and everything else. */
export const lineProblems = ['废弃', '错混接', '淤积', '坍塌', '破损', '错位', '偷排', '水溢出', '违章占压']
