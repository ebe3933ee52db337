/*
 * Carries a report from the opening of its page to the server. In `useFacilityReport`, a new
 * opening empties the form, photos and steps and starts the lookups of address and area; `submit`
 * then checks the entries, sends them as one step and links the stored report to the patrol task.
 * The photos have ids before the report is sent, so these ids go along with it and also serve to
 * find it again. The picked facility is shared by all of this, and nothing is sent without one.
 */
import { reactive, shallowRef } from 'vue'
import { nowAs } from '@/components/form/dates'
import { firstMissing, type FormRow } from '@/components/form/formRows'
import type { ViewRow } from '@/components/form/viewRows'
import type { PhotoGroup } from '@/components/photos/photoGroups'
import { locationService } from '@/location/locationService'
import { patrolService, type PlaceOwner } from '@/net/patrolService'
import type { Id } from '@/net/serviceTable'
import { createSteps } from '@/net/steps'
import { useRequest } from '@/net/useRequest'
import { useSend } from '@/net/useSend'
import { taskLink } from '@/session/taskLink'
import { userStore } from '@/session/userStore'
import { useScreen, type Visit } from '@/shell/navigation'
import type { ScreenName } from '@/shell/screen'
import { keepAsSent, warn } from '../inspectionUtils'
import type { FacilityRecord } from '../map/patrolFacilityQuery'
import type { ReportQuery } from '../routes'

/** Calls `begin` for each new report, and not when the user comes back to one from the map. */
export function useOpening<N extends ScreenName>(begin: (query: Visit<N>['query']) => void) {
  let current: string | undefined
  useScreen<N>({
    entered({ opening, query }) {
      // `current` is unset at first, so the first visit counts as new.
      if (opening !== current) begin(query)
      current = opening
    },
  })
}

type SlotDefinition = Omit<PhotoGroup, 'uploadImgs' | 'imgIds' | 'date'>

/** The photos of a report, which are stored as they are taken. */
export function usePicList(definitions: SlotDefinition[]) {
  // Builds new slots on each call, so that no report inherits the photos of the one before. A
  // definition's own address replaces the empty one, as it is spread later; a limit of 0 or none
  // becomes 9.
  const emptySlots = (): PhotoGroup[] =>
    definitions.map((slot) => ({
      address: '',
      ...slot,
      limit: slot.limit || 9,
      date: nowAs('date'),
      uploadImgs: [],
      imgIds: [],
    }))
  const photos = reactive({
    picList: emptySlots(),
    // Replaces the list on the reactive object. Read `picList` through `photos`, since a reference
    // taken earlier keeps the old slots.
    initPicList: (): void => void (photos.picList = emptySlots()),
    fileIds: (): string[] => photos.picList.flatMap(({ imgIds = [] }) => imgIds),
  })
  return photos
}
export type Photos = ReturnType<typeof usePicList>

/** What a report lacks first, in words for the user. */
export function reportFault<F extends object>(rows: FormRow<F>[], form: F, { picList }: Pick<Photos, 'picList'>) {
  // Photos are looked at only when no row is missing, so the user is told one thing at a time.
  // Undefined means that nothing is lacking.
  const row = firstMissing(rows, form)
  if (row) return `${['text', 'area', 'number'].includes(row.as) ? '请输入' : '请选择'}${row.label}`
  const slot = picList.find(({ require, imgIds }) => require && !imgIds?.length)
  return slot && `请上传${slot.title}`
}

/** Who looks after a shape. A report can do without, so a failure leaves it empty. */
const useAreaInfo = () =>
  useRequest((wkt: string) => patrolService.getCompanyAndDistrictByWkt({ wkt }), { when: 'asked' })

export type ReportHead = Partial<FacilityRecord & PlaceOwner>

/** The user's report with these photos, which no other has. */
async function findReport(fileIds: string[]): Promise<{ id: Id } | undefined> {
  const { records } = await patrolService.getMyPatrolRecords({ pageNumber: 1, pageSize: 10 })
  // One shared photo is enough. The ids are compared as texts because `fileIds` holds strings; an
  // empty `fileIds` matches no report.
  const found = records.find(({ fileList }) => fileList?.some(({ id }) => fileIds.includes(String(id))))
  return found && { id: found.bizId }
}

interface FacilityReport<F extends object> {
  bizType: string
  /**
   * A function, because each new report starts from fresh values.
   */
  emptyForm: () => F
  rows: FormRow<F>[]
  slots: SlotDefinition[]
  begun?: () => void
}

/** What the reports about a picked facility share: its place and address, the photos, and the way to the server. */
export function useFacilityReport<F extends { address: string; remark: string }>(report: FacilityReport<F>) {
  const uploadForm = reactive(report.emptyForm()) as F
  const photos = usePicList(report.slots)
  const picked = shallowRef<ReportQuery>()
  const curTime = shallowRef('')
  const areaInfo = useAreaInfo()
  const steps = createSteps()

  /** What the user has typed meanwhile stays. */
  async function getAddress({ x, y }: FacilityRecord) {
    // Remembers what the question was about. If another report has begun before the answer comes,
    // the answer is dropped and cannot end up in the wrong form.
    const asked = picked.value
    if (x === undefined || y === undefined) return
    const found = await locationService.getLocationAddressByGzPoint({ x, y }).catch(() => undefined)
    // Fills an empty address only: with the one found, else with the facility's own `addr`, else
    // with an empty text.
    if (asked === picked.value) uploadForm.address ||= found?.formattedAddress ?? asked?.facilityInfo.addr ?? ''
  }

  useOpening<'in-openWellReport'>((query) => {
    picked.value = query.facilityInfo ? query : undefined
    curTime.value = nowAs('second')
    // Overwrites the fields and keeps the object, which the page has already been given.
    Object.assign(uploadForm, report.emptyForm())
    photos.initPicList()
    steps.reset()
    report.begun?.()
    // Without a facility there is no shape or position to ask about.
    if (!picked.value) return
    void areaInfo.load(query.facilityInfo.wkt)
    void getAddress(query.facilityInfo)
  })

  // Name and time are functions, so they are read when the row is shown and not when this list is
  // built.
  const headRows: ViewRow<ReportHead>[] = [
    { label: '上报人', text: () => userStore.getUserInfo()?.name },
    { label: '上报时间', text: () => curTime.value },
    { label: '分公司', text: 'company' },
    { label: '行政区', text: 'region' },
    { label: '片区', text: 'district' },
  ]

  function commonFields({ subjectType, bufferDistance, facilityInfo }: ReportQuery) {
    // A facility whose shape could not be read has no x and y, and is sent with 0 for both.
    const { usid = '', facilityType = '', x = 0, y = 0 } = facilityInfo
    const { address, remark } = uploadForm
    return { subjectType, bufferDistance, usid, facilityType, x, y, address, remark, fileIds: photos.fileIds() }
  }

  const send = useSend()
  /** `own` is what only this kind of report says. */
  async function submit<Own extends object>(
    save: (entered: Own & ReturnType<typeof commonFields>) => Promise<{ id: Id } | undefined>,
    own: Own,
  ) {
    const fault = picked.value ? reportFault(report.rows, uploadForm, photos) : '请先选择设施'
    if (fault) return warn(fault)
    // Put together once, so that `save` and `findReport` work with the same photo ids. The common
    // fields win over `own` where names collide. `picked` is set here, since its absence is a
    // fault above.
    const entered = { ...own, ...commonFields(picked.value!) }
    await send(
      async () => {
        const stored = await steps.take('report', {
          entered,
          run: () => save(entered),
          find: () => findReport(entered.fileIds),
          update: keepAsSent,
        })
        // Not awaited: the report is stored by now, and the sending does not wait for the link.
        if (stored) void taskLink.connectPatrolTask({ bizType: report.bizType, bizId: stored.id })
      },
      { done: '上报成功', failed: '上报失败，请稍后再试', back: true },
    )
  }

  // What the lookup found replaces the facility's fields of the same name; until it has answered,
  // the facility's stand alone.
  const head = (): ReportHead => ({ ...picked.value?.facilityInfo, ...areaInfo.data })
  return { uploadForm, photos, picked, head, headRows, submit }
}

export const facilityRows: ViewRow<ReportHead>[] = [
  { label: '设施类型', text: 'facilityType' },
  { label: '标识码', text: 'usid' },
]
