import {
  ApplicationRef,
  createComponent,
  DOCUMENT,
  effect,
  EnvironmentInjector,
  inject,
  untracked,
} from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { filter, ignoreElements, merge, Observable, take, tap } from 'rxjs';
import { NativeService } from '#app/core/device/native-service';
import { LoadFailure } from '#app/core/load-failure/load-failure';
import { LoadFailureService } from '#app/core/load-failure/load-failure-service';
import { isSignedIn } from '#app/core/session/signed-in';
import { settingsPending } from '#app/core/settings/actions';
import { selectSettingsError, selectSettingsFetched } from '#app/core/settings/selectors';
import { IdentityProvider } from '../auth/identity-provider/identity-provider';
import { TokenLink } from '../auth/external/token-link';
import { fetchSignedInCode } from './first-code';

/** The first screen waits for the end of it. */
export function startClient(): Observable<unknown> | Promise<unknown> {
  placeLoadFailure();
  inject(TokenLink);
  // The phone app brings the client along to let a person choose the country, and with it the server.
  const nativeService = inject(NativeService);
  return nativeService.isNativeApplication() || nativeService.isDebug()
    ? inject(Router).navigateByUrl('/select-country', { replaceUrl: true })
    : loadSettings();
}

/** Only a failure brings it to life: every start would pay for it. */
function placeLoadFailure(): void {
  const application = inject(ApplicationRef);
  const environmentInjector = inject(EnvironmentInjector);
  const { hasFailed } = inject(LoadFailureService);
  const hostElement = inject(DOCUMENT).querySelector('kav-load-failure');
  if (!hostElement) return;
  const watch = effect(() => {
    if (!hasFailed()) return;
    watch.destroy();
    const { hostView } = untracked(() => createComponent(LoadFailure, { environmentInjector, hostElement }));
    application.attachView(hostView);
  });
}

function loadSettings(): Observable<unknown> {
  const loadFailure = inject(LoadFailureService);
  const store = inject(Store);
  const load = () => store.dispatch(settingsPending());
  load();
  loadFailure.watchStart();
  if (isSignedIn()) void fetchSignedInCode();
  else void inject(IdentityProvider).readSettings();
  return merge(
    store.select(selectSettingsFetched).pipe(filter(Boolean)),
    store.select(selectSettingsError).pipe(
      filter(Boolean),
      tap(() => loadFailure.offerRetry(load)),
      ignoreElements(),
    ),
  ).pipe(take(1));
}
