/*
 * Checks how the provider's settings are read, stored and turned into an MSAL configuration. The
 * first group puts a fake fetch under readSettings and compares the two stored flags and the isOn
 * signal with the answer; the second calls clientConfiguration directly, without a client or a
 * server.
 */
import { TestBed } from '@angular/core/testing';
import type { AzureAdSettings } from '#app/api/settings/types';
import { IdentityProvider } from './identity-provider';
import { clientConfiguration } from './identity-provider-client';

/**
 * It has no authMode, so each case has to add its own.
 */
const tenant: AzureAdSettings = {
  enabled: true,
  instance: 'https://idp.test/',
  tenantId: 'tenant-1',
  tenantName: 'brewer',
  clientId: 'c-1',
  policies: { SignUpSignInPolicyId: 'sign-up' },
};

describe('IdentityProvider', () => {
  // Business flag first, consumer flag second, which is the order of the expected pairs below.
  const flags = () =>
    ['idp-auth-enabled', 'idp-auth-enabled-for-b2c'].map((key) => localStorage.getItem(key));
  afterEach(() => vi.unstubAllGlobals());

  // The error page arrives as a reply, but its HTML fails to parse as JSON, so it counts as
  // switched off just like a lost connection.
  it.each([
    ['a business tenant', async () => Response.json({ ...tenant, authMode: 'B2B' }), ['true', 'false']],
    ['a consumer tenant', async () => Response.json({ ...tenant, authMode: 'B2C' }), ['false', 'true']],
    ['none', async () => Response.json({ enabled: false, authMode: 'B2C' }), ['false', 'false']],
    ['an error page', async () => new Response('<html></html>'), ['false', 'false']],
    ['no connection', () => Promise.reject(new TypeError('offline')), ['false', 'false']],
  ])('replaces what an earlier start has stored: %s', async (_, answer, expected) => {
    localStorage.setItem('idp-auth-enabled', 'true');
    // Both flags must be stored before the service is injected, because it reads them once, when
    // it is created.
    localStorage.setItem('idp-auth-enabled-for-b2c', 'true');
    vi.stubGlobal('fetch', answer);
    const identityProvider = TestBed.inject(IdentityProvider);
    expect(identityProvider.isOn()).toBe(true);
    await identityProvider.readSettings();
    expect(flags()).toEqual(expected);
    expect(identityProvider.isOn()).toBe(expected.includes('true'));
  });

  it.each([
    ['B2B', 'https://idp.test/tenant-1', 'localStorage'],
    ['B2C', 'https://idp.test/brewer/sign-up', 'sessionStorage'],
  ] as const)('is reached at the %s tenant', (authMode, authority, cacheLocation) => {
    const configuration = clientConfiguration({ ...tenant, authMode });
    expect(configuration).toMatchObject({ auth: { clientId: 'c-1', authority }, cache: { cacheLocation } });
  });
});
