/*
 * Holds the state of a hazard report while it is written or edited, and derives a single `draft`
 * from it. The loaded dictionaries supply the objects, the periods and the first `chain`, after
 * which `begin` puts back the values of an edited report. Picking an object asks for its persons,
 * and picking a link asks for the rows related to it; both answers change `chain`. `draft` is
 * computed from these refs, so it follows every pick without being assembled by the caller.
 */
import { computed, ref, shallowRef, watch } from 'vue'
import { sameCode } from '@/components/form/options'
import { RequestFailure } from '@/net/requestFailure'
import { safeProdService, type DeclareChildType } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'
import { useRequest } from '@/net/useRequest'
import { infoTypeOf } from '../../objectKinds'
import { useHazardPhoto } from '../hazardPhoto'
import type { EditedReport } from '../routes'
import { chainOf, chainSteps, nothingRemembered, valueIn, type Chain, type Link } from './dictionaryChain'
import { objectsOfKind, type ReportDraft } from './reportRules'

/** What the report form holds, and the lists that it loads as the user picks. */
export function useReportDraft(edited?: EditedReport) {
  // A new report, or a `reportType` that is no number, starts at kind 1; "6" becomes 6.
  const kind = ref((Number(edited?.reportType) || 1) as DeclareChildType)
  const infoId = ref<Id>()
  const period = ref<Id>()
  const remark = ref(edited?.remark ?? '')
  const { photo, store: storePhoto } = useHazardPhoto('riskEliminateReport', edited?.reportPicIds)

  const chain = shallowRef(chainOf([]))
  // Replaces the whole object, because a shallow ref does not notice a change inside its value.
  // Fields missing from `change` stay, while a field present as undefined is cleared.
  const changeChain = (change: Partial<Chain>) => void (chain.value = { ...chain.value, ...change })

  const dictionaries = useRequest(
    () => Promise.all([safeProdService.getSysDictInfo({ projectStatus: 1 }), safeProdService.getDictInfo()]),
    {
      when: 'once',
      failed: '隐患字典没有加载成功，请稍后再试',
      loaded: ([, entries]) => begin(chainOf(entries ?? [])),
    },
  )
  const objects = computed(() => objectsOfKind(dictionaries.data?.[0]?.infoList ?? [], kind.value))
  const periods = computed(() => dictionaries.data?.[0]?.rectifyConsum ?? [])

  // Reads `periods` and `objects`, so the dictionary answer has to be in `dictionaries.data` by
  // the time this runs.
  function begin(full: Chain) {
    chain.value = full
    // An edited limit that the list no longer offers is kept as it is; the first period is the
    // default only where no limit was given.
    period.value = valueIn(periods.value, edited?.reformTimeLimit) ?? edited?.reformTimeLimit ?? periods.value[0]?.value
    if (!edited) return
    changeChain({
      riskType: valueIn(full.allTypes, edited.riskType),
      riskGrade: valueIn(full.allGrades, edited.riskGrade),
      riskDescribe: valueIn(full.descriptions, edited.riskDescribe),
    })
    // An entry with `option` is replaced by its options, and one without stands for itself, so the
    // search runs over a flat list.
    const object = valueIn(
      objects.value.flatMap((entry) => entry.option ?? entry),
      edited.infoId,
    )
    // Goes through `pickObject` so that the persons load too. An object that is not listed leaves
    // `infoId` undefined.
    if (object !== undefined) pickObject(object)
  }

  const persons = useRequest(
    (id: Id) => safeProdService.getProjectAndUser({ infoId: id, infoType: infoTypeOf(kind.value) }),
    {
      when: 'asked',
      toast: true,
      failed: '整改责任人没有加载成功，请重新选择项目',
      loaded: () => changeChain(nothingRemembered),
    },
  )
  // Undefined until the persons are there, and also when the default user is not among them.
  const person = computed(() => {
    const { userList, defaultUserId } = persons.data ?? {}
    return userList?.find(({ value }) => sameCode(value, defaultUserId))
  })

  function pickObject(id: Id) {
    infoId.value = id
    void persons.load(id)
  }

  // An object belongs to one kind, so neither it nor its persons may outlive a change of kind. The
  // watcher does not run at setup.
  watch(kind, () => {
    infoId.value = undefined
    persons.clear()
  })

  /** A pick counts once its answer is there, so that the three never disagree. */
  const relations = useRequest(
    async (link: Link, id: Id) => {
      const rows = await safeProdService.getRelateInfo(chainSteps[link].question(chain.value, id))
      // Without rows there is nothing to change the chain by; an empty array still passes.
      if (!rows) throw new RequestFailure('')
      return chainSteps[link].change(chain.value, id, rows)
    },
    { when: 'asked', toast: true, failed: '关联字典没有加载成功，请重新选择', loaded: changeChain },
  )

  const draft = computed((): ReportDraft => {
    const { riskType, riskGrade, riskDescribe } = chain.value
    return {
      kind: kind.value,
      infoId: infoId.value,
      photo: photo.value,
      riskType,
      riskGrade,
      riskDescribe,
      reformPerson: person.value?.value,
      reformTimeLimit: period.value,
      remark: remark.value,
    }
  })

  /** For another hazard of the same object. */
  function clearHazard() {
    // Kind, object, person, period and remark stay. The three risk fields are named as undefined
    // because `changeChain` keeps whatever is left out.
    photo.value = undefined
    changeChain({ ...nothingRemembered, riskType: undefined, riskGrade: undefined, riskDescribe: undefined })
  }

  return {
    draft,
    kind,
    period,
    remark,
    photo,
    chain,
    dictionaries,
    objects,
    periods,
    person,
    pickObject,
    pickLink: relations.load,
    storePhoto,
    clearHazard,
  }
}
