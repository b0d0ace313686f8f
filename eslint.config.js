import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

/** The floors of the house, lowest first. A folder may use its own floor and those below, never one above. */
const floors = [['platform'], ['texts'], ['session'], ['ui']]
const screens =
  '@/{signin,feed,shares,sharetools,compose,accounts,interests,notifications,settings,insights,prospects,sms,email}/**'

const floorRules = floors.map((folders, level) => ({
  files: folders.map(folder => `src/${folder}/**`),
  ignores: ['**/*.test.ts'],
  rules: {
    'no-restricted-imports': [
      'error',
      {
        patterns: [
          {
            group: [
              ...floors.slice(level + 1).flatMap(above => above.map(folder => `@/${folder}/**`)),
              screens,
              '@/shell/**',
            ],
            message:
              'A lower floor never imports a higher one: keep what it has to tell as state that the higher one watches.',
          },
        ],
      },
    ],
  },
}))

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
)
