/*
 * Serves the daily check-ins: where one is due, making it, handing it to a colleague, correcting
 * or deleting it, and the history. What is due is never stored: `dutiesOf` works it out from the
 * workplaces and from today's assignments and checks, so each save or deletion shows at once in
 * the next list and in the count on the home. Photos live apart in `storedFiles`, tied to a check
 * by its id, and are reached through `photosOf`.
 */
import { objectKinds } from '../../../src/areas/safeProduction/objectKinds'
import { gcj02towgs84Exactly } from '../../../src/plugins/coordinates'
import { accounts } from '../../accounts'
import { addressText } from '../../city/addresses'
import { dayText, now, timeText } from '../../clock'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { among, pageOf } from '../../paging'
import { wgs84ToGz } from '../common/coordinates'
import { storedFiles } from '../common/files'
import { seedPhotos } from '../common/seedPhotos'
import { findDeclaration, passedDeclarations, objectOf } from '../declarations/record'
import { companyIdOf, staffOf, userById } from '../safeProduction/companies'
import { countOnHome } from '../safeProduction/home'
import { assignments, checkPhotos, checks, dutiesOf, nextId, ofToday, todaysCheck, workplacesOf } from './record'
import type { Check } from './record'
import { companiesOf, isInPeriod, mayRead, newestFirst } from './scope'

/**
 * Makes the photos of a seeded check on the first call. Setting the count to 0 keeps later calls
 * from adding them again, and a check without a count gets none.
 */
export function photosOf(check: Check) {
  const { id, photosToSeed: count = 0 } = check
  // The id also picks the first picture: of the three, check 7 starts at index 1, so neighbouring
  // checks look different.
  seedPhotos({ ...checkPhotos, bizId: id, count, first: id })
  check.photosToSeed = 0
  return storedFiles.value.filter(({ bizType, bizId }) => bizType === checkPhotos.bizType && bizId === String(id))
}

/**
 * Kinds count from 1, while `objectKinds` is indexed from 0. Filling `imgList` creates the photos
 * of a seeded check, so this is best called for one page of rows and not for all checks.
 */
const recordOf = (check: Check) => ({
  id: check.id,
  infoName: check.declaration.name,
  checkTypeName: objectKinds[check.declaration.kind - 1]!.name,
  checkAddress: check.address,
  checkTime: timeText(check.time),
  checkPersonName: check.user.name,
  remark: check.remark,
  needUpdate: check.needUpdate,
  imgList: photosOf(check).map(({ id }) => ({ picId: id })),
})

/**
 * An unknown id is refused in the same words, since `undefined` differs from the user's id. Being
 * in `covers` is not enough: a colleague who handed the duty over cannot change the check.
 */
function ownCheck({ user }: Call, id: unknown) {
  const check = checks.value.find((one) => one.id === Number(id))
  if (check?.user.id !== user.id) throw new Refusal('只能修改本人的打卡记录')
  return check
}

function saveCheck({ params, user }: Call) {
  const declaration = findDeclaration(params.infoId, params.infoType)
  const duty = dutiesOf(user).find((one) => one.declaration === declaration)
  if (!duty) throw new Refusal('您不属于该项目')
  // The duty may have been done by the user or by a colleague. Either way this is an answer and
  // not a refusal, and no second check is stored.
  if (duty.check) return { status: 'repeat' }
  const { checkAddress: address = '', remark = '', checkDispatchId } = params
  // `assigned` holds only today's assignments to this user, so one that has been replaced or dates
  // from another day no longer counts.
  if (checkDispatchId && !duty.assigned.some(({ id }) => id === Number(checkDispatchId)))
    throw new Refusal('指派已失效')
  // An address needs both coordinates, whatever the remark says. Without an address the remark has
  // to contain 休假, for somebody on leave.
  if (address ? !params.x || !params.y : !remark.includes('休假')) throw new Refusal('缺少打卡位置')
  // One check settles several duties: if A and B have handed theirs to C, it covers C, A and B,
  // and `todaysCheck` finds it for each of them.
  const covers = [user.id, ...duty.assigned.map(({ from }) => from.id)]
  const check: Check = { id: nextId(), declaration, user, covers, time: now(), address, remark, needUpdate: 0 }
  checks.value.push(check)
  return { status: 'success', entity: { id: check.id } }
}

function assign({ params, user }: Call) {
  const declaration = findDeclaration(params.infoId, params.infoType)
  const to = userById(params.handlePerson)
  if (!workplacesOf(user).includes(declaration)) throw new Refusal('您不属于该项目')
  if (!to || to.id === user.id || companyIdOf(to) !== companyIdOf(user)) throw new Refusal('只能指派给本公司的同事')
  // Compared as text, so the date has to come in exactly the form that `dayText` gives.
  if (params.dispatchTime !== dayText()) throw new Refusal('只能指派当天的打卡')
  // A check by either side blocks the assignment, as one of the two duties would already be done.
  if (todaysCheck(declaration, user) || todaysCheck(declaration, to)) throw new Refusal('今日已打卡，无法指派')
  // Handing the same duty on again today replaces the earlier assignment, so it never rests with
  // two colleagues. With no earlier one the filter below removes nothing.
  const earlier = ofToday(assignments.value).find((one) => one.declaration === declaration && one.from.id === user.id)
  assignments.value = assignments.value.filter((one) => one !== earlier)
  assignments.value.push({ id: nextId(), declaration, from: user, to, time: now() })
}

// Counts the same duties that `getProjectRelate` lists, handed ones included, so the home and the
// list agree.
countOnHome('nowDayNoCheckNum', (user) => dutiesOf(user).filter(({ check }) => !check).length)

const named = ({ id, name }: { id: number | string; name: string }) => ({ id, name })
const folder = '/safeProduction/dailyPerformCheck'

export const checkInServices: Handlers = {
  [`${folder}/getProjectRelate`]: takes.get(({ params, user }) => ({
    projectList: pageOf(dutiesOf(user), params).records.map(({ declaration, assigned, check }) => {
      // `id` follows the spread so that the declaration's own id wins. If several colleagues have
      // handed over this place, only the first assignment's id is sent, but the check still covers
      // them all.
      return { ...objectOf(declaration), id: declaration.id, checkId: check?.id, checkDispatchId: assigned[0]?.id }
    }),
  })),

  [`${folder}/getAllUsersByUserCompany`]: takes.get(({ user }) =>
    staffOf(companyIdOf(user))
      .filter(({ id }) => id !== user.id)
      .map(named),
  ),

  [`${folder}/getAddressByXY`]: takes.get(({ params }) => {
    // Two steps: from GCJ-02 to WGS-84, then into the city's grid, where the address is looked up.
    const [x, y] = gcj02towgs84Exactly(Number(params.x), Number(params.y))
    const address = addressText(wgs84ToGz({ x, y }))
    if (!address) throw new Refusal('没有找到该位置的地址')
    return address
  }),

  [`${folder}/saveCheck`]: takes.form(saveCheck),
  '/safeProduction/dailyPerformCheckDispatch/saveCheckDispatch': takes.form(assign),

  [`${folder}/delete`]: takes.get((call) => {
    const check = ownCheck(call, call.params.ids)
    // These are the very objects that `storedFiles` holds, so `includes` can pick them out by
    // identity.
    const photos = photosOf(check)
    storedFiles.value = storedFiles.value.filter((file) => !photos.includes(file))
    checks.value = checks.value.filter((one) => one !== check)
  }),

  [`${folder}/modifyUpdateStatus`]: takes.form((call) => {
    const check = ownCheck(call, call.params.id)
    // The new photos have to be uploaded before this call, which only takes back the mark of
    // rejection.
    if (!photosOf(check).length) throw new Refusal('请先上传打卡图片')
    check.needUpdate = 0
  }),

  [`${folder}/getWorkDynamicDict`]: takes.get(({ user }) => ({
    companyList: companiesOf(user),
    projectList: passedDeclarations()
      .filter(({ companyId }) => mayRead(user, companyId))
      .map(named),
    userList: accounts.value.filter((other) => mayRead(user, companyIdOf(other))).map(named),
  })),

  [`${folder}/getCheckHistory`]: takes.get(({ params, user }) => {
    // The right to read goes by the company of whoever checked in, but the company filter by the
    // one that declared the object; the two can differ.
    const found = checks.value.filter(
      ({ declaration, user: maker, time }) =>
        mayRead(user, companyIdOf(maker)) &&
        among(params.companyIds, declaration.companyId) &&
        among(params.checkType, declaration.kind) &&
        among(params.infoId, declaration.id) &&
        among(params.userId, maker.id) &&
        isInPeriod(params, time),
    )
    const page = pageOf(newestFirst(found), params)
    // The server picks a page by time, but hands its rows over by name.
    const records = page.records.map(recordOf).sort((one, other) => one.infoName.localeCompare(other.infoName))
    return { ...page, records }
  }),
}
