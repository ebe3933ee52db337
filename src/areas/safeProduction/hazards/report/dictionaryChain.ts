import { sameCode } from '@/components/form/options'
import type { DictOption, DictRelation, safeProdService } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'

export interface Description extends DictOption {
  /** The type that it hangs under, when it came through the chain. */
  parentId?: Id
}

/** Type, grade and description of a hazard, which narrow one another's lists. */
export interface Chain {
  allTypes: DictOption[]
  allGrades: DictOption[]
  grades: DictOption[]
  descriptions: Description[]
  riskType?: Id
  riskGrade?: Id
  riskDescribe?: Id
  /** What was picked last. Picking an object forgets these and leaves the ticks. */
  rememberedType?: Id
  rememberedGrade?: Id
}

export function chainOf(entries: Awaited<ReturnType<typeof safeProdService.getDictInfo>>): Chain {
  const group = (name: string) =>
    entries.filter(({ dictGroup }) => dictGroup === name).map(({ id, dictName }) => ({ value: id, text: dictName }))
  const grades = group('riskLevel')
  return { allTypes: group('riskType'), allGrades: grades, grades, descriptions: group('riskDescribe') }
}

const distinct = <T extends DictOption>(options: T[]) =>
  options.filter(({ value }, at) => options.findIndex((other) => other.value === value) === at)

const gradesOf = (rows: DictRelation[]) => distinct(rows.map((row) => ({ value: row.dictId, text: row.dictName })))
const descriptionsOf = (rows: DictRelation[]) =>
  distinct(rows.map((row) => ({ value: row.childRelateId, text: row.dictChildName, parentId: row.parentRelateId })))

/** The list's own value for an id, if it holds one. */
export const valueIn = (options: DictOption[], id?: Id) => options.find(({ value }) => sameCode(value, id))?.value

export type Link = 'riskType' | 'riskGrade' | 'riskDescribe'

interface Step {
  /** What `getRelateInfo` is asked. */
  question: (chain: Chain, id: Id) => { parentRelateId: Id; dictId?: Id; childRelateId?: Id }
  /** What its answer changes. */
  change: (chain: Chain, id: Id, rows: DictRelation[]) => Partial<Chain>
}

export const chainSteps: Record<Link, Step> = {
  riskType: {
    question: (_, id) => ({ parentRelateId: id }),
    change(chain, id, rows) {
      const grades = gradesOf(rows)
      return {
        riskType: id,
        rememberedType: id,
        ...(grades.length && { grades, riskGrade: valueIn(grades, chain.rememberedGrade) }),
        descriptions: descriptionsOf(rows),
        riskDescribe: undefined,
      }
    },
  },
  riskGrade: {
    question: (chain, id) => ({ parentRelateId: chain.rememberedType ?? '', dictId: id }),
    change(_, id, rows) {
      const grades = gradesOf(rows)
      const descriptions = descriptionsOf(rows)
      return { rememberedGrade: id, grades, riskGrade: valueIn(grades, id), descriptions, riskDescribe: undefined }
    },
  },
  riskDescribe: {
    question: ({ descriptions }, id) => ({
      parentRelateId: descriptions.find(({ value }) => value === id)?.parentId ?? '',
      childRelateId: id,
    }),
    change: ({ allTypes, allGrades }, id, [row]) => ({
      riskDescribe: id,
      grades: allGrades,
      ...(row && { riskType: valueIn(allTypes, row.parentRelateId), riskGrade: valueIn(allGrades, row.dictId) }),
    }),
  },
}

export const nothingRemembered = { rememberedType: undefined, rememberedGrade: undefined }

/** Until a type or a grade has narrowed them, descriptions are too many to pick without a search. */
export const needsSearch = ({ rememberedType, rememberedGrade }: Chain) =>
  rememberedType === undefined && rememberedGrade === undefined
