/*
 * Makes sample orders by playing short stories through the functions of `./moves`, so that an
 * order reaches its state step by step. `seedOrder` saves a draft for a well and then runs one
 * step per word, each under a fitting account and at a time of its own. `fittedOrder` is both
 * trigger and result: its initialiser seeds the whole set of orders and hands back one of them.
 */
import { findAccount } from '../../accounts'
import { addressText } from '../../city/addresses'
import { lookup } from '../../city/network'
import { hour, now } from '../../clock'
import { remember } from '../../state'
import { seedPhotos } from '../common/seedPhotos'
import { currentProject, entryOf, warrantedProject } from './dictionary'
import { audit, dispatch, dispose, finish, idsIn, save } from './moves'
import { isOutsourced, type StoredOrder } from './orders'
import { areaAt, wellOf } from './wells'

/**
 * Seeds photos for a list of kinds and gives their ids joined by commas, the form in which the
 * moves take them. A kind's place in the list is passed on as `first`, and `jgBefore` gets two
 * photos where the others get one.
 */
const photos = (kinds?: string) =>
  idsIn(kinds)
    .flatMap((bizType, first) =>
      seedPhotos({ server: 'vrek', bizId: 0, bizType, first, count: bizType === 'jgBefore' ? 2 : 1 }),
    )
    .map(({ id }) => id)
    .join(',')

/**
 * The dictionary entry of the repair content says which photos are wanted: `ext1` when the order
 * is sent, `ext2` from the crew, `remark` at the check. The code must be in the dictionary, or
 * this throws.
 */
function opinion(repairContent: string) {
  const { ext1, ext2, remark } = entryOf(repairContent)!
  return { repairContent, sendOrderImg: ext1, needPhotograph: ext2, checkImg: remark }
}

/**
 * An order for the well of this number that has been through a story, such as "outsourced approved handed started".
 * It begins with "saved", "own" or "outsourced".
 */
export function seedOrder(usid: string, story: string, fields: object = {}, hoursAgo = 3): StoredOrder {
  const [first, ...events] = story.split(' ')
  // Of the points with this number, the one whose `schame` is `default` is taken. A number without
  // such a point makes `wellOf` throw.
  const well = wellOf(
    lookup()
      .pointsCalled(usid)
      .find(({ schame }) => schame === 'default')!,
  )
  const began = now() - hoursAgo * hour
  let moves = 0
  // Each call takes the next time slot, a twelfth of `hoursAgo` after the last: with 3 hours the
  // moves lie 15 minutes apart. Call it once per move, since an extra call would shift all later
  // ones.
  const by = (loginName: string) => ({ user: findAccount(loginName)!, time: began + (moves++ * hoursAgo * hour) / 12 })

  // `fields` is spread last, so that a caller can override what stands above it, such as
  // `timeLimit`.
  const draft = {
    belongProject: currentProject,
    ...areaAt(well),
    ...{ wellUsid: usid, wellCuuid: well.cuuid, wellX: well.x, wellY: well.y, wellLayer: well.layerName },
    ...{ facilityType: well.facilityType, wellSort: well.sort, address: addressText(well) },
    ...{ problemDescribe: 'problemDescribe001', taskSource: 'taskSource001', orderType: 1, timeLimit: 72 },
    ...(first === 'outsourced' ? { dispatchWay: 1, section: 'section001' } : { dispatchWay: 2 }),
    ...{ coverType: 'coverType001', roadType: 'roadType001', ...opinion('repairContent001') },
    ...fields,
  }
  const order = save(
    { ...draft, status: first === 'saved' ? 2 : 4, lstFileUpload: photos(draft.sendOrderImg) },
    by('jgpaidan'),
  )
  const { id } = order
  const [receiver, crew] = isOutsourced(order) ? ['jgjiedan', 'jgwaiwei'] : ['jgfenjiedan', 'jgbanzu']
  // The status is read when the step runs, not when the story begins, so the same word can go to a
  // different auditor later in a story.
  const auditor = () => by(order.status === '3' ? 'jgshenpi' : 'jgadmin')
  const verdict = (checkPass: string, notPassReason: string) => () =>
    finish({ id, checkPass, notPassReason, lstUploadId: photos(order.checkImg) }, by('jgpaidan'))
  // The proposed change is a whole draft with another repair content, not just the fields that
  // differ.
  const change = () => ({ ...draft, ...opinion('repairContent002'), addFileIds: photos('jgSeat') })
  // This cover type adds one kind of photo to those that the repair content asks for; the leading
  // comma joins it to that list.
  const qrKind = () => (order.coverType === 'coverType002' ? ',jgjgQrCode' : '')

  const steps: Record<string, () => void> = {
    approved: () => audit({ id, auditResult: 1 }, auditor()),
    refused: () =>
      audit({ id, auditResult: 0, auditRemark: order.status === '3' ? '照片看不清破损位置，请重拍' : '' }, auditor()),
    handed: () => dispatch({ ids: id, userId: findAccount(crew)!.id }, by(receiver)),
    changed: () => dispose({ id, action: 2, changeData: JSON.stringify(change()) }, by(crew)),
    started: () => dispose({ id, action: 1 }, by(crew)),
    repaired: () => finish({ id, lstUploadId: photos(order.needPhotograph + qrKind()) }, by(crew)),
    accepted: verdict('是', '井盖平整，无异响'),
    failed: verdict('否', '井盖与路面高差过大'),
  }
  // The words run strictly in order and must be keys of `steps`; an unknown one throws here.
  for (const event of events) steps[event]!()
  return order
}

const handed = 'outsourced approved handed'
const repaired = `${handed} started repaired`
const ownRepaired = 'own handed started repaired'
const stories = [
  `${ownRepaired} accepted`,
  `${repaired} failed`,
  repaired,
  ownRepaired,
  `${handed} started`,
  'own handed started',
  `${handed} changed approved`,
  `${handed} changed refused`,
  `${handed} changed`,
  handed,
  'own handed',
  'outsourced approved',
  'own',
  'outsourced refused',
  'outsourced',
  'saved',
]

/** The accepted order in which a cover of the company's own was fitted. */
export const fittedOrder = remember(() => {
  // The hours fall from call to call, 16800, 2400, 216, then 80 down to 2.5, so the orders are
  // made oldest first, in keeping with a store that holds the newest first.
  seedOrder('S9', `${ownRepaired} accepted`, { belongProject: 'project01' }, 24 * 700)
  seedOrder('S5', `${repaired} accepted`, { belongProject: warrantedProject }, 24 * 100)
  const ownCover = {
    coverType: 'coverType002',
    coverBatchNo: 'PC-2402',
    describeCode: 'describe004',
    describe: '修复周边路面_1.5_平方米',
  }
  const fitted = seedOrder('R2', `${repaired} accepted`, ownCover, 24 * 9)

  const wells = [
    ...['R5', 'R6', 'S6', 'S7', 'M6', 'M7', 'YX-S2', 'YX-S3'],
    ...['SP-S', 'YC-S', 'SP-R'].flatMap((street) =>
      [101, 102, 103, 201, 202, 305, 306, 410].map((number) => street + number),
    ),
  ]
  // The 32 wells share 16 stories, so each story is told twice, 16 places apart. Every fifth well
  // gets the 6-hour limit: the one at place 4 began 70 hours ago and is only `started`, so it is
  // well past its limit.
  wells.forEach((usid, at) => {
    const variety = {
      problemDescribe: `problemDescribe00${1 + (at % 4)}`,
      ...(at % 5 === 4 && { orderType: 2, timeLimit: 6 }),
    }
    seedOrder(usid, stories[at % stories.length]!, variety, (wells.length - at) * 2.5)
  })
  return fitted
})
