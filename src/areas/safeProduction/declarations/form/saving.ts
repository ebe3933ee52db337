/*
 * Sends a declaration to the service that fits its kind, as a new one or as a change, and copes
 * with repeated tries. `sendingOf` pairs the record with its two services, and `steps.take` gets
 * the ways to send it, to find out whether it was stored and, for a new one, to update it. An edit
 * and the update of a new declaration that is already stored both end in `change`. Before it
 * sends, that function reads again what others may have altered.
 */
import type { Option } from '@/components/form/options'
import { asShown, createEdit, outdated, readNow } from '@/net/presentRecord'
import { dataOrRefusal, RequestFailure, type ServiceReply } from '@/net/requestFailure'
import { safeProdService as service } from '@/net/safeProdService'
import type {
  DeclarationChange,
  DeclarationInfo,
  DeclareChildType,
  DeclareProcessStep,
  Declaring,
} from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'
import { changed, createSteps } from '@/net/steps'
import { required } from '@/net/useRequest'
import { declareTypeOf, infoTypeOf } from '../../objectKinds'
import { isUntouched } from '../lists/editWindow'
import { classOf, loadDeclaration, loadProcess } from '../objectClasses'
import type { Draft } from './draft'
import { isCompleteType, projectFields, records, updateContent } from './rules'

/** A stored declaration that is being edited, and who opened it. */
export interface Edit {
  id: Id
  kind: DeclareChildType
  stored: DeclarationInfo
  /** How far its audit had come, if that could be read. */
  process?: DeclareProcessStep[]
  from?: string
}

/**
 * Reduces the audit to the names and states of its steps, which is what gets compared; other
 * details of a step do not count as progress.
 */
const progress = (process: DeclareProcessStep[]) => process.map((step) => [step.processName, step.auditStatus])

/**
 * `NoInfer` makes the record alone fix the type, so a service that wants other fields is a type
 * error here. In an update the change is spread last and so wins over the record, which is how
 * merged project fields replace those of the draft.
 */
const sending = <R extends Record<string, unknown>>(
  record: R,
  save: (record: NoInfer<R>) => Promise<ServiceReply<Declaring>>,
  update: (record: NoInfer<R> & DeclarationChange) => Promise<ServiceReply>,
) => ({ record, save: () => save(record), update: (change: DeclarationChange) => update({ ...record, ...change }) })

/**
 * Kinds 7 and 8 share their services, as do the project kinds in the default branch, so
 * `declareChildType` goes along in the record to tell them apart.
 */
function sendingOf(declareChildType: DeclareChildType, draft: Draft, users: readonly Option[]) {
  switch (declareChildType) {
    case 5:
      return sending(
        { ...records[2](draft, users), declareChildType },
        service.commitPumpStationInfo,
        service.updatePumpStationInfo,
      )
    case 6:
      return sending(records[3](draft), service.addGateSationInfo, service.updateGateSationInfo)
    case 7:
    case 8:
      return sending(
        { ...records[4](draft, users), declareChildType },
        service.addPipeMainInfo,
        service.updatePipeMainInfo,
      )
    default:
      return sending({ ...records[1](draft), declareChildType }, service.saveProject, service.updateProject)
  }
}

/** The user's new declaration of that name. */
async function find(kind: DeclareChildType, record: Record<string, unknown>, since: string) {
  const { nameField } = classOf(kind)
  const name = record[nameField]
  const kinds = { declareType: declareTypeOf(kind), declareChildType: kind }
  const query = { ...kinds, [nameField]: name, pageNumber: 1, pageSize: 100 }
  const { records } = await service.getMyDeclareList(query)
  // The name is compared exactly, so a row with a merely similar name is not taken for the new
  // declaration. An older one of the same name is ruled out by `since`. The times are compared as
  // they stand and must have the same format.
  return records.find((row) => row[nameField] === name && row.createTime >= since)?.id
}

/** Stores one declaration, new or edited, however many tries it takes, and answers its id. */
export function createDeclarationSaver(edit?: Edit) {
  // The steps and the project's merge state live as long as the saver. Tries that belong together
  // must use the same saver, as a new one knows nothing of earlier tries.
  const steps = createSteps()
  const project = createEdit<ReturnType<typeof projectFields<DeclarationInfo>>>()
  if (edit) project.begin(projectFields(edit.stored))

  async function change({ id, kind, stored, process, from }: Edit, draft: Draft, users: readonly Option[]) {
    const infoType = infoTypeOf(kind)
    const { record, update } = sendingOf(kind, draft, users)
    /** Colleagues change the state of a project; all else is its author's. */
    let kept = {}
    // Includes `kept`, so that a state taken over from a colleague does not look like a change
    // that failed to arrive.
    const changesSince = (before: DeclarationInfo) => updateContent(infoType, { ...record, ...kept }, before)
    // Compared with the declaration as it was opened, outside `run`, so a repeated try describes
    // the same changes.
    const content = updateContent(infoType, record, stored)

    const read = () => loadDeclaration(infoType, id)

    async function run() {
      // The fresh answer is laid over the stored one, so a field that it does not carry keeps its
      // known value.
      const readProject = async () => projectFields({ ...stored, ...(await readNow(read, '申报')) })
      const merge = () => project.over(projectFields(draft), readProject)
      // Both checks must succeed before anything is sent; if either rejects, the update does not
      // go out. Classes other than 1 have nothing to merge.
      const [merged] = await Promise.all([
        infoType === 1 ? merge() : {},
        // It is its author's only until the audit goes on.
        process && asShown(process, () => loadProcess(infoType, id), progress, '申报'),
      ])
      // Set before the update is sent, because `find` may need it when the reply is lost.
      kept = merged
      const change = { id, isCompleteType: isCompleteType(from), ...(content && { updateContent: content }) } as const
      return dataOrRefusal(await update({ ...kept, ...change }))
    }

    await steps.take('change', {
      entered: record,
      run,
      find: changed(stored, read, (now) => !changesSince(now)),
    })
    return id
  }

  return (kind: DeclareChildType, draft: Draft, users: readonly Option[]): Promise<Id> => {
    if (edit) return change(edit, draft, users)
    const { record, save } = sendingOf(kind, draft, users)
    // Each kind has a key of its own, so a try for kind 5 is not mistaken for one of kind 6.
    return steps.take(`kind ${kind}`, {
      entered: record,
      async run() {
        const { data, msg } = await save()
        // Only an id tells that it was taken.
        if (!data?.id) throw new RequestFailure(data?.msg || msg || '')
        return data.id
      },
      find: (since) => find(kind, record, since),
      async update(id) {
        const infoType = infoTypeOf(kind)
        const [stored, process] = await Promise.all([
          required(loadDeclaration(infoType, id)),
          readNow(() => loadProcess(infoType, id)),
        ])
        // An empty process lets the update through. Two steps with the last at status 0 do so too,
        // while a third step or another last status stops it.
        if (process.length && !isUntouched(process)) throw outdated('申报')
        await change({ id, kind, stored, process }, draft, users)
      },
    })
  }
}
