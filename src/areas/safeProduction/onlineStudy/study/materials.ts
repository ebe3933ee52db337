/*
 * Sorts study items into lists, searches them, and prepares durations, attachments and video
 * addresses for display.
 */
import { getPath, withQuery } from '@/net/requestLayer'
import type { StudyFile, StudyItem } from '@/net/safeProdService'

/**
 * The position is the `dataType`: 0 is `wjgg`, 1 is `gzzd`, 2 is `qt`. Reordering the entries
 * would move items to other lists.
 */
export const materialKinds = [
  { code: 'wjgg', label: '文件公告' },
  { code: 'gzzd', label: '规章制度' },
  { code: 'qt', label: '其他' },
] as const

export type MaterialList = 'xwzx' | 'sp' | (typeof materialKinds)[number]['code']

/**
 * `studyType` is checked first, so news and videos ignore `dataType`. Comparing as strings accepts
 * 1 and "1" alike, and an unknown type belongs to no list.
 */
function listOf({ studyType, dataType }: StudyItem): MaterialList | undefined {
  if (String(studyType) === '0') return 'xwzx'
  if (String(studyType) === '1') return 'sp'
  return materialKinds.find((_, at) => String(at) === String(dataType))?.code
}

/** The items of one list whose title or body holds the keyword. */
export const materialsIn = (list: MaterialList, all: StudyItem[], keyword = '') =>
  all.filter(
    (item) =>
      listOf(item) === list && [item.studyTitle, item.studyContent].some((text) => (text ?? '').includes(keyword)),
  )

export function durationText(seconds: number) {
  // What is no number counts as 0, and fractions are dropped: 125.8 gives 125, thus 2分5秒.
  const whole = Math.floor(Number(seconds) || 0)
  return `${Math.floor(whole / 60)}分${whole % 60}秒`
}

/** The ending counts exactly as it is stored. */
export const viewerFor = ({ fileExt }: Pick<StudyFile, 'fileExt'>) =>
  fileExt === 'pdf' ? 'pdf' : ['bmp', 'jpg', 'png', 'tif', 'gif'].includes(fileExt) ? 'picture' : 'download'

export const streamOf = ({ id, fileExt, bizType }: StudyFile) =>
  withQuery(getPath('studyVideoPlay'), { fileName: id, videoType: fileExt, bizType })
