/*
 * Checks how RememberedAccount keeps, restores and forgets credentials in a browser and in the
 * phone app, with the real encryption and localStorage. The function start builds the service
 * around a stubbed deployment and, for the phone, a secure storage made of a Map. Both stubs look
 * at the shared settings and phone variables when they are called, so a test can change the key
 * between remembering and restoring. The hook before each test puts these two back.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore, Store } from '@ngrx/store';
import { Deployment, DeploymentSettings } from '#app/core/config/deployment';
import { NativeShell } from '#app/core/device/native-shell';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { initialSettingsState } from '#app/core/settings/state';
import { RememberedAccount } from './remembered-account';

/**
 * The umlaut takes two bytes in UTF-8, so the round trip also shows that the encoding loses
 * nothing.
 */
const account = { userName: 'ann', password: 'pässword "1"' };
const nobody = { userName: '', password: '' };
/**
 * Reads the raw entries by their literal names, so a changed storage key would fail here.
 */
const stored = () => [localStorage.getItem('username'), localStorage.getItem('password')];

describe('RememberedAccount', () => {
  const settings: DeploymentSettings = {};
  const phone = new Map<string, string>();
  const secureStorage = {
    get: async (name: string) => phone.get(name) ?? null,
    set: async (name: string, value: string) => void phone.set(name, value),
  };

  // Without a NativeShell the optional injection in the service gives null, and it works as in a
  // browser.
  function start(isInPhoneApp = false): RememberedAccount {
    TestBed.configureTestingModule({
      providers: [
        provideStore({ settings: settingsReducer }),
        { provide: Deployment, useValue: { read: async () => settings } },
        isInPhoneApp ? { provide: NativeShell, useValue: { secureStorage } } : [],
      ],
    });
    // Without saveAccount the service would pass over the phone's storage even inside the app.
    TestBed.inject(Store).dispatch(settingsFetched({ ...initialSettingsState.data, saveAccount: true }));
    return TestBed.inject(RememberedAccount);
  }

  beforeEach(() => {
    phone.clear();
    settings.encryptSecretKey = '00112233445566778899aabbccddeeff';
  });

  it('keeps both encrypted, each time differently, and forgets them when asked', async () => {
    const remembered = start();
    await remembered.remember(account);
    const first = stored();
    expect(localStorage.getItem('rememberMe')).toBe('true');
    expect(first).toEqual([expect.stringMatching(/^sealed\./), expect.stringMatching(/^sealed\./)]);
    expect(await remembered.restore()).toEqual(account);
    await remembered.remember(account);
    // Salt and iv are drawn anew for each text, so the same password never looks the same twice in
    // practice.
    expect(stored()[1]).not.toBe(first[1]);

    await remembered.remember(null);
    // Forgetting writes two empty entries instead of removing them.
    expect(stored()).toEqual(['', '']);
    expect(localStorage.getItem('rememberMe')).toBe('false');
    expect(await remembered.restore()).toEqual(nobody);
  });

  it('keeps the user name alone where the deployment has no key', async () => {
    // Without a key the name is stored as plain text and the password is dropped.
    settings.encryptSecretKey = undefined;
    const remembered = start();
    await remembered.remember(account);
    expect(stored()).toEqual(['ann', '']);
    expect(await remembered.restore()).toEqual({ userName: 'ann', password: '' });
  });

  // All four leave entries that begin with 'sealed.', so the service takes them for sealed ones.
  // Another key fails at decryption, a missing key ends before it, and atob refuses both '%' and
  // an 'A' after complete base64. Each way must end in empty fields.
  it.each<[string, () => void]>([
    ['another key', () => (settings.encryptSecretKey = 'ffeeddccbbaa99887766554433221100')],
    ['a key taken away', () => (settings.encryptSecretKey = undefined)],
    ['changed entries', () => ['username', 'password'].forEach((key) => (localStorage[key] += 'A'))],
    ['rubbish', () => ['username', 'password'].forEach((key) => (localStorage[key] = 'sealed.%'))],
  ])('leaves the fields empty after %s, and logs nothing', async (_, change) => {
    const log = vi.spyOn(console, 'error');
    const remembered = start();
    await remembered.remember(account);
    change();
    expect(await remembered.restore()).toEqual(nobody);
    expect(log).not.toHaveBeenCalled();
  });

  it('keeps them in the secure storage of a phone and nowhere else', async () => {
    const remembered = start(true);
    await remembered.remember(account);
    expect([...phone.values()]).toEqual([account.userName, account.password]);
    // After the phone, the browser's entries are overwritten with empty ones, so no copy is left
    // there.
    expect(stored()).toEqual(['', '']);
    expect(await remembered.restore()).toEqual(account);
    await remembered.forgetPassword();
    expect(await remembered.restore()).toEqual({ userName: 'ann', password: '' });
    await remembered.remember(null);
    expect(await remembered.restore()).toEqual(nobody);
  });

  it.each<[string, (remembered: RememberedAccount) => void | Promise<void>]>([
    ['at a sign-out', (remembered) => remembered.forgetPassword()],
    ['for the next user', (remembered) => remembered.offer('eva')],
  ])('lets nobody in with a password that the phone refuses to forget %s', async (_, forget) => {
    const remembered = start(true);
    await remembered.remember(account);
    vi.spyOn(console, 'warn').mockReturnValue();
    // From here on each write to the phone fails, as if it were locked.
    const refusal = vi.spyOn(secureStorage, 'set').mockRejectedValue(new Error('locked'));
    await forget(remembered);
    // The service removes the browser's password entry before it tries the phone, and on reading
    // takes the missing entry as a sign that the password is forgotten. The name is still 'ann' in
    // both cases, because the new one could not be written either.
    expect(await remembered.restore()).toEqual({ userName: 'ann', password: '' });
    // The phone still holds the password, so the empty field above is the service's doing.
    expect(phone.get('password')).toBe(account.password);
    // The stub is shared by the whole suite; left in place, the refusal would reach later tests.
    refusal.mockRestore();
  });

  it('offers a new user his name alone, and takes nothing from whoever is signed in', async () => {
    const remembered = start();
    await remembered.remember(account);
    // This entry makes the service see somebody as signed in, so the first offer changes nothing.
    localStorage.setItem('bearer_token', '{}');
    remembered.offer('eva');
    expect(await remembered.restore()).toEqual(account);
    localStorage.removeItem('bearer_token');
    remembered.offer('eva');
    // There is no wait after offer itself, because restore waits for pending changes.
    expect(await remembered.restore()).toEqual({ userName: 'eva', password: '' });
  });
});
