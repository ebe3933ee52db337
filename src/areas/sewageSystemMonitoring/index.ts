export { plantOf } from './plantNames'
export { stationName, withPlans } from './system/pumpRows'
