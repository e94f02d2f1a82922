/*
 * Checks how NativeService tells a browser from the phone app, and the app's start page from a
 * country's site. Each case builds the service with a made-up host name and shell, then compares
 * its answers. The second group follows the shell's id and build number into the details that the
 * service returns.
 */
import { DOCUMENT } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MobileAppEdition, NativePlatform } from './native-app-state';
import { NativeService } from './native-service';
import { NativeShell } from './native-shell';

/**
 * A null shell plays the browser. The real window has to be there because MobileService reads the
 * user agent from it.
 */
const start = (hostname: string, shell: object | null) => {
  TestBed.configureTestingModule({
    providers: [
      { provide: DOCUMENT, useValue: { location: { hostname }, defaultView: window } },
      { provide: NativeShell, useValue: shell },
    ],
  });
  return TestBed.inject(NativeService);
};

// The start page takes both a shell and a local host name; either one alone gives false.
it.each([
  ['a browser', 'cz.example.test', null, { source: false, start: false }],
  ['a browser on a local server', 'localhost', null, { source: false, start: false }],
  ["the phone app on a country's site", 'cz.example.test', {}, { source: true, start: false }],
  ['the start page of the phone app', 'localhost', {}, { source: true, start: true }],
])('knows %s', (_, hostname, shell, expected) => {
  const service = start(hostname, shell);
  expect({ source: service.isNativeSource(), start: service.isNativeApplication() }).toEqual(expected);
});

// The edition follows from the id alone once the platform is a phone, so an id ending in ".ios"
// still gives ZUB on Android. An unlisted id leaves the edition out.
it.each([
  ['android', 'com.brevanto.zub.ios', MobileAppEdition.ZUB],
  ['ios', 'com.brevanto.velmor', MobileAppEdition.VELMORS],
  ['android', 'com.brevanto.other', undefined],
] as const)('describes the %s app %s', async (platform, id, mobileApp) => {
  const details = await start('localhost', {
    platform,
    getAppInfo: async () => ({ id, build: '245' }),
  }).getNativeAppDetails();
  expect(details).toEqual({
    isMobileApp: true,
    platform: platform === 'ios' ? NativePlatform.IOS : NativePlatform.ANDROID,
    packageName: id,
    appVersion: '245',
    versionCode: 245,
    ...(mobileApp === undefined ? {} : { mobileApp }),
  });
});
