/*
 * Sets the lint rules for the whole project: the recommended sets first, then the project's own
 * rules, then blocks that tighten or loosen them for certain folders. Where two blocks set the
 * same rule for a file, the later one wins, so the order matters: the exception for
 * `src/components` works because it follows the block that forbids `v-html`. Two rules of the
 * `house` plugin are built here from patterns over the file's text; the import rule comes from
 * `scripts`.
 */
import { defineConfig } from 'eslint/config'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'
import { importDirection } from './scripts/lint-imports.mjs'

/**
 * Globals that tie code to the phone or the document. Each name becomes an entry of
 * `no-restricted-globals` for pages and subjects in the last block, so adding a word here is
 * enough to forbid it there.
 */
const PHONE = (
  'window self globalThis document navigator location history open close alert confirm prompt ' +
  'localStorage sessionStorage indexedDB caches fetch XMLHttpRequest WebSocket ' +
  'setTimeout clearTimeout setInterval clearInterval requestAnimationFrame'
).split(' ')
/**
 * The Vue plugin's rules about mere layout, found by their declared type and switched off by name
 * below.
 */
const layout = Object.entries(vue.rules ?? {}).filter(([, rule]) => rule.meta?.type === 'layout')

/**
 * The syntax tree of a component lacks its styles and its template's code, so these rules read the file's text.
 * @type {(pattern: RegExp, message: string) => import("eslint").Rule.RuleModule}
 */
const without = (pattern, message) => ({
  // Runs once per file and reports each match at its place. The pattern needs the `g` flag, as
  // `matchAll` throws without it.
  create: ({ sourceCode, report }) => ({
    Program() {
      for (const { index } of sourceCode.text.matchAll(pattern))
        report({ loc: sourceCode.getLocFromIndex(index), message })
    },
  }),
})
/**
 * Finds `font-size: 14px` or `line-height: 20px`, but not `padding: 14px` or `line-height: 1.5`.
 */
const textSizes = without(
  /\b(font|font-size|line-height): *[\d.]+px/g,
  "Texts follow the user's size: take a --size token, and a plain number for line-height.",
)
/**
 * Catches `getHours()`, `new Date('2026-01-05')` and `new Date(2026, 0, 5)`, which depend on the
 * phone's zone or may do so. `getUTCHours()`, `new Date()` and `new Date(milliseconds)` pass.
 */
const phoneTime = without(
  /\.[gs]et(FullYear|Month|Date|Day|Hours|Minutes|Seconds)\(|\.toLocale(Date|Time)?String\(|\bDate\.parse\(|\bnew Date\((['"`]|[^()]+,)/g,
  "The app shows and sends China's time, wherever the phone is: take src/core/dates.ts or src/runtime/chinaTime.ts.",
)

export default defineConfig(
  { ignores: ['dist/', '.generated/', 'test-results/', 'public/'] },
  ts.configs.recommended,
  vue.configs['flat/recommended'],
  {
    plugins: {
      house: { rules: { imports: importDirection, 'text-sizes': textSizes, 'phone-time': phoneTime } },
    },
    languageOptions: { parserOptions: { parser: ts.parser } },
    linterOptions: { reportUnusedDisableDirectives: 'error' },
    rules: {
      ...Object.fromEntries(layout.map(([name]) => [`vue/${name}`, 'off'])),
      'house/imports': 'error',
      'no-undef': 'off', // the type check does this
      'prefer-const': ['error', { destructuring: 'all' }],
      '@typescript-eslint/no-empty-object-type': ['error', { allowInterfaces: 'always' }],
      '@typescript-eslint/no-unused-vars': ['error', { ignoreRestSiblings: true, argsIgnorePattern: '^_' }],
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      'vue/prop-name-casing': 'off', // extras have the services' names
      'vue/no-v-html': 'off',
      'vue/no-restricted-syntax': [
        'error',
        {
          selector: "VAttribute[directive=true][key.name.name='html']",
          message:
            'Markup of the services is drawn by v-markup (titles) or ArticleBody (texts), which sanitise it.',
        },
      ],
      'vue/no-mutating-props': ['error', { shallowOnly: true }],
      'vue/component-api-style': 'error',
      'vue/define-props-declaration': 'error',
      'vue/define-emits-declaration': 'error',
    },
  },
  { files: ['src/**'], ignores: ['src/runtime/**'], rules: { 'no-console': 'error' } },
  { files: ['src/**/*.vue'], rules: { 'house/text-sizes': 'error' } },
  {
    files: ['src/**'],
    ignores: ['**/*.test.ts'],
    rules: { 'house/phone-time': 'error' },
  },
  {
    files: ['src/**'],
    rules: {
      'no-restricted-properties': [
        'error',
        ...['parse', 'canParse'].map((property) => ({
          object: 'URL',
          property,
          message: 'Older phones lack it: use parseAddress of src/runtime/address.ts.',
        })),
      ],
    },
  },
  { files: ['src/components/**'], rules: { 'vue/no-restricted-syntax': 'off' } },
  {
    // A module's variables are shared by all windows and users. Those in a component's setup belong to its window.
    files: ['src/**/*.ts'],
    ignores: ['src/runtime/**', '**/*.test.ts'],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector: ':matches(Program, Program > ExportNamedDeclaration) > VariableDeclaration[kind="let"]',
          message:
            'All windows and users share a module: keep what changes in a set-up function or in storage.',
        },
      ],
    },
  },
  {
    files: ['src/pages/**', 'src/subjects/**'],
    ignores: ['**/*.test.ts'],
    rules: {
      'no-restricted-globals': [
        'error',
        ...PHONE.map((name) => ({
          name,
          message: 'Pages and subjects reach the phone through their window, useWindow(), and src/runtime.',
        })),
      ],
    },
  },
)
