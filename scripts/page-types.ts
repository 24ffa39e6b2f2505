// Writes the props of all pages into one declaration file, by which `open` checks the extras of a page. The types are
// copied from `defineProps<…>()`, not imported: two pages that open each other would depend on each other's types.
import { mkdirSync, readFileSync, readdirSync, writeFileSync } from 'node:fs'
import { dirname, join, posix } from 'node:path'
import { fileURLToPath } from 'node:url'
import ts from 'typescript'
import { parse } from 'vue/compiler-sfc'

const root = fileURLToPath(new URL('..', import.meta.url))
const target = join(root, '.generated/pages.ts')

export function writePageTypes() {
  const folder = join(root, 'src/pages')
  // Shared by all pages, so that a module used by several is imported once. pageType fills it
  // while the pages are mapped, so the text can only be put together afterwards.
  const modules: string[] = []
  const pages = readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.vue'))
    .map((file) => file.replaceAll('\\', '/').slice(0, -'.vue'.length))
    .sort()
    .map((page) => ({ page, ...pageType(page, readFileSync(join(folder, `${page}.vue`), 'utf8'), modules) }))
  // A page with helpers gets a namespace of its own, so two pages may declare types of the same
  // name.
  const text = [
    `// Written by scripts/page-types.ts from the pages' defineProps.`,
    ...modules.map((path, index) => `import type * as Module${index} from '${path}'`),
    ...pages.flatMap(({ helpers }, index) =>
      helpers.length ? [`declare namespace Page${index} {`, ...helpers, '}'] : [],
    ),
    `declare module '@/runtime/pages' {`,
    `  interface PageFiles {`,
    ...pages.map(
      ({ page, props, helpers }, index) => `    '${page}': ${helpers.length ? `Page${index}.Extras` : props}`,
    ),
    `  }`,
    `}`,
    `export {}\n`,
  ].join('\n')
  // An unchanged file isn't written again, so its time stays as it was.
  if (text === readWritten()) return
  mkdirSync(dirname(target), { recursive: true })
  writeFileSync(target, text)
}

function readWritten() {
  try {
    return readFileSync(target, 'utf8')
  } catch {
    // A file that can't be read, as on the first run, equals no text and so gets written.
    return undefined
  }
}

/**
 * The text of a page's props type. When it needs other types of the page, `helpers` are their declarations and its own.
 * Modules that it imports from are added to `modules`.
 */
export function pageType(
  page: string,
  source: string,
  modules: string[],
): { props: string; helpers: string[] } {
  const { script, scriptSetup } = parse(source, { sourceMap: false }).descriptor
  // Both blocks are read as one file, since the props in the setup block may use types and imports
  // of the other. A missing block adds nothing.
  const code = [script?.content, scriptSetup?.content].join('\n')
  // The last argument sets the links to parents, which getText and getStart need to find the
  // source.
  const file = ts.createSourceFile('page.ts', code, ts.ScriptTarget.Latest, true)

  const imported = new Map<string, { path: string; member: string }>()
  const declared = new Map<string, ts.Node>()
  let props: ts.Node | undefined
  // Searches the whole statement, because the call is mostly nested, as in const { kind = 'a' } =
  // defineProps<…>().
  const findProps = (node: ts.Node) => {
    if (ts.isCallExpression(node) && node.expression.getText() === 'defineProps') {
      props = node.typeArguments?.[0]
      if (!props) throw new Error(`Page ${page}: declare the props by type, defineProps<{ … }>()`)
    }
    ts.forEachChild(node, findProps)
  }
  for (const statement of file.statements) {
    if (ts.isImportDeclaration(statement)) readImport(page, statement, imported)
    else if (ts.isInterfaceDeclaration(statement) || ts.isTypeAliasDeclaration(statement))
      declared.set(statement.name.text, statement)
    else findProps(statement)
  }
  // A page without defineProps takes no extras.
  if (!props) return { props: 'Record<string, never>', helpers: [] }

  const helpers = new Map<string, string>()
  // Returns the text of a type with its imported names replaced, and collects the page's own types
  // that it needs in helpers by calling itself for each.
  const copy = (node: ts.Node): string => {
    const start = node.getStart()
    let text = node.getText()
    // Goes from the last name to the first: a replacement changes the length of the text, but the
    // places of the names before it still hold.
    for (const name of namesIn(node).reverse()) {
      const from = imported.get(name.text)
      if (from) {
        if (!modules.includes(from.path)) modules.push(from.path)
        // Row from the third module becomes Module2.Row, whatever the page calls it. For a
        // namespace import the member is empty, so limits.most becomes Module1.most.
        const reached = `Module${modules.indexOf(from.path)}${from.member}`
        text = text.slice(0, name.getStart() - start) + reached + text.slice(name.getEnd() - start)
      }
      const local = declared.get(name.text)
      if (local && !helpers.has(name.text)) {
        // Takes the name's place before its declaration is copied; otherwise a type that refers to
        // itself, such as Shown with parent?: Shown, would be copied without end.
        helpers.set(name.text, '')
        helpers.set(name.text, copy(local))
      }
    }
    return text
  }
  const text = copy(props)
  return { props: text, helpers: helpers.size ? [...helpers.values(), `type Extras = ${text}`] : [] }
}

/** From which module, and as which of its members, each imported name comes. */
function readImport(
  page: string,
  { importClause, moduleSpecifier }: ts.ImportDeclaration,
  into: Map<string, { path: string; member: string }>,
) {
  const written = (moduleSpecifier as ts.StringLiteral).text
  // The declaration file lies elsewhere, so relative paths are turned into ones from @/pages: in
  // party/news/list, ../../../subjects/news/rows becomes @/subjects/news/rows.
  const path = written.startsWith('.') ? posix.join('@/pages', posix.dirname(page), written) : written
  if (importClause?.name) into.set(importClause.name.text, { path, member: '.default' })
  const bindings = importClause?.namedBindings
  if (!bindings) return
  if (ts.isNamespaceImport(bindings)) into.set(bindings.name.text, { path, member: '' })
  else
    for (const { name, propertyName } of bindings.elements)
      into.set(name.text, { path, member: `.${(propertyName ?? name).text}` })
}

/** The names of the types that a type refers to, in the order of the text. */
function namesIn(type: ts.Node) {
  const names: ts.Identifier[] = []
  // Of a dotted name such as limits.Row only the first part can be imported or declared in the
  // page.
  const leftmost = (name: ts.EntityName): ts.Identifier =>
    ts.isIdentifier(name) ? name : leftmost(name.left)
  const visit = (node: ts.Node) => {
    if (ts.isTypeReferenceNode(node)) names.push(leftmost(node.typeName))
    if (ts.isTypeQueryNode(node) && !ts.isImportTypeNode(node.exprName)) names.push(leftmost(node.exprName))
    // Covers what an interface extends, which isn't a type reference in the syntax tree.
    if (ts.isExpressionWithTypeArguments(node) && ts.isIdentifier(node.expression))
      names.push(node.expression)
    // Goes on below a name that was found, so that the types in its angle brackets are found too,
    // after it.
    ts.forEachChild(node, visit)
  }
  visit(type)
  return names
}

if (process.argv[1] === fileURLToPath(import.meta.url)) writePageTypes()
