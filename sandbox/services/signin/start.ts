import manifest from '../../../package.json' with { type: 'json' }
import { findAccount } from '../../accounts'
import { open, Raw, type Handlers } from '../../handler'
import { newImageCode } from '../../imageCodes'
import { organisationTree, positionTree } from '../../organisation'
import { remember } from '../../state'

/** What the phones told about themselves and their users, newest first. */
export const systemLog = remember<Record<string, unknown>[]>(() => [])

/** From the app's start to a sign-in form that can be used. */
export const startServices: Handlers = {
  '/gateway/vrek/versionInfo/getCurUserVersionInfo': open(
    ({ params }) => findAccount(params.zelkUserName)?.version ?? '',
  ),

  '/tolmar/systemLog/saveSystemLogCustom2': open(({ params: { token: _token, r: _r, ...record } }) => {
    systemLog.value = [{ time: new Date().toISOString(), ...record }, ...systemLog.value].slice(0, 500)
  }),

  '/vrek/vcode/getImage': open(newImageCode),
  '/vrek/registerApply/getOrgTree': open(() => organisationTree),
  '/vrek/registerApply/getDutyTree': open(() => positionTree),

  // The public store offers the release that is being built.
  '/appStore/lookup': open(() => new Raw({ resultCount: 1, results: [{ version: manifest.versionIos }] })),
}
