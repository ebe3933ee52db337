/*
 * Builds the lint rules from a list of entries, where a later one overrides an earlier one for the
 * files that both match. Shared presets come first, then prettier switches off rules that concern
 * formatting, then the project's own choices follow. The last entry covers the sources below src/
 * without their tests, and adds checks that need types as well as the floors rule.
 */
import js from '@eslint/js'
import prettier from 'eslint-config-prettier'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'
import { floors } from './build/floors.js'

/**
 * Keep 'no-undef': 'off' behind js.configs.recommended, which turns that rule on.
 */
export default ts.config(
  { ignores: ['.cache', 'dist', 'dist-desk', 'test-results', 'playwright-report'] },
  js.configs.recommended,
  ...ts.configs.recommended,
  ...vue.configs['flat/recommended'],
  prettier,
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: ts.parser } },
  },
  {
    rules: {
      // TypeScript knows the globals better than a list would.
      'no-undef': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', caughtErrors: 'none' }],
      // A prop that may be missing says so in its type.
      'vue/require-default-prop': 'off',
      'vue/multi-word-component-names': 'off',
      'vue/attributes-order': 'off',
    },
  },
  {
    files: ['src/**/*.{ts,vue}'],
    ignores: ['**/*.test.ts'],
    languageOptions: {
      parserOptions: { projectService: true, extraFileExtensions: ['.vue'], tsconfigRootDir: import.meta.dirname },
    },
    plugins: { velmora: { rules: { floors } } },
    rules: {
      'velmora/floors': 'error',
      '@typescript-eslint/no-floating-promises': 'error',
      'no-restricted-syntax': [
        'error',
        {
          selector: 'CallExpression[callee.property.name=/^(findLast|findLastIndex|toReversed|toSorted|toSpliced)$/]',
          message: 'Phones with Chrome 93 do not know it, and the build does not add it.',
        },
      ],
    },
  },
)
