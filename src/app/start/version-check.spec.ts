import { TestBed } from '@angular/core/testing';
import { provideStore, Store } from '@ngrx/store';
import { firstValueFrom, Subject } from 'rxjs';
import { NewClient } from '#app/core/routing/new-client';
import { settingsFetched } from '#app/core/settings/actions';
import { offlineSince, onlineMode } from '#app/core/settings/app-mode';
import { settingsReducer } from '#app/core/settings/reducer';
import { SettingsService } from '#app/core/settings/settings-service';
import { initialSettingsState } from '#app/core/settings/state';
import { VersionCheck } from './version-check';

describe('VersionCheck', () => {
  const clearSettingCache = vi.fn(async () => undefined);
  let check: VersionCheck;
  const stored = () =>
    ['storeFrontVersion', 'themeVersion', 'New_Version_Update'].map((key) => localStorage[key]);

  beforeEach(() => {
    clearSettingCache.mockClear();
    TestBed.configureTestingModule({
      providers: [
        provideStore({ settings: settingsReducer }),
        { provide: SettingsService, useValue: { clearSettingCache } },
      ],
    });
    const settings = { ...initialSettingsState.data, storefrontVersion: '3.2', themeVersion: '1.1' };
    TestBed.inject(Store).dispatch(settingsFetched(settings));
    check = TestBed.inject(VersionCheck);
  });

  it('notes the versions of a first visit, which has nothing to purge', async () => {
    expect(await check.purgeOutdated()).toBe(false);
    expect(stored()).toEqual(['3.2', '1.1', undefined]);
    expect(clearSettingCache).not.toHaveBeenCalled();
  });

  it.each([
    ['3.1', '1.1'],
    ['3.2', '1.0'],
  ])('purges once when the server has moved on from %s and %s', async (storefront, theme) => {
    localStorage.setItem('storeFrontVersion', storefront);
    localStorage.setItem('themeVersion', theme);
    expect([await check.purgeOutdated(), await check.purgeOutdated()]).toEqual([true, false]);
    expect(stored()).toEqual(['3.2', '1.1', undefined]);
    expect(check.newVersions()).toBe(1);
  });

  it.each([null, undefined])('takes the version %s for unknown, not for new', async (themeVersion) => {
    await check.purgeOutdated();
    const settings = { ...initialSettingsState.data, storefrontVersion: '3.2', themeVersion };
    TestBed.inject(Store).dispatch(settingsFetched(settings));
    expect(await check.purgeOutdated()).toBe(false);
    expect(stored()).toEqual(['3.2', '1.1', undefined]);
  });

  it('purges once when a new client is ready', async () => {
    await check.purgeOutdated();
    TestBed.inject(NewClient).note();
    expect([await check.purgeOutdated(), await check.purgeOutdated()]).toEqual([true, false]);
    expect(stored()).toEqual(['3.2', '1.1', 'UPDATED']);
  });

  it('leaves a user without a network what he has, and purges when he comes back', async () => {
    await check.purgeOutdated();
    TestBed.inject(NewClient).note();
    localStorage.setItem('mode', JSON.stringify(offlineSince(0)));
    expect(await check.purgeOutdated()).toBe(false);
    expect(clearSettingCache).not.toHaveBeenCalled();
    localStorage.setItem('mode', JSON.stringify(onlineMode));
    expect(await check.purgeOutdated()).toBe(true);
  });

  it('notes a version only when all is purged, so that a reload in the middle purges again', async () => {
    localStorage.setItem('storeFrontVersion', '3.1');
    const purged = new Subject<undefined>();
    clearSettingCache.mockReturnValueOnce(firstValueFrom(purged));
    const purge = check.purgeOutdated();
    expect(await check.purgeOutdated()).toBe(false);
    expect(stored()[0]).toBe('3.1');
    purged.next(undefined);
    expect(await purge).toBe(true);
    expect(stored()[0]).toBe('3.2');
    expect(clearSettingCache).toHaveBeenCalledOnce();
  });
});
