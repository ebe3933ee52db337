import type { PictureSymbol } from '@/map/contract'

/** One character for each type of household. */
const characters: Record<string, string> = {
  工业类: '工',
  餐饮类: '餐',
  建筑类: '建',
  医疗类: '医',
  农贸市场类: '农',
  畜禽养殖类: '畜',
  机关事业单位类: '机',
  汽修机洗类: '汽',
  洗涤类: '洗',
  垃圾收集处理类: '垃',
  综合商业类: '综',
  居民类: '居',
  其他类: '其',
}

const pin = 'M24 48C19 40 6 33 6 20a18 18 0 0 1 36 0c0 13-13 20-18 28z'
const text = (word: string) =>
  `<text x="24" y="27" font-size="19" font-weight="600" text-anchor="middle" fill="#fff">${word}</text>`

const sign = (shape: string): PictureSymbol => {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="48" height="50" viewBox="0 0 48 50">${shape}</svg>`
  return { url: `data:image/svg+xml,${encodeURIComponent(svg)}`, width: 48, height: 50 }
}

/** The count of a cluster stands in it. */
export const clusterSign = sign(
  '<circle cx="24" cy="25" r="23" fill="#0f6096" fill-opacity=".3"/><circle cx="24" cy="25" r="17" fill="#0f6096"/>',
)

/** Nothing for a type that has no sign. Who drains most is told by the colour. */
export function householdSign({ sewageType, sewageLevel }: { sewageType: string; sewageLevel: string }) {
  const character = characters[sewageType]
  const colour = sewageLevel === '一级排水户' ? '#b4232a' : '#17804a'
  if (!character) return undefined
  const shape = `<path d="${pin}" fill="${colour}" stroke="#fff" stroke-width="2"/>${text(character)}`
  // The tip stands on the place.
  return { ...sign(shape), yoffset: 24 }
}
