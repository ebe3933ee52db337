/*
 * Opens the pages above a form or a detail and holds what the open one works on. Each go method
 * sets its value and then pushes the page; once that page is off the stack, the watch hands back
 * the photos, clears all three values and tells the caller.
 */
import { reactive, ref, shallowRef, watch } from 'vue'
import type { GridPoint } from '@/net/pipeTypes'
import { usePages, type PageType } from '../pages'
import type { PhotoTask } from '../rules/photoGroups'

/** The three pages that a form or a detail opens: a place on the map, a well's trace, and a finding's photos. */
export function useSubPages(returned?: (from: PageType) => void) {
  const pages = usePages()
  const locationPoint = shallowRef<{ name: string; point?: Partial<GridPoint> }>()
  const tracedWell = ref<string>()
  const photos = ref<PhotoTask & { isView: boolean }>()

  watch(pages.pageType, (_, left) => {
    // A page that is still on the stack was only covered by another, so its input must stay.
    if (!left || !(locationPoint.value || tracedWell.value || photos.value) || pages.holds(left)) return
    const { groups, keep, isView } = photos.value ?? {}
    // Photos without an id were not stored and are dropped. keep gets one list for each group, in
    // the same order, and must run before the values are cleared.
    if (groups && !isView) keep!(groups.map(({ fileList }) => fileList.filter(({ id }) => id)))
    locationPoint.value = tracedWell.value = photos.value = undefined
    returned?.(left)
  })

  pages.guard('regulatoryImg', () => {
    const unstored = photos.value?.groups.flatMap(({ fileList }) => fileList).filter(({ id }) => !id)
    return unstored?.length ? `还有${unstored.length}张照片没有上传成功，离开后不会保留。` : undefined
  })

  return reactive({
    locationPoint,
    tracedWell,
    photos,

    /** Without a point the map shows the whole unit. */
    goPosition(name: string, point?: Partial<GridPoint>) {
      locationPoint.value = { name, point }
      pages.setPageType('regulatoryInfoPreviewMap')
    },
    goPointTraceMap(usid: string) {
      tracedWell.value = usid
      pages.setPageType('pointsTracePreviewMap')
    },
    goToRegulatoryImg(task: PhotoTask, isView: boolean) {
      // The copy is shallow: the groups remain those of the task.
      photos.value = { ...task, isView }
      pages.setPageType('regulatoryImg')
    },
  })
}

export type SubPages = ReturnType<typeof useSubPages>
