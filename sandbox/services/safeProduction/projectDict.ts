import { objectKinds } from '../../../src/areas/safeProduction/objectKinds'
import { takes, type Handlers } from '../../handler'
import { branches } from './companies'

export const kindOptions = objectKinds.map(({ kind, name }) => ({ text: name, value: String(kind) }))

export const projectDictServices: Handlers = {
  '/safeProduction/projectInfo/getProjectDict': takes.get(() => ({
    declareChildType: kindOptions,
    projectStatus: ['未开工', '在建', '已完工', '停工'].map((text, code) => ({ text, value: String(code) })),
    companyName: branches.map(({ id, name }) => ({ text: name, value: id })),
  })),
}
