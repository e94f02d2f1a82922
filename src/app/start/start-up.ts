import { DOCUMENT, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Title } from '@angular/platform-browser';
import { Store } from '@ngrx/store';
import { CmsImageType } from '#app/api/cms/types';
import { cmsImagesPending } from '#app/core/cms-images/cms-images';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { StorageKey } from '#app/core/config/storage-key';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { updateAppDetails } from '#app/core/device/native-app-state';
import { NativeService } from '#app/core/device/native-service';
import { NativeShell } from '#app/core/device/native-shell';
import { FeaturesService } from '#app/core/features/features-service';
import { isSignedIn, signedOut } from '#app/core/session/signed-in';
import { hasModeSwitch, isAppOnline } from '#app/core/settings/app-mode';
import { selectSettingsData } from '#app/core/settings/selectors';
import { workOnline } from '#app/core/settings/work-online';
import { StorageService } from '#app/core/storage/storage-service';
import { StyleService } from '#app/core/styles/style-service';
import { pageGlobals } from './page-globals';
import { loadUserData } from './user-data';

/** What begins together with the first screen. None of it holds the screen back. */
export function startUp(): void {
  const configuration = inject(ConfigurationService);
  const settings = inject(Store).selectSignal(selectSettingsData)();

  inject(Title).setTitle(configuration.getAppTitle());
  void inject(StyleService).initialize();
  leaveLostOfflineMode();
  loadUserData();
  Object.assign(
    inject(DOCUMENT).defaultView ?? {},
    pageGlobals(settings, Boolean(injectCountryRules().isVuzozeB2b)),
  );
  inject(Store).dispatch(
    cmsImagesPending(isSignedIn() ? [CmsImageType.PageHeaderLogo] : Object.values(CmsImageType)),
  );
  rememberPlatform();
}

/** The brewer may have switched off what leads back from it. */
function leaveLostOfflineMode(): void {
  const configuration = inject(ConfigurationService).getCurrentConfiguration();
  if (isAppOnline() || hasModeSwitch(inject(FeaturesService).Pwa, configuration)) return;
  workOnline(inject(StorageService), inject(Store));
}

function rememberPlatform(): void {
  const nativeService = inject(NativeService);
  const shell = inject(NativeShell, { optional: true });
  const store = inject(Store);
  try {
    localStorage.setItem(StorageKey.clientName, shell?.platform ?? 'web');
  } catch (error) {
    console.error('Error occured', error);
  }
  if (!shell) return;
  const rememberApp = () =>
    void nativeService
      .getNativeAppDetails()
      .then((details) => store.dispatch(updateAppDetails(details)))
      .catch((error: unknown) => console.warn('The phone app tells nothing about itself', error));
  rememberApp();
  // A sign-out empties the store, and the app is still the same for the next user.
  signedOut().pipe(takeUntilDestroyed()).subscribe(rememberApp);
}
