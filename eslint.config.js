/*
 * Puts together the lint rules, among them one set per folder of `src/` that keeps imports flowing
 * in one direction. The position of a folder in `order` decides what it may import, so moving a
 * name in the lists changes the rules. Where several entries set the same rule for a file, the
 * last one counts, which is why the exceptions follow the general rules.
 */
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

/** The folders of `src/`, lowest first. Each imports only from itself and the folders before it. */
const floors = ['platform', 'texts', 'session', 'ui', 'articles']
/**
 * The order counts here as well: `feed` may import from `shares`, but `shares` not from `feed`.
 */
const features = [
  'email',
  'picture-editor',
  'sms',
  'shares',
  'insights',
  'notifications',
  'interests',
  'feed',
  'sharetools',
  'compose',
  'prospects',
  'signin',
  'accounts',
  'settings',
]
const order = [...floors, ...features, 'shell']

const everythingIn = folder => `@/${folder}/**`
const screensOf = folder => [`@/${folder}/**/*.vue`, `@/${folder}/**/*Ctrl`]

/**
 * For `sms`, the first pattern bars everything from `shares` up to `shell`, and the second bars
 * the screens and controllers of the other features, even lower ones such as `email`. For `shell`,
 * the last folder, both groups are empty and get filtered out, so it may import from anywhere.
 * Tests are exempt.
 */
const folderRules = order.map((folder, level) => ({
  files: [`src/${folder}/**`],
  ignores: ['**/*.test.ts'],
  rules: {
    'no-restricted-imports': [
      'error',
      {
        patterns: [
          {
            group: order.slice(level + 1).map(everythingIn),
            message: 'Import only from lower folders. To tell a higher folder something, keep state that it can watch.',
          },
          {
            group: folder === 'shell' ? [] : features.filter(other => other !== folder).flatMap(screensOf),
            message: 'Import no screen or controller of another feature: put what both need into a small module.',
          },
        ].filter(({ group }) => group.length),
      },
    ],
  },
}))

/**
 * An entry with nothing but `ignores` applies to the whole configuration, so these folders aren't
 * linted at all.
 */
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
      'vue/no-restricted-syntax': [
        'error',
        {
          selector:
            "VElement[name=/^(img|video|audio|source)$/] > VStartTag > VAttribute[key.argument.name=/^(src|srcset|poster)$/] > VExpressionContainer > :not(CallExpression[callee.name='mediaAddress'], [property.name='appIcon'])",
          message: 'Write mediaAddress(…): an address from outside must not trigger an action on our server.',
        },
        {
          selector:
            "VElement[name='form'] > VStartTag > VAttribute[key.argument.name='submit'], VStartTag:has(> VAttribute[key.name='class'][value.value=/button-primary/]) > VAttribute[key.argument.name='click']",
          message: 'Write v-press: a form or a main button starts what it does only once.',
        },
      ],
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
  // The only component that draws markup, which has to be sanitised.
  { files: ['src/ui/Markup.vue'], rules: { 'vue/no-v-html': 'off' } },
  { files: ['server/**', 'bench/**', 'e2e/**', '*.config.*'], rules: { 'no-console': 'off' } },
  ...folderRules,
)
