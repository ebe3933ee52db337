/*
 * Turns an application for drainage advice into the rows and badge that are shown, the draft that
 * is edited and the body that is sent. `draftOf` fills every gap in the stored opinion, `savedOf`
 * adds the photo ids to that draft, and `bears` puts the application through `savedOf` to compare
 * it with what was sent.
 */
import type { FormRow } from '@/components/form/formRows'
import type { ViewRow } from '@/components/form/viewRows'
import type { FileRecord } from '@/components/photos/storedFiles'
import { isSame } from '@/net/ownChanges'
import { applyStates, type DesignAskApply, type Opinion, type OpinionSave } from './designConsultService'

/**
 * Empty without a company, so that the suffix never stands alone.
 */
export const branchOf = ({ company }: DesignAskApply) => (company ? `${company}区分公司` : '')

/**
 * Every state but `answered` shows as waiting, `toWrite` included.
 */
export const badgeOf = ({ applyState }: DesignAskApply) =>
  applyState === applyStates.answered
    ? ({ state: '已回复', tone: 'plain' } as const)
    : ({ state: '待回复', tone: 'warning' } as const)

export const applyRows: ViewRow<DesignAskApply>[] = [
  { label: '申请单位', text: 'applyUnit' },
  { label: '联系人', text: 'contactPerson' },
  { label: '联系电话', text: 'contactTel' },
  { label: '项目地址', text: 'address' },
  { label: '分公司', text: branchOf },
  { label: '申请时间', text: 'createTime' },
  { label: '回复时间', text: 'replyTime', shown: ({ replyTime }) => Boolean(replyTime) },
  { label: '咨询内容', text: 'askContent', wide: true },
]

/**
 * The first one is the choice that `draftOf` makes when the opinion has no type yet.
 */
const opinionTypes = ['公共污水管网覆盖地区', '公共污水管网未覆盖地区']

export const opinionFormRows: FormRow<Opinion>[] = [
  { label: '咨询设计', as: 'select', field: 'opinionType', options: opinionTypes, required: true },
  { label: '管网现状', as: 'area', field: 'pipeCurStatus', required: true },
  { label: '排水去向', as: 'area', field: 'psWhereabouts', required: true },
  { label: '选点说明', as: 'area', field: 'remark', required: true },
]

export const opinionRows: ViewRow<NonNullable<DesignAskApply['opinion']>>[] = [
  { label: '咨询设计', text: 'opinionType' },
  { label: '管网现状', text: 'pipeCurStatus', wide: true },
  { label: '排水去向', text: 'psWhereabouts', wide: true },
  { label: '选点说明', text: 'remark', wide: true },
  { label: '填写人', text: 'writePerson' },
  { label: '填写时间', text: 'writeTime' },
]

/**
 * Ids become strings here because they may arrive as numbers in spite of their type. Without an
 * opinion or photos the list is empty.
 */
export const storedPhotos = ({ opinion }: DesignAskApply) =>
  (opinion?.photos ?? []).map(({ id }): FileRecord => ({ id: String(id) }))

/** A copy to work on, or an empty opinion. */
export const draftOf = ({ opinion }: DesignAskApply): Opinion => ({
  opinionId: opinion?.opinionId ?? 0,
  opinionType: opinion?.opinionType ?? opinionTypes[0]!,
  pipeCurStatus: opinion?.pipeCurStatus ?? '',
  psWhereabouts: opinion?.psWhereabouts ?? '',
  remark: opinion?.remark ?? '',
  connectwellrlt: [...(opinion?.connectwellrlt ?? [])],
})

/**
 * The body that would be sent if nothing were changed, with all stored photos.
 */
export const savedOf = (apply: DesignAskApply): OpinionSave => ({
  ...draftOf(apply),
  fileIds: (apply.opinion?.photos ?? []).map(({ id }) => String(id)),
})

/** Whether an application has the opinion that was sent. Photos that were taken off may still be there. */
export function bears(apply: DesignAskApply, sent: OpinionSave) {
  const found = savedOf(apply)
  // The draft of a first opinion has id 0, while the stored one may have another, so the id is
  // taken from `sent` and cannot count as a difference. `fileIds` is evened out likewise and
  // checked on its own: with 7 and 9 stored, sending only 9 passes and sending 7 and 8 does not.
  const { opinionId, fileIds } = sent
  // The id of a new photo may have come as a number.
  return isSame({ ...found, opinionId, fileIds }, sent) && fileIds.every((id) => found.fileIds.includes(String(id)))
}
