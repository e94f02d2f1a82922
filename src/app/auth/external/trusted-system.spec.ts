/*
 * Runs accepted and refused addresses through one filter against a single listed origin; only the
 * accepted ones may remain. The refused ones include a wrong scheme, a wrong port and an address
 * where games.example is merely the user name.
 */
import { isTrustedSystem } from './trusted-system';

it('gives the access token to the listed systems only', () => {
  const trusted = ['https://games.example/play?level=1'];
  const refused = [
    'http://games.example/play',
    'https://games.example.evil.test/',
    'https://games.example@evil.test/',
    'https://games.example:8443/',
    `blob:${location.origin}/1`,
    'javascript:alert(1)',
    '//games.example/play',
    '/promotions',
    `${location.origin}/promotions`,
    ['https://games.example/play'],
    undefined,
    null,
  ];
  expect(
    [...trusted, ...refused].filter((address) => isTrustedSystem(address, ['https://games.example'])),
  ).toEqual(trusted);
});
