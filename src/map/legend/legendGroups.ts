/** What the legend explains, in its order. */
export interface LegendEntry {
  /**
   * The words shown. Within one call of `entries()` they are object keys, so each can stand there
   * only once.
   */
  label: string
  /** Stem of its picture below `img/legend/`. */
  image: string
  /** "100%" where the words need a row to themselves; others stand two to a row. */
  width?: '100%'
}

/**
 * Words for a well against the first half of its stem; the second half comes from `waters`. The
 * stems must match the keys of `forEachWater` in legendPictures.ts, or the entry finds no picture.
 */
const wells = {
  接驳井: 'jiebojing',
  检查井: 'jianchajing',
  沉沙井: 'chenshajing',
  闸槽井: 'zhacaomen',
  拍门井: 'paimenjing',
  泵井: 'bengjing',
}
/**
 * Water before well gives the label, stem before suffix the image: 污水 with 接驳井 becomes 污水接驳井 and
 * `jiebojing-wushui`. Six wells in three waters make 18 entries, well by well.
 */
const waters = { 污水: 'wushui', 雨水: 'yushui', 雨污合流: 'heliu' }

/**
 * Keeps the order in which the object is written, since no label is a whole number.
 */
const entries = (images: Record<string, string>): LegendEntry[] =>
  Object.entries(images).map(([label, image]) => ({ label, image }))
/**
 * `as const` keeps the type of the width at '100%'; as a plain string it would not fit
 * LegendEntry.
 */
const wide = (images: Record<string, string>) => entries(images).map((entry) => ({ ...entry, width: '100%' as const }))

export const legendGroups: { title: string; entries: LegendEntry[] }[] = [
  {
    title: '管线设施',
    entries: entries({
      污水管: 'guandao-wushui',
      雨水管: 'guandao-yushui',
      雨污合流管: 'guandao-heliu',
      污水沟渠: 'gouqu-wushui',
      雨水沟渠: 'gouqu-yushui',
      雨污合流沟渠: 'gouqu-heliu',
      污水立管: 'liguan-wushui',
      雨水立管: 'liguan-yushui',
    }),
  },
  {
    title: '窨井设施',
    entries: Object.entries(wells).flatMap(([well, stem]) =>
      Object.entries(waters).map(([water, suffix]) => ({ label: water + well, image: `${stem}-${suffix}` })),
    ),
  },
  {
    title: '其他设施',
    entries: [
      ...entries({
        雨水篦: 'ssk_yushui',
        管线暗点: 'gxad',
        污水处理厂: 'wsclc',
        泵站: 'bengzhan',
        污水拍门: 'paimen-wushui',
        雨水拍门: 'paimen-yushui',
        雨水闸门: 'zhamen-yushui',
        污水闸门: 'zhamen-wushui',
      }),
      ...wide({
        '排放口(污水/畅通)': 'paifangkou-wushui-changtong',
        '排放口(污水/堵塞)': 'paifangkou-wushui-duse',
        '排放口(雨水/畅通)': 'paifangkou-yushui-changtong',
        '排放口(雨水/堵塞)': 'paifangkou-yushui-duse',
        '排放口(合流/畅通)': 'paifangkou-heliu-changtong',
        '排放口(合流/堵塞)': 'paifangkou-heliu-duse',
      }),
      ...entries({
        阀门: 'famen',
        溢流口: 'yiliukou',
        三通: 'santong',
        变径: 'bianjing',
        弯头: 'wantou',
        格栅井: 'geshanjing',
        三级沉淀池: 'sanjichendianchi',
        化粪池: 'huafenchi',
        隔油池: 'geyouchi',
      }),
      ...wide({ 一体化设施: 'yht' }),
    ],
  },
  {
    title: '排水单元',
    entries: entries({
      住宅: 'psdy-zhuzhai',
      城中村: 'psdy-chengzhongcun',
      机关事业单位: 'psdy-jgsydw',
      商业企业: 'psdy-shangyeqiye',
      工业: 'psdy-gongye',
      部队: 'psdy-budui',
    }),
  },
  {
    title: '雨污水末端特殊标记',
    entries: entries({
      无污水排放: 'wwsppf',
      污水散排: 'wushuisanpai',
      污水抽排: 'wushuichoupai',
      污水外运: 'wushuiwaiyun',
      处理后达标排放: 'clhdbpf',
      雨水散排: 'yushuisanpai',
      雨水抽排: 'yushuichoupai',
    }),
  },
]
