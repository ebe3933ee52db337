import { inject, provide, type InjectionKey } from 'vue'

/** What a list says in place of its usual words, while it loads and when that has failed. */
type ListWords = () => { loading?: string; failed?: string }

const key: InjectionKey<ListWords> = Symbol('listWords')

/** For a component whose list waits for something else than the server, such as the phone's position. */
export const provideListWords = (words: ListWords) => provide(key, words)

export const useListWords = (): ListWords => inject(key, () => ({}))
