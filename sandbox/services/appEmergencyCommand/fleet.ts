/*
 * Keeps the cars of the sandbox and answers where they are, who has them and whether they can be
 * taken. A car or camera may be held by a crew that is out or, apart from that, be bound to a
 * person. Choosing equipment for a crew goes through one check against the other crews, which
 * handovers widen by leaving out the predecessor too. Positions are worked out on request from the
 * crew's point or the depot.
 */
import type { CarCompany, EmergencyCar } from '../../../src/net/emergencyService'
import type { Place } from '../../city/places'
import { timeText } from '../../clock'
import { Refusal, takes, type Handlers } from '../../handler'
import { remember } from '../../state'
import { gzToBd09 } from '../common/coordinates'
import { crossing, findPlace } from './places'
import { crewsOut, needCrew, platesOf, runningWarning } from './records'
import { asPerson } from './roster'

interface Car {
  plate: string
  carType: string
  company: string
  team: string
  /** In the city's grid, on an eastward street. */
  depot: Place
  /** Drives up and down its street; the others stand still. */
  cruises: boolean
  /** How often its position was asked for. */
  fixes: number
}

/**
 * Plate, company and team are put together from short parts: `1001` in zone 中 becomes 粤A·D1001 of
 * 中区分公司.
 */
const car = (plate: string, carType: string, zone: string, team: string, depot: Place, cruises = false): Car => ({
  plate: `粤A·D${plate}`,
  carType,
  company: `${zone}区分公司`,
  team: `${zone}区${team}`,
  depot,
  cruises,
  fixes: 0,
})

/**
 * The place in this list gives a car its id on the map, counted from 1, so a car put in between
 * shifts the ids of those after it.
 */
export const cars = remember(() => [
  car('1001', '皮卡', '中', '抢险一班', crossing(-1.5, -1)),
  car('1002', '工程车', '中', '抢险一班', crossing(1.5, 2), true),
  car('1003', '皮卡', '中', '抢险一班', crossing(-3, 6), true),
  car('1004', '皮卡', '中', '抢险二班', crossing(2.5, -6)),
  car('1005', '工程车', '中', '抢险二班', crossing(-0.5, 5)),
  car('1201', '龙吸水-子母式', '中', '大型班', crossing(3.5, -9)),
  car('1202', '龙吸水-垂直式', '中', '大型班', crossing(-3.5, -7), true),
  car('2101', '工程车', '中', '抢险三班', crossing(4.5, 9)),
  car('2301', '皮卡', '中', '巡防班', crossing(3, 1), true),
  car('3101', '工程车', '西', '抢险一班', crossing(-6, 7), true),
  car('3201', '龙吸水-泵车', '西', '大型班', crossing(-5.5, -5)),
  car('4101', '其他', '南', '抢险一班', crossing(2, -19), true),
])

/** Cars and cameras that people carry outside a warning. */
export const bindings = remember<{ exceptId: number; userId: number; vehiclePlateNo: string; videoNo: string }[]>(
  () => [],
)

/** A crew's car stands at its point once it has got there. */
function fixOf(one: Car, id: number): EmergencyCar {
  const crew = crewsOut().find((turnOut) => platesOf(turnOut).includes(one.plate))
  const point = crew?.isNear ? findPlace(crew.pointId) : undefined
  // The counter rises with each request, so the car moves only when asked for: the offset is 0 at
  // first, then 300 × sin(0.2), about 60 metres, and stays within 300 either way.
  const swing = one.cruises ? 300 * Math.sin(one.fixes++ / 5) : 0
  // A duty point is in BD09 degrees already and gets a small step aside in degrees; a depot is in
  // grid metres and must be converted after the swing is added.
  const { x, y } = point ? { x: point.x + 0.0012, y: point.y } : gzToBd09({ ...one.depot, x: one.depot.x + swing })
  const binding = bindings.value.find(({ vehiclePlateNo }) => vehiclePlateNo === one.plate)
  return {
    ...{ id, x, y, carName: one.plate, carType: one.carType, gpsSrevTime: timeText() },
    accStatus: Number(Boolean(crew) || one.cruises),
    videoNo: (crew?.mainCars === one.plate ? crew.videoNo : binding?.videoNo) ?? '',
  }
}

/**
 * Companies and teams stand in the order in which their first car is listed, and one whose cars
 * were all filtered out does not appear.
 */
function treeOf(listed: Car[]): CarCompany[] {
  const distinct = (names: string[]) => [...new Set(names)]
  return distinct(listed.map(({ company }) => company)).map((company) => {
    const own = listed.filter((one) => one.company === company)
    const teamInfo = distinct(own.map(({ team }) => team)).map((team) => ({
      team: { team },
      carNo: own.filter((one) => one.team === team).map(({ plate }) => plate),
    }))
    return { company, teamInfo }
  })
}

/** The crews that are out, but for those whose things may be taken over. */
const otherCrews = (except: (number | undefined)[]) => crewsOut().filter(({ userId }) => !except.includes(userId))

/**
 * An empty number never counts as taken, so crews without a camera do not block one another. An
 * undefined entry in `except` matches no crew.
 */
export const isCameraTaken = (videoNo: string, ...except: (number | undefined)[]) =>
  otherCrews(except).some((crew) => videoNo && crew.videoNo === videoNo)

/** The cars and the camera that a request names. Refused where another crew has them. */
export function equipmentOf(params: Record<string, string | undefined>, ...except: (number | undefined)[]) {
  // Nothing is changed here: the checks throw at the first problem, and callers store the result
  // only after all have passed. Only the main car is required.
  const { mainCars = '', otherCars = '', videoNo = '' } = params
  if (!mainCars) throw new Refusal('请选择主车')
  const taken = otherCrews(except).flatMap(platesOf)
  for (const plate of platesOf({ mainCars, otherCars })) {
    if (!cars.value.some((one) => one.plate === plate)) throw new Refusal(`车辆${plate}不存在`)
    if (taken.includes(plate)) throw new Refusal(`车辆${plate}已被其他队伍使用`)
  }
  if (isCameraTaken(videoNo, ...except)) throw new Refusal('执法仪已被其他队伍使用')
  return { mainCars, otherCars, videoNo }
}

export const fleetServices: Handlers = {
  '/emg/carInfo/getCarOrgInfos': takes.get(({ params }) => {
    const out = crewsOut().flatMap(platesOf)
    // Bound cars are hidden below whenever `state` is any text but an empty one.
    const bound = bindings.value.map(({ vehiclePlateNo }) => vehiclePlateNo)
    // Asked without a choice, it answers with what matters just now.
    const onlyOut = params.isTurnOut === '' ? Boolean(runningWarning()) : Number(params.isTurnOut) === 1
    const listed = cars.value.filter(({ plate }) => !onlyOut || out.includes(plate))
    return treeOf(listed.filter(({ plate }) => !params.state || !bound.includes(plate)))
  }),

  '/emg/realInfo/getCarInfosByNums': takes.form(({ params }) => {
    // Plates that no car has are left out of the answer without a refusal.
    const asked = new Set<string>(JSON.parse(params.carNums))
    return cars.value.flatMap((one, index) => (asked.has(one.plate) ? fixOf(one, index + 1) : []))
  }),

  '/emg/turnOutInfo/getAllBelongCar': takes.form(({ user }) => {
    const { unit, userId } = asPerson(user)
    // The asker's own crew does not count, so the cars that it already has stay on offer.
    const taken = otherCrews([userId]).flatMap(platesOf)
    return cars.value
      .filter(({ company, plate }) => company === unit && !taken.includes(plate))
      .map(({ plate }) => plate)
  }),

  '/emg/turnOutInfo/toChangeTurnOutCarInfo': takes.get(({ user, params }) => {
    const crew = needCrew(Number(user.id))
    // The crew is left out of the check against itself, so it can keep its car and change only the
    // camera. A refusal throws before anything is assigned.
    Object.assign(crew, equipmentOf(params, crew.userId))
  }),

  '/emg/exceptCarRecord/save': takes.form(({ user, params: { car: plate, videoNo } }) => {
    if (!plate || !videoNo) throw new Refusal('请选择车辆和执法仪')
    const userId = Number(user.id)
    // A person's former binding is dropped from the comparison and from the new list, so each user
    // has one at most. That lets the id follow from the user: 2101 gets 82101.
    const others = bindings.value.filter((binding) => binding.userId !== userId)
    if (others.some((other) => other.vehiclePlateNo === plate || other.videoNo === videoNo)) {
      throw new Refusal('车辆或执法仪已被他人绑定')
    }
    bindings.value = [...others, { exceptId: 80000 + userId, userId, vehiclePlateNo: plate, videoNo }]
  }),
  '/emg/exceptCarRecord/getUserExcept': takes.form(
    ({ user }) => bindings.value.find(({ userId }) => userId === Number(user.id)) ?? '',
  ),
  '/emg/exceptCarRecord/closeExceptCar': takes.form(({ user, params }) => {
    // Id and user must both fit for a binding to go; the id of another person's binding removes
    // nothing.
    bindings.value = bindings.value.filter(
      ({ exceptId, userId }) => exceptId !== Number(params.id) || userId !== Number(user.id),
    )
  }),
}
