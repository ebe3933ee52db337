import { takes, type Handlers } from '../../handler'

/** The system's dictionaries, by their value. */
const dictionaries: Record<string, string[]> = {
  gwxj_runType: ['人巡', '车巡'],
}

/** With `viewType` 0 an item is shown but cannot be chosen. */
interface Item {
  text: string
  value: string | number
  viewType?: number
}

const groups = new Map<string, Item[]>()

/** An area adds the groups that its forms ask for. */
export const addDictionary = (groupDirt: string, items: Item[]) => void groups.set(groupDirt, items)

export const dictionaryServices: Handlers = {
  '/vrek/sysDict/v1/getItemByDictValue': takes.get(({ params }) =>
    (dictionaries[params.value] ?? []).map((text) => ({ value: text, text })),
  ),
  '/vrek/pipeDailyStats/getCommonsDict': takes.getOrForm(({ params }) => groups.get(params.groupDirt) ?? []),
}
