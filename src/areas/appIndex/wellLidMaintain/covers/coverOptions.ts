import { shallowReactive } from 'vue'
import type { Option } from '@/components/form/options'
import { coverRepairService } from '@/net/coverRepairService'
import { listOptions } from '../dictionary'

const group = (groupDirt: string) => async () => listOptions(await coverRepairService.getCommonsDict({ groupDirt }))
const names = (ask: () => Promise<string[]>) => async () =>
  ((await ask()) ?? []).map((name) => ({ code: name, label: name }))

const sources = {
  models: group('WellCheckBatchLog_modelType'),
  materials: group('WellCheckBatchFzLog_fzModelType'),
  makers: group('WellCheckBatchLog_productCompany'),
  units: names(() => coverRepairService.getReceiveUserOrg()),
  batches: names(() => coverRepairService.getAllbatchCode()),
}
type Source = keyof typeof sources

/** The option lists of a form. `load` asks for those that are still missing; what has come stays when one fails. */
export function coverOptions<S extends Source>(...wanted: S[]) {
  const options = shallowReactive(Object.fromEntries(wanted.map((name) => [name, [] as Option[]]))) as Record<
    S,
    Option[]
  >

  async function load() {
    const missing = wanted.filter((name) => !options[name].length)
    await Promise.all(missing.map(async (name) => (options[name] = await sources[name]())))
    return true
  }
  return { options, load }
}
