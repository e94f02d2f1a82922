import { provideHttpClient, withInterceptors } from '@angular/common/http';
import {
  ApplicationConfig,
  inject,
  isDevMode,
  provideAppInitializer,
  provideBrowserGlobalErrorListeners,
} from '@angular/core';
import {
  provideRouter,
  withComponentInputBinding,
  withInMemoryScrolling,
  withRouterConfig,
} from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideRouterStore } from '@ngrx/router-store';
import { provideStore, Store } from '@ngrx/store';
import { provideTranslateLoader, provideTranslateService } from '@ngx-translate/core';
import { SharedDataService } from '#app/checkout/index';
import { interceptors } from '#app/core/http/interceptors';
import { TranslationLoader } from '#app/core/language/translation-loader';
import { RouterUrlSerializer } from '#app/core/router-state/router-state';
import { Session } from '#app/core/session/session';
import { settingsPending } from '#app/core/settings/actions';
import { selectSettingsFetched } from '#app/core/settings/selectors';
import { firstTruthy } from '#app/core/store/operators';
import { MODAL_DEFINITIONS } from '#app/ui/modals/modal-definition';
import { DeliveryWeekExchange } from '#app/ui/week-calendar/delivery-week-exchange';
import { sessionEffects } from './app.effects';
import { modalDefinitions } from './app.modals';
import { routes } from './app.routes';
import { logoutMetaReducer, rootReducers } from './app.slices';
import { AuthSession } from './auth/session/auth-session';

const changesAreChecked = isDevMode();

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideHttpClient(withInterceptors(interceptors)),
    provideRouter(
      routes,
      withComponentInputBinding(),
      withInMemoryScrolling({ scrollPositionRestoration: 'enabled' }),
      withRouterConfig({ onSameUrlNavigation: 'reload' }),
    ),
    provideStore(rootReducers, {
      metaReducers: [logoutMetaReducer],
      runtimeChecks: {
        strictStateImmutability: changesAreChecked,
        strictActionImmutability: changesAreChecked,
      },
    }),
    provideEffects(sessionEffects),
    provideRouterStore({ serializer: RouterUrlSerializer }),
    provideTranslateService({ loader: provideTranslateLoader(TranslationLoader) }),
    { provide: Session, useExisting: AuthSession },
    { provide: MODAL_DEFINITIONS, useValue: modalDefinitions },
    { provide: DeliveryWeekExchange, useExisting: SharedDataService },
    provideAppInitializer(() => {
      const store = inject(Store);
      store.dispatch(settingsPending());
      return store.select(selectSettingsFetched).pipe(firstTruthy());
    }),
  ],
};
