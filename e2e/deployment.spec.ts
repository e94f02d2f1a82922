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
    expect(checkDeployment(settings, release)).toEqual([expect.stringMatching(problem)]);
  });
}

test('a deployment without a slip passes', () => {
  expect(checkDeployment(usualSettings)).toEqual([]);
  expect(checkDeployment({ country: 'CZ', paymentPages, cardPages: '/cards' }, release)).toEqual([]);
});
