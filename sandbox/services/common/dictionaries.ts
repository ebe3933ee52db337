import { takes, type Handlers } from '../../handler'

/** The system's dictionaries, by their value. */
const dictionaries: Record<string, string[]> = {
  gwxj_runType: ['人巡', '车巡'],
}

export const dictionaryServices: Handlers = {
  '/vrek/sysDict/v1/getItemByDictValue': takes.get(({ params }) =>
    (dictionaries[params.value] ?? []).map((text) => ({ value: text, text })),
  ),
}
