import { afterAll, vi } from 'vitest'

// What a test set off may still be loading its modules: ending now would count as an error of the run.
afterAll(() => vi.dynamicImportSettled())
