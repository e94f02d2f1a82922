/*
 * Checks how the client finds the phone app around it and talks to it, with fakes put on the
 * global object in place of what the app would add. Each test sets up a platform and the plug-ins
 * it needs, then watches whether a call reaches the page's broadcaster or a plug-in.
 */
import { findPhoneApp, PhoneAppPage } from './phone-app';

const page = globalThis as PhoneAppPage;

/**
 * Sets the globals first and looks for the app afterwards, because findPhoneApp reads them at the
 * moment of the call.
 */
const start = (platform: string, plugIns: object = {}) => {
  const onPage = vi.fn();
  page.broadcaster = { fireNativeEvent: onPage };
  page.phoneApp = { getPlatform: () => platform, plugIns: plugIns as never };
  return { onPage, phoneApp: findPhoneApp() };
};

// The globals outlive a test, and the first one expects to find no phone app at all.
afterEach(() => {
  delete page.broadcaster;
  delete page.phoneApp;
});

it('is missing in a browser, whether or not the page knows the plug-ins', () => {
  expect(findPhoneApp()).toBeNull();
  expect(start('web').phoneApp).toBeNull();
});

it('speaks to the Android app by the page, and to the one for iOS by the plug-in, except about the country', () => {
  const android = start('android');
  android.phoneApp?.announce('opened', { contactId: 'c-1' });
  expect(android.onPage).toHaveBeenCalledExactlyOnceWith('opened', { contactId: 'c-1' });

  const byPlugIn = vi.fn(async () => undefined);
  const ios = start('ios', { Broadcaster: { fireNativeEvent: byPlugIn } });
  ios.phoneApp?.announce('opened', { contactId: 'c-1' });
  ios.phoneApp?.changeCountry('https://it.example.test');
  // The plug-in takes one object, so the name of the event is merged into its data, while the
  // page's broadcaster takes the two apart.
  expect(byPlugIn).toHaveBeenCalledExactlyOnceWith({ event: 'opened', contactId: 'c-1' });
  expect(ios.onPage).toHaveBeenCalledExactlyOnceWith('com.brevanto.event.change-country', {
    url: 'https://it.example.test',
  });
});

it('hands files over as text, and takes a password never kept for none', async () => {
  const writeFile = vi.fn(async () => undefined);
  // Stands for a key that was never written: the plug-in rejects, and the shell has to turn that
  // into null.
  const get = () => Promise.reject(new Error('Item with given key does not exist'));
  const { phoneApp } = start('android', { Filesystem: { writeFile }, SecureStoragePlugin: { get } });
  await phoneApp?.writeFile('file:///bill.pdf', new Blob(['%PDF']));
  // The reader's data URL is cut after its first comma, so "%PDF" arrives as the bare "JVBERg==".
  expect(writeFile).toHaveBeenCalledWith({ path: 'file:///bill.pdf', data: btoa('%PDF'), recursive: true });
  expect(await phoneApp?.secureStorage.get('password')).toBeNull();
});

it('goes on with a phone app that lacks a plug-in', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  const { phoneApp } = start('ios');
  expect(() => phoneApp?.announce('opened', {})).not.toThrow();
  // The missing plug-in throws inside an async method, so the caller gets a rejected promise. An
  // announcement catches the same error itself and only warns.
  await expect(phoneApp?.getAppInfo()).rejects.toThrow();
  expect(warn).toHaveBeenCalled();
});
