/*
 * Gives one order of the sandbox 30 photos and 50 remarks, then times its detail screen from
 * opening until both can be seen.
 */
import { addPhotos } from '../../sandbox/services/workOrderList/orderPhotos'
import { addRemark } from '../../sandbox/services/workOrderList/orderTrail'
import { workOrders } from '../../sandbox/services/workOrderList/workOrders'
import { photoKinds } from '../../src/areas/workOrderList/vocabulary'
import { openScreen } from '../../walks/support/openScreen'
import { atMost, timeUntil, type Measurement } from '../bench'

export default (async ({ signedIn }) => {
  const order = workOrders.value.find(({ reportType, state }) => reportType === 5 && state === 0)!
  // Three kinds with ten photos each: 3 * 10 makes the 30 that `count` asks for below.
  for (const { bizType } of photoKinds[5].slice(0, 3)) addPhotos(order.orderSeq, bizType, 10)
  for (let at = 0; at < 50; at++) addRemark(order.workNo, '梁浩', `第${at + 1}次到现场查看，水位正常`)

  const page = await signedIn()
  // The photos match only once the trail holds a remark, so pictures alone do not end the timing.
  const all = {
    shown: '#app:has(.commentTrail li) .photoTiles img',
    count: 30,
    answer: /getUploadFiles|workOrderComment/,
  }
  const read = await timeUntil(page, all, () => openScreen(page, '/order/orderDetail', { orderData: order }))
  atMost('Work order: 30 photos, 50 comments to read', read, 500)
}) satisfies Measurement
