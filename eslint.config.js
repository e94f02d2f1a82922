import ngrx from '@ngrx/eslint-plugin';
import angular from 'angular-eslint';
import { readdirSync } from 'node:fs';
import tseslint from 'typescript-eslint';

const foundation = ['api', 'core', 'ui'];
const areas = readdirSync(new URL('src/app', import.meta.url), { withFileTypes: true })
  .filter((entry) => entry.isDirectory())
  .map((entry) => entry.name);
const features = areas.filter((area) => !foundation.includes(area) && area !== 'start');

/** Used on any page, they would join the first load: the bundler splits by file, and theirs is in it. */
const heavyPipes = {
  name: '@angular/common',
  importNames: ['CurrencyPipe', 'DatePipe', 'DecimalPipe', 'PercentPipe', 'formatDate', 'formatNumber'],
  message: 'Use the pipes of ui/pipes.',
};
const forbid = (files, group, message) => ({
  files,
  rules: { 'no-restricted-imports': ['error', { paths: [heavyPipes], patterns: [{ group, message }] }] },
});

export default tseslint.config(
  {
    ignores: [
      'dist*',
      '.angular',
      'coverage',
      'playwright-report',
      'test-results',
      'src/workers',
      'src/scripts',
    ],
  },
  {
    files: ['**/*.ts'],
    extends: [...tseslint.configs.recommended, ...tseslint.configs.stylistic],
    languageOptions: { parserOptions: { projectService: true, tsconfigRootDir: import.meta.dirname } },
    rules: {
      '@typescript-eslint/consistent-type-imports': 'off',
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      'max-lines': ['error', { max: 400, skipBlankLines: true, skipComments: true }],
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [
      ...angular.configs.tsRecommended,
      ...ngrx.configs.store,
      ...ngrx.configs.effects,
      ...ngrx.configs.operators,
    ],
    processor: angular.processInlineTemplates,
    rules: {
      // Names of selectors, outputs and actions are part of the contract.
      '@angular-eslint/component-selector': 'off',
      '@angular-eslint/directive-selector': 'off',
      '@angular-eslint/no-output-on-prefix': 'off',
      '@ngrx/good-action-hygiene': 'off',
      '@ngrx/prefix-selectors-with-select': 'off',
      '@ngrx/prefer-effect-callback-in-block-statement': 'off',
    },
  },
  {
    files: ['src/**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
  },
  // The foundation knows no feature area.
  forbid(
    foundation.map((area) => `src/app/${area}/**`),
    [...features, 'start'].map((area) => `#app/${area}/**`).concat('#app/app*'),
    'api, core and ui know no feature area.',
  ),
  // A feature area uses of another one only what that area offers in its index file.
  ...features.map((area) =>
    forbid(
      [`src/app/${area}/**`],
      features
        .filter((other) => other !== area)
        .flatMap((other) => [`#app/${other}/**`, `!#app/${other}/index`])
        .concat('#app/app*', '#app/start/**'),
      'Import from the index file of the other area.',
    ),
  ),
);
