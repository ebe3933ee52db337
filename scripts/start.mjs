/*
 * Brings the packages up to date before `npx tsx` runs the sandbox's entry.
 */
import { ensurePackages, run } from './run.mjs'

ensurePackages()
run('npx', ['tsx', 'sandbox/main.ts'])
