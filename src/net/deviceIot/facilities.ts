import { change, type Query, type RequestOptions } from '../requestLayer'
import { by, nullsOmitted, service, type Id, type Page } from '../serviceTable'
import type {
  FacilityRow,
  FacilityType,
  InstallInfo,
  Measured,
  MonitoredFacility,
  RainReading,
  Reading,
  RealTimeItem,
  RegisterRecord,
  StoredWorkLog,
  WorkLog,
} from './facilityRecords'

/** Times as "YYYY-MM-DD HH:mm:ss". */
type Between = { dateStart: string; dateEnd: string }
/** An item's id is the station's `imei`, "_" and the item's `itemTypeName`. */
type ItemHistory = Between & { itemId: string }
type Device = { imei: string; facilityTypeName: FacilityType }

/** The stations that the user's own lists hold: level gauges, rain gauges, water-logging points. */
const ownStations = { facilityTypeName: 'WD,RF,WG' }

const filled = (fields: Query): Query => Object.fromEntries(Object.entries(fields).filter(([, value]) => value))

/**
 * Monitored stations: their values, register and install records, favourites and work logs. Some operations tell a
 * refusal by `success`, others by `code`; the other field may read like a success.
 */
export const facilities = {
  ...service({
    // Stations and their latest values

    /** The user's stations; `deviceIotFacade` keeps them for a while. */
    getCurrentUserFacilitysMonitor: nullsOmitted(
      by.getCode200<void, MonitoredFacility[]>('getCurrentUserFacilitysMonitor', ownStations),
      'itemTypeName',
    ),
    /** The same in short rows. */
    getCurrentUserFacilitysMonitorMin: nullsOmitted(
      by.getCode200<void, FacilityRow[]>('getFacilityRealTimeStateByType', ownStations),
      'itemTypeName',
    ),
    /** The stations that a data role grants. */
    getFacilityByDataRoleId: nullsOmitted(
      by.getSuccess<{ dataRoleId: Id; facilityTypeName: FacilityType }, MonitoredFacility[]>(),
      'itemTypeName',
    ),
    /** `imeis` separated by commas. */
    getFacilityRealTimeDataByImei: nullsOmitted(
      by.getSuccess<{ imeis: string }, MonitoredFacility[]>(),
      'itemTypeName',
    ),
    /** Latest values of one station, by its `facilityId`. */
    getRealTimeData: nullsOmitted(
      by.getSuccess<{ id: number }, { monitor?: RealTimeItem[]; signalStrength?: Measured; onlineState?: number }>(),
    ),
    getFacilityRealTimeData: by.getCode200<{ lstId: string }>(),

    // Values of the past

    /** Readings of an item; both names ask for the same. */
    getHistoricalDataByMonitor: by.getCode200<ItemHistory, Reading[]>('getByItemID'),
    getCommonHistory: by.getSuccess<ItemHistory, Reading[]>('getByItemID'),
    getDGLSHistoricalDataByMonitor: by.getCode200<ItemHistory>('getDglsByItemID'),
    getRFDataHistoryByImei: by.getCode200<Between & { imei: string }, RainReading[]>(),
    /** Readings in even steps, an entry per station. Days as "YYYY-MM-DD". */
    getHourlyDataStatsByItemId: by.getCode200<
      Between & { imeis: string; itemCustom: string; facilityTypeName: FacilityType; stepMinute: number },
      { data: Reading[] }[]
    >(),
    getDataHistory: by.getSuccess<Between & Page & { imei: string }>('getDataHistory', { target: 1 }),
    getOperationStatus: by.getSuccess<Between & { imeis: string }>(),

    // The user's favourites and names

    /** The `facilityId` of each favourite. */
    getCollectionFacilityList: by.getSuccess<void, number[]>(),
    addCollectFacilities: by.change<{ facilityIds: number }>(),
    deleteCollectFacilities: by.change<{ facilityIds: number }>(),
    collectFacilities: by.change<{ facilityId: number }>(),
    /** Gives stations a name of the user's. */
    saveInformation: by.getCode200<{ imeis: string[]; infoName: 'aliasName'; infoValue: string }>(),

    // Register, installation, work logs

    getRegisterInfo: nullsOmitted(by.getSuccess<Device, RegisterRecord | undefined>()),
    facilityRegister: by.change<
      Device & {
        communicationNumber: string
        registerDate: string
        project: string
        communicationFrequency: string
        setupMethod: string
      }
    >(),
    unRegister: by.change<{ id: number }>(),
    /** By `facilityId`. */
    getInstallInfo: nullsOmitted(by.getSuccess<{ id: number }, InstallInfo | undefined>()),
    getFacilityLogListByFacilityId: by.getSuccess<
      Page & { facilityId: number; startDate: string; endDate: string; type: string },
      { records: StoredWorkLog[] }
    >(),
    getWorkLogByFacility: by.getSuccess<Between & { facilityId: number }>('getWorkLogByFacility', {
      pageSize: 100,
      pageNumber: 1,
    }),
    submitWorkLog: by.change<WorkLog, StoredWorkLog>('submitWorkLog', { level: 1 }),

    // Commands to devices

    getAllDictItem: by.getSuccess(),
    sentRegisterSendDataCommand: by.change<{ iotDeviceId: string; id: string; watingPostCommand: string }>(),
  }),

  /** Only what is filled in is sent; a field of `extra` goes before one of `info`. */
  submitInstallInfo: (id: number, info: Query, extra: Query = {}, options?: RequestOptions) =>
    change({ id: 'submitInstallInfo', parameter: { id, ...filled(info), ...filled(extra) } }, options),
}
