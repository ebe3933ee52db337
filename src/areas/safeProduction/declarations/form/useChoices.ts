/*
 * Loads what the pickers of the form offer and fills the draft with the choices that belong to
 * them. Three lists load on opening, whereas the areas wait for the company's answer, since they
 * are asked for by company id. Each `loaded` writes to the shared draft, so a stored choice is set
 * only when its list is there to match it.
 */
import { computed, reactive } from 'vue'
import { toOptions } from '@/components/form/options'
import { dataOrRefusal, RequestFailure } from '@/net/requestFailure'
import { safeProdService } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'
import { required, useRequest } from '@/net/useRequest'
import { infoTypeOf } from '../../objectKinds'
import { projectDictionary, projectStatuses, pumpTypeDictionary, pumpTypes } from '../projectDicCache'
import { noArea, offered, storedPersons, type Draft } from './draft'
import type { Edit } from './saving'

/**
 * Loads the lists of a form's pickers. In an edit, each stored choice is taken over when its list has come. Who comes
 * back from another screen finds what he has chosen since.
 */
export function useChoices(draft: Draft, edit?: Edit) {
  const stored = edit?.stored
  const editsTeam = edit && infoTypeOf(edit.kind) === 4

  const statusList = useRequest(projectDictionary.load, {
    when: 'opened',
    failed: '项目状态没有加载成功',
    // A stored state for which `offered` finds nothing leaves the field empty, and the form's
    // check then asks for a new choice.
    loaded: () => (draft.currentStatus = offered(projectStatuses.value, stored?.currentStatus)[0] ?? ''),
  })
  const pumpTypeList = useRequest(pumpTypeDictionary.load, {
    when: 'opened',
    failed: '泵站类型没有加载成功',
    loaded: () => (draft.pumpType = offered(pumpTypes.value, stored?.pumpType)[0] ?? ''),
  })

  const areaList = useRequest(
    async (companyId: Id) => {
      const found = dataOrRefusal(await safeProdService.getPipeRelateInfo({ companyId }))
      return [{ code: noArea, label: '无' }, ...toOptions(found?.areaInfoList, 'id', 'areaName')]
    },
    {
      when: 'asked',
      failed: '片区没有加载成功',
      loaded(areas) {
        // A team stored without an area gets the "none" entry, so the required field is not blank.
        // Other forms leave the draft's area alone.
        if (editsTeam) draft.areaId = offered(areas, stored?.areaId || noArea)[0] ?? ''
      },
    },
  )

  const company = useRequest(
    async () => {
      // An empty list of companies counts as a failure, so the form offers another try instead of
      // empty pickers.
      if (!(await safeProdService.getAllBranchCompany())?.length) throw new RequestFailure('')
      return required(safeProdService.getProjectUserAndCompanyInfo())
    },
    {
      when: 'opened',
      failed: '公司和人员没有加载成功',
      loaded({ companyId }) {
        // `users` derives from `company.data`, so the answer must be in place before this runs.
        // Without an edit, `stored` is undefined and just the company is assigned.
        Object.assign(draft, { companyId }, stored && storedPersons(stored, users.value))
        if (!edit) void areaList.load(companyId)
        else if (editsTeam) void areaList.load(stored?.companyId ?? companyId)
      },
    },
  )

  // Companies without people are dropped before numbering, so the codes run on without gaps:
  // "group 0", "group 1".
  const groups = computed(() =>
    (company.data?.branchOrg ?? [])
      .filter(({ option }) => option?.length)
      .map(({ text, option }, at) => ({
        code: `group ${at}`,
        label: text,
        children: toOptions(option, 'userId', 'userName'),
      })),
  )
  const users = computed(() => groups.value.flatMap(({ children }) => children))

  return reactive({
    groups,
    users,
    statuses: projectStatuses,
    pumpTypes,
    areas: computed(() => areaList.data ?? []),
    ownerUnit: computed(() => company.data?.companyName ?? ''),
    /** The first list that did not come, to be asked again. */
    failed: computed(() => [company, statusList, pumpTypeList, areaList].find(({ state }) => state === 'failed')),
  })
}

export type Choices = ReturnType<typeof useChoices>
