import type { MonitoredFacility, MonitorItem } from './deviceIot/facilityRecords'
import { problemFigures } from './monitorStat/problems'
import { punches } from './monitorStat/punches'
import { sewageFigures } from './monitorStat/sewage'
import { unitFigures } from './monitorStat/units'
import { verificationFigures } from './monitorStat/verification'
import { by, nullsOmitted, service } from './serviceTable'

export type { MonitoredFacility, MonitorItem }
export type { Concentrations, WQRankRow } from './monitorStat/sewage'
export type { MonitorCheckLog, StoredCheckLog } from './monitorStat/punches'

/** Figures and check-ins of the monitored network. */
export const monitorStatService = {
  ...service({
    /** Plants, their inlets, pump stations or rain gauges, as they report just now. */
    getCurrentUserFacilityMonitorByType: nullsOmitted(
      by.getJson<
        { facilityTypeName: 'CSPS-Sewage' | 'Pure-Sewage' | 'Pure-Pump' | 'RF' },
        MonitoredFacility[] | undefined
      >(),
      'itemTypeName',
    ),
  }),
  ...sewageFigures,
  ...punches,
  ...problemFigures,
  ...unitFigures,
  ...verificationFigures,
}
