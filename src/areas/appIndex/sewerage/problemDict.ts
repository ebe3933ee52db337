/*
 * Names four lists of one problem-report dictionary as options of `value` and `text`, all read
 * through the same cached `dictionary`, so a further list needs only its key.
 */
import { cachedDictionary } from '@/components/lists/dictionary'
import { sewerageService, type ProblemDict } from '@/net/sewerageService'

export const dictionary = cachedDictionary(() => sewerageService.problemReportDict())

const listed = (name: keyof ProblemDict) => dictionary.options((all) => all[name], 'value', 'text')

/** Each list is empty until the dictionary has come. */
export const problemDict = {
  problemTypePsh: listed('problemTypePsh'),
  problemTypeOther: listed('problemTypeOther'),
  auditStatus: listed('auditStatus'),
  reportStatus: listed('reportStatus'),
}
