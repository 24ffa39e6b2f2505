// A lint rule for imports: a layer imports only from those before it in `LAYERS`, a page never imports a page, and
// subjects never import each other in a circle.
import { existsSync, readFileSync, readdirSync } from 'node:fs'
import { dirname, join, relative, sep } from 'node:path'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))
const LAYERS = ['runtime', 'core', 'components', 'subjects', 'pages']

/** @param {string} file */
const fromRoot = (file) => relative(root, file).split(sep).join('/')

/** The imported file as a path from the project's root; undefined for packages. @param {string} source @param {string} importer */
function target(source, importer) {
  if (source.startsWith('@/')) return `src/${source.slice(2)}`
  if (source.startsWith('.')) return fromRoot(join(root, dirname(importer), source))
}

/** @param {string} file */
const layerOf = (file) => (file.startsWith('src/') ? LAYERS.indexOf(file.split('/')[1] ?? '') : -1)

/** @param {string} file */
const subjectOf = (file) => /^src\/subjects\/([^/]+)\//.exec(`${file}/`)?.[1]

/** @param {string} importer @param {string} imported */
function problem(importer, imported) {
  if (importer.startsWith('src/') && imported.startsWith('sandbox/'))
    return 'The app never imports the sandbox.'
  const [from, to] = [layerOf(importer), layerOf(imported)]
  if (from === LAYERS.indexOf('pages') && to === from)
    return 'A page never imports a page: open it, and move what both need into a subject or a component.'
  if (from >= 0 && to > from)
    return `${LAYERS[from]} never imports ${LAYERS[to]}: move what both need into ${LAYERS[from]}, or pass it in.`
  const [subject, used] = [subjectOf(importer), subjectOf(imported)]
  if (!subject || !used || subject === used) return
  const way = wayBetween(used, subject)
  if (way)
    return `Subjects import each other in a circle, ${[subject, ...way].join(' → ')}: move what both need into one of them, or into core.`
}

/** Which subjects each subject imports. @type {Map<string, Set<string>> | undefined} */
let uses

function subjectUses() {
  if (uses) return uses
  uses = new Map()
  const folder = join(root, 'src/subjects')
  const files = existsSync(folder) ? readdirSync(folder, { recursive: true, encoding: 'utf8' }) : []
  for (const file of files.filter((name) => /(?<!\.test)\.(ts|vue)$/.test(name))) {
    const importer = fromRoot(join(folder, file))
    const subject = subjectOf(importer) ?? ''
    const found = uses.get(subject) ?? new Set()
    uses.set(subject, found)
    for (const [, source = ''] of readFileSync(join(folder, file), 'utf8').matchAll(
      /(?:from|import)\s*\(?\s*'([^']+)'/g,
    )) {
      const used = subjectOf(target(source, importer) ?? '')
      if (used && used !== subject) found.add(used)
    }
  }
  return uses
}

/** @param {string} start @param {string} end @returns {string[] | undefined} */
function wayBetween(start, end, seen = new Set()) {
  if (start === end) return [end]
  seen.add(start)
  for (const next of subjectUses().get(start) ?? []) {
    if (seen.has(next)) continue
    const rest = wayBetween(next, end, seen)
    if (rest) return [start, ...rest]
  }
}

/** @type {import('eslint').Rule.RuleModule} */
export const importDirection = {
  create(context) {
    const importer = fromRoot(context.filename)
    /** @param {{ source?: import('estree').Node | null }} node */
    const check = ({ source }) => {
      if (source?.type !== 'Literal' || typeof source.value !== 'string') return
      const imported = target(source.value, importer)
      const message = imported && problem(importer, imported)
      if (message) context.report({ node: source, message })
    }
    return {
      ImportDeclaration: check,
      ImportExpression: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
    }
  },
}
