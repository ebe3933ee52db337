/*
 * Keeps the state of a screen on which the user moves the map under a mark, and carries out the
 * confirmation for the mode in `query`. Each move of the map ends in `mapMoveendEvent`, which
 * picks the centre or first offers a historical risk point close by. All picks pass through
 * `pick`, which sets the place, the form and the name together. `confirm` hands the current pick
 * to the mode's handler: two of them change points on the server, two leave the place in a store
 * for another screen. Leaving clears the pick, so whatever is handed over must be stored before.
 */
import { computed, ref, shallowRef } from 'vue'
import type { StreetMap } from '@/map/street'
import { lngLat } from '@/map/street/places'
import { accepted, emergencyService, type TeamType, type TurnOutInfo } from '@/net/emergencyService'
import { outdated, readNow } from '@/net/presentRecord'
import { RequestFailure } from '@/net/requestLayer'
import { createSteps, takeStep } from '@/net/steps'
import { useSend } from '@/net/useSend'
import { useLatest } from '@/shell/latest'
import { dutyChange, findAddedPoint, getDutyPoints, hasEmergencyRight } from '../dutyRequests'
import { $ecDialog } from '../ecDialog'
import { complain, say } from '../feedback'
import {
  storedDispatch,
  storedNewRoad,
  storedPointName,
  storedPointPlace,
  storedTaskMove,
  storedTemporaryPoint,
} from '../handedOver'
import { useLeave } from '../leave'
import { searchType } from '../map/drawPoints'
import { findPoint, nearbyRoads, pointWkt, positionText, type LocatedPoint, type NearbyRoad } from '../map/dutyPoints'
import { ecMapOverlays } from '../map/ecMapOverlays'
import { autoSearchNearbyPoint, modes, pointRecord, systemPoint, type Picked, type PickerQuery } from './picks'

/** The place that the user picks by moving the map under a mark, and what "确定" does with it in each mode. */
export function usePicker(bmap: () => StreetMap) {
  const query = shallowRef<PickerQuery>({})
  const handleMode = computed(() => query.value.handleMode ?? 'addPoint')
  // Nothing here writes the role or the list of points below, so the screen has to fill them.
  // Until then no related road is demanded and no historical point is offered.
  const userRole = ref<TeamType>('标准组')
  const historyPointList = shallowRef<LocatedPoint[]>([])
  const pointChoosen = shallowRef<Picked>()
  const name = ref('')
  const showsForm = ref(false)
  const relatedRoadInfo = shallowRef<NearbyRoad>()
  const roads = shallowRef<NearbyRoad[]>([])
  const showSelectRoadDialog = ref(false)
  /** A street's name is wanted until the next pick, and until the user types one. */
  const beginNaming = useLatest()
  const send = useSend()
  const steps = createSteps()
  const goBack = useLeave()
  let isOffering = false
  /** Where the user has wanted his task point. After a lost answer it may be at any of them. */
  const ownMoves = new Set<string | undefined>()

  function pick(picked: Picked | undefined) {
    ecMapOverlays.removeOverlaysByType(bmap(), searchType)
    pointChoosen.value = picked
    if (picked) showsForm.value = true
    // A server point brings its name, while a search result or a cleared pick empties the field. A
    // bare centre has no name yet, so the old text stays until the street is found.
    if (!picked || picked.name !== undefined) name.value = picked?.isSystemPoint ? picked.name! : ''
    // Starting anew also outdates a street look-up that is still under way. The caller gets the
    // check for its own.
    return beginNaming()
  }

  async function pickCentre() {
    const centre = bmap().getCenter()
    const isWanted = pick({ x: centre.lng, y: centre.lat })
    // A failed look-up is no failure of the pick: the place stands, and the user can type a name.
    const address = await ecMapOverlays.getBaiduDetailLocation(centre).catch(() => undefined)
    if (address && isWanted()) name.value = address.street || ''
  }

  function mapMoveendEvent() {
    // While the question is open, further moves neither pick nor ask again. Both answers lift
    // this.
    if (isOffering) return
    const known =
      modes[handleMode.value].offersHistory && autoSearchNearbyPoint(historyPointList.value, bmap().getCenter())
    if (!known) return void pickCentre()
    // The flag falls before the pick. After a "no", `pickCentre` reads the centre as it is at that
    // moment, not as it was when the question came up.
    const answer = (then: () => unknown) => () => {
      isOffering = false
      return then()
    }
    isOffering = true
    $ecDialog.toast({
      title: '提示',
      message: `在您所选位置附近发现历史风险点【${known.name}】，与本次上报是否为同一位置？`,
      confirmText: '是',
      cancelText: '否，直接新增',
      confirm: answer(() => pick(systemPoint(known))),
      cancel: answer(pickCentre),
    })
  }

  /** The pan to the result ends in a pick of the centre, as any other move does. */
  function handleClickSearchResult(result: Picked) {
    if (handleMode.value === 'updatePoint') return
    // Goes before the new mark is drawn, because `pick` removes all marks of the search.
    pick(result)
    ecMapOverlays.addOverlays(bmap(), searchType, [{ location: [result.x, result.y], overlayData: result }])
  }

  function type(text: string) {
    // Called only to outdate a running look-up, which would otherwise overwrite the typed text.
    beginNaming()
    name.value = text
  }

  async function handleChooseRelatedRoad() {
    const points = await getDutyPoints()
    // Roads are sought around the picked place, or around the map's centre while there is none.
    const from = pointChoosen.value ? lngLat([pointChoosen.value.x, pointChoosen.value.y]) : bmap().getCenter()
    roads.value = nearbyRoads(points ?? [], from)
    // With no road nearby the dialog stays closed, as it would have nothing to choose from.
    showSelectRoadDialog.value = roads.value.length > 0
  }

  function takeRoad(road?: NearbyRoad) {
    if (road) [relatedRoadInfo.value, showSelectRoadDialog.value] = [road, false]
  }

  function clearPick() {
    // Empties place and name but leaves the form open, so that 继续新增 can go on in it.
    // `resetPageData` closes it as well.
    pick(undefined)
    relatedRoadInfo.value = undefined
  }

  function resetPageData() {
    clearPick()
    showsForm.value = showSelectRoadDialog.value = false
  }

  function leave() {
    resetPageData()
    goBack()
  }

  /** Before it is told: a patrol owes a report on the point also when it looks elsewhere now. */
  function remember({ name: pointName, x, y }: ReturnType<typeof pointRecord>) {
    storedPointName.set(pointName)
    storedPointPlace.set({ x, y })
  }

  async function handleConfirmPointAdd(picked?: Picked) {
    const isPatrol = userRole.value === '巡防组'
    if (!picked) return complain('请在地图上点击创建需要上报的点')
    if (!name.value.trim()) return complain('请填写上报点名称', 1500)
    if (isPatrol && !relatedRoadInfo.value) return complain('请选择关联道路', 1500)
    // The id is 0 for anything but a historical risk point, and the road is 0 for anyone but a
    // patrol.
    const record = { ...pointRecord(picked, name.value), roadId: isPatrol ? relatedRoadInfo.value!.oid : 0 }
    const add = emergencyService[hasEmergencyRight('ecAddWaterPoint') ? 'leadAddWaterPoint' : 'addWaterPoint']
    // A patrol's own point becomes its task.
    storedDispatch.remove()
    async function addPoint() {
      // A known point is only taken as it is: the list tells nothing of that.
      const find = record.oid ? undefined : () => findAddedPoint(record)
      await steps.take<unknown>('add', { entered: record, run: () => accepted(add(record)), find })
      remember(record)
    }
    if (!(await send(addPoint, '新增风险点失败'))) return
    // Reached only after success. A failed try keeps its steps for the next press.
    steps.reset()
    $ecDialog.success({
      message: '新增风险点成功',
      confirmText: '继续新增',
      cancelText: '返回首页',
      confirm: clearPick,
      cancel: leave,
    })
  }

  function handleConfirmPointUpdate(picked?: Picked) {
    if (!picked) return complain('请在地图上点击创建需要修改的点')
    if (!name.value.trim()) return complain('请填写修改任务名称', 1500)
    // Built before the question is asked, so it holds the name and place as they were at the
    // press. With a dispatch on point 7, a free place is sent as 7, a historical point 12 as 12.
    const record = pointRecord(picked, name.value, query.value.updateCurrlocationInfo?.pointId)
    async function confirm() {
      const own = findPoint(historyPointList.value, undefined, query.value)
      // Only a historical point brings another id to the task, so both ids are noted, provided
      // that the old point is in the list.
      if (picked!.type === '历史风险点' && own) storedTaskMove.set({ from: own.oid, to: record.oid })
      async function update() {
        const isThere = (info: TurnOutInfo) =>
          info.taskName === record.name.trim() && positionText(info) === positionText(record)
        const info = await readNow(() => accepted(emergencyService.toGetTurnOutInfo()))
        // Another crew may have moved the point, or a dispatch this one.
        const { x, y } = info
        // The task's place counts as known when it is where the screen last saw it or where an
        // earlier try wanted it.
        const isKnown = positionText(info) === positionText(query.value) || ownMoves.has(positionText(info))
        if (!isKnown && !isThere(info)) {
          // Takes over the server's place and the stored dispatch before giving up, so that the
          // next confirmation compares with these.
          query.value = { ...query.value, x, y, updateCurrlocationInfo: storedDispatch.get() }
          throw outdated('任务地点')
        }
        const find = await dutyChange(isThere, info)
        // Noted before sending: if the answer is lost, the next try must recognise the place as
        // the user's own doing.
        ownMoves.add(positionText(record))
        await takeStep<unknown>({ run: () => accepted(emergencyService.updateWaterPointXAndY(record)), find })
        remember(record)
      }
      if (!(await send(update, { failed: '修改任务点失败', unsure: false }))) return
      $ecDialog.success({ message: '修改任务点成功', confirmText: '返回首页', showCancelBtn: false, confirm: leave })
    }
    $ecDialog.toast({ title: '消息', message: '是否修改任务?', confirm })
  }

  function handOverPoint(picked?: Picked) {
    if (!picked) return
    // `leave` empties the name, so the place is stored first. Nothing is sent to the server in
    // this mode.
    storedTemporaryPoint.set({ origin: 'ecHandleMap', x: picked.x, y: picked.y, name: name.value })
    return leave()
  }

  async function handleConfirmNewRoad(picked?: Picked) {
    if (!picked || !name.value) return complain('请选择需要新增的道路')
    async function findRegion({ x, y }: Picked) {
      const { data } = await emergencyService.getRegionAndUnitByPoint({ x, y })
      // Without a region the road would lack its district and unit, so this counts as a failure
      // and nothing is stored.
      if (!data) throw new RequestFailure('')
      return data
    }
    const found = await send(() => findRegion(picked), {
      text: '数据加载中',
      failed: say('新增道路失败', 1000),
      unsure: false,
    })
    // After a failure the screen stays with its pick, and the user can confirm again.
    if (!found) return
    storedNewRoad.set({
      street: name.value,
      district: found.result.district,
      unit: found.result.unit,
      wkt: pointWkt(picked),
    })
    leave()
  }

  const confirms = {
    addPoint: handleConfirmPointAdd,
    updatePoint: handleConfirmPointUpdate,
    chooseNewPoint: handOverPoint,
    newRoad: handleConfirmNewRoad,
  }

  return {
    ...{ query, handleMode, userRole, historyPointList, pointChoosen, name, showsForm },
    ...{ relatedRoadInfo, roads, showSelectRoadDialog, handleChooseRelatedRoad, takeRoad },
    ...{ mapMoveendEvent, handleClickSearchResult, type, resetPageData },
    // Mode and pick are read at the press, so a late change of either counts.
    confirm: () => confirms[handleMode.value](pointChoosen.value),
  }
}
