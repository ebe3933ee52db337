export { default as InspectionIndexHead } from './map/InspectionIndexHead.vue'
export { default as MapLeftTools } from './map/MapLeftTools.vue'
export { default as MapManage } from './map/MapManage.vue'
export type { PatrolMapObjects } from './map/mapObjects'
