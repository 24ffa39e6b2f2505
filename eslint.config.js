import { defineConfig } from 'eslint/config'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'
import { importDirection } from './scripts/lint-imports.mjs'

const PHONE = (
  'window self globalThis document navigator location history open close alert confirm prompt ' +
  'localStorage sessionStorage indexedDB caches fetch XMLHttpRequest WebSocket ' +
  'setTimeout clearTimeout setInterval clearInterval requestAnimationFrame'
).split(' ')
const layout = Object.entries(vue.rules ?? {}).filter(([, rule]) => rule.meta?.type === 'layout')

// The syntax tree of a component lacks its styles, so this rule reads the file's text.
/** @type {import("eslint").Rule.RuleModule} */
const textSizes = {
  create: ({ sourceCode, report }) => ({
    Program() {
      for (const { index } of sourceCode.text.matchAll(/\b(font|font-size|line-height): *[\d.]+px/g))
        report({
          loc: sourceCode.getLocFromIndex(index),
          message: "Texts follow the user's size: take a --size token, and a plain number for line-height.",
        })
    },
  }),
}

export default defineConfig(
  { ignores: ['dist/', '.generated/', 'test-results/', 'public/'] },
  ts.configs.recommended,
  vue.configs['flat/recommended'],
  {
    plugins: { house: { rules: { imports: importDirection, 'text-sizes': textSizes } } },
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
