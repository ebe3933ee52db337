import { posix, relative, sep } from 'node:path'

/** The folders of `src/`, from the top. Imports go down this list, never up. */
const order = ['app', 'areas', 'map', 'components', 'location', 'session', 'net', 'shell', 'plugins']

/**
 * What is wrong with an import, if anything.
 * @param {string} file path of the importing file below `src/`
 * @param {string} imported as it stands in the import
 */
export function importFault(file, imported) {
  const [floor = '', area] = file.split('/')
  if (/^ol(\/|$)/.test(imported)) return floor === 'map' ? undefined : 'Only map/ imports OpenLayers.'
  if (!/^(@\/|\.)/.test(imported) || !order.includes(floor)) return undefined

  const target = imported.startsWith('@/') ? imported.slice(2) : posix.join(posix.dirname(file), imported)
  const [targetFloor = '', targetArea, ...inside] = target.split('/')
  if (target.startsWith('../sandbox/')) return 'The app does not know the sandbox.'
  if (!order.includes(targetFloor)) return undefined
  if (order.indexOf(targetFloor) < order.indexOf(floor)) {
    return `${floor}/ must not import from ${targetFloor}/ above it: move the file, or hand the value in.`
  }
  const otherArea = floor === 'areas' && targetFloor === 'areas' && targetArea !== area
  if (otherArea && !['', 'widgets'].includes(inside.join('/'))) {
    return `Take only what ${targetArea} offers in its index.ts or widgets.ts.`
  }
  return undefined
}

/** @type {import('eslint').Rule.RuleModule} */
export const floors = {
  meta: { type: 'problem' },
  create(context) {
    const file = relative(`${context.cwd}/src`, context.filename).replaceAll(sep, '/')
    return {
      /** @param {import('estree').Literal} node */
      ':matches(ImportDeclaration, ImportExpression, ExportNamedDeclaration, ExportAllDeclaration) > Literal.source'(
        node,
      ) {
        const message = importFault(file, String(node.value))
        if (message) context.report({ node, message })
      },
    }
  },
}
