/** Common characters of names behind the letters that they are written with. */
const syllables = `
  an安 bai白柏 bin斌彬滨 bing冰兵 bo波博 cai蔡 cao曹 chang常昌 chao超 chen陈晨辰 cheng程成诚 chun春 cui崔 dai戴 dan丹
  dong董东冬 du杜 fan范凡 fang方芳 fei飞菲 feng冯峰锋凤丰 fu傅付福 gang刚 gao高 guang光广 guo郭国 hai海 han韩涵 hao浩豪郝
  he何贺和 hong洪红宏虹 hou侯 hu胡虎 hua华花 huan欢 huang黄 hui辉慧惠 ji纪季吉 jia贾佳嘉家 jian建健剑 jiang江蒋姜 jie杰洁
  jin金锦进 jing静晶敬京景 jun军俊君 kai凯 kang康 ke柯可 kong孔 kun昆坤 lan兰蓝 lei雷磊蕾 li李黎丽力立利莉 lian连莲 liang梁良亮
  lin林琳霖 ling玲凌灵 liu刘柳 long龙 lu卢陆鲁露 luo罗洛 lü吕 ma马 mei梅美 meng孟梦 min敏民 ming明 mo莫 na娜 ning宁 ou欧
  pan潘 peng彭鹏 ping平萍 qi齐琪 qian钱倩 qiang强 qin秦琴勤 qing青清庆 qiu邱秋 quan全泉 ren任仁 rong荣蓉 rui瑞锐 sen森
  shan山珊 shao邵 shen沈 sheng盛胜生 shi石史世 shu舒淑 shun顺 song宋松 su苏素 sun孙 tan谭 tang唐汤 tao陶涛 tian田天 ting婷
  wan万 wang王汪旺 wei魏韦伟卫威薇 wen文温雯 wu吴武伍 xia夏霞 xian贤 xiang向祥香翔 xiao肖小晓 xie谢 xin新欣鑫 xing邢兴 xiong熊雄
  xiu秀 xu徐许旭 xue薛雪 yan严颜燕艳 yang杨阳洋 yao姚 ye叶 yi易毅怡 yin尹 ying英颖莹 yong勇永 yu于余玉宇雨 yuan袁元媛 yue岳月悦
  yun云 zeng曾 zhang张章 zhao赵 zhen珍振 zheng郑正 zhi志智 zhong钟仲中忠 zhou周 zhu朱珠 zi子 zou邹`

const letters = new Map<string, string>()
for (const [, written = '', characters = ''] of syllables.matchAll(/([a-zü]+)(\S+)/g)) {
  for (const character of characters) letters.set(character, written.replace('ü', 'v'))
}

/** A person's name in Latin letters. What is not in the table is left out; who has nothing left is a user. */
function inLetters(name: string): string {
  const written = [...name.toLowerCase()].map((character) => letters.get(character) ?? character).join('')
  return written.replace(/[^a-z0-9]/g, '').slice(0, 16) || 'yonghu'
}

/** A login name that nobody has, with a number behind it where somebody has the plain one. */
export function freeLoginName(name: string, isTaken: (loginName: string) => boolean): string {
  const plain = inLetters(name)
  let candidate = plain
  for (let number = 2; isTaken(candidate); number++) candidate = plain + number
  return candidate
}
