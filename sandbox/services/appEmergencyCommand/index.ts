/*
 * Joins the services of the emergency command into one area and gives the desk its view and its
 * actions. Handlers answer the phone, `deskState` reads the same stored records for the desk, and
 * the actions pass on to the command and dispatch functions after checking or converting what the
 * desk sent. The two imports without names are there for what they do when loaded.
 */
import { $arcgisUtils } from '../../../src/location/coordConvert'
import type { Area } from '../../area'
import { addressText } from '../../city/addresses'
import { Refusal } from '../../handler'
import { bd09ToGz } from '../common/coordinates'
import { cameras, cameraServices } from './cameras'
import { arrive, callExtra, changeWarning, endWarning, liftWarning, startWarning, urge } from './command'
import { backupRequests, dispatch, dispatchServices, finishTask } from './dispatch'
import { drivingServices } from './driving'
import { dutyTableServices } from './dutyTable'
import { fleetServices } from './fleet'
import { handOverServices } from './handOver'
import { layerServices } from './layers'
import { emergencySocket, noticeServices } from './notices'
import './noticeSeeds'
import './pastWarnings'
import { findPlace, places } from './places'
import { lastTurnOut, runningWarning, warningLevels } from './records'
import { leaders } from './roster'
import { siteReportServices } from './siteReports'
import { streetMapServices } from './streetMap'
import { turnOutServices } from './turnOuts'

function levelOf(name: unknown) {
  // What is returned is the entry of the list itself, so the callers get one of the known levels
  // and not just any text.
  const level = warningLevels.find((other) => other === name)
  if (!level) throw new Refusal(`没有此预警级别：${name}`, 400)
  return level
}

/**
 * Leaders without a login name are left out. One who has no turn-out yet is shown as 未出勤, with an
 * empty task and report.
 */
const crews = () =>
  leaders
    .filter(({ loginName }) => loginName)
    .map(({ userId, name, teamType }) => {
      const crew = lastTurnOut(userId)
      // The request hangs on the turn-out's id and not on the leader, so his next turn-out starts
      // without it.
      const asksForBackup = Boolean(crew && backupRequests.value.includes(crew.turnOutId))
      const task = findPlace(crew?.pointId)?.name ?? ''
      return { userId, name, teamType, task, asksForBackup, state: crew?.state ?? '未出勤', report: crew?.report ?? '' }
    })

export const appEmergencyCommand = {
  handlers: [
    cameraServices,
    dispatchServices,
    drivingServices,
    dutyTableServices,
    fleetServices,
    handOverServices,
    layerServices,
    noticeServices,
    siteReportServices,
    streetMapServices,
    turnOutServices,
  ],
  // As a function this reads the records afresh at each call, including the number of sockets that
  // listen.
  deskState: () => ({
    emergency: {
      warning: runningWarning(),
      crews: crews(),
      points: places.value.filter(({ type }) => type !== '重点保障道路').map(({ oid, name }) => ({ oid, name })),
      cameras: cameras.slice(0, 4),
      listening: emergencySocket.listeners().length,
    },
  }),
  deskActions: {
    startWarning: ({ level }) => startWarning(levelOf(level)),
    changeWarning: ({ level }) => changeWarning(levelOf(level)),
    liftWarning,
    endWarning,
    dispatchCrew({ userId, oid, type }) {
      const place = findPlace(oid)
      if (!place) throw new Refusal('请选择调度地点', 400)
      // Anything but `request` counts as an ordinary dispatch, a missing type included.
      dispatch(Number(userId), place, type === 'request' ? type : 'dispatch')
    },
    urgeCrew: ({ userId }) => urge(Number(userId)),
    finishCrewTask: ({ userId }) => finishTask(Number(userId)),
    callExtraCrew: ({ userId }) => callExtra(Number(userId)),
    /** Answers where the crew's phone is now. */
    crewArrives({ userId }) {
      // The arrival is carried out first, since it tells which place the crew has reached.
      const place = arrive(Number(userId))
      // One BD09 point is converted twice: to GCJ-02 for the phone's position and to the city's
      // grid for looking up the address.
      const [longitude, latitude] = $arcgisUtils.bd09togcj02(place.x, place.y)
      return { position: { longitude, latitude, address: addressText(bd09ToGz(place)) } }
    },
    dropEmergencySocket: emergencySocket.drop,
  },
} satisfies Area
