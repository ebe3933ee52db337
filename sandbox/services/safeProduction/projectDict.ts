/*
 * Offers project kinds, states and branches as pairs of text and value. A state's value is its
 * index in `projectStates`, so reordering those changes what the values mean.
 */
import { objectKinds, projectStates } from '../../../src/areas/safeProduction/objectKinds'
import { takes, type Handlers } from '../../handler'
import { branches } from './companies'

export const kindOptions = objectKinds.map(({ kind, name }) => ({ text: name, value: String(kind) }))

export const projectDictServices: Handlers = {
  '/safeProduction/projectInfo/getProjectDict': takes.get(() => ({
    declareChildType: kindOptions,
    projectStatus: projectStates.map((text, code) => ({ text, value: String(code) })),
    companyName: branches.map(({ id, name }) => ({ text: name, value: id })),
  })),
}
