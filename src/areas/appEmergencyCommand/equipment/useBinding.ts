import { ref } from 'vue'
import { emergencyService } from '@/net/emergencyService'
import { getToken } from '@/net/requestLayer'
import type { Id } from '@/net/serviceTable'
import { usePoll } from '@/net/usePoll'
import { createAnswerOrder } from '../answerOrder'
import { $ecDialog } from '../ecDialog'
import { orSay } from '../feedback'

/** Whether a car and a body camera are bound to the user. It is asked while `isOffered` holds. */
export function useBinding(isOffered: () => boolean) {
  const isBindDevice = ref(false)
  const order = createAnswerOrder()
  let exceptId: Id = 0

  async function getUserExcept() {
    if (!getToken()) return
    const takeTurn = order.ask()
    const reply = await emergencyService.getUserExcept().catch(orSay('获取用户绑定车辆设备失败'))
    if (!reply || !takeTurn()) return
    const binding = reply.data || {}
    isBindDevice.value = Object.keys(binding).length > 0
    exceptId = binding.exceptId ?? 0
  }
  usePoll(getUserExcept, 6000, { while: isOffered, background: true })

  async function closeExceptCar() {
    if (await emergencyService.closeExceptCar({ id: exceptId }).catch(orSay('取消绑定失败'))) await getUserExcept()
  }

  return {
    isBindDevice,
    /** Shows at once, and asks for the id without which it could not be undone. */
    markBound() {
      isBindDevice.value = true
      order.outdate()
      void getUserExcept()
    },
    cencelSelectDevice: () =>
      $ecDialog.toast({
        title: '提示',
        message: '您确定取消绑定车辆和执法仪吗？',
        confirmText: '确定取消',
        cancelText: '暂不取消',
        danger: true,
        confirm: closeExceptCar,
      }),
  }
}
