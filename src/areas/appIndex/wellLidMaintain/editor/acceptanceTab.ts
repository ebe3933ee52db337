/*
 * Builds the acceptance step of the editor: a verdict with its reason, one photo field for each
 * kind in the order's `checkImg`, and the stored cover where the order has its own. Form and
 * photos are reactive state of the tab, and the working order receives them in `updateOrder`. An
 * earlier refusal is read from the order's history and is only shown.
 */
import { reactive } from 'vue'
import { isBlank } from '@/components/form/formRows'
import { useCoverBinding } from '../covers/coverBinding'
import { hasOwnCover, latestStep, recordIn, splitCodes, type Order } from '../order'
import { missingPhoto, storedPhoto } from '../photoLists'
import { acceptanceStamp, listedGroups, storedOfKind, type PhotoField } from './photoFields'
import { prefixed, type TabContext } from './tab'

/** The acceptance that sent the order back, where its record can be read. */
function previousAcceptance(order: Order) {
  // Without such a step the empty object stands in, and a record whose `lstUploadId` is no text
  // counts as unreadable.
  const { changeData } = latestStep(order, { nowStatus: '9', nextStatus: '-9' }) ?? {}
  const sent = recordIn<Order & { lstUploadId?: string }>(changeData)
  if (typeof sent?.lstUploadId !== 'string') return undefined
  const checkPass = sent.checkPass === '是' ? ('是' as const) : ('否' as const)
  return { checkPass, notPassReason: sent.notPassReason, photos: splitCodes(sent.lstUploadId).map(storedPhoto) }
}

export function createAcceptanceTab({ order, pageType, dictList }: TabContext) {
  const form = reactive({ checkPass: false, notPassReason: '' })
  const fields = listedGroups(dictList, order.checkImg).map((group): PhotoField => ({
    ...group,
    photos: reactive(storedOfKind(order, group.code)),
    isEditable: true,
    stamp: acceptanceStamp,
  }))
  // Collected anew at each call, since the arrays change as the user adds and removes photos.
  const photos = () => fields.flatMap((field) => field.photos)
  const binding = pageType === 'editAcceptance' && hasOwnCover(order) ? useCoverBinding(order, 'edit') : undefined

  return {
    previous: previousAcceptance(order),
    form,
    fields,
    binding,
    photos,

    checkData(prefix = '') {
      if (!form.checkPass && isBlank(form.notPassReason)) return `${prefix}不合格理由不能为空`
      // Of several faults the first in the dictionary's order is reported.
      const fault = fields.map((field) => missingPhoto(field.label, field.photos)).find(Boolean)
      // A refusal leaves the order open, so it need not wait for the stored cover.
      const needsCover = form.checkPass || binding?.lookup.state === 'done'
      return prefixed(prefix, fault) ?? (needsCover ? binding?.checkData('甲供井盖-') : undefined)
    },
    updateOrder() {
      order.checkPass = form.checkPass ? '是' : '否'
      order.notPassReason = form.notPassReason
      order.qrCodeId = ''
      order.checkImgPhotos = photos()
      order.jgWellInfo = binding?.getForm()
    },
  }
}
