import type { FacilityType, InstallInfo, Measured } from '@/net/deviceIotService'
import type { FlatFacility } from '../facilityModel'

export interface InstallRow {
  label: string
  value?: Measured
}

interface Installed {
  type?: FacilityType
  facility: FlatFacility
  /** Nothing while it is on its way, and for devices without one. */
  record?: Partial<InstallInfo>
  isUnregistered?: boolean
}

const withUnit = (value: Measured | undefined, unit: string) => ((value ?? '') === '' ? undefined : `${value}${unit}`)

/** The name that the user is shown, and asked for another one by. */
export const installName = ({ type, facility, record, isUnregistered }: Installed) =>
  isUnregistered ? `${facility.imei}${type ?? ''}` : (record?.info?.name ?? facility.name)

/** How and where a device was installed, line by line. */
export function installRows(installed: Installed): InstallRow[] {
  const { type, facility, record: { info = {}, param = {} } = {} } = installed
  const { oldName, project, ownership, devOps, setupMethod } = facility.information ?? {}
  const { position, wellDepth, wellHeight, elevation, diameter } = param
  const ofWells = (rows: InstallRow[]) => (type === 'WD' ? rows : [])
  return [
    { label: '设备名字', value: installName(installed) },
    { label: '原设备名', value: oldName },
    { label: '备注名', value: facility.aliasName },
    { label: '污水系统', value: info.district2?.replace('集水区', '') },
    { label: '所属项目', value: project },
    { label: '安装位置', value: position },
    { label: '施工单位', value: ownership },
    { label: '运维单位', value: devOps },
    { label: '安装方式', value: setupMethod },
    { label: '设备坐标X', value: info.x },
    { label: '设备坐标Y', value: info.y },
    ...ofWells([{ label: '井深', value: withUnit(wellDepth, 'm') }]),
    { label: '关联设施', value: info.rfPipePoint },
    ...ofWells([
      { label: '井底高程', value: withUnit(wellHeight, 'm') },
      { label: '地面高程', value: withUnit(elevation, 'm') },
      // Some were entered in millimetres.
      { label: '管径', value: withUnit(diameter, Number(diameter) > 100 ? 'mm' : 'm') },
    ]),
  ]
}
