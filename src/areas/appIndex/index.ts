export { bringMapPage } from './page/mapCode'
