import { computed, reactive } from 'vue'
import { nowAs } from '@/components/form/dates'
import { firstFault, isBlank, type Check } from '@/components/form/formRows'
import { coverRepairService, type CoverCodeInfo } from '@/net/coverRepairService'
import { createEdit } from '@/net/presentRecord'
import { useRequest } from '@/net/useRequest'
import type { Order } from '../order'
import { coverOptions } from './coverOptions'

const filled = (field: keyof CoverCodeInfo, label: string): Check<CoverCodeInfo> => [
  (form) => isBlank(form[field]),
  `${label}不能为空`,
]

const checks: Check<CoverCodeInfo>[] = [
  filled('productCompany', '生产厂家'),
  filled('batchNo', '批次号'),
  filled('wellNameAndSize', '规格型号'),
  filled('useNum', '数量'),
  [({ useNum }) => useNum <= 0, '数量需大于0'],
  [({ useNum }) => !Number.isInteger(Number(useNum)), '数量只能输入整数'],
  filled('constructionCompany', '施工单位'),
  filled('otherUseNum', '辅材数量'),
  [({ otherUseNum }) => otherUseNum < 0, '辅材数量不能为负数'],
  [({ otherUseNum }) => !Number.isInteger(Number(otherUseNum)), '辅材数量只能输入整数'],
]

const blank = (): CoverCodeInfo => ({
  id: 0,
  coverrepairId: 0,
  codeNo: '',
  productCompany: '',
  batchNo: '',
  wellNameAndSize: '',
  useNum: 1,
  constructionCompany: '',
  installTime: nowAs('second'),
  qualityResult: '',
  material: '',
  otherUseNum: 1,
  x: 0,
  y: 0,
  createTime: '',
  modificationTime: '',
})

/** The record that ties a cover of the company's own to an order. Whoever sends the order stores it. */
export function useCoverBinding({ id }: Order, pageType: 'edit' | 'view') {
  const form = reactive(blank())
  const { options, load } = coverOptions('models', 'materials', 'makers', 'units', 'batches')

  /** Begun with the stored record, if there is one. */
  const edit = createEdit<CoverCodeInfo>()

  const lookup = useRequest(
    async () => ({ stored: id ? (await coverRepairService.getCodeInfoByCoverRepairId(Number(id)))?.[0] : undefined }),
    {
      when: 'once',
      loaded({ stored }) {
        if (!stored) return
        Object.assign(form, stored, pageType === 'edit' && { codeNo: '' })
        edit.begin(getForm())
      },
    },
  )
  const storedSerial = computed(() => lookup.data?.stored?.codeNo?.trim() ?? '')
  /** A blank field keeps the stored one. */
  const serial = computed(() => form.codeNo?.trim() || storedSerial.value)

  const getForm = (): CoverCodeInfo => ({ ...form, codeNo: serial.value })

  return {
    pageType,
    edit,
    form,
    options,
    optionLists: useRequest(load, { when: 'once' }),
    lookup,
    storedSerial,
    serial,
    checkData(prefix = '') {
      // Nobody could enter a cover yet, and the step may close the order.
      if (lookup.state === 'loading') return `${prefix}信息正在加载，请稍候`
      if (lookup.state === 'failed') return `${prefix}信息没有加载成功，请重新加载`
      const fault = serial.value ? firstFault(checks, form) : undefined
      return fault && prefix + fault
    },
    getForm,
  }
}

export type CoverBinding = ReturnType<typeof useCoverBinding>
