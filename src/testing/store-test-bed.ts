import { HttpBackend, provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { EnvironmentProviders, inject, Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideStore, Store } from '@ngrx/store';
import { areaFeatures } from '#app/app.features';
import { rootReducers } from '#app/app.slices';
import { slicesOf } from '#app/core/store/area-features';
import { withSteadyCart } from './steady-cart';

/** The whole store as a new visitor finds it, without side effects, and a server whose answers the test gives. */
export function startStore(...providers: (Provider | EnvironmentProviders)[]): {
  store: Store;
  http: HttpTestingController;
} {
  const slices = { ...rootReducers, ...slicesOf(...areaFeatures) };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: HttpBackend, useFactory: () => withSteadyCart(inject(HttpTestingController)) },
      provideStore(slices),
      ...providers,
    ],
  });
  return { store: TestBed.inject(Store), http: TestBed.inject(HttpTestingController) };
}

/** What the store of the test holds now. */
export const read = <T>(selector: (state: object) => T): T => TestBed.inject(Store).selectSignal(selector)();
