/*
 * Holds deployment settings and the web server's configuration to their rules without opening a
 * page. Settings go through checkDeployment, which returns a list of problems, empty when nothing
 * is wrong. The server's patterns are read out of its configuration and tried on sample paths.
 */
import { readFileSync } from 'node:fs';
import { expect, test } from '@playwright/test';
import usualSettings from '../sandbox/deployment.json' with { type: 'json' };
import { checkDeployment } from '../tools/headers.ts';

const paymentPages = ['https://pay.example.test'];
const release = 'CZ 2026-12-30 12:41 b85a1e31';

for (const [settings, problem] of [
  [{ paymentPage: paymentPages }, /no setting "paymentPage"/],
  [{ paymentPages: paymentPages[0] }, /"paymentPages" has to be a list/],
  [{ outsideSystems: ['https://games.example.test/'] }, /"outsideSystems" takes origins/],
  [{ paymentPages, cardPages: 'https://cards.example.test/new' }, /lacks the origin of "cardPages"/],
  [{ country: 'VN' }, /for VN, and the build is "CZ 2026/],
] as const) {
  test(`a deployment is refused: ${problem.source}`, () => {
    // The list has to hold exactly one message, so a row may break one rule only.
    expect(checkDeployment(settings, release)).toEqual([expect.stringMatching(problem)]);
  });
}

test('a deployment without a slip passes', () => {
  expect(checkDeployment(usualSettings)).toEqual([]);
  expect(checkDeployment({ country: 'CZ', paymentPages, cardPages: '/cards' }, release)).toEqual([]);
});

test('the web server tells pages from files', () => {
  const places = readFileSync('docs/nginx.conf', 'utf8').matchAll(/location ~ "(.+)" \{/g);
  const patterns = [...places].map(([, pattern = '']) => new RegExp(pattern));
  const isFile = (path: string) => patterns.some((pattern) => pattern.test(path));
  const pages = [
    '/',
    '/index.html',
    '/orders/CO1100',
    '/payment-process/CO1100/100.5',
    '/brands/Radler 0.0',
    '/self-registration/7;email=ann@bar.example',
  ];
  const files = ['/main-7DrOiFvg.js', '/ngsw.json', '/media/a-73D4B288.woff2', '/pictures/1_thumb_64x64.png'];
  // The filter keeps the order of the list, so equality proves both halves: every file matches
  // some pattern and no page does, not even "/brands/Radler 0.0" with its dot.
  expect([...pages, ...files].filter(isFile)).toEqual(files);
});
