/*
 * Renders `ForceUpgrade` with a made-up shell, deployment, country and settings, and looks whether
 * its dialog appears. `open` builds the whole scene from defaults that do ask for an upgrade, so
 * each case names only what differs. It returns the page once the service has read the app and the
 * view has settled.
 */
import { TestBed } from '@angular/core/testing';
import type { AppSettings, MinimumBuilds } from '#app/api/settings/types';
import { Deployment } from '#app/core/config/deployment';
import { OPCO_CONFIGURATION, opcoConfiguration } from '#app/core/config/opco-configuration';
import { NativeShell } from '#app/core/device/native-shell';
import { settingsFetched } from '#app/core/settings/actions';
import { initialSettingsState } from '#app/core/settings/state';
import { startStore } from '../../../testing/store-test-bed';
import { ForceUpgrade } from './force-upgrade';

interface Case {
  platform?: 'android' | 'ios';
  id?: string;
  build?: string;
  environment?: string;
  country?: string;
  zub?: MinimumBuilds;
  appStorePages?: Record<string, string>;
}

const iosPage = 'https://apps.example.test/zub';

/**
 * Build 119 lies below the Android limit of 120. The two iOS limits are far apart, 120 and 1, so
 * an iPhone in 'ACC' is asked only if the 'dev' one is read.
 */
async function open({
  platform = 'android',
  id = 'com.brevanto.zub',
  build = '119',
  environment = 'PROD',
  country = 'CZ',
  zub = { prodAndroidMinimumVersion: 120, devIosMinimumVersion: 120, prodIosMinimumVersion: 1 },
  appStorePages = { 'com.brevanto.zub.ios': iosPage },
}: Case) {
  const openUrl = vi.fn(async () => undefined);
  const { store } = startStore(
    { provide: NativeShell, useValue: { platform, openUrl, getAppInfo: async () => ({ id, build }) } },
    { provide: Deployment, useValue: { read: async () => ({ appStorePages }) } },
    { provide: OPCO_CONFIGURATION, useValue: { ...opcoConfiguration, currentConfigurationName: country } },
  );
  const settings = { ...initialSettingsState.data, environment, forAppUpgradeFields: { zub } };
  store.dispatch(settingsFetched(settings as AppSettings));
  const fixture = TestBed.createComponent(ForceUpgrade);
  // Shows that the shell has answered. The build is stored before the store page is known, so this
  // wait alone is not enough.
  await vi.waitFor(() => expect(localStorage.getItem('app_versioln')).toBe(build));
  // The search for the store page and the assignments after it hang on promises that are already
  // resolved, so they are through before this timer fires.
  await new Promise((resolve) => setTimeout(resolve));
  await fixture.whenStable();
  return { page: fixture.nativeElement as HTMLElement, openUrl };
}

// A build left in storage would end the wait in `open` at once for the next test.
afterEach(() => localStorage.clear());

// The flag says whether the dialog is expected, and the last entry replaces defaults of `open`.
// Apart from the two cases that expect it, each takes away one condition of the upgrade.
it.each<[string, boolean, Case]>([
  ['a build below the least one', true, {}],
  ['the least build', false, { build: '120' }],
  ['a build without a number', false, { build: '1.2.3' }],
  [
    'a phone with iOS, by its own limit',
    true,
    { platform: 'ios', id: 'com.brevanto.zub.ios', environment: 'ACC' },
  ],
  [
    'an app without a page in its store',
    false,
    { platform: 'ios', id: 'com.brevanto.zub.ios', environment: 'ACC', appStorePages: {} },
  ],
  ['an unknown environment', false, { environment: 'TEST' }],
  ['an unknown app', false, { id: 'com.brevanto.other' }],
  ['a country that lets all builds in', false, { country: 'VN' }],
  ['a server without limits', false, { zub: {} }],
])('asks for an upgrade of %s: %s', async (_, isAsked, given) => {
  const { page } = await open(given);
  expect(page.querySelector('.modal__title') !== null).toBe(isAsked);
});

it('leads to the store, and stays', async () => {
  const { page, openUrl } = await open({});
  page.querySelector('button')?.click();
  // Escape would close an ordinary dialog; this one has to stay, with its single button.
  document.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
  // The one call must come from the click, so the key may not open the store a second time.
  expect(openUrl).toHaveBeenCalledExactlyOnceWith(
    'https://play.google.com/store/apps/details?id=com.brevanto.zub',
  );
  expect(page.querySelectorAll('button')).toHaveLength(1);
});
