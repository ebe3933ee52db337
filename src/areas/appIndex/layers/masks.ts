import type { UserRole } from '@/session/userStore'
import { quoted } from './conditions'

/** A service of the map server, and what of it shows: by sublayer, with the condition that narrows it. */
export interface Mask {
  service: string
  sublayers: { id: number; visible: boolean; definitionExpression: string }[]
}

/** As the sublayers of the mask stand for them. */
const zones = ['north', 'center', 'east', 'south', 'west']

const districts: Record<string, string> = {
  panyu: '番禺区',
  yuexiu: '越秀区',
  haizhu: '海珠区',
  baiyun: '白云区',
  huangpu: '黄埔区',
  tianhe: '天河区',
  liwan: '荔湾区',
}

/** Covers what the user is not responsible for. Beside a role for a district, those for zones have no effect. */
export function maskFor(roles: UserRole[]): Mask {
  const masked = zones.map((zone) => ({ zone, visible: true, others: [] as string[] }))
  const otherDistricts: string[] = []

  for (const { codeId } of roles) {
    const place = /drainge-facility-(.*)/.exec(codeId ?? '')?.[1]
    if (!place) continue
    if (districts[place]) otherDistricts.push(`名称<> ${quoted(districts[place])}`)
    for (const area of masked) {
      if (place === 'all' || place === area.zone) area.visible = false
      if (!place.startsWith(`${area.zone}-`)) continue
      // The user's part of the zone stays free.
      area.visible = true
      area.others.push(`ZONE<> ${quoted(`片区${codeId.split('-')[3]}`)}`)
    }
  }

  if (otherDistricts.length) {
    const definitionExpression = otherDistricts.join(' AND ')
    return { service: 'vrek/country_region_mask', sublayers: [{ id: 0, visible: true, definitionExpression }] }
  }
  return {
    service: 'vrek/districts_mask',
    sublayers: masked.map(({ visible, others }, id) => ({ id, visible, definitionExpression: others.join(' AND ') })),
  }
}
