// Every area of the sandbox, a line each.
export { appEmergencyCommand } from './appEmergencyCommand'
export { appHome } from './appHome'
export { appIndex } from './appIndex'
export { common } from './common'
export { onlineMonitor } from './onlineMonitor'
export { regulatoryLedger } from './regulatoryLedger'
export { signin } from './signin'
export { workOrderList } from './workOrderList'
