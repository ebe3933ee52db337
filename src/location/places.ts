import { commonService, type FacilityHit, type UnitHit } from '@/net/commonService'
import type { GridPoint } from '@/net/pipeTypes'
import { failureText } from '@/net/requestLayer'

/** What a search has found. Units are areas; of facilities the `type` "点" is a point, and every other a line. */
export type SearchHit =
  (FacilityHit & { searchType: '设施' }) | (UnitHit & { searchType: '排水单元'; type: '面'; wkt: string })

const isNumber = (text: string) => text.trim() !== '' && Number.isFinite(Number(text))

/** Coordinates of the city's grid with a comma between, as people type them. */
export function readCoordinates(text: string): GridPoint | undefined {
  const [x = '', y = ''] = text.split(text.includes(',') ? ',' : '，')
  return isNumber(x) && isNumber(y) ? { x: Number(x), y: Number(y) } : undefined
}

const patience = { timeout: 30_000 }

async function facilitiesCalled(fuzzyName: string): Promise<SearchHit[]> {
  const page = await commonService.getFuzzyNamesByFacility({ fuzzyName }, patience)
  return (page?.records ?? []).map((hit) => ({ ...hit, searchType: '设施' }))
}

async function unitsCalled(keyword: string): Promise<SearchHit[]> {
  const units = await commonService.getUnitByKeyword({ keyword }, patience)
  return (units ?? []).map((hit) => ({ ...hit, searchType: '排水单元', type: '面', wkt: hit.rings }))
}

/** Facilities first, then drainage units. What one of the searches finds counts also when the other one fails. */
export async function findPlaces(text: string): Promise<{ hits: SearchHit[]; failure?: string }> {
  const answers = await Promise.allSettled([facilitiesCalled(text), unitsCalled(text)])
  const hits = answers.flatMap((answer) => (answer.status === 'fulfilled' ? answer.value : []))
  const failed = answers.find((answer) => answer.status === 'rejected')
  return { hits, failure: failed && failureText(failed.reason, '查询失败，请稍后再试.') }
}
