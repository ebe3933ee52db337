import { ref } from 'vue'
import { readNow } from '@/net/presentRecord'
import { isUnanswered, withReason } from '@/net/requestFailure'
import type { Id } from '@/net/serviceTable'
import { createSteps, takeStep } from '@/net/steps'
import { useSend } from '@/net/useSend'
import { confirm, toast } from '@/shell/dialogs'
import { eventBus } from '@/shell/eventBus'
import { goBack, useCloseOnBack, useScreen } from '@/shell/navigation'

type Picked = { usid: string }[]
const usidsOf = (picked: Picked) =>
  picked
    .map(({ usid }) => usid)
    .sort()
    .join()

/** Of several records the one whose facilities are these. */
export async function recordWith<R>(picked: Picked, records: R[], facilitiesOf: (record: R) => Promise<Picked>) {
  for (const record of records) if (usidsOf(await facilitiesOf(record)) === usidsOf(picked)) return record
  return undefined
}

interface Options<R> {
  isUnsaved: () => boolean
  /** The open record as it is now; nothing when it has gone. */
  read: () => Promise<R | undefined>
  /** In front of a deletion: throws when the user has not seen the record as it is now. */
  confirmShown: (now: R) => void
  deleteOrderById: (id: Id) => Promise<unknown>
}

/** Saving, deleting and leaving, for the page of a record that is opened from the map. */
export function useRecordPage<O>({ isUnsaved, read, confirmShown, deleteOrderById }: Options<O>) {
  const send = useSend()
  const steps = createSteps()
  const isLeaving = ref(false)
  useScreen({ entered: () => (isLeaving.value = false) })

  /** The map page lies one step back. Opening it again would leave stale record pages in the history. */
  async function toMap() {
    if (isLeaving.value) return
    isLeaving.value = true
    goBack()
  }

  async function leave() {
    const question = { title: '返回上一级', message: '您未保存的信息将会丢失, 是否继续?', confirmText: '确定操作' }
    if (!isUnsaved() || (await confirm({ ...question, icon: 'warning' }))) await toMap()
  }
  useCloseOnBack(() => isUnsaved() && !isLeaving.value, leave)

  async function save<T>(isComplete: boolean, work: () => Promise<T>) {
    if (isLeaving.value) return undefined
    if (!isComplete) return void toast('请填写完整信息后提交', { icon: 'warning', duration: 3000 })
    const sent = await send(work, { done: '工单提交成功', failed: withReason('提交失败,请联系系统管理员', ':') })
    if (sent) eventBus.emit('order-created')
    return sent?.result
  }

  /** Stores a record. One without an id is new: it is stored once, however often the user has to try. */
  const store = <B extends { id?: Id }, R extends { id?: Id }>(
    body: B,
    run: (body: B) => Promise<R>,
    find: (since: string) => Promise<R | undefined>,
  ) =>
    body.id
      ? run(body)
      : steps.take('record', {
          entered: body,
          run: () => run(body),
          find,
          update: ({ id }) => run({ ...body, id }),
        })

  async function deleteRecord(id: Id) {
    const { now } = await readNow(async () => ({ now: await read() }))
    if (now) confirmShown(now)
    try {
      await takeStep<unknown>({
        run: () => deleteOrderById(id),
        find: async () => ((await read()) ? undefined : true),
      })
    } catch (error) {
      // An earlier try has deleted it, or a colleague.
      if (now || isUnanswered(error)) throw error
    }
  }

  async function remove(id?: Id) {
    if (!(await confirm({ title: '删除记录提醒', message: '您将删除该记录，是否继续？', danger: true }))) return
    if (id === undefined) return leave()
    if (
      !(await send(() => deleteRecord(id), {
        done: '记录删除成功',
        failed: withReason('删除失败，请稍后再试', '.'),
      }))
    )
      return
    eventBus.emit('order-created')
    await toMap()
  }

  return { toMap, leave, save, store, remove, begin: steps.reset }
}
