import { reactive } from 'vue'
import { coverRepairService, type CoverRepairDict, type CoverRepairDictEntry } from '@/net/coverRepairService'
import { required } from '@/net/useRequest'
import { onUserChange } from '@/shell/session'
import { rolesBy, type CoverRepairRoles } from './roles'

const nobody = () => rolesBy(() => false)
const roles = reactive(nobody())
const hadUpdate = { list: false, receiveList: false }
const dictionaries = new Map<string, Promise<unknown>>()

/** Asks once for each opening of the module. A failure is not kept. */
function cached<T>(key: string, ask: () => Promise<T>): Promise<T> {
  if (dictionaries.has(key)) return dictionaries.get(key) as Promise<T>
  const answer = ask()
  dictionaries.set(key, answer)
  answer.catch((error: unknown) => {
    console.error('获取字典失败：', error)
    if (dictionaries.get(key) === answer) dictionaries.delete(key)
  })
  return answer
}

/** What the module's screens share, from its opening to its closing. */
export const coverRepairStore = {
  /** A list has to be loaded again when it is next shown. */
  hadUpdate,
  getRoles: () => roles,
  setRoles: (flags: Partial<CoverRepairRoles>) => void Object.assign(roles, flags),

  getCoverRepairDict: (): Promise<CoverRepairDict> =>
    cached('general', () => required(coverRepairService.getCoverRepairDict())),

  getCoverRepairDictByProject: (belongProject = ''): Promise<{ dictList: CoverRepairDictEntry[] }> =>
    cached(`project ${belongProject}`, async () => {
      const { dictList } = await required(coverRepairService.getCoverRepairDictByProject({ belongProject }))
      return { dictList: dictList ?? [] }
    }),

  /** Whether a list has to be loaded again. Asking takes the flag back. */
  takeUpdate(list: keyof typeof hadUpdate) {
    const isDue = hadUpdate[list]
    hadUpdate[list] = false
    return isDue
  },

  clear() {
    Object.assign(roles, nobody())
    Object.assign(hadUpdate, { list: false, receiveList: false })
    dictionaries.clear()
  },
}
onUserChange(coverRepairStore.clear)
