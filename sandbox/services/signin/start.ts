import manifest from '../../../package.json' with { type: 'json' }
import { findAccount } from '../../accounts'
import { open, Raw, takes, type Handlers } from '../../handler'
import { newImageCode } from '../../imageCodes'
import { organisationTree, positionTree } from '../../organisation'
import { remember } from '../../state'

/** What the phones told about themselves and their users, newest first. */
export const systemLog = remember<Record<string, unknown>[]>(() => [])

/** From the app's start to a sign-in form that can be used. */
export const startServices: Handlers = {
  '/gateway/vrek/versionInfo/getCurUserVersionInfo': open(
    takes.get(({ params }) => findAccount(params.zelkUserName)?.version ?? ''),
  ),

  '/tolmar/systemLog/saveSystemLogCustom2': open(
    takes.get(({ params: { token: _token, r: _r, ...record } }) => {
      systemLog.value = [{ time: new Date().toISOString(), ...record }, ...systemLog.value].slice(0, 500)
    }),
  ),

  '/vrek/vcode/getImage': open(takes.form(newImageCode)),
  '/vrek/registerApply/getOrgTree': open(takes.get(() => organisationTree)),
  '/vrek/registerApply/getDutyTree': open(takes.get(() => positionTree)),

  // The public store offers the release that is being built.
  '/appStore/lookup': open(takes.form(() => new Raw({ resultCount: 1, results: [{ version: manifest.versionIos }] }))),
}
