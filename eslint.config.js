import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

/** The floors of the house, lowest first. A folder may use its own floor and those below, never one above. */
const floors = ['platform', 'texts', 'session', 'ui', 'articles']
const features = [
  'signin',
  'feed',
  'shares',
  'sharetools',
  'compose',
  'accounts',
  'interests',
  'notifications',
  'settings',
  'insights',
  'prospects',
  'sms',
  'email',
]

/** Keeps the files of a folder from importing what the patterns name. */
const without = (folder, group, message) => ({
  files: [`src/${folder}/**`],
  ignores: ['**/*.test.ts'],
  rules: { 'no-restricted-imports': ['error', { patterns: [{ group, message }] }] },
})

const floorRules = floors.map((folder, level) =>
  without(
    folder,
    [...floors.slice(level + 1), ...features, 'shell'].map(above => `@/${above}/**`),
    'A lower floor never imports a higher one: keep what it has to tell as state that the higher one watches.',
  ),
)

const screensOf = feature => [`@/${feature}/**/*.vue`, `@/${feature}/**/*Ctrl`]

const featureRules = features.map(feature =>
  without(
    feature,
    ['@/shell/**', ...features.filter(other => other !== feature).flatMap(screensOf)],
    'Features meet through a small module of the one that owns the thing, never through its screens.',
  ),
)

export default ts.config(
  { ignores: ['dist/', 'test-results/', 'playwright-report/'] },
  ts.configs.recommended,
  vue.configs['flat/recommended'],
  { files: ['**/*.vue'], languageOptions: { parserOptions: { parser: ts.parser } } },
  {
    rules: {
      eqeqeq: ['error', 'always', { null: 'ignore' }],
      'no-console': 'error',
      'no-undef': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }],
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      'vue/no-v-html': 'error',
      'vue/max-attributes-per-line': 'off',
      'vue/singleline-html-element-content-newline': 'off',
      'vue/multiline-html-element-content-newline': 'off',
      'vue/html-self-closing': 'off',
      'vue/html-indent': 'off',
      'vue/html-closing-bracket-newline': 'off',
      'vue/attributes-order': 'off',
      'vue/first-attribute-linebreak': 'off',
      'vue/component-api-style': ['error', ['script-setup']],
      'vue/block-lang': ['error', { script: { lang: 'ts' } }],
      'vue/define-macros-order': 'error',
    },
  },
  // The one place that draws markup, and only what has been through the sanitiser.
  { files: ['src/ui/Markup.vue'], rules: { 'vue/no-v-html': 'off' } },
  { files: ['server/**', 'bench/**', 'e2e/**', '*.config.*'], rules: { 'no-console': 'off' } },
  ...floorRules,
  ...featureRules,
)
