import { nowAs } from '@/components/form/dates'
import { sameCode, type Option } from '@/components/form/options'
import type { DeclarationInfo } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'

/** On duty at a gate station: a user of the company, or the typed name of somebody else's employee. */
export interface DutyPerson {
  dutyPerson: Id
  dutyPersonContact: string
}

/** The area "无" counts as chosen, but goes out without a value. */
export const noArea = 'none'

const emptyTexts = {
  projectName: '',
  projectAddress: '',
  ownerUnitHeadContact: '',
  constructUnitName: '',
  constructUnitHead: '',
  constructUnitHeadContact: '',
  superviseUnitName: '',
  superviseUnitHead: '',
  superviseUnitHeadContact: '',
  projectStartTime: '',
  projectEndTime: '',
  pumpName: '',
  pumpAddress: '',
  pumpHeadPersonTel: '',
  checkTimes: '',
  gateStationName: '',
  gateStationAddr: '',
  gateStationOutUnit: '',
  workTeamName: '',
  workPlace: '',
  areaContact: '',
  teamLeaderContact: '',
}

/** The fields of all four forms, so that changing the kind keeps what was typed. */
export function newDraft() {
  const today = nowAs('date')
  return {
    ...emptyTexts,
    projectStartTime: today,
    projectEndTime: today,
    /** Always the signed-in user's, also when he edits another company's declaration. */
    companyId: '' as Id,
    /** The head of a project and of a gate station are one choice. */
    ownerUnitHead: '' as Id,
    currentStatus: '' as Id,
    pumpType: '' as Id,
    pumpHeadPerson: '' as Id,
    dutyPerson: [] as Id[],
    gateStationType: 1 as 1 | 2,
    dutyPersonList: [] as DutyPerson[],
    areaId: '' as Id,
    areaPerson: '' as Id,
    teamLeaderId: '' as Id,
    pipeMaintUser: [] as Id[],
  }
}
export type Draft = ReturnType<typeof newDraft>

export const storedDutyPersons = ({ dutyPersonList, gateStationType }: DeclarationInfo): DutyPerson[] =>
  (dutyPersonList ?? []).map(({ dutyPerson, dutyPersonCustom, dutyPersonContact }) => ({
    dutyPerson: (Number(gateStationType) === 2 ? dutyPersonCustom : dutyPerson) ?? '',
    dutyPersonContact,
  }))

/** With what was typed into a stored declaration. Its choices follow as their lists arrive. */
export function draftOf(stored: DeclarationInfo): Draft {
  const draft = newDraft()
  for (const field of Object.keys(emptyTexts) as (keyof typeof emptyTexts)[]) {
    draft[field] = String(stored[field] ?? draft[field])
  }
  return {
    ...draft,
    gateStationType: Number(stored.gateStationType) === 2 ? 2 : 1,
    dutyPersonList: storedDutyPersons(stored),
  }
}

/** The server gives several ids as a list or as one text. */
export const idsIn = (ids: Id[] | Id | null | undefined) =>
  String(ids ?? '')
    .split(',')
    .filter(Boolean)

/** Those of the ids that are offered, in the order of the list. */
export const offered = (options: readonly Option[], ids: Id[] | Id | null | undefined) =>
  [...new Set(options.map(({ code }) => code as Id))].filter((code) => idsIn(ids).some((id) => sameCode(id, code)))

/** Somebody who has left the company, or belongs to another one than the editor, has to be chosen anew. */
export function storedPersons(stored: DeclarationInfo, users: readonly Option[]): Partial<Draft> {
  const one = (id?: Id) => offered(users, id)[0] ?? ''
  return {
    ownerUnitHead: one(stored.ownerUnitHead ?? stored.companyHead),
    pumpHeadPerson: one(stored.pumpHeadPerson),
    dutyPerson: offered(users, stored.dutyPerson),
    areaPerson: one(stored.areaPerson),
    teamLeaderId: one(stored.teamLeaderId),
    pipeMaintUser: offered(users, stored.teamMember),
  }
}
