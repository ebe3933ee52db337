import { dataOrRefusal } from '@/net/requestFailure'
import { safeProdService, type DeclarationInfo, type DeclareChildType, type InfoType } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'
import { sixDigits } from '../listing'
import { infoTypeOf, objectKinds } from '../objectKinds'

interface ObjectClass {
  infoType: InfoType
  detail: 'projectDetail' | 'pumpDetail' | 'gateStationDetail' | 'pipeMaintDetail'
  nameField: 'projectName' | 'pumpName' | 'gateStationName' | 'workTeamName'
  /** The declaration is the first of a list. */
  load: (id: Id) => Promise<object[] | undefined>
}

/** The eight kinds fall into four classes, each with its own record, services and detail screen. */
export const objectClasses: ObjectClass[] = [
  { infoType: 1, detail: 'projectDetail', nameField: 'projectName', load: (id) => safeProdService.getOneInfo({ id }) },
  {
    infoType: 2,
    detail: 'pumpDetail',
    nameField: 'pumpName',
    load: (pumpStationId) => safeProdService.getOneInfoPump({ pumpStationId }),
  },
  {
    infoType: 3,
    detail: 'gateStationDetail',
    nameField: 'gateStationName',
    load: (id) => safeProdService.getOneGateById({ id }),
  },
  {
    infoType: 4,
    detail: 'pipeMaintDetail',
    nameField: 'workTeamName',
    load: (id) => safeProdService.getOnePipeMain({ id }).then(dataOrRefusal),
  },
]

export const classOf = (kind: DeclareChildType) => objectClasses[infoTypeOf(kind) - 1]!

/** Messages carry the kind as a number or as its text. Nothing for a kind that the app does not know. */
export const knownKind = (kind: unknown) => objectKinds.find((one) => one.kind === Number(kind))?.kind

export const loadDeclaration = async (infoType: InfoType, id: Id): Promise<DeclarationInfo | undefined> =>
  (await objectClasses[infoType - 1]!.load(id))?.[0]

/** The steps of its audit so far. */
export const loadProcess = async (infoType: InfoType, infoId: Id) =>
  (await safeProdService.getProjectProcess({ infoId, infoType })) ?? []

export const kindsOf = (declareType: 1 | 2) =>
  objectKinds.filter((one) => one.declareType === declareType).map(({ kind, name }) => ({ code: kind, label: name }))

export const gateTypes = [
  { code: 1, label: '自营' },
  { code: 2, label: '外委' },
]

export const numberText = (id: Id) => `编号:${sixDigits(id)}`
