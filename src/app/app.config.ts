/*
 * Assembles the root providers that the application is bootstrapped with: HTTP with its
 * interceptors, the router, the NgRx store with its effects, and the translations. It also binds
 * the classes that core code injects, such as Session, MainRouting and NavigationService, to
 * implementations from the auth, device and start folders, so core need not import those.
 * Environment initializers run while the injector is created, before the application initializer
 * calls startClient, so the store and the session effects are already set up by then.
 */
import { provideHttpClient, withInterceptors } from '@angular/common/http';
import {
  ApplicationConfig,
  inject,
  isDevMode,
  provideAppInitializer,
  provideBrowserGlobalErrorListeners,
  provideEnvironmentInitializer,
} from '@angular/core';
import {
  provideRouter,
  UrlSerializer,
  withComponentInputBinding,
  withInMemoryScrolling,
  withNavigationErrorHandler,
  withRouterConfig,
} from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideRouterStore } from '@ngrx/router-store';
import { provideStore } from '@ngrx/store';
import {
  provideMissingTranslationHandler,
  provideTranslateCompiler,
  provideTranslateLoader,
  provideTranslateParser,
  provideTranslateService,
} from '@ngx-translate/core';
import { NativeShell } from '#app/core/device/native-shell';
import { interceptors } from '#app/core/http/interceptors';
import { MissingTexts } from '#app/core/language/missing-texts';
import { TextCompiler } from '#app/core/language/text-compiler';
import { TranslationLoader } from '#app/core/language/translation-loader';
import { NavigationService } from '#app/core/navigation/navigation-service';
import { RouterUrlSerializer } from '#app/core/router-state/router-state';
import { MainRouting } from '#app/core/routing/main-routing';
import { DecodingUrlSerializer } from '#app/core/routing/decoding-url-serializer';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { Session } from '#app/core/session/session';
import { StoreService } from '#app/core/store/store-service';
import { TextValues } from '#app/ui/pipes/text-values';
import { sessionEffects } from './app.effects';
import { routes } from './app.routes';
import { logoutMetaReducer, rootReducers } from './app.slices';
import { AuthSession } from './auth/session/auth-session';
import { findPhoneApp } from './device/phone-app/phone-app';
import { DashboardRouting } from './start/dashboard-routing';
import { offerPageAgain } from './start/first-page';
import { NavigationOnDemand } from './start/navigation-on-demand';
import { startClient } from './start/start-client';
import { UserDataOnDemand } from './start/user-data-on-demand';

/**
 * True in development builds, where NgRx freezes state and actions so that code changing them in
 * place throws at once; in production the checks are off and such a change raises no error.
 */
const changesAreChecked = isDevMode();

/**
 * Order matters among the initializers: StoreService is created after the store exists and before
 * the session effects start, so keep its entry between provideStore and provideEffects. Session
 * uses useExisting so that both tokens give the one AuthSession instance; useClass would create a
 * second one with state of its own. With 'reload', navigating to the current URL runs the
 * navigation again instead of being ignored. A navigation that fails resolves its promise to false
 * rather than rejecting it, so callers must not count on a catch.
 */
export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideHttpClient(withInterceptors(interceptors)),
    provideRouter(
      routes,
      withComponentInputBinding(),
      withInMemoryScrolling({ scrollPositionRestoration: 'enabled' }),
      withNavigationErrorHandler(offerPageAgain),
      // What leads to a page has worked, also where the page has not opened yet.
      withRouterConfig({ onSameUrlNavigation: 'reload', resolveNavigationPromiseOnError: true }),
    ),
    { provide: UrlSerializer, useClass: DecodingUrlSerializer },
    provideStore(rootReducers, {
      metaReducers: [logoutMetaReducer],
      runtimeChecks: {
        strictStateImmutability: changesAreChecked,
        strictActionImmutability: changesAreChecked,
      },
    }),
    // Whoever hears of a change finds it in the shared signals, too.
    provideEnvironmentInitializer(() => void inject(StoreService)),
    provideEffects(sessionEffects),
    provideRouterStore({ serializer: RouterUrlSerializer }),
    provideTranslateService({
      loader: provideTranslateLoader(TranslationLoader),
      compiler: provideTranslateCompiler(TextCompiler),
      parser: provideTranslateParser(TextValues),
      missingTranslationHandler: provideMissingTranslationHandler(MissingTexts),
    }),
    { provide: NativeShell, useFactory: findPhoneApp },
    { provide: Session, useExisting: AuthSession },
    { provide: MainRouting, useClass: DashboardRouting },
    { provide: UserDataLoader, useClass: UserDataOnDemand },
    { provide: NavigationService, useClass: NavigationOnDemand },
    provideAppInitializer(startClient),
  ],
};
